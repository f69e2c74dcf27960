import { at, get, post, type ApiResponse } from './request'
import type { Id, Named, Row } from './types'

export interface Rights extends ApiResponse {
  permissions?: string[]
  /** 1 own data, 2 the store's, 3 also the store's expenses. */
  dataAuthority?: number | string
  storeId?: Id
  storeName?: string
}
/** The rights of the login in its current store. */
export const getMaxDataPerm = () => get<Rights>(at`/auth/info`)

export interface UserData {
  id: Id
  fullName: string
  nickName?: string
  username: string
  phone: string
}
/** Moves the login to another store; every later answer is that store's. */
export const changeStore = (storeId: Id) => get<ApiResponse<UserData>>(at`/auth/change/${storeId}`)
export const userStoreList = () => get<ApiResponse<Named[]>>(at`/auth/storeList`)

/** The push client id of the device that signed in last; `code` may be absent. */
export const getPushDeviceId = () => get<ApiResponse<string>>(at`/common/getPushDeviceId`)

/** `info` 1: the store has this entrance. */
export const getEntrance = (body: { entranceName: string; storeId: Id }) =>
  post<ApiResponse<number | string>>(at`/common/getEntrance`, body)
/** The job that the staff member works in from now on. */
export const changePosition = (query: { position: Id }) =>
  get(at`/member/MemberController/changePosition/${query.position}`, query)

export interface StaffProfile {
  userId: Id
  fullName: string
  nickName: string
  headImg: string
  sex: number
  intro: string
  mobile: string
  /** Codes of the jobs held. */
  job?: Id[]
  dept: string
  /** 1: may approve contracts. */
  approval: number | string
}
export const baseInfo = () => get<ApiResponse<StaffProfile>>(at`/staff/StaffController/querySysUserInfo`)

/** The picture goes back under another name than it came. */
export type ProfileEdit = Pick<StaffProfile, 'fullName' | 'nickName' | 'sex' | 'intro'> & { id: Id; headImage: string }
export const baseInfoUpdate = (body: ProfileEdit) => post(at`/staff/StaffController/updateSysUserInfo`, body)

// For whoever relies on these names: nothing calls them now.
export const getPermissionApi = (query: Row) => get<Rights>(at`/auth/info`, query)
export const getPostionList = (query: Row) => get(at`/member/MemberController/getPostionList`, query)
