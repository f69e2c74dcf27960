/*
 * Drives the app through its screen, against the imitated back end `club`, and checks that work
 * begun under one login or in one store does not go on under another. Several tests hold an answer
 * back with `club.delay`, change the login or the store meanwhile, let the answer go, and then
 * look at the screen, the storage and the requests that `club` has received. `signOut` and
 * `signIn` return once their next screen is visible, which lets the steps of a test follow one
 * another.
 */
import { expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import {
  club,
  gone,
  leaveAndReturn,
  lookAway,
  openApp,
  place,
  see,
  sees,
  signInElsewhere,
  tap,
  type,
  until,
} from '@tools/screen'

async function signOut() {
  const { logout } = await import('@/shared/session/signOut')
  // The promise is dropped on purpose of the wait below: the login page on the screen is what
  // counts as signed out.
  void logout()
  await see('账号登录')
}
/**
 * Needs the login page to be on the screen already. The password is the same for each account, so
 * the account name alone decides who comes in.
 */
async function signIn(account: string) {
  await type('请输入账号', account)
  await type('请输入密码', 'tessaro')
  await tap('我已阅读并同意')
  await tap('登录')
  await see('常用功能')
}
/** A piece of work that has sent its first request and not yet its second. */
async function beginWork() {
  // Both paths can answer, so an empty list for `/second` later means that it was never asked for,
  // not that it failed.
  for (const path of ['/first', '/second']) club.answer(path, { code: 0 })
  const answer = club.delay('/first')
  const { get } = await import('./request')
  void get('/first').then(() => get('/second'))
  // The first request has to have left before the test goes on; otherwise it might go out under
  // the next login and the test would prove nothing.
  await until(() => club.sentTo('/first').length)
  return answer
}

const member = { id: 20001, title: '张伟', mobile: '13800001111' }

test.each<[string, () => Promise<unknown>]>([
  ['signed out', signOut],
  [
    'was signed out by the server',
    async () => {
      // The server forgets every login, so the stored token is refused at the next request. The
      // empty `catch` keeps that expected refusal from ending as an unhandled rejection.
      club.logins.clear()
      const { get } = await import('./request')
      void get('/saas-staff-api/auth/info').catch(() => undefined)
      await see('账号登录')
    },
  ],
  ['was still signed in', () => import('@/platform/pages').then(({ open }) => open('/pages/login/login'))],
])('what one person has begun ends when the next one signs in, though the first %s', async (_, leave) => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await see('常用功能')
  const answer = await beginWork()
  await leave()
  await signIn('manager')
  // Let go only after the second login, so that a surviving `then` would send `/second` under the
  // manager's name.
  answer()
  await see('付款单')
  await see('Tessaro 滨江店')
  expect(club.sentTo('/second')).toEqual([])
})

test('a tab whose login is no longer the stored one shows the new one its own home screen', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/userInfo' })
  await see('个人信息')
  const answer = await beginWork()
  await signInElsewhere('sales')
  answer()
  await see('常用功能')
  expect([sees('个人信息'), place().route, club.sentTo('/second')]).toEqual([false, '/pages/index/index', []])
})

test('what leaves before the tab has heard of the new login is held back', async () => {
  await openApp({ as: 'manager', at: '/pages/setting/AboutUs' })
  const { get } = await import('./request')
  // No storage event is dispatched here. The change is noticed when `/salary` is about to leave
  // and `restartIfReplaced` finds a stored token other than its own.
  store('token', club.signIn('sales').token)
  store('userId', 1002)
  void get('/salary')
  await see('常用功能')
  expect(club.sentTo('/salary')).toEqual([])
})

test('what is answered while the person still reads that his login has ended leaves nothing behind', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await see('常用功能')
  club.answer('/first', { code: 0 })
  const answer = club.delay('/first')
  const { get } = await import('./request')
  void get('/first').then(() => store('previeWContractData', member))
  club.logins.clear()
  void get('/saas-staff-api/auth/info').catch(() => undefined)
  await see('登录状态已过期，请重新登录！')
  // By now `endLogin` has already cleared the handed-on values once, and this answer makes the
  // `then` above try to write one again.
  answer()
  await see('账号登录')
  expect(stored('previeWContractData')).toBeUndefined()
})

