import { send } from '@/platform/http'
import { at, get, post, uploadRequest, type ApiResponse } from './request'
import type { Id } from './session'
import { baseUrl } from './settings'
import type { Named, PageAnswer, Paged, Row, SysUser } from './types'

export interface Rights extends ApiResponse {
  permissions?: string[]
  /** 1 own data, 2 the store's, 3 also the store's expenses. */
  dataAuthority?: number | string
  storeId?: Id
  storeName?: string
}
/** The rights of the login in its current store. */
export const getMaxDataPerm = () => get<Rights>(at`/auth/info`)
export const getPermissionApi = (query: Row) => get<Rights>(at`/auth/info`, query)

export interface UserData {
  id: Id
  fullName: string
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

export interface MiniProgramCode {
  env_version: string
  /** A page of the members' mini program. */
  page: string
  scene: string
  width: number
  brandId?: Id
  check_path?: boolean
}
/** `info` is a PNG in base64, without the "data:" in front. */
export const weChatQrCode = (body: MiniProgramCode) => post<ApiResponse<string>>(at`/common/generateQr`, body)
/** As `weChatQrCode`, for a scene too long for a code: the server keeps its JSON text. */
export const generateQrReturnKey = (body: MiniProgramCode) =>
  post<ApiResponse<string>>(at`/common/generateQrReturnKey`, body)

export const memberListByKeyWord = (body: { keyword: string }) => post<PageAnswer>(at`/common/memberList`, body)

export interface Source {
  channelNo: number
  name: string
}
export const sourceList = (body: { brandId: Id; limit: number; enable: number }) =>
  post<PageAnswer<Source>>(at`/common/sourceList`, body)

export const sysUserList = (body: Paged & { storeId: Id; keyword?: string; positionType?: number[] }) =>
  post<PageAnswer<SysUser>>(at`/staff/pcApi/sysUserList`, body)
export const userByPosition = (page: number, limit: number, query: Row) =>
  get(at`/staff/StaffController/classDataScreenSysUserByJobType/${page}/${limit}`, query)

export const scanGiftPackMember = (body: { storeId: Id; code: string; memberId: Id }) =>
  post(at`/staff/order/scanGiftPackMember`, body)

export const upLoadFile = (file: File, data?: Row) =>
  uploadRequest<ApiResponse<{ success?: boolean; url: string }>>(at`/staff/StaffController/uploadHead`, file, data)
export const upLoadFileRes = (body: Row) => post(at`/staff/StaffController/uploadHead`, body)
export const uploadFaceRecognition = (file: File, data?: Row) =>
  uploadRequest(at`/staff/StaffController/uploadFaceRecognition`, file, data, 'post')

export const getVersionData = (body: Row) => post(at`/store-biz/api/configuration/getAppVersionConfig`, body)
export const getAppVersion = (body: Row) => post(at`/common/getAppVersionConfig`, body)

export interface VersionQuery {
  appCode: string
  platform: string
  currentVersionCode: number
  manualCheck: boolean
  storeId?: Id
}
export interface AppRelease {
  hasUpdate: boolean
  releaseId: Id
  appCode: string
  versionCode: number | string
  versionName: string
  downloadUrl: string
  /** 1 forced, 2 told only to those who ask, anything else normal. */
  updateMode: number | string
  updateContent: string
  /** "APP_STORE": the link leads to a store and not to a package. */
  deliveryChannel: string
  apkSha256: string
  fileSize: number | string
}
/** Asked without a login, so a refusal is the caller's alone to show. */
export async function checkAppVersionV2(
  data: Partial<VersionQuery> = {},
): Promise<ApiResponse<Partial<AppRelease> | null>> {
  const { status, body } = await send({
    method: 'POST',
    url: `${baseUrl}/saas-pc-api/group/app/version/checkClient`,
    body: data,
    timeout: 15_000,
  })
  const answer = (typeof body === 'object' ? body : null) as ApiResponse<Partial<AppRelease> | null> | null
  if (status === 200 && answer && Number(answer.code) === 0) return answer
  throw new Error(answer?.msg || `版本检查失败(${status})`)
}
