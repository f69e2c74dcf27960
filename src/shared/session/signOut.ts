import { logout as askServer } from '@/api/login'
import { done } from '@/api/request'
import { endLogin, isCurrentSession } from '@/api/session'
import { stored } from '@/platform/storage'
import { useCentral } from './central'

function leave() {
  useCentral().forgetStore()
  return endLogin()
}

/** After a refusal, or without an answer, the person stays signed in. */
export async function logout() {
  // a notice can open the settings while nobody is signed in, and then there is no login to end
  if (stored('token')) await done(askServer())
  await leave()
}

/** Ends a login without a question, if it is still the current one. */
export async function outLogin(token = stored('token') ?? '') {
  if (!isCurrentSession(token)) return
  try {
    await done(askServer())
    if (isCurrentSession(token)) await leave()
  } catch {
    console.info('退出登录请求失败')
  }
}
