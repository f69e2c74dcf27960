import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { createApp, h } from 'vue'
import { LoginExpired } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { overlays } from '@/platform/overlays'
import { makePage, pageKey, stack } from '@/platform/stack'
import { useBusy } from './useBusy'

beforeEach(() => void (overlays.toast.value = undefined))

it('sends once for a double tap, and again after the first has ended', async () => {
  const { isBusy, run } = useBusy()
  let end = () => {}
  const save = vi.fn(() => new Promise<void>((resolve) => (end = resolve)))
  const first = run(save)
  await run(save)
  expect(isBusy.value).toBe(true)
  end()
  await first
  expect(isBusy.value).toBe(false)
  void run(save)
  expect(save).toHaveBeenCalledTimes(2)
})

it('asks the person to wait with the same write on a page that was left while it sent, and opened again', async () => {
  let busy!: ReturnType<typeof useBusy>
  let other!: typeof busy
  const part = { setup: () => (([busy, other] = [useBusy(), useBusy()]), () => undefined) }
  const open = () => {
    const { page } = makePage('/pages/index/index', {}, { title: '', load: vi.fn() }, part)
    stack.value = [page]
    const app = createApp(() => h(part)).provide(pageKey, page)
    app.mount(document.createElement('main'))
    onTestFinished(() => app.unmount())
    return busy
  }
  onTestFinished(() => void (stack.value = []))
  let end = () => {}
  const first = open().run(() => new Promise<void>((resolve) => (end = resolve)))
  const again = open()
  const remove = vi.fn()
  await again.run(remove)
  expect([remove.mock.calls.length, overlays.toast.value?.text]).toEqual([0, '上次提交仍在处理中，请稍候'])
  const rename = vi.fn()
  await other.run(rename)
  expect(rename).toHaveBeenCalledOnce()
  end()
  await first
  await vi.waitFor(() => expect(again.isBusy.value).toBe(false))
  await again.run(remove)
  expect(remove).toHaveBeenCalledOnce()
})

it.each([
  ['no answer', new NoAnswer(), undefined, '网络异常，请重试', 0],
  ['no answer, own words', new NoAnswer(), '签到失败', '签到失败', 0],
  ['no answer, said by the caller', new NoAnswer(), null, undefined, 0],
  ['a refusal', undefined, undefined, undefined, 0],
  ['an expired login', new LoginExpired('登录状态已过期'), undefined, undefined, 0],
  ['a mistake of ours', new TypeError('info is null'), undefined, undefined, 1],
])('after %s it opens again and says what is left to say', async (_, error, noAnswer, words, logged) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { isBusy, run } = useBusy()
  const save = async () => {
    throw error
  }
  await run(save, { noAnswer })
  expect([isBusy.value, overlays.toast.value?.text, log.mock.calls.length]).toEqual([false, words, logged])
})
