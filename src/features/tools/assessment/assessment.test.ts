/*
 * Clicks through the assessment pages: the questions with their first and last limits, then exams,
 * exercises and the pages of results.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openApp, pressBack, see, sees, tap } from '@tools/screen'

beforeEach(() => {
  // Stands for any drawing context: whatever method is called does nothing. The `set` trap has to
  // return true, because in strict mode an assignment would otherwise throw.
  const pen = new Proxy({}, { get: () => () => {}, set: () => true })
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(pen as never)
})

test('questions are answered one after the other, and the ends hold', async () => {
  await openApp({ as: 'coach', at: '/pages/home/assessment/assessment' })
  await tap('上一题')
  await see('1/100')
  expect(sees('提交答案')).toBe(false)
  await tap('B: 选项B')
  await tap('提交答案')
  await see('2/100')
  expect(sees('提交答案')).toBe(false)
  // 98 taps lead from question 2 to question 100; one more must stay there.
  for (let n = 3; n <= 100; n++) await tap('下一题')
  await see('100/100')
  await tap('下一题')
  await see('第100题')
})

test('exams and exercises lead to their results and back', async () => {
  await openApp({ as: 'coach', at: '/pages/home/assessment/exam/list' })
  await tap('已结束')
  await tap('去考试')
  await see('恭喜您！本次考核87分，达到优秀')
  await tap('返回')
  await see('随机抽题组')
  await openApp({ at: '/pages/home/assessment/exercises/exercises' })
  await tap('继续')
  await tap('示例题组一')
  await see('答题卡')
  await pressBack()
  await see('专项细分练习')
  for (const [at, words] of [
    ['mistakeNotebook/index', '错题分布'],
    ['transcript/index', '历史考核成绩'],
  ]) {
    await openApp({ at: `/pages/home/assessment/${at}` })
    await see(words)
  }
})
