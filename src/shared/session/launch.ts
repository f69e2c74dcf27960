import { appVersion, platformName, systemInfo, type SystemInfo } from '@/platform/device'
import { store, stored } from '@/platform/storage'
import { listenToPush } from '@/shared/push/listen'
import { useCentral } from './central'
import { getPermission } from './rights'

declare module '@/platform/storage' {
  interface StoredValues {
    statusBarHeight: number
    appVerNumStr: string

    // Nothing in the app reads these; their names are known outside.
    platform: string
    systemInfo: SystemInfo
    /** Whether the system takes a strip at the lower edge, such as an iPhone's home bar. Once true, it stays so. */
    hasBottomLine: boolean
  }
}

/** What is sent until the phone has said which version the app has. */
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

/** Part of every start, also before the agreements have been accepted. */
export const readPhone = () => systemInfo().then(keepSystemInfo, () => undefined)

let isLaunched = false

/** Runs once after each start of the app, and only once the agreements have been accepted. */
export function APP_Launch() {
  if (isLaunched) return
  isLaunched = true
  void getPermission()
  storeVersion(UNKNOWN_VERSION)
  store('clientType', clientType())
  listenToPush()
  void appVersion().then(storeVersion, () => undefined)
}
