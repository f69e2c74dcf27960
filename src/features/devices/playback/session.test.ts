/*
 * Tests `usePlaySession` without a page, on a fake clock and against the demo club. A start sends
 * a POST, renewals follow on a timer and a stop sends a DELETE to the same path. Meanwhile the
 * session keeps a record in the storage, by which a lost one is found again. The tests break this
 * chain at each point and compare the phase, the play address and the message with what the club
 * still counts as playing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { store, stored } from '@/platform/storage'
import { type ReachableClub, useClub } from '@tools/transport'
import { usePlaySession } from './usePlaySession'

vi.mock('@/api/session', () => ({ expireSession: vi.fn() }))

const SESSIONS = '/play-sessions'
const STATUS = '/play-session-status'
/**
 * The record belongs to one store and one login name, so another account on the same device does
 * not find it.
 */
const KEY = 'saas-staff-video-recovery:101:manager'

let club: ReachableClub
/**
 * Stops the scope opened last. It does nothing at first, so the cleanup can call it in any case.
 */
let close = () => {}

beforeEach(() => {
  vi.useFakeTimers()
  club = useClub()
  store('token', club.signIn('manager').token)
  store('loginName', 'manager')
})
// The storage is emptied because a record left by one test would look like an unfinished session
// to the next.
afterEach(() => {
  close()
  club.leave()
  localStorage.clear()
})

/** The session of a page that shows this camera. */
function open(camera = '7001') {
  const cameraId = ref(camera)
  const message = ref('')
  // The scope takes the place of a component: stopping it ends what was set up inside.
  const scope = effectScope()
  close = () => scope.stop()
  const session = scope.run(() => usePlaySession({ storeId: ref('101'), cameraId, message }))!
  return { ...session, cameraId, message }
}
/**
 * One millisecond is enough to let pending promises go on and due answers arrive, without reaching
 * a renewal.
 */
const settle = () => vi.advanceTimersByTimeAsync(1)
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
/**
 * Wraps the record as a successful answer. Like `club.answer` it returns the function that ends
 * the replacement.
 */
const answer = (path: string, record: object) => club.answer(path, { code: 0, info: record })
/**
 * Starting and stopping share a path, so only the method tells them apart.
 */
const sent = (method: string) => club.sentTo(SESSIONS).filter((request) => request.method === method)
/** How many sessions the demo service counts as playing. */
const running = () => club.cameras.sessions.filter(({ state }) => state === 'playing').length

test('a session plays, is renewed as long as it does, and is released by a stop', async () => {
  const page = open()
  await page.play('live')
  expect(page.phaseLabel.value).toBe('播放中')
  expect(page.playUrl.value).toMatch(/index\.m3u8$/)
  expect(stored(KEY)).toMatchObject({ cameraId: '7001', pendingCreate: { mode: 'live' } })
  // without renewals the session would have expired long ago
  await wait(300)
  // One renewal every 30 seconds makes 10 in 300 seconds.
  expect([page.phase.value, club.sentTo('/renew').length]).toEqual(['playing', 10])
  // the second tap does nothing
  await Promise.all([page.stop(), page.stop()])
  expect([page.phase.value, page.isLocked.value, page.playUrl.value]).toEqual(['stopped', false, ''])
  expect([sent('DELETE').length, running(), stored(KEY)]).toEqual([1, 0, undefined])
  await wait(60)
  expect(club.sentTo('/renew')).toHaveLength(10)
})

// Shorter delays than 10 seconds are raised to 10, text is read as a number, and zero or nothing
// means 30.
test.each([
  [5, 10],
  ['45', 45],
  [0, 30],
  [undefined, 30],
])('told to renew after %s seconds, it does after %i', async (renewAfterSeconds, seconds) => {
  // The address has to pass the check for play addresses, hence the page's own origin. With
  // another one nothing would play and no renewal would follow.
  const playUrl = `${location.origin}/play/${'s'.repeat(16)}/${'k'.repeat(43)}/index.m3u8`
  answer(SESSIONS, { sessionId: 's', state: 'playing', playUrl, renewAfterSeconds })
  await open().play('live')
  // Looks a tenth of a second before and after the expected moment, which pins the delay from both
  // sides.
  await wait(seconds - 0.1)
  expect(club.sentTo('/renew')).toHaveLength(0)
  await wait(0.2)
  expect(club.sentTo('/renew')).toHaveLength(1)
})

