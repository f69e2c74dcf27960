import { type AppRelease, checkAppVersionV2 } from '@/api/releases'
import { appStoreLink } from '@/api/settings'
import { appVersion, platformName } from '@/platform/device'
import { store, stored } from '@/platform/storage'

export const STAFF_APP_CODE = 'STAFF_APP'
export const STAFF_IOS_FALLBACK_LINK = appStoreLink
export const DEFAULT_PROMPT_INTERVAL_MS = 24 * 60 * 60 * 1000
const VERSION_PATIENCE = 1500

/** A new version that can be installed. */
export interface AppUpdate {
  releaseId: AppRelease['releaseId'] | null
  appCode: string
  appVerNum: number
  versionTag: string
  updateContent: string
  link: string
  updateMode: number
  /** 1 if the app must not be used without this version. */
  updateForce: 0 | 1
  deliveryChannel: string
  apkSha256: string
  fileSize: number
}

declare module '@/platform/storage' {
  interface StoredValues {
    /** When a version was last offered, and which one. */
    showUploadViewDate: number
    showUploadViewVer: number
    /** The last offer. Nothing in the app reads it; its name is known outside. */
    appUpdateData: AppUpdate
  }
}

type VersionCheck =
  | { status: 'unsupported' | 'latest'; update: null }
  | { status: 'throttled'; update: null; candidate: AppUpdate }
  | { status: 'update'; update: AppUpdate }
  | { status: 'error'; update: null; error: unknown }

type PhonePlatform = 'ANDROID' | 'IOS'

export function normalizePlatform(): PhonePlatform | '' {
  const name = platformName()
  return name === 'web' ? '' : (name.toUpperCase() as PhonePlatform)
}

/** The value as a number above 0; anything else becomes 0. */
function positive(value: unknown) {
  const number = Number(value)
  return Number.isFinite(number) && number > 0 ? number : 0
}

export function resolveStoreId() {
  const id = positive(stored('storeId'))
  return Number.isInteger(id) && id > 0 ? id : null
}

/** The app's version code from the phone, or the last known one if the phone takes too long. */
export function resolveCurrentVersionCode() {
  const known = positive(stored('appVerNum'))
  const told = appVersion().then(
    ({ versionCode, versionName }) => {
      const code = positive(versionCode)
      if (!code) return known
      store('appVerNum', code)
      if (versionName) store('appVerNumStr', versionName)
      return code
    },
    () => known,
  )
  return Promise.race([told, new Promise<number>((resolve) => setTimeout(() => resolve(known), VERSION_PATIENCE))])
}

export const isAppStoreLink = (link: string) =>
  /^(itms-apps?:\/\/|https:\/\/(apps|itunes)\.apple\.com\/)/i.test(link.trim())

export function buildUpdatePayload(
  info: Partial<AppRelease> | null | undefined,
  platform: PhonePlatform,
): AppUpdate | null {
  const appVerNum = positive(info?.versionCode)
  if (!info || info.hasUpdate === false || !appVerNum) return null
  const address = info.downloadUrl?.trim() ?? ''
  const link = platform === 'IOS' && !isAppStoreLink(address) ? STAFF_IOS_FALLBACK_LINK : address
  if (!link) return null
  const updateMode = Number(info.updateMode) || 0
  return {
    releaseId: info.releaseId ?? null,
    appCode: info.appCode || STAFF_APP_CODE,
    appVerNum,
    versionTag: info.versionName || '',
    updateContent: info.updateContent?.trim() || '发现新版本，建议立即更新',
    link,
    updateMode,
    updateForce: updateMode === 1 ? 1 : 0,
    deliveryChannel: info.deliveryChannel || '',
    apkSha256: info.apkSha256 || '',
    fileSize: Number(info.fileSize) || 0,
  }
}

interface Asking {
  /** The person has asked for the check, so any new version is offered. */
  manualCheck?: boolean
  /** How long a version is not offered again, in ms. */
  dayTime?: number
}

export function shouldPromptUpdate(
  update: AppUpdate | null,
  { manualCheck = false, now = Date.now(), dayTime = DEFAULT_PROMPT_INTERVAL_MS }: Asking & { now?: number } = {},
) {
  if (!update) return false
  if (manualCheck) return true
  if (update.updateMode === 2) return false
  const offeredAt = Number(stored('showUploadViewDate')) || 0
  return (
    update.updateForce === 1 ||
    !offeredAt ||
    update.appVerNum > (Number(stored('showUploadViewVer')) || 0) ||
    now - offeredAt > dayTime
  )
}

/** Finds out whether to offer a new version. It never fails, and shows nothing. */
export async function checkStaffAppVersion({ manualCheck = false, dayTime }: Asking = {}): Promise<VersionCheck> {
  const platform = normalizePlatform()
  if (!platform) return { status: 'unsupported', update: null }
  try {
    const currentVersionCode = await resolveCurrentVersionCode()
    const storeId = resolveStoreId() ?? undefined
    const { info } = await checkAppVersionV2({
      appCode: STAFF_APP_CODE,
      platform,
      currentVersionCode,
      manualCheck,
      storeId,
    })
    const update = buildUpdatePayload(info, platform)
    if (!update || update.appVerNum <= currentVersionCode) return { status: 'latest', update: null }
    const now = Date.now()
    if (!shouldPromptUpdate(update, { manualCheck, now, dayTime })) {
      return { status: 'throttled', update: null, candidate: update }
    }
    store('appUpdateData', update)
    store('showUploadViewDate', now)
    store('showUploadViewVer', update.appVerNum)
    return { status: 'update', update }
  } catch (error) {
    return { status: 'error', update: null, error }
  }
}
