import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { createApp } from 'vue'
import { LoginExpired, NothingCame } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { overlays, toastFrom } from '@/platform/overlays'
import { makePage, pageKey, stack } from '@/platform/stack'
import { useBusy } from './useBusy'

beforeEach(() => {
  vi.useFakeTimers()
  overlays.toast.value = undefined
})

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

/** A page on the stack, and what its setup gives. */
function openPage<T>(title: string, setup: () => T) {
  const { page } = makePage('/pages/index/index', {}, { title, load: vi.fn() }, {})
  stack.value = [page]
  let made!: T
  const app = createApp({ setup: () => ((made = setup()), () => undefined) }).provide(pageKey, page)
  app.mount(document.createElement('main'))
  onTestFinished(() => app.unmount())
  return [page, made] as const
}

it('what was confirmed for one row says for whom while another one is under way; the same row is dropped', async () => {
  const [page, { run }] = openPage('预约详情', useBusy)
  const ends: (() => void)[] = []
  const cancel = (to: number, owner: string) => {
    const work = async () => {
      await new Promise<void>((resolve) => ends.push(resolve))
      toastFrom(page, '取消成功', { owner })
    }
    const running = run(work, { question: { text: '确定取消预约吗？' }, to, owner })
    overlays.questions[0]?.answer(true)
    return running
  }
  const all = [cancel(1, '郑凯'), cancel(1, '郑凯'), cancel(2, '谢雨薇')]
  await vi.waitFor(() => expect(ends).toHaveLength(2))
  for (const end of ends) end()
  await Promise.all(all)
  for (const said of ['郑凯：取消成功', '谢雨薇：取消成功', undefined]) {
    expect(overlays.toast.value?.text).toBe(said)
    await vi.advanceTimersByTimeAsync(2000)
  }
})

it('of several choices for one thing only the last one is dropped when it comes again', async () => {
  const [, { run }] = openPage('分配教练', useBusy)
  const chosen: string[] = []
  const choose = (to: string) => run(async () => void chosen.push(to), { to, isChoice: true })
  await Promise.all(['林可心', '吴昊', '吴昊', '林可心'].map(choose))
  expect(chosen).toEqual(['林可心', '吴昊', '林可心'])
})

it('a choice counts again once it has ended, though the one before it has not', async () => {
  const [, { run }] = openPage('分配教练', useBusy)
  const ends: (() => void)[] = []
  const choose = (to: string) => run(() => new Promise<void>((resolve) => ends.push(resolve)), { to, isChoice: true })
  const [, , last] = ['林可心', '吴昊', '林可心'].map(choose)
  ends[2]()
  await last
  void choose('林可心')
  expect(ends).toHaveLength(4)
})

it('is busy from the answer on, not while the question is open', async () => {
  const [, { isBusy, run }] = openPage('设置', useBusy)
  const work = vi.fn()
  const asked = run(work, { question: { text: '确定退出登录吗？' } })
  expect(isBusy.value).toBe(false)
  overlays.questions[0].answer(false)
  await asked
  expect(work).not.toHaveBeenCalled()
})

it('names the page of a write without an answer, once another one is in front', async () => {
  const [, { run }] = openPage('填写开单合同', useBusy)
  await run(async () => {
    stack.value = []
    throw new NoAnswer()
  })
  expect(overlays.toast.value?.text).toBe('填写开单合同：提交后未收到回复，请核对结果')
})

it.each([
  ['no answer', new NoAnswer(), undefined, '网络异常，请重试', 0],
  ['an answer without what was asked for', new NothingCame(), undefined, '网络异常，请重试', 0],
  ['no answer, own words', new NoAnswer(), '签到失败', '签到失败', 0],
  ['the same still under way', new StillUnderWay(), '签到失败', '上次提交仍在处理中，请稍后再试', 0],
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
