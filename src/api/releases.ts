import { send } from '@/platform/http'
import { at, post, type ApiResponse } from './request'
import { baseUrl } from './settings'
import type { Id, Row } from './types'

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

// For whoever relies on these names: nothing calls them now.
export const getVersionData = (body: Row) => post(at`/store-biz/api/configuration/getAppVersionConfig`, body)
export const getAppVersion = (body: Row) => post(at`/common/getAppVersionConfig`, body)
