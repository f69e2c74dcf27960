/*
 * Runs the video calls and their checks against a stubbed `fetch`, so address, method, body,
 * headers and the mapping of failures pass through the real request code, while ending a login is
 * a mock that is only counted. Tables drive the calls, the failing answers and the play addresses.
 * The remaining tests cover the quiet stop, pictures, dates, request ids and the camera cache.
 * `beforeEach` restores the stub and the stored login, which one test removes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '@/platform/storage'
import { getBoundCamerasCache, setBoundCamerasCache } from './boundCameras'
import * as video from './equipmentVideo'
import { expireSession } from './session'
import { chinaDate, generateRequestId, validatePlayUrl, validateSnapshotDataUrl } from './videoChecks'

// Vitest hoists this above the imports, so the video code already receives the mock when it loads.
// The factory replaces the whole module: `expireSession` is the one export that exists here.
vi.mock('./session', () => ({ expireSession: vi.fn() }))

const answer = vi.fn<typeof fetch>()

// `mockReset` also drops the answer that the test before prepared, so a test that forgets its own
// gets none of the old ones.
beforeEach(() => {
  vi.stubGlobal('fetch', answer)
  answer.mockReset()
  vi.mocked(expireSession).mockClear()
  store('token', 'token-1')
  store('loginName', '林可心')
})

/**
 * `as const` keeps `mode` the literal "live"; widened to string it would not fit `PlayRequest`.
 */
const wish = { cameraId: '7', mode: 'live', requestId: 'a'.repeat(32) } as const

// The id "a/b" must arrive as "a%2Fb", one segment of the path, or its slash would address another
// endpoint. A GET carries its fields in the query and no body.
test.each<[method: string, path: string, body: unknown, call: () => Promise<unknown>]>([
  ['POST', '/bound-cameras', {}, () => video.fetchBoundCameras()],
  ['POST', '/camera-detail', { cameraId: '7' }, () => video.fetchCameraDetail('7')],
  ['POST', '/camera-snapshot', { cameraId: '7', force: false }, () => video.fetchCameraSnapshot('7')],
  [
    ...(['POST', '/calendar', { cameraId: '7', year: 2026, month: 3 }] as const),
    () => video.fetchVideoCalendar({ cameraId: '7', year: 2026, month: 3 }),
  ],
  [
    ...(['POST', '/recordings', { cameraId: '7', date: '2026-03-01' }] as const),
    () => video.fetchVideoRecordings({ cameraId: '7', date: '2026-03-01' }),
  ],
  ['POST', '/play-sessions', wish, () => video.createPlaySession(wish)],
  ['POST', '/play-sessions/a%2Fb/renew', { cameraId: '7' }, () => video.renewPlaySession('a/b', '7')],
  ['DELETE', '/play-sessions/a%2Fb', undefined, () => video.stopPlaySession('a/b')],
  [
    ...(['GET', '/play-session-status?cameraId=7&requestId=r%201', undefined] as const),
    () => video.fetchPlaySessionStatus({ cameraId: '7', requestId: 'r 1' }),
  ],
])('%s %s', async (method, path, body, call) => {
  // The code is text here, which counts like the number 200; the caller gets `info` alone, without
  // the envelope.
  answer.mockResolvedValue(Response.json({ code: '200', info: { sessionId: 's' } }))
  await expect(call()).resolves.toEqual({ sessionId: 's' })
  const [url, sent] = answer.mock.lastCall!
  expect(url).toBe(`/saas-staff-api/staff/equipmentVideo${path}`)
  // An `undefined` body stays `undefined`, while `{}` is truthy and is expected as the text "{}".
  expect([sent!.method, sent!.body]).toEqual([method, body && JSON.stringify(body)])
  expect(new Headers(sent!.headers).get('authorization')).toBe('token-1')
})

// The rows follow the order of the checks: 401 as status or code first, then any status but 200,
// then the code. With 500 and no message of its own the outcome reads as unconfirmed, yet
// `rejected` is still taken from the body.
test.each<[status: number, body: string, error: object]>([
  [200, '{}', { message: '视频请求失败', rejected: false }],
  [200, '[]', { message: '视频请求失败' }],
  [200, '{"code":409,"message":"占用","videoOutcome":"rejected"}', { message: '占用', code: 409, rejected: true }],
  [500, '{"videoOutcome":"rejected"}', { message: '网络响应未确认，请查询会话状态', statusCode: 500, rejected: true }],
  [502, '<html>', { statusCode: 502, rejected: false, auth: false }],
  [200, '{"code":"401"}', { message: '登录状态已过期，请重新登录', auth: true }],
  [401, '{"msg":"请登录"}', { message: '请登录', auth: true }],
])('an answer of %i %s', async (status, body, error) => {
  answer.mockResolvedValue(new Response(body, { status }))
  await expect(video.createPlaySession(wish)).rejects.toMatchObject(error)
  // Rows without `auth`, and the 502 row where it is false, expect that the login is left alone.
  expect(expireSession).toHaveBeenCalledTimes('auth' in error && error.auth ? 1 : 0)
})

