/*
 * Tests the poster of a training log, first through the page and then through the functions that
 * prepare its content. The page tests steer the answer to /logDetail: it fails and recovers, or
 * brings a log with hardly any fields. The last two tests call litDots and doneStages directly,
 * without opening the app.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, openApp, see, sees, tap } from '@tools/screen'
import { doneStages, litDots } from './posterContent'

beforeEach(() => {
  // The stubbed context has nothing but fillRect, so drawing code that calls another method on it
  // would throw here.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
})

const openPoster = (query: string) => openApp({ as: 'manager', at: `/pages/home/trainingPlan/logShare?${query}` })

test('a poster waits for its log, asks for it again and tells whose lesson it was', async () => {
  const recover = club.fail('/logDetail')
  const log = club.logs.find(({ isEnd, appointmentId }) => isEnd && appointmentId)!
  await openPoster(`logId=${log.id}&appointmentId=${log.appointmentId}`)
  await see('加载失败，点击重试')
  expect(sees('会员昵称')).toBe(false)
  recover()
  await tap('加载失败，点击重试')
  await see('课程类型：')
  await see(`第${log.num}次课`)
  await tap('样式二')
  await see('训练动作')
})

test('a log without a booking, written with the oldest codes, has its poster too', async () => {
  const info = { baseInfo: { nickName: '减脂50%&塑形+' }, trainingInfo: { classStrength: 2 } }
  club.answer('/logDetail', { code: 0, info })
  await openPoster('logId=900511')
  await see('减脂50%&塑形+')
  await see('目标肌群：--')
  await see('课　　次：--')
  await see('中高')
  // Without an appointmentId in the query there is no booking to ask for.
  expect(club.sentTo('/appointmentDetail')).toEqual([])
  await tap('样式二')
  await see('完成度：90%')
  await see('中高')
  expect(['undefined', 'null', 'NaN'].filter(sees)).toEqual([])
})

// Parts of ten round up: 35 gives 3.5 and so 4 dots, and the text '91' gives 9.1 and so 10.
test.each([
  [undefined, 0],
  [0, 0],
  [35, 4],
  ['91', 10],
  [100, 10],
])('%s percent light %i of ten dots', (percent, dots) => expect(litDots(percent)).toBe(dots))

test('only stages in which something was done stand on the poster, each movement with its part of the body', () => {
  const movementsList = [
    {
      type: 2,
      movementsName: '深蹲',
      positionId: 3,
      positionName: '腿部',
      groupList: [{ unit: 'kg,次', value: '40,' }],
    },
    { type: 2, movementsName: '跳绳' },
    { type: 2, movementsName: '登山跑', positionId: 8, positionName: null },
    { type: 2, movementsName: '跳箱', positionId: '0', positionName: '自定义' },
  ]
  const stages = doneStages({ baseInfo: {}, trainingInfo: { movementsList } })
  // 跳箱 gets no suffix because its position '0' is zero as a number, although the text itself is
  // truthy.
  expect(stages.map(({ name, movements }) => [name, ...movements.map(({ title }) => title)])).toEqual([
    ['力量训练', '深蹲 - 腿部', '跳绳', '登山跑', '跳箱'],
  ])
  // The units and values are split at their commas and paired by place, so '40,' leaves the second
  // unit with an empty value.
  expect(stages[0].movements[0].groupList).toEqual([
    [
      { unit: 'kg', value: '40' },
      { unit: '次', value: '' },
    ],
  ])
})
