import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { pageKey, type PageOnStack } from '@/platform/stack'
import { type Answered, useAnswer } from './useAnswer'

it('asks again for all that its page lacks or shows from before, and for nothing else', async () => {
  const loads = [1, 2, 3].map(() => vi.fn(async () => '新'))
  const lose = (place: number) => loads[place].mockRejectedValueOnce(undefined)
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  let answers: Answered[] = []
  const app = createApp({
    setup: () => {
      answers = loads.map((load) => useAnswer(load))
      return () => undefined
    },
  })
  lose(0)
  app.provide(pageKey, {} as PageOnStack).mount(document.createElement('main'))
  await settled()
  lose(1)
  await answers[1].reload()
  expect(answers.map(({ status }) => status)).toEqual(['failed', 'there', 'there'])
  await answers[0].retry()
  expect(answers.map(({ status }) => status)).toEqual(['there', 'there', 'there'])
  expect(loads.map(({ mock }) => mock.calls.length)).toEqual([2, 3, 1])
  app.unmount()
})
