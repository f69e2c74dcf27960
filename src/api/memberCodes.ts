import { at, post, type ApiResponse } from './request'
import type { Id } from './types'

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
