import { beforeEach, expect, test, vi } from 'vitest'

const phone = { platform: 'ios', top: 0, statusBar: 0, isTurned: false }
vi.mock('./device', () => ({
  platformName: () => phone.platform,
  onForeground: () => {},
  systemInfo: () =>
    Promise.resolve({
      platform: phone.platform,
      statusBarHeight: phone.statusBar,
      safeAreaInsets: { top: phone.top, right: 0, bottom: 0, left: 0 },
      screenWidth: phone.isTurned ? 844 : 390,
      screenHeight: phone.isTurned ? 390 : 844,
    }),
}))

beforeEach(() => {
  vi.useFakeTimers()
  vi.resetModules()
  localStorage.clear()
  document.documentElement.removeAttribute('style')
  Object.assign(phone, { platform: 'ios', top: 0, statusBar: 0, isTurned: false })
})

const insets = () =>
  ['--staff-native-top-inset', '--staff-portrait-top-inset'].map((name) =>
    document.documentElement.style.getPropertyValue(name),
  )

async function refresh(changes: Partial<typeof phone> = {}) {
  Object.assign(phone, changes)
  const { refreshVisibleIosTopInset } = await import('./safeArea')
  refreshVisibleIosTopInset()
  await vi.advanceTimersByTimeAsync(0)
  return insets()
}

test('upright, an iPhone keeps the largest inset that it has told; turned, it tells its own', async () => {
  expect(await refresh({ top: 47 })).toEqual(['47px', '47px'])
  expect(await refresh({ top: 0 })).toEqual(['47px', '47px'])
  expect(await refresh({ isTurned: true })).toEqual(['0px', '47px'])
  vi.resetModules()
  expect(await refresh({ isTurned: false })).toEqual(['47px', '47px'])
})

test.each([
  ['nothing is known', {}, '20px'],
  ['a status bar is known', { statusBarHeight: 44 }, '44px'],
])('a phone that tells no inset, when %s', async (_, kept, inset) => {
  for (const [key, value] of Object.entries(kept)) localStorage.setItem(key, JSON.stringify(value))
  expect(await refresh()).toEqual([inset, inset])
})

test('an inset told late is taken up, four times at most', async () => {
  await refresh()
  await refresh()
  expect(vi.getTimerCount()).toBe(4)
  phone.top = 59
  await vi.advanceTimersByTimeAsync(80)
  expect(insets()).toEqual(['59px', '59px'])
  await vi.advanceTimersByTimeAsync(900)
  expect(vi.getTimerCount()).toBe(0)
})

test('an Android phone is left alone', async () => {
  expect(await refresh({ platform: 'android', top: 30 })).toEqual(['', ''])
  expect(vi.getTimerCount()).toBe(0)
})
