import { expect, test, vi } from 'vitest'
import { openLink, platformName } from './device'
import { currentPosition } from './location'
import { shareLink } from './share'

test.each([
  ['Mozilla/5.0 (Linux; Android 14; Pixel 8) Chrome/126 Mobile Safari/537.36', 'web'],
  ['Mozilla/5.0 (Linux; Android 14; Pixel 8; wv) Chrome/126 Mobile TessaroStaff/android', 'android'],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) Mobile/15E148 TessaroStaff/ios', 'ios'],
])('%s is %s', (userAgent, name) => {
  vi.stubGlobal('navigator', { userAgent })
  expect(platformName()).toBe(name)
})

test('a link from outside never runs inside the app', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue({} as Window)
  expect(await openLink(' javascript:alert(1)')).toBe(false)
  expect(await openLink('java\nscript:alert(1)')).toBe(false)
  expect(open).not.toHaveBeenCalled()
  expect(await openLink('https://club.example/a.apk')).toBe(true)
})

test('a position that stays inaccurate comes as a coarse one; a refusal is not asked again', async () => {
  const fail = (code: number) => ({ code, PERMISSION_DENIED: 1 })
  const getCurrentPosition = vi.fn((found: PositionCallback, failed: (error: unknown) => void, how: PositionOptions) =>
    how.enableHighAccuracy
      ? failed(fail(3))
      : found({ coords: { latitude: 31.2, longitude: 121.5 } } as GeolocationPosition),
  )
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  expect(await currentPosition()).toEqual({ latitude: 31.2, longitude: 121.5 })
  getCurrentPosition.mockClear().mockImplementation((_found, failed) => failed(fail(1)))
  expect(await currentPosition()).toBeUndefined()
  expect(getCurrentPosition).toHaveBeenCalledOnce()
})

test('sharing tells sent, left, failed and not there apart', async () => {
  const link = { title: '你有一份开单申请需审批', text: '点击进入审批', address: 'https://club.example/' }
  vi.stubGlobal('navigator', {})
  expect(await shareLink(link)).toBe('missing')
  const share = vi.fn().mockResolvedValueOnce(undefined)
  share.mockRejectedValueOnce(new DOMException('', 'AbortError')).mockRejectedValueOnce(new Error())
  vi.stubGlobal('navigator', { share })
  expect([await shareLink(link), await shareLink(link), await shareLink(link)]).toEqual(['sent', 'cancelled', 'failed'])
})
