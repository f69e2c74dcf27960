import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { NoAnswer } from '@/platform/http'
import { type CodeRequest, useMemberCode } from './useMemberCode'

type Answer = { code: number; info: string; msg?: string }

function codeFor(scene: string | undefined) {
  const wanted = ref(scene)
  const answers: ((answer: Answer | Promise<Answer>) => void)[] = []
  const ask = vi.fn(() => new Promise<Answer>((resolve) => answers.push(resolve)))
  const request = () => (wanted.value === undefined ? undefined : ({ scene: wanted.value } as CodeRequest))
  const code = effectScope().run(() => useMemberCode(request, ask))!
  return { wanted, answers, ask, code }
}

test('a code belongs to what stands beside it: it goes at once, and an older answer never comes back', async () => {
  const { wanted, answers, ask, code } = codeFor('1')
  expect([code.status, code.picture]).toEqual(['loading', ''])
  answers[0]({ code: 0, info: 'b25l' })
  expect(await code.ready()).toBe(true)
  expect(code.picture).toBe('data:image/png;base64,b25l')

  wanted.value = '2'
  await nextTick()
  expect([code.status, code.picture]).toEqual(['loading', ''])
  wanted.value = undefined
  await nextTick()
  answers[1]({ code: 0, info: 'dHdv' })
  expect(await code.ready()).toBe(false)
  expect([code.status, code.picture, ask.mock.calls.length]).toEqual(['none', '', 2])
})

test.each<[string, () => Answer | Promise<Answer>, string]>([
  ['a refusal', () => ({ code: 500, info: '', msg: '合同已失效' }), '合同已失效'],
  ['an answer without a picture', () => ({ code: 0, info: '' }), ''],
  ['no answer', () => Promise.reject(new NoAnswer()), ''],
])('after %s nothing is there to be saved, until it is asked for again', async (_, answer, message) => {
  const { answers, code } = codeFor('1')
  answers[0](answer())
  expect(await code.ready()).toBe(false)
  expect([code.status, code.message]).toEqual(['failed', message])
  void code.retry()
  answers[1]({ code: 0, info: 'b25l' })
  expect(await code.ready()).toBe(true)
})
