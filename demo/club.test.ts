/*
 * Drives the demo club over fetch, the way the app would, and checks what its endpoints answer.
 * Each test starts with a club from useClub and leaves it at the end. Most tests sign in first,
 * either through the login endpoint or with club.signIn, and hand the token to every later call.
 * Those about the network set failures, delays and ready answers on the club itself. The last ones
 * send nothing and look straight at the club's records.
 */
import type { Hono } from 'hono'
import { JSEncrypt } from 'jsencrypt'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { signingSalt } from './account/key'
import { accounts } from './accounts'
import { openClub } from './club'
import { rights } from './shared/rights'
import { type ReachableClub, useClub } from '../tools/transport'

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
  // Behind the login, a request that is no upload is refused without a Loginname header. The check
  // only asks whether it is there, so an empty one will do.
  const headers = { authorization: token, Loginname: '', 'content-type': 'application/json' }
  // Without a body, undefined is passed on, since fetch throws when a GET has one.
  const response = await fetch(`/saas-staff-api${path}`, { method, headers, body: body && JSON.stringify(body) })
  return { status: response.status, ...((await response.json()) as Body) }
}

/**
 * A wrong password does not make this reject. It resolves with an error code and no token, so
 * callers must look at the answer.
 */
function signIn(username: string, password: string) {
  const key = new JSEncrypt()
  key.setPublicKey(import.meta.env.VITE_PASSWORD_KEY as string)
  return call('POST', '/auth/login', '', { username, password: key.encrypt(password), pushId: '' })
}

test('every demo account signs in with its encrypted password and no other', async () => {
  for (const { account, password } of accounts) expect((await signIn(account, password)).token).toBeTruthy()
  expect(await signIn('manager', 'wrong-one')).toMatchObject({ code: 500, msg: '账号或密码错误' })
  // The app's build and the demo each hold this salt, and the two must stay equal.
  expect(import.meta.env.VITE_SIGNING_SALT).toBe(signingSalt)
})

test('a login answers until it ends, another device does not end it', async () => {
  const { token } = await signIn('coach', 'tessaro')
  // The token of this second login is dropped on purpose: the first one has to go on working.
  await signIn('coach', 'tessaro')
  expect(await call('GET', '/auth/info', token)).toMatchObject({ code: 0, storeId: 101 })
  await call('DELETE', '/auth/logout', token, {})
  // The code is the text '401' here, not a number, and toMatchObject tells the two apart.
  expect(await call('GET', '/auth/info', token)).toMatchObject({ code: '401' })
})

test('another store brings other rights and other counts', async () => {
  const { token } = await signIn('manager', 'tessaro')
  const see = async () => [
    (await call('GET', '/auth/info', token)).permissions,
    (await call('POST', '/member/MemberController/memberCountMain', token, {})).info,
  ]
  const [rights, counts] = await see()
  // The token stays the same afterwards, so the store must be kept with the login in the club.
  expect(await call('GET', '/auth/change/102', token)).toMatchObject({ code: 0 })
  const [otherRights, otherCounts] = await see()
  expect(otherRights).not.toEqual(rights)
  expect(otherCounts).not.toEqual(counts)
})

test('an uploaded picture comes back from its address', async () => {
  const form = new FormData()
  for (const field of ['appVerNum', 'clientType']) form.append(field, '1')
  // 200 followed by 13 is not valid UTF-8, so these bytes would come back changed if the body were
  // turned into text on its way.
  form.append('file', new File([new Uint8Array([0, 200, 13, 10])], '签名.png', { type: 'image/png' }))
  // No content type is set, because fetch has to write it with the boundary of the form. An upload
  // may also come without Loginname.
  const headers = { Authorization: club.signIn('sales').token }
  const sent = await fetch('/saas-staff-api/staff/StaffController/uploadHead', { method: 'POST', headers, body: form })
  const { info } = (await sent.json()) as { info: { success: boolean; url: string } }
  expect(info.success).toBe(true)
  const kept = await fetch(info.url)
  expect(kept.headers.get('content-type')).toBe('image/png')
  expect([...new Uint8Array(await kept.arrayBuffer())]).toEqual([0, 200, 13, 10])
})

test('the network fails, holds back and invents as it is told', async () => {
  const { token } = club.signIn('manager')
  const switchStore = () => call('GET', '/auth/change/102', token)
  const storeNow = async () => (await call('GET', '/auth/info', token)).storeId

  // With 'after' the club does its work and only the answer gets lost: the call rejects, yet the
  // store has changed to 102.
  const recover = club.fail('/auth/change', 'after')
  await expect(switchStore()).rejects.toThrow()
  expect(await storeNow()).toBe(102)
  recover()
  expect(await switchStore()).toMatchObject({ code: 0 })

  const order: string[] = []
  const release = club.delay('/auth/storeList')
  const late = call('GET', '/auth/storeList', token).then(() => order.push('first'))
  // Only the first call is held back. If this one were too, the await would never end, since the
  // release comes after it.
  await call('GET', '/auth/storeList', token).then(() => order.push('second'))
  release()
  await late
  expect(order).toEqual(['second', 'first'])

  club.answer('/auth/storeList', { code: 500, msg: '系统繁忙' })
  expect(await call('GET', '/auth/storeList', token)).toMatchObject({ msg: '系统繁忙' })
  // The late call, the one that overtook it and the one with the ready answer all count.
  expect(club.sentTo('/auth/storeList')).toHaveLength(3)
})

test('what the back end does not know is refused loudly', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { token } = await signIn('sales', 'tessaro')
  expect(await call('GET', '/auth/nowhere', token)).toMatchObject({ status: 404 })
  // The path exists, but only for GET.
  expect(await call('POST', '/auth/info', token, {})).toMatchObject({ status: 404 })
  expect(await call('POST', '/common/getEntrance', token, { storeId: 101 })).toMatchObject({
    status: 400,
    msg: 'missing: entranceName',
  })
  // One report for each of the three wrong calls, and none may give away the token.
  expect(told).toHaveBeenCalledTimes(3)
  expect(told.mock.calls.join()).not.toContain(token)
})

test('two families that answer one path are an error at the start', async () => {
  // The club module opens a club while it loads, so it has to be loaded anew for the replaced
  // family to be seen.
  vi.resetModules()
  vi.doMock('./account/notices.endpoints', () => ({
    // Parameter names are cut down to a colon before paths are compared, so this collides whatever
    // the other endpoint calls its parameter.
    beforeLogin: (side: Hono) => side.get('/auth/change/:store', (c) => c.body(null)),
    behindLogin: undefined,
    outside: undefined,
  }))
  await expect(import('./club')).rejects.toThrow('GET /saas-staff-api/auth/change/:')
  vi.doUnmock('./account/notices.endpoints')
})

test('who looks at the demo club reads no name that looks like broken data', () => {
  const { vouchers, ...books } = { ...openClub(), app: undefined }
  // The 20 characters on either side are there to show the place when the test fails.
  expect(JSON.stringify([books, vouchers.redeemed]).match(/.{20}(%&|50%).{20}/g)).toBeNull()
})

test('whoever has redeemed a voucher may do so in its store', () => {
  // Without this, an empty list would pass the loop below unchecked.
  expect(club.vouchers.redeemed.length).toBeGreaterThan(12)
  for (const { storeId, sysUserId } of club.vouchers.redeemed) {
    // The rights are those of the post in the voucher's own store, as one person can have several
    // posts.
    const post = club.staff.find(({ id }) => id === sysUserId)!.posts.find((one) => one.storeId === storeId)!
    expect(rights[post.rights]).toContain('staff:mtMainBtn')
  }
})