test('a start whose answer is lost can be looked up, and repeated without a second session', async () => {
  const mend = club.fail(SESSIONS, 'after')
  const page = open()
  await page.play('playback', '2026-03-01T09:00:00+08:00')
  mend()
  // The start was carried out and only its answer lost. Removing the session here makes the lookup
  // find nothing, so the phase stays unknown and the retry is offered.
  club.cameras.sessions.length = 0
  expect(page.phase.value).toBe('unknown')
  expect(page.message.value).toMatch(/；请查询状态或重试原请求，勿重复开始。$/)
  await page.recover()
  // No session number has arrived yet, so the lookup names the request by the id that the start
  // was sent with.
  expect(club.sentTo(STATUS)[0].query).toEqual({
    cameraId: '7001',
    requestId: (sent('POST')[0].body as { requestId: string }).requestId,
  })
  expect([page.phase.value, page.canRetry.value]).toEqual(['unknown', true])
  // starting anew does not make a second session
  void page.play('live')
  await page.retryCreate()
  // The first start and the retry make two; the `play` in between sent nothing. The retry repeats
  // the same body with the same request id, by which the service can recognise it.
  expect(sent('POST')).toHaveLength(2)
  expect(sent('POST')[1].body).toEqual(sent('POST')[0].body)
})

test('what the service refuses for good is over, and can be tried anew', async () => {
  const busy = open('7001')
  await busy.play('live')
  // A second page for the same camera is refused because the first is still playing. The refusal
  // is final, so this page is not locked and may start again.
  const page = open('7001')
  await page.play('live')
  expect([page.phase.value, page.isLocked.value]).toEqual(['failed', false])
  expect(page.message.value).toBe('该通道正在被其他同事观看，请稍后再试')

  // Code 500 alone would leave the outcome open. The word at the start of the message makes it a
  // definite failure, so there is nothing to retry.
  const mend = club.answer(SESSIONS, { code: 500, msg: 'VIDEO_CAPACITY: 已满' })
  await page.play('live')
  expect([page.phase.value, page.message.value, page.canRetry.value]).toEqual(['failed', 'VIDEO_CAPACITY: 已满', false])
  mend()
  // The first page still holds camera 7001, so a free one is needed.
  page.cameraId.value = '7002'
  await page.play('live')
  expect(page.phase.value).toBe('playing')
})

test.each<[what: string, record: object, phase: string, message: string]>([
  ['a stream from elsewhere', { playUrl: 'https://evil.example/index.m3u8' }, 'unknown', '播放地址校验失败'],
  ['a state of its own', { state: 'starting' }, 'unknown', '播放状态尚未确认'],
  ['an expired session', { state: 'expired' }, 'expired', '播放状态尚未确认'],
])('%s plays nothing and can be stopped', async (_what, record, phase, message) => {
  // The record of each row overrides the state or adds an address. A session exists in all three
  // cases, so the page stays locked until it is stopped, but nothing is played or renewed.
  const mend = answer(SESSIONS, { sessionId: 's', state: 'playing', ...record })
  const page = open()
  await page.play('live')
  mend()
  expect([page.phase.value, page.playUrl.value, page.isLocked.value]).toEqual([phase, '', true])
  expect(page.message.value).toContain(message)
  await wait(60)
  expect(club.sentTo('/renew')).toHaveLength(0)
  answer(SESSIONS, { sessionId: 's', state: 'stopped' })
  await page.stop()
  expect(page.phase.value).toBe('stopped')
})

test('a stop that is not confirmed can be sent again; one that is lost says so', async () => {
  const page = open()
  await page.play('live')
  // The club takes the stop but does not confirm it yet. The phase waits in between, and a further
  // stop is sent instead of being ignored.
  club.cameras.stopsLate = true
  await page.stop()
  expect([page.phase.value, page.message.value]).toEqual([
    'stop_pending',
    '服务器尚未确认释放，请再次点击停止或查询状态。',
  ])
  const mend = club.fail(SESSIONS)
  await page.stop()
  expect(page.message.value).toBe('停止未确认：网络响应未确认，请查询会话状态')
  mend()
  await page.stop()
  // The unconfirmed stop, the lost one and the last one make three.
  expect([page.phase.value, sent('DELETE').length]).toEqual(['stopped', 3])
})

