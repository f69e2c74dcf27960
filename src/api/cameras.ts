/*
 * Lists a store's camera groups, then the cameras of one group by its id.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id, List, Named, Paged, Row } from './types'

export interface CameraGroup extends Named {
  previewImage?: string
}
/**
 * Being a `CameraGroup` with `playUrl` added, a camera is accepted wherever a group is, without a
 * compiler error.
 */
export interface Camera extends CameraGroup {
  playUrl: string
}
export const cameraGroupList = (query: Paged & { storeId: Id }) =>
  post<ApiResponse<List<CameraGroup>>>(at`/staff/equipment/cameraGroupList`, query)
export const cameraList = (query: Paged & { groupId: Id }) =>
  post<ApiResponse<List<Camera>>>(at`/staff/equipment/cameraList`, query)

// For whoever relies on this name: nothing calls it now.
export const cameraGetToken = (query: Row) => get(at`/staff/equipment/getToken`, query)
