import { startAnew } from '@/platform/anew'
import { onForeground } from '@/platform/device'
import { holdBackWhile } from '@/platform/http'
import { type HandedOn, store, stored } from '@/platform/storage'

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

const handedOn: Record<keyof HandedOn, true> = {
  previeWContractData: true,
  PhysicalShare_Data: true,
  MEITUAN_GOODS_DATA: true,
  PLAN_MEMBER_DATA: true,
  TEMP_ADD_TEMPLATE_PAYLOAD: true,
  CardOpenBindData: true,
  'OpenOrder-CourseCoach': true,
  SelectShareUserData: true,
  OpenOrderSelectedHistory: true,
}
/** Members' names, phones and body tests are among it. */
export function forgetHandedOn() {
  for (const key of Object.keys(handedOn) as (keyof HandedOn)[]) store(key, undefined)
}

const tokenNow = () => stored('token') ?? ''

/** The login that the app works for from its loading on, or since somebody has signed in. */
let own = { token: '', person: '' }
/** Whose pages these are: an id, or nothing. */
export const ownPerson = () => own.person

/** From now on the app works for whoever is signed in. False when it has worked for another login before. */
export function takeLogin() {
  const isFirst = own.token === ''
  const token = tokenNow()
  own = { token, person: token && String(stored('userId') ?? '') }
  return isFirst
}

/** Nothing that was begun under one login may go on under another one. */
function isReplaced() {
  if (tokenNow() === own.token) return false
  void startAnew()
  return true
}

/** Another tab may sign somebody else in or out. */
export function followLogin() {
  takeLogin()
  holdBackWhile(isReplaced)
  addEventListener('storage', isReplaced)
  onForeground(isReplaced)
}

/** Storage is asked each time: another tab may have signed out. */
export const isCurrentSession = (token: string) => token !== '' && tokenNow() === token

/** Takes the login and its traces off the phone, and loads the login page with nothing else left. */
export function endLogin(words?: string) {
  store('token', undefined)
  forgetHandedOn()
  own = { token: '', person: '' }
  return startAnew(() => [{ page: 0, route: '/pages/login/login', query: {}, person: '' }], words)
}

/** Ends the login that a token stands for, once, and leads to the login page. */
export function expireSession(token: string) {
  if (!isCurrentSession(token)) return false
  void endLogin('登录状态已过期，请重新登录！')
  return true
}
