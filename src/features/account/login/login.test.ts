import { expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import { decrypt } from '@demo/account/key'
import { club, gone, openApp, see, sees, tap, type, until } from '@tools/screen'

async function fillIn(account: string, password: string) {
  await type('请输入账号', account)
  await type('请输入密码', password)
}

async function openLogin(account = 'manager', password = 'tessaro') {
  store('ConsentAgreement', true)
  await openApp({ at: '/pages/login/login' })
  await fillIn(account, password)
  await tap('我已阅读并同意')
}

const logins = () => club.sentTo('/auth/login')

test('what is wrong with the form is told one thing at a time', async () => {
  await openApp({ at: '/pages/login/login' })
  await tap('登录')
  await see('请阅读并同意《用户协议》')
  await tap('我已阅读并同意')
  for (const [account, password, problem] of [
    ['four', '12345', '请输入5~18位账号'],
    ['fives', '12345', '请输入6~18位密码'],
    ['fives', '密'.repeat(18), '请输入6~18位密码'],
  ]) {
    await fillIn(account, password)
    await tap('登录')
    await see(problem)
    await gone(problem)
  }
  expect(club.requests).toEqual([])
})

test('a login leads to the home screen with the rights of its store', async () => {
  await openLogin('湖畔会籍何佳')
  await tap('登录', { times: 2 })
  await see('请稍等...')
  await see('Tessaro 湖畔店')
  await gone('请稍等...')
  expect(location.hash).toBe('#/pages/index/index?index=1')
  const [{ body }, ...more] = logins()
  expect(more).toEqual([])
  expect(body).toMatchObject({ username: '湖畔会籍何佳', pushId: stored('clientId') })
  expect(decrypt((body as { password: string }).password)).toBe('tessaro')
  expect([stored('loginName'), stored('userName'), stored('storeId'), stored('dataAuthority')]).toEqual([
    '湖畔会籍何佳',
    '何佳',
    102,
    1,
  ])
  // a fresh start does not ask for the login again
  await openApp()
  await see('常用功能')
})

const ofNetwork = '登录失败，请检查网络后重试'
test.each<[what: string, answer: () => void, says: string]>([
  ['a wrong password', () => undefined, '账号或密码错误'],
  ['no token', () => club.answer('/auth/login', { code: 0, msg: '账号待审核' }), '账号待审核'],
  ['nobody answers', () => club.fail('/auth/login'), ofNetwork],
  ['the server is in trouble', () => club.answer('/auth/login', '<html>', 500), ofNetwork],
  ['an empty answer', () => club.answer('/auth/login', 'null'), ofNetwork],
  ['the page of a hotel’s network', () => club.answer('/auth/login', '<html>'), ofNetwork],
  ['the login has ended', () => club.answer('/auth/login', { code: '401', msg: '账号已停用' }), '账号已停用'],
])('refused: %s', async (_, answer, says) => {
  answer()
  await openLogin('manager', 'wrong-one')
  await tap('登录')
  await see(says)
  await vi.advanceTimersByTimeAsync(1500)
  expect([sees(says), sees('请稍等...'), stored('token')]).toEqual([true, false, undefined])
  await gone(says)
  await tap('登录')
  await until(() => logins().length === 2)
})

test('a login without its rights stays on the page and can be tried again', async () => {
  const recover = club.fail('/auth/info')
  await openLogin()
  await tap('登录')
  await see(ofNetwork)
  expect([stored('userName'), stored('storeId')]).toEqual(['周敏', ''])
  recover()
  await tap('登录')
  await see('交易开单')
})

test('refused rights name no store, and the home screen opens; it takes the store once they come', async () => {
  const recover = club.answer('/auth/info', { code: 500, msg: '权限服务维护中' })
  await openLogin()
  store('userId', 1001)
  store('permissions', ['staffApp:camera'])
  await tap('登录')
  await see('权限服务维护中')
  await see('素材库')
  expect([stored('storeId'), stored('storeName'), stored('permissions')]).toEqual(['', '', ['staffApp:camera']])
  recover()
  await tap('设置')
  await tap('返回')
  await see('Tessaro 滨江店')
  await see('交易开单')
})

test('the next person on this phone does not get the rights of the last one', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await see('付款单')
  store('token', undefined)
  club.answer('/auth/info', { code: 0 })
  await openLogin('staff')
  await tap('登录')
  await see('王静')
  expect([stored('permissions'), stored('dataAuthority'), stored('jobList')]).toEqual([undefined, undefined, [1]])
  expect(sees('团购核销')).toBe(false)
})
