import { getPushDeviceId } from '@/api/account'
import { isRefused, unasked } from '@/api/request'
import { isCurrentSession } from '@/api/session'
import { askAboutApp } from '@/platform/overlays'
import { stored } from '@/platform/storage'
import { pause } from '@/shared/lib/pause'
import { getPushClientId } from './pushClientId'
import { outLogin } from './signOut'

const BEFORE_SIGN_OUT = 1500

/** Logins whose owner is just being told that he has signed in elsewhere. */
const told = new Set<string>()

/** An account works on one device at a time. If another one has signed in since, says so and signs out here. */
export async function CheckClientId(clientId: string) {
  const token = stored('token')
  if (!token || !clientId) return
  let isElsewhere: boolean
  try {
    const { code, info } = await unasked(getPushDeviceId)
    const current = typeof info === 'string' ? info.trim() : ''
    isElsewhere = !isRefused({ code }) && current !== '' && current !== clientId
  } catch {
    console.info('获取设备失败，下次进入时重试')
    return
  }
  if (!isElsewhere || !isCurrentSession(token) || told.has(token)) return
  told.add(token)
  const hasRead = await askAboutApp({ title: '提示', text: '账号已在其它设备登录，请重新登录', no: null })
  if (hasRead && isCurrentSession(token)) {
    await pause(BEFORE_SIGN_OUT)
    await outLogin(token)
  }
  told.delete(token)
}

/** To be called whenever the app comes to the foreground. */
export async function checkDevice() {
  const token = stored('token')
  if (!token) return
  const clientId = await getPushClientId()
  if (isCurrentSession(token)) await CheckClientId(clientId)
}
