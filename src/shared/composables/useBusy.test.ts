import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { LoginExpired } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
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

it('what was chosen for a run waits for the one before it', async () => {
  const { run } = useBusy()
  let end = () => {}
  const steps: string[] = []
  void run(() => new Promise<void>((resolve) => (end = resolve)).then(() => void steps.push('first')))
  const next = run(async () => void steps.push('next'), { inTurn: true })
  end()
  await next
  expect(steps).toEqual(['first', 'next'])
})

it('names the page of a write without an answer, once that page was left', async () => {
  const { page } = makePage('/pages/index/index', {}, { title: '填写开单合同', load: vi.fn() }, {})
  stack.value = [page]
  let busy!: ReturnType<typeof useBusy>
  const app = createApp({ setup: () => ((busy = useBusy()), () => undefined) }).provide(pageKey, page)
  app.mount(document.createElement('main'))
  await busy.run(async () => {
    stack.value = []
    throw new NoAnswer()
  })
  expect(overlays.toast.value?.text).toBe('“填写开单合同”的提交没有回音，请核对结果')
  app.unmount()
})

it.each([
  ['no answer', new NoAnswer(), undefined, '网络异常，请重试', 0],
  ['no answer, own words', new NoAnswer(), '签到失败', '签到失败', 0],
  ['the same still under way', new StillUnderWay(), '签到失败', '上次提交仍在处理中，请稍候', 0],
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
