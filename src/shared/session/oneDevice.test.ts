/*
 * Plays a scripted server against the running app: the answer at DEVICE names the device the
 * account uses last, and the count of logout requests and the stored token show whether the login
 * here ended.
 */
import { expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import { club, gone, leaveAndReturn, openApp, see, sees, tap, until } from '@tools/screen'

const words = '账号已在其它设备登录，请重新登录'
const DEVICE = '/getPushDeviceId'
const asked = () => club.sentTo(DEVICE).length
const signOuts = () => club.sentTo('/auth/logout').length

async function openReplacedPhone() {
  store('clientId', 'this phone')
  club.answer(DEVICE, { info: 'another phone' })
  await openApp({ as: 'coach' })
}

test('an account that signed in elsewhere is told once and signed out here', async () => {
  await openReplacedPhone()
  await see(words)
  expect(sees('取消')).toBe(false)
  // the launch page has gone meanwhile, below the question
  await vi.advanceTimersByTimeAsync(2000)
  // The token is still in `told`, so this return asks the server again but opens no second
  // question.
  leaveAndReturn()
  await until(() => asked() === 2)
  await tap('确定')
  // CheckClientId pauses 1500 ms after the tap, so at 1400 nothing has been sent.
  await vi.advanceTimersByTimeAsync(1400)
  expect([signOuts(), sees(words)]).toEqual([0, false])
  await see('账号登录')
  expect([signOuts(), stored('token')]).toEqual([1, undefined])
})

// The id is trimmed before comparing, null becomes an empty text, a failure is caught, and code
// 500 voids even a different id.
test.each<[string, () => void]>([
  ['the same phone', () => club.answer(DEVICE, { code: 0, info: ' this phone\n' })],
  ['no phone', () => club.answer(DEVICE, { code: 0, info: null })],
  ['nothing', () => club.fail(DEVICE)],
  ['a refusal', () => club.answer(DEVICE, { code: 500, info: 'another phone' })],
])('the server tells of %s: the login goes on, and the next return asks again', async (_, answer) => {
  store('clientId', 'this phone')
  answer()
  await openApp({ as: 'coach' })
  await see('常用功能')
  leaveAndReturn()
  await until(() => asked() === 2)
  await vi.advanceTimersByTimeAsync(1000)
  expect(sees(words)).toBe(false)
})

test('a new login within the wait stays', async () => {
  await openReplacedPhone()
  await see(words)
  await tap('确定')
  await gone(words)
  const { token } = club.signIn('coach')
  store('token', token)
  // The pause ends in this time, but outLogin holds the replaced token and returns before any
  // request.
  await vi.advanceTimersByTimeAsync(3000)
  expect([signOuts(), stored('token')]).toEqual([0, token])
})