test('members’ data that pages have handed on goes with the login, and drafts come back to their writer', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await see('常用功能')
  store('previeWContractData', member)
  store('log-draft-5', { num: 3 } as never)
  store('logTemplate-draft-new', { typeList: [] } as never)
  await signOut()
  expect([stored('previeWContractData'), stored('log-draft-5')]).toEqual([undefined, { num: 3 }])

  await signIn('manager')
  expect([stored('log-draft-5'), stored('logTemplate-draft-new')]).toEqual([undefined, undefined])
  // The same key as the coach's draft, with 4 instead of 3. Each of the two must later find his
  // own number, so neither draft may overwrite the other.
  store('log-draft-5', { num: 4 } as never)
  await signOut()
  await signIn('coach')
  expect([stored('log-draft-5'), stored('logTemplate-draft-new')]).toEqual([{ num: 3 }, { typeList: [] }])
  await signOut()
  await signIn('manager')
  expect(stored('log-draft-5')).toEqual({ num: 4 })
})

test('nothing lies below the login of whoever has signed out, also after a reload deep in the app', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('设置')
  await see('退出登录')
  await openApp()
  await see('退出登录')
  await signOut()
  // Position 0 means that no page is left underneath, though the settings had been opened on top
  // of the home screen.
  expect(history.state).toMatchObject({ route: '/pages/login/login', at: 0 })
})

/** As another tab of the same person does it. */
function switchElsewhere(storeId: number) {
  // Changes the server's side and the stored values but dispatches no event, so each test decides
  // how the tab finds out.
  for (const login of club.logins.values()) login.storeId = storeId
  store('storeName', club.stores.find(({ id }) => id === storeId)!.name)
  store('storeId', storeId)
}
/**
 * Browsers send storage events to the other tabs, not to the one that wrote, so a test within one
 * window has to dispatch its own.
 */
const hearOfIt = () => void dispatchEvent(new StorageEvent('storage', { key: 'storeId' }))

async function openBilling() {
  await openApp({ as: 'manager', at: '/pages/openOrder/quickBilling/quickBilling' })
  await see('Tessaro 滨江店')
  await type('收款金额', '398')
  await type('填写会员名称', '林小雪')
}

test.each<[string, () => unknown]>([
  ['hears of it', hearOfIt],
  ['comes to the front', leaveAndReturn],
  ['would take money', () => tap('生成收款码')],
])('a tab goes on in the store that another one has switched to, once it %s', async (_, notice) => {
  await openBilling()
  const answer = await beginWork()
  switchElsewhere(102)
  await notice()
  answer()
  await see('当前门店已切换为Tessaro 湖畔店')
  await see('常用功能')
  // Asked for again because the words must still be there once the home screen has replaced the
  // billing page.
  await see('当前门店已切换为Tessaro 湖畔店')
  expect([sees('Tessaro 滨江店'), place().route]).toEqual([false, '/pages/index/index'])
  // In the case that taps for a payment code, the tap itself is the first notice, and its request
  // must not leave for the old store.
  expect([club.sentTo('/common/getQuickPayQr'), club.sentTo('/second')]).toEqual([[], []])
})

test('a tab in the background says it when somebody looks, also when the store is the old one again by then', async () => {
  await openBilling()
  const look = lookAway()
  switchElsewhere(102)
  hearOfIt()
  // The first event found the tab out of sight and set its own store to 'another'. So 101 still
  // differs from it now, although it is the store the tab began in.
  switchElsewhere(101)
  hearOfIt()
  await vi.advanceTimersByTimeAsync(5000)
  expect([sees('当前门店已切换为'), place().route]).toEqual([false, '/pages/openOrder/quickBilling/quickBilling'])
  look()
  await see('当前门店已切换为Tessaro 滨江店')
  await see('常用功能')
})

test('a page that was opened while its own tab was switching goes as well', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await see('常用功能')
  const release = club.delay('/auth/change')
  await tap('Tessaro 滨江店')
  await tap('Tessaro 湖畔店')
  // Billing opens while the switch is still unanswered, so it is made for the old store and has to
  // go once the answer is there.
  await tap('快速开单')
  await see('收款门店')
  release()
  await see('当前门店已切换为Tessaro 湖畔店')
  await see('常用功能')
  expect(sees('收款门店')).toBe(false)
})

test('a page that is there before the back end has said in which store begins again in the right one', async () => {
  await openBilling()
  // Storage still says 101 while the server says 102. The reloaded page therefore starts in the
  // old store until `/auth/info` answers.
  for (const login of club.logins.values()) login.storeId = 102
  const tellStore = club.delay('/auth/info')
  await openApp()
  await see('Tessaro 滨江店')
  tellStore()
  await see('当前门店已切换为Tessaro 湖畔店')
  await gone('Tessaro 滨江店')
  // The page has been made anew, so the amount and the name are typed a second time.
  await type('收款金额', '398')
  await type('填写会员名称', '林小雪')
  await tap('生成收款码')
  await until(() => club.sentTo('/common/getQuickPayQr').length)
  await see('Tessaro 湖畔店')
})