test('without a number for its session, a stop asks for it first', async () => {
  const mend = club.fail(SESSIONS, 'after')
  const page = open()
  await page.play('live')
  mend()
  // The club is playing although the page never learned the session number. The stop looks it up
  // by the request first and only then sends its DELETE.
  expect(running()).toBe(1)
  await page.stop()
  expect([page.phase.value, running(), sent('DELETE').length]).toEqual(['stopped', 0, 1])

  // Without 'after' the start is not carried out, so the lookup has no session to find. The stop
  // cannot name one and the phase stays unknown.
  club.fail(SESSIONS)
  await page.play('live')
  await page.stop()
  expect([page.phase.value, page.message.value]).toEqual([
    'unknown',
    '尚未取得会话编号，请查询状态或重试原请求后再停止。',
  ])
})

test('a lost renewal ends the picture; after a broken stream there is none', async () => {
  const page = open()
  await page.play('live')
  const mend = club.fail('/renew')
  await wait(30)
  // When a renewal is not confirmed the session may have ended, so the address is cleared at once.
  expect([page.phase.value, page.playUrl.value]).toEqual(['unknown', ''])
  expect(page.message.value).toBe('会话续租未确认，已暂停拉流，请查询或停止当前会话。')
  mend()
  // the same request again takes up the same session
  await page.retryCreate()
  expect([page.phase.value, running()]).toEqual(['playing', 1])

  // Holds the next renewal so that the stream breaks while it is under way. Its late answer must
  // not bring the picture back or plan another renewal: one failed and one held make two. After 95
  // seconds without any, the club reports the session as expired.
  const release = club.delay('/renew')
  await wait(30)
  page.lose()
  release()
  await wait(95)
  expect([page.phase.value, page.playUrl.value, club.sentTo('/renew').length]).toEqual(['playing', '', 2])
  expect(page.message.value).toBe('视频流连接中断，请点击停止播放后重新连接。')
  await page.recover()
  expect([page.phaseLabel.value, page.isLocked.value]).toEqual(['会话到期', true])
})

test('going away releases at once, and an answer for what was left changes nothing that came after', async () => {
  const page = open()
  const release = club.delay(SESSIONS)
  void page.play('live')
  // The start must have been sent before the page is left, otherwise there would be no late answer
  // to test.
  await settle()
  page.leave()
  expect([page.phase.value, stored(KEY)]).toEqual(['idle', undefined])
  expect(page.message.value).toBe('切入后台已自动释放视频连接，返回后可重新开始播放。')
  page.cameraId.value = '7002'
  await page.play('live')
  release()
  await settle()
  // The session of the abandoned start has been released as well, so only that of camera 7002 is
  // playing.
  expect([page.phase.value, running()]).toEqual(['playing', 1])

  // Now the answer to a stop is the late one. It must not end the session that was started after
  // it.
  const late = club.delay(SESSIONS)
  void page.stop()
  await settle()
  page.leave()
  await page.play('live')
  late()
  await settle()
  expect([page.phase.value, running()]).toEqual(['playing', 1])

  page.leave()
  page.leave()
  // Leaving is not awaited, so the release needs this moment to reach the club. Leaving twice does
  // no harm.
  await settle()
  expect(running()).toBe(0)
})

test('what a killed app has left behind is found by its next start, and only to be stopped', async () => {
  await open().play('live')
  const left = stored(KEY)!
  // A killed app cleans nothing up, so the scope is not stopped and the session goes on at the
  // club.
  close = () => {}

  store('loginName', 'sales')
  expect(open().restore()).toBeUndefined()
  store('loginName', 'manager')
  // older apps stored JSON text
  store(KEY, JSON.stringify(left))
  // Opened without a camera: the record supplies it.
  const page = open('')
  const asking = page.restore()
  expect(page.message.value).toBe('检测到上次未确认释放的播放会话，正在同步状态…')
  await asking
  expect(club.sentTo(STATUS)[0].query).toHaveProperty('sessionId')
  // The session is playing at the club, but the page gets no address for it and can only stop it.
  expect([page.cameraId.value, page.phase.value, page.playUrl.value]).toEqual(['7001', 'playing', ''])
  expect(page.message.value).toBe('原会话仍在播放中，请先点击停止播放确认释放。')
  await page.stop()
  expect([running(), stored(KEY)]).toEqual([0, undefined])

  // A record that cannot be read is removed, so that it does not come up at each start.
  store(KEY, '{"cameraId":')
  expect(page.restore()).toBeUndefined()
  expect(stored(KEY)).toBeUndefined()
})
