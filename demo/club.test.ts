import { JSEncrypt } from 'jsencrypt'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { accounts } from './accounts'
import { signingSalt } from './key'
import { type ReachableClub, useClub } from './transport'

let club: ReachableClub

beforeEach(() => {
  club = useClub()
})
afterEach(() => club.leave())

interface Body {
  code: number | string
  msg: string
  info: unknown
  token: string
  permissions: string[]
  storeId: number
}

async function call(method: string, path: string, token = '', body?: object) {
  const headers = { authorization: token, Loginname: '', 'content-type': 'application/json' }
  const response = await fetch(`/saas-staff-api${path}`, { method, headers, body: body && JSON.stringify(body) })
  return { status: response.status, ...((await response.json()) as Body) }
}

function signIn(username: string, password: string) {
  const key = new JSEncrypt()
  key.setPublicKey(import.meta.env.VITE_PASSWORD_KEY as string)
  return call('POST', '/auth/login', '', { username, password: key.encrypt(password), pushId: '' })
}

test('every demo account signs in with its encrypted password and no other', async () => {
  for (const { account, password } of accounts) expect((await signIn(account, password)).token).toBeTruthy()
  expect(await signIn('manager', 'wrong-one')).toMatchObject({ code: 500, msg: '账号或密码错误' })
  expect(import.meta.env.VITE_SIGNING_SALT).toBe(signingSalt)
})

test('a login answers until it ends, another device does not end it', async () => {
  const { token } = await signIn('coach', 'tessaro')
  await signIn('coach', 'tessaro')
  expect(await call('GET', '/auth/info', token)).toMatchObject({ code: 0, storeId: 101 })
  await call('DELETE', '/auth/logout', token, {})
  expect(await call('GET', '/auth/info', token)).toMatchObject({ code: '401' })
})

test('another store brings other rights and other counts', async () => {
  const { token } = await signIn('manager', 'tessaro')
  const see = async () => [
    (await call('GET', '/auth/info', token)).permissions,
    (await call('POST', '/member/MemberController/memberCountMain', token, {})).info,
  ]
  const [rights, counts] = await see()
  expect(await call('GET', '/auth/change/102', token)).toMatchObject({ code: 0 })
  const [otherRights, otherCounts] = await see()
  expect(otherRights).not.toEqual(rights)
  expect(otherCounts).not.toEqual(counts)
})

test('what the back end does not know is refused loudly', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { token } = await signIn('sales', 'tessaro')
  expect(await call('GET', '/auth/nowhere', token)).toMatchObject({ status: 404 })
  expect(await call('POST', '/auth/info', token, {})).toMatchObject({ status: 404 })
  expect(await call('POST', '/common/getEntrance', token, { storeId: 101 })).toMatchObject({
    status: 400,
    msg: 'missing: entranceName',
  })
  expect(told).toHaveBeenCalledTimes(3)
  expect(told.mock.calls.join()).not.toContain(token)
})
