/*
 * Checks what `request` and `uploadRequest` do with an answer: what the caller gets, what the
 * toast says and whether the login survives. The tables give a status and a body to a simulated
 * club, then compare the settled call and the toast with what the row expects. Other tests look at
 * the headers, query and form that left, or open the whole app to follow the way to the login
 * page. Toast, storage and the club's requests are shared state, which is why a login is stored
 * before the call that needs it.
 */
import { beforeEach, expect, test } from 'vitest'
import { NoAnswer } from '@/platform/http'
import { overlays } from '@/platform/overlays'
import { store, stored } from '@/platform/storage'
import { club, gone, openApp, see, sees, until } from '@tools/screen'
import { get, LoginExpired, post, request, unasked, uploadRequest } from './request'

const said = () => overlays.toast.value?.text
/**
 * Turns a rejection into a plain value. Since `ALREADY_SHOWN` is undefined, the key `error` is
 * what tells such a rejection from an answer.
 */
const outcome = (call: Promise<unknown>) =>
  call.then(
    (answer) => ({ answer }),
    (error: unknown) => ({ error }),
  )

// The toast outlives a test, so without this a row that expects silence would read the message of
// the row before.
beforeEach(() => {
  overlays.toast.value = undefined
})

const ended = '登录状态已过期，请重新登录'
// 'answers' means that the call resolves with the body itself, even for a refusal; an object is
// compared with the whole outcome. Code 0 shows nothing while the text "0" shows its `msg`, and an
// `info` with content, such as { reason: 1 }, keeps the busy message away. A 401 code ends the
// login only under HTTP 200: under 500 it counts as a server in trouble.
test.each<[status: number, body: unknown, says: string | undefined, end: 'answers' | object]>([
  [200, { code: 0, msg: '成功', info: [1] }, undefined, 'answers'],
  [200, { code: '', info: null }, undefined, 'answers'],
  [200, { code: '0', msg: '已保存' }, '已保存', 'answers'],
  [200, { code: 500, msg: '余额不足', info: '其他' }, '余额不足', 'answers'],
  [200, { code: 500, msg: '', info: '库存不足' }, '库存不足', 'answers'],
  [200, { code: 500, info: { reason: 1 } }, undefined, 'answers'],
  [200, { code: 500, msg: null, info: null }, '网络繁忙，请稍后重试!', 'answers'],
  [200, { code: '0', msg: null, info: null }, undefined, 'answers'],
  [200, '<html>维护中</html>', undefined, 'answers'],
  [200, 'null', undefined, { error: new NoAnswer() }],
  [200, { code: '401', msg: '账号已停用' }, undefined, { error: new LoginExpired('账号已停用') }],
  [200, { code: 401 }, undefined, { error: new LoginExpired(ended) }],
  [401, '', undefined, { error: new LoginExpired(ended) }],
  [500, { code: '401', msg: '堆栈' }, '网络繁忙，请稍后重试!', { error: undefined }],
  [502, '<html>Bad Gateway</html>', '网络繁忙，请稍后重试!', { error: undefined }],
])('HTTP %i with %j', async (status, body, says, end) => {
  club.answer('/sale', body, status)
  expect(await outcome(post('/sale'))).toEqual(end === 'answers' ? { answer: body } : end)
  expect(said()).toBe(says)
})

// `unasked` replaces only the fallback for a refusal without words, so the first call stays silent
// and the second shows its `msg`.
test('a refusal without words says nothing of what nobody has asked for, and the club’s own words still do', async () => {
  const mend = club.answer('/entrance', { code: 500, msg: null, info: null })
  await unasked(() => get('/entrance'))
  expect(said()).toBeUndefined()
  mend()
  club.answer('/entrance', { code: 500, msg: '账号已停用' })
  await unasked(() => get('/entrance'))
  expect(said()).toBe('账号已停用')
})

test('nobody answers: an error without words, and nothing on the screen', async () => {
  club.fail('/sale')
  expect(await outcome(post('/sale'))).toEqual({ error: new NoAnswer() })
  expect(said()).toBeUndefined()
})

