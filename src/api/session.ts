import { toast } from '@/platform/overlays'
import { relaunch } from '@/platform/pages'
import { store, stored } from '@/platform/storage'

/** An id or a code from the back end: number or text, so compare by value. */
export type Id = number | string

declare module '@/platform/storage' {
  interface StoredValues {
    token: string
    /** The account name as typed at the login. */
    loginName: string
    appVerNum: number
    /** 1 Android, 2 iOS, 99 anything else. */
    clientType: number
  }
}

let awaitedReturn: symbol | undefined

/** Storage is asked each time: another tab may have signed out. */
export const isCurrentSession = (token: string) => token !== '' && stored('token') === token

/** Ends the login that a token stands for, once, and leads to the login page. */
export function expireSession(token: string) {
  if (!isCurrentSession(token)) return false
  store('token', undefined)
  const mine = (awaitedReturn = Symbol('return to the login'))
  toast('登录状态已过期，请重新登录！', { duration: 1300, mask: true })
  setTimeout(() => {
    if (awaitedReturn !== mine) return
    awaitedReturn = undefined
    if (!stored('token')) void relaunch('/pages/login/login')
  }, 1200)
  return true
}
