import { platformName } from '@/platform/device'
import { askAboutApp } from '@/platform/overlays'
import { openAppSettings, requestPermission } from '@/platform/permissions'
import { store, stored } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** What the person has answered for each permission: 1 granted, -1 refused for good, 0 not asked yet. */
    POWER_LIST: Record<string, number | boolean>
  }
}

export const GetAppPower = (name: string) => stored('POWER_LIST')?.[name] ?? 0
export const SetAppPower = (name: string, state: number | boolean) =>
  store('POWER_LIST', { ...stored('POWER_LIST'), [name]: state })
// Nothing in the app calls this; the name is known outside.
export const resetAppPower = () => store('POWER_LIST', { LOCATION: 0, CAMERA: 0 })

async function offerSettings(value: string, tips: string) {
  if (!(await askAboutApp({ title: '权限申请', text: `${tips}, 是否前往设置？` }))) return
  SetAppPower(value, 0)
  await openAppSettings()
}

/** Whether the camera may be used. Explains before it asks; after a refusal for good it offers the phone's settings. */
export async function CHECK_APP_PERMISSION({ value = 'CAMERA', tips = '需要申请您的相机权限用于扫一扫功能' } = {}) {
  if (platformName() === 'ios') return true
  const state = GetAppPower(value)
  if (state === -1) {
    await offerSettings(value, tips)
    return false
  }
  if (state !== 1 && !(await askAboutApp({ title: '权限申请', text: tips }))) return false
  const answer = await requestPermission('camera')
  SetAppPower(value, answer)
  if (answer === -1) await offerSettings(value, tips)
  return answer === 1
}