test('what leaves with a request', async () => {
  // A function and not a value, since each check has to read the request sent last.
  const headers = () => club.requests.at(-1)!.headers
  club.answer('/list', { code: 0 })
  await get('/list')
  expect(headers()).toMatchObject({ Loginname: '' })
  expect(headers()).not.toHaveProperty('authorization')

  store('token', 'mine')
  store('loginName', '湖畔会籍何佳')
  store('appVerNum', 354)
  store('clientType', 2)
  // Null and undefined fields are dropped, and the list ['1,2', 3] is joined to "1,2,3". The
  // caller's `clientType` 1 beats the stored 2 but keeps its place behind `appVerNum`. The stored
  // token beats the `authorization` handed in.
  await request('/list', { a: null, b: undefined, c: ['1,2', 3], name: '减脂50%&塑形+', clientType: 1 }, 'get', {
    authorization: 'another',
  })
  expect(headers()).toMatchObject({ Loginname: '湖畔会籍何佳', authorization: 'mine' })
  expect(Object.entries(club.requests.at(-1)!.query)).toEqual([
    ['appVerNum', '354'],
    ['clientType', '1'],
    ['c', '1,2,3'],
    ['name', '减脂50%&塑形+'],
  ])
  // A list is no record, so it leaves without the version fields and keeps its null.
  await post('/list', [{ id: 5 }, null])
  expect(club.requests.at(-1)!.body).toEqual([{ id: 5 }, null])
})

/** As the pages of the running app send it. */
const fromApp = async () => (await import('./request')).get

// The three calls are not awaited, so they all leave with the same token; the single reload shows
// that only one of the answers ended the session.
test('many answers that the login has ended: one message, one way to the login page', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await see('意见反馈')
  club.logins.clear()
  const send = await fromApp()
  for (const path of ['/auth/info', '/auth/storeList', '/common/getPushDeviceId'])
    void outcome(send(`/saas-staff-api${path}`))
  await see('账号登录')
  await see('登录状态已过期，请重新登录！')
  await gone('登录状态已过期，请重新登录！')
  expect([location.hash, sees('意见反馈')]).toEqual(['#/pages/login/login', false])
  expect(location.reload).toHaveBeenCalledOnce()
})

test('an answer to an older login ends nothing', async () => {
  store('token', 'older')
  const release = club.delay('/late')
  club.answer('/late', { code: '401' })
  const late = outcome(get('/late'))
  // The request took its token when it was called, so this change comes too late for it. Its 401
  // therefore concerns "older": the call still rejects as expired, but "newer" stays.
  store('token', 'newer')
  release()
  expect(await late).toMatchObject({ error: { auth: true } })
  expect(stored('token')).toBe('newer')
})

const picture = new File(['签名'], '签名.png')
// Uploads go by the code and not by the status: HTTP 500 without a code still answers. Only `msg`
// is shown, so the text in `info` of code 5 stays unsaid, yet it also keeps the busy message away.
test.each<[status: number, body: unknown, says: string | undefined, end: object]>([
  [200, '', undefined, { answer: {} }],
  [500, { info: { url: 'x' } }, undefined, { answer: { info: { url: 'x' } } }],
  [200, { code: '0', info: { url: 'x' } }, undefined, { answer: { code: '0', info: { url: 'x' } } }],
  [200, '<html>维护中</html>', undefined, { error: expect.any(SyntaxError) }],
  [200, { code: '401', msg: '请登录' }, '请登录', { error: undefined }],
  [200, { code: 5, info: '太大' }, undefined, { error: undefined }],
  [200, { code: 5, msg: null }, '网络繁忙，请稍后重试!', { error: undefined }],
])('an upload answered with HTTP %i and %j', async (status, body, says, end) => {
  store('token', 'mine')
  club.answer('/picture', body, status)
  expect(
    await outcome(uploadRequest('/picture', picture, { clientType: 7, scene: 'sign', id: undefined }, 'post')),
  ).toEqual(end)
  expect(said()).toBe(says)
  // Holds for the row with code 401 too: an upload shows that refusal and leaves the login alone.
  expect(stored('token')).toBe('mine')
  const [{ headers, body: form }] = club.sentTo('/picture')
  expect(headers).toMatchObject({ Authorization: 'mine' })
  expect(headers).not.toHaveProperty('Loginname')
  // The fourth argument names the file's field, so 'post' is no HTTP method here. The undefined
  // `id` is left out, and `appVerNum` is empty because none is stored.
  expect(Object.entries(form as object).map(([name, value]) => (value instanceof File ? name : [name, value]))).toEqual(
    [['appVerNum', ''], ['clientType', '7'], ['scene', 'sign'], 'post'],
  )
})

// The missing token is noticed before anything is sent, which is why the club has no request for
// the picture.
test('without a login nothing is uploaded and the login page opens', async () => {
  await openApp({ at: '/pages/login/register' })
  await see('账号注册')
  const { uploadRequest: upload } = await import('./request')
  expect(await outcome(upload('/picture', picture))).toMatchObject({ error: { auth: true } })
  await see('账号登录')
  expect(club.sentTo('/picture')).toEqual([])
  await until(() => location.hash === '#/pages/login/login')
})
