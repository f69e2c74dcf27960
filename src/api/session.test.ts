import { expect, test } from 'vitest'
import { store, stored } from '@/platform/storage'
import { club, openApp, place, see, sees, signInElsewhere, tap, type, until } from '@tools/screen'

async function signOut() {
  const { logout } = await import('@/shared/session/signOut')
  void logout()
  await tap('确定退出')
  await see('账号登录')
}
async function signIn(account: string) {
  await type('请输入账号', account)
  await type('请输入密码', 'tessaro')
  await tap('我已阅读并同意')
  await tap('登录')
  await see('常用功能')
}
/** A piece of work that has sent its first request and not yet its second. */
async function beginWork() {
  for (const path of ['/first', '/second']) club.answer(path, { code: 0 })
  const answer = club.delay('/first')
  const { get } = await import('./request')
  void get('/first').then(() => get('/second'))
  await until(() => club.sentTo('/first').length)
  return answer
}

const member = { id: 20001, title: '张伟', mobile: '13800001111' }

test.each<[string, () => Promise<unknown>]>([
  ['signed out', signOut],
  [
    'was signed out by the server',
    async () => {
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
  answer()
  await see('付款单')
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
  store('log-draft-5', { num: 4 } as never)
  await signOut()
  await signIn('coach')
  expect([stored('log-draft-5'), stored('logTemplate-draft-new')]).toEqual([{ num: 3 }, { typeList: [] }])
  await signOut()
  await signIn('manager')
  expect(stored('log-draft-5')).toEqual({ num: 4 })
})
