/*
 * Posts two paged queries, one for material folders and one for pictures. `folderId` is optional
 * in the second, but `storeId` and `keyWord` must be given.
 */
import { at, post, type ApiResponse } from './request'
import type { Id, List, Named, Paged } from './types'

export interface MaterialFolder extends Named {
  picCount: number
  createTime: string
}
export const materialFolderPage = (query: Paged & { keyWord: string; isPublic: 0 | 1 }) =>
  post<ApiResponse<List<MaterialFolder>>>(at`/staff/StaffController/materialFolderPage`, query)
export const materialPicPage = (query: Paged & { keyWord: string; folderId?: Id; storeId: Id }) =>
  post<ApiResponse<List<{ url: string; tags?: string }>>>(at`/staff/StaffController/materialPicPage`, query)
