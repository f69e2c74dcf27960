import { at, get, post, request, type ApiResponse } from './request'
import type { Id } from './types'

export interface Credentials {
  username: string
  /** Encrypted, never as typed. */
  password: string
  /** The push client id of this device, or empty. */
  pushId: string
}

/** The staff record of a login; an SMS login is sure to bring only `id`, `phone` and `rolesOfStores`. */
export interface LoginUser {
  id: Id
  phone: string
  fullName?: string
  nickName?: string
  headImage?: string
  brandId?: Id
  rolesOfStores?: { storeId: Id; storeName: string }[] | null
}
export interface LoginAnswer extends ApiResponse {
  token?: string
  user?: { user?: LoginUser }
}
export const userLogin = (data: Credentials) => post<LoginAnswer>(at`/auth/login`, data)
export const phoneLogin = (data: Credentials) => post<LoginAnswer>(at`/management-api/auth/loginBySms`, data)
export const logout = (data?: object) => request(at`/auth/logout`, data, 'DELETE')

export interface SignedCodeRequest {
  mobile: string
  rand: string
  signature: string
  /** Of this phone, unless another is named. */
  clientType?: number
}
/** The token that `getCode` needs to send an SMS. */
export const getCodeAc = (data: SignedCodeRequest) =>
  post<ApiResponse & { accessToken?: string }>(at`/management-api/auth/getAccessToken`, data)

/** Sends an SMS code: type 1 for a login, 3 for a change of number. */
export const getCode = (phone: string, accessToken: string, type = 1) =>
  get(at`/management-api/auth/sendSmsCode/${phone}/${type}/${accessToken}`)

export const checkPhone = (data: { mobile: string; code: string }) =>
  post<ApiResponse<{ memberChangeMobileToken: string }>>(at`/management-api/api/mine/preChangeMobileGetToken`, data)
export const changeMobile = (data: { mobile: string; code: string; memberChangeMobileToken?: string }) =>
  post(at`/management-api/api/mine/changeMobile`, data)
