/*
 * Walks two whole paths as a coach would, from the home screen to a new log and from a member's
 * file to a finished summary, and then looks at the logs that the demo club really holds.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, openApp, place, pressBack, see, tap, type, until } from '@tools/screen'

/** A course of the member 张·O'Neil%&+#, whom the demo coach teaches. */
const COURSE = 200013
const logs = () => club.logs.filter(({ memberCourseId }) => memberCourseId === COURSE)

test('from the home screen a coach comes to a member’s file and writes the next log', async () => {
  const written = logs().length
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await tap('会员档案')
  await type('搜索会员姓名、昵称或手机号', "O'Neil")
  // The second request is the search; before it, the tap on the count could meet another member's
  // card.
  await until(() => club.sentTo('/training/planList').length === 2)
  await tap(`日志数量：${written}`)
  await tap('训练日志')
  await tap('填写训练日志')
  await choose('请选择节数', '第30节')
  await until(() => !document.querySelector('[aria-busy=true]'))
  await tap('完成')
  await tap('取消')
  await see(`当前已写${written + 1}份日志`)
  expect(logs().at(-1)).toMatchObject({ num: 30, isEnd: 0 })
})

test('a lesson’s summary is written from the member’s file', async () => {
  // The share picture is drawn on a canvas, for which this stub is enough here.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  // With isEnd reset everywhere, the single ended log counted below must be the one just
  // summarised.
  for (const log of logs()) log.isEnd = 0
  await openApp({ as: 'coach', at: `/pages/home/trainingPlan/planEdit?mCourseId=${COURSE}` })
  await see("张·O'Neil%&+#")
  await tap('课后总结')
  await tap('未填写')
  await choose('请选择完成度', '90%')
  await choose('请选择课堂氛围', '非常好')
  await choose('请选择运动强度', '70%')
  await type('本次课总体完成情况怎么样？', '很好')
  await tap('提交并生成分享图')
  await until(() => place().route === '/pages/home/trainingPlan/logShare')
  expect(logs().filter(({ isEnd }) => isEnd)).toHaveLength(1)
  await pressBack()
  await see('已填写')
})
