/*
 * Covers both ways out of a login in the running app: the button in the settings, which asks
 * first, and outLogin, which does not. In either case the server must agree before the token and
 * store are removed, so the tests refuse, fail or hold back its answer and then look at the screen
 * and the storage.
 */
import { expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import { club, gone, openApp, see, sees, tap, until } from '@tools/screen'

/** Opens a page, and returns functions of the running app. */
async function openSignedIn(at = '/pages/index/index') {
  await openApp({ as: 'manager', at })
  return import('./signOut')
}
const question = '退出无法约课，收不到课程通知，真的要退出吗？'
const asked = () => club.sentTo('/auth/logout').length

test('a person signs out after a question, and the button turns its ring after his answer', async () => {
  await openSignedIn('/pages/setting/setting')
  const button = (await see('退出登录')).closest('button')!
  await tap('退出登录')
  await see(question)
  expect(button.getAttribute('aria-busy')).toBe('false')
  await tap('取消')
  await gone(question)
  expect(asked()).toBe(0)

  await tap('退出登录')
  // Holding the answer back keeps the request open long enough to see the ring.
  const release = club.delay('/auth/logout')
  await tap('确定退出')
  await until(asked)
  expect(button.getAttribute('aria-busy')).toBe('true')
  release()
  await see('账号登录')
  expect([asked(), stored('token'), stored('storeId'), stored('storeName')]).toEqual([
    1,
    undefined,
    undefined,
    undefined,
  ])
  // the rest stays until the next login replaces it
  expect([stored('userId'), stored('permissions')]).toEqual([1001, expect.any(Array)])
})

test.each<[string, () => void, string]>([
  ['refuses', () => club.answer('/auth/logout', { code: 500, msg: '请稍后再退出' }), '请稍后再退出'],
  ['does not answer', () => club.fail('/auth/logout'), '网络异常，请重试'],
])('when the server %s, the person stays signed in', async (_, trouble, says) => {
  const { outLogin } = await openSignedIn('/pages/setting/setting')
  trouble()
  await tap('退出登录')
  await tap('确定退出')
  await see(says)
  // outLogin catches the same trouble, so this resolves. With the button's request that makes two,
  // and store 101 is still there.
  await outLogin()
  await vi.advanceTimersByTimeAsync(1000)
  expect([asked(), sees('退出登录'), stored('storeId'), Boolean(stored('token'))]).toEqual([2, true, 101, true])
})

test('the silent sign-out ends the login that it was meant for and no other', async () => {
  const { outLogin } = await openSignedIn()
  await see('审批中心')
  // A token that is not the current one stops outLogin before it asks the server.
  await outLogin('an older one')
  expect(asked()).toBe(0)

  const release = club.delay('/auth/logout')
  void outLogin()
  await until(asked)
  // The login changes while the old request is under way. outLogin compares its token once more
  // after the answer, so it skips `leave` and the new token survives.
  const { token } = club.signIn('sales')
  store('token', token)
  release()
  await gone('审批中心')
  expect(stored('token')).toBe(token)
})

test('the silent sign-out asks nothing', async () => {
  const { outLogin } = await openSignedIn()
  void outLogin()
  await see('账号登录')
  expect([asked(), sees(question)]).toEqual([1, false])
})