test('without an answer nothing is known; a quiet stop never ends a login', async () => {
  answer.mockRejectedValue(new TypeError('Failed to fetch'))
  const lost = { message: '网络响应未确认，请查询会话状态', rejected: false }
  await expect(video.stopPlaySession('s')).rejects.toMatchObject(lost)
  // Forgets the failed stop above, so that the count at the end covers the quiet stops alone.
  answer.mockClear()
  answer.mockResolvedValue(new Response('{"code":401}', { status: 401 }))
  video.stopVideoSessionQuietly('a/b')
  // Read without awaiting anything: the request has to be out before the function returns, since
  // its page may be going away.
  expect(answer.mock.lastCall).toMatchObject([
    '/saas-staff-api/staff/equipmentVideo/play-sessions/a%2Fb',
    { method: 'DELETE', keepalive: true, body: undefined },
  ])
  await Promise.resolve()
  expect(expireSession).not.toHaveBeenCalled()
  // Without a token the second stop returns before it sends, so the count stays at one.
  store('token', undefined)
  video.stopVideoSessionQuietly('s')
  expect(answer).toHaveBeenCalledOnce()
})

/**
 * 16 and 43 characters are the lengths that pass; the table below tries 15 of the first and 44 of
 * the second, and both are refused.
 */
const path = `/play/${'s'.repeat(16)}/${'k'.repeat(43)}/index.m3u8`

// Upper case in the host, the default port 443 and a slash after the origin make no difference.
// Spellings that a URL parser would quietly tidy, such as ":0443", a leading space, a backslash or
// a bare "?", are refused, and plain http passes for localhost only.
test.each<[address: unknown, origin: string, isPlayed: boolean]>([
  [`https://video.example${path}`, 'https://video.example', true],
  [`https://VIDEO.example:443${path}`, 'https://video.example/', true],
  [`http://localhost:3000${path}`, 'http://localhost:3000', true],
  [`http://video.example${path}`, 'http://video.example', false],
  [`https://video.example:0443${path}`, 'https://video.example', false],
  [`https://video.example:8443${path}`, 'https://video.example', false],
  [`HTTPS://video.example${path}`, 'https://video.example', false],
  [`https://video.example@evil.example${path}`, 'https://video.example', false],
  [`https://video.example\\${path}`, 'https://video.example', false],
  [`https://video.example${path}?`, 'https://video.example', false],
  [`https://video.example${path}#`, 'https://video.example', false],
  [` https://video.example${path}`, 'https://video.example', false],
  [`https://video.example${path.replace('/ss', '/s')}`, 'https://video.example', false],
  [`https://video.example${path.replace('/kk', '/kkk')}`, 'https://video.example', false],
  [`https://video.example${path}`, 'https://video.example/streams', false],
  [undefined, 'https://video.example', false],
])('a stream at %s from %s: %s', (address, origin, isPlayed) => {
  // The address comes back exactly as given, not normalised: "VIDEO.example:443" keeps its
  // capitals and port.
  if (isPlayed) expect(validatePlayUrl(address, origin)).toBe(address)
  else expect(() => validatePlayUrl(address, origin)).toThrow('播放地址校验失败，请停止会话后联系管理员。')
})

test('only a JPEG of a sound size is drawn', () => {
  const start = 'data:image/jpeg;base64,'
  // `padEnd` counts the prefix too, so the whole text is 900,000 characters long, the largest
  // accepted; the first refused one has a single character more.
  const picture = start.padEnd(900_000, 'A')
  expect(validateSnapshotDataUrl(picture)).toBe(picture)
  const refused = [
    `${picture}A`,
    start.padEnd(31, 'A'),
    picture.replace('jpeg', 'svg+xml'),
    `${start}AAAA"AAAAAA`,
    null,
  ]
  // A refused picture yields an empty text and no exception, unlike a refused play address.
  expect(refused.map(validateSnapshotDataUrl)).toEqual(['', '', '', '', ''])
})

test('a day begins when it begins in Beijing, and no two wishes have one id', () => {
  // Beijing is eight hours ahead of UTC: 15:59:59Z is 23:59:59 there, and one second later the
  // next date begins. Both a `Date` and milliseconds are accepted.
  expect(chinaDate(new Date('2026-02-28T15:59:59Z'))).toBe('2026-02-28')
  expect(chinaDate(Date.parse('2026-02-28T16:00:00Z'))).toBe('2026-03-01')
  expect(generateRequestId()).toMatch(/^[\da-f]{32}$/)
  expect(generateRequestId()).not.toBe(generateRequestId())
})

test('the cameras known are one store’s, and nobody changes them from outside', () => {
  setBoundCamerasCache({ storeId: 101, totalCount: 1, cameras: [{ id: 7, name: '前台' }] })
  // Changes the copy that was handed out; the next read must still say "前台".
  getBoundCamerasCache()!.cameras[0].name = '泳池'
  // The store was set as the number 101 and is kept as text, so either form finds it; the missing
  // `groups` became an empty list.
  expect(getBoundCamerasCache('101')).toEqual({
    storeId: '101',
    totalCount: 1,
    groups: [],
    cameras: [{ id: 7, name: '前台' }],
  })
  expect(getBoundCamerasCache(102)).toBeUndefined()
  setBoundCamerasCache(null)
  expect(getBoundCamerasCache()).toBeUndefined()
})
