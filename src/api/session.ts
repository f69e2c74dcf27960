import { isInSight, startAnew } from '@/platform/anew'
import { onForeground } from '@/platform/device'
import { holdBackWhile } from '@/platform/http'
import { toastAboutApp } from '@/platform/overlays'
import { change, makePage, stack } from '@/platform/stack'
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
const storeNow = () => String(stored('storeId') ?? '')

/** The login and the store that the app works for from its loading on, or since it has changed them itself. */
let own = { token: '', person: '', storeId: '' }
/** Whose pages these are: an id, or nothing. */
export const ownPerson = () => own.person

/**
 * From now on the app works for whoever is signed in, in the store that he is in. False when it has worked for another
 * login before.
 */
export function takeLogin() {
  const isFirst = own.token === ''
  const token = tokenNow()
  own = { token, person: token && String(stored('userId') ?? ''), storeId: storeNow() }
  return isFirst
}

/** The home screen, of an app that knows nothing of what it did before. */
export const startAtHome = (words?: string) =>
  startAnew(() => [{ page: 0, route: '/pages/index/index', query: { index: '1' } }], words)

const nowIn = () => `当前门店已切换为${stored('storeName') ?? ''}`

/** Nothing that was begun under one login or in one store may go on under another one. */
function restartIfReplaced() {
  if (tokenNow() !== own.token) {
    void startAnew()
    return true
  }
  const storeId = storeNow()
  // a login is in no store until its rights have come
  own.storeId ||= storeId
  if (!storeId || storeId === own.storeId) return false
  if (isInSight()) void startAtHome(nowIn())
  // a tab that nobody looks at begins again when it is looked at, even if the store has been switched back by then
  else own.storeId = 'another'
  return true
}

/** For what the server says at the start: pages that were made for another store, or for none, begin again. */
export function takeStore() {
  const before = own.storeId
  takeLogin()
  const { storeId } = own
  if (!storeId || storeId === before || stack.value.every(({ row }) => row.needsNoLogin)) return
  if (before) toastAboutApp(nowIn())
  change(
    stack.value.map(({ route, query, row, component, isLink }) => makePage(route, query, row, component, isLink).page),
  )
}

/** Another tab may sign somebody else in or out, or switch the store. */
export function followLogin() {
  takeLogin()
  holdBackWhile(restartIfReplaced)
  addEventListener('storage', restartIfReplaced)
  onForeground(restartIfReplaced)
}

/** Storage is asked each time: another tab may have signed out. */
export const isCurrentSession = (token: string) => token !== '' && tokenNow() === token

/** Takes the login and its traces off the phone, and loads the login page with nothing else left. */
export function endLogin(words?: string) {
  store('token', undefined)
  forgetHandedOn()
  own = { token: '', person: '', storeId: '' }
  return startAnew(() => [{ page: 0, route: '/pages/login/login', query: {}, person: '' }], words)
}

/** Ends the login that a token stands for, once, and leads to the login page. */
export function expireSession(token: string) {
  if (!isCurrentSession(token)) return false
  void endLogin('登录状态已过期，请重新登录！')
  return true
}
