import { appVersion, platformName, systemInfo, type SystemInfo } from '@/platform/device'
import { store, stored } from '@/platform/storage'
import { listenToPush } from '@/shared/push/listen'
import { useCentral } from './central'
import { getPermission } from './rights'

declare module '@/platform/storage' {
  interface StoredValues {
    statusBarHeight: number
    appVerNumStr: string

    // For whoever relies on these names: nothing reads them now.
    platform: string
    systemInfo: SystemInfo
    /** The phone has no room at its lower edge. Once true, it stays. */
    hasBottomLine: boolean
  }
}

/** Sent until the phone has said which version this is. */
const UNKNOWN_VERSION = { versionCode: 300, versionName: '1.0.0' }

const clientTypes: Record<string, number> = { android: 1, ios: 2 }
export const clientType = (platform: string = platformName()) => clientTypes[platform] ?? 99

function storeVersion({ versionCode, versionName }: typeof UNKNOWN_VERSION) {
  store('appVerNum', versionCode)
  store('appVerNumStr', versionName)
}

function keepSystemInfo(info: SystemInfo) {
  const { platform, safeAreaInsets, statusBarHeight } = info
  const central = useCentral()
  store('platform', platform)
  store('clientType', clientType(platform))
  store('systemInfo', info)
  if (safeAreaInsets.bottom || (statusBarHeight > 20 && platform === 'ios')) {
    store('hasBottomLine', true)
    central.setBottomLine(true)
  }
  if (statusBarHeight > 0 || stored('statusBarHeight') === undefined) store('statusBarHeight', statusBarHeight)
  central.setStatusBarHeight(stored('statusBarHeight') ?? 0)
  central.setSystemInfo(info)
}

/** What every start does, before anybody has agreed to anything. */
export const readPhone = () => systemInfo().then(keepSystemInfo, () => undefined)

let isLaunched = false

/** Once in the app's life, and only after the agreements were accepted. */
export function APP_Launch() {
  if (isLaunched) return
  isLaunched = true
  void getPermission()
  storeVersion(UNKNOWN_VERSION)
  store('clientType', clientType())
  listenToPush()
  void appVersion().then(storeVersion, () => undefined)
}
