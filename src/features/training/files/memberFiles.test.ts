/*
 * Checks the list of member files and the file of one course: what the list asks for, who may
 * write, and what the log editor is told when it is opened from there. Logs and holdings of the
 * demo club are changed before the app opens, so that free numbers and remaining logs are known in
 * advance. Where the order of events matters, club.delay holds an answer back until the function
 * it returned is called.
 */
import { expect, test } from 'vitest'
import { keepLog } from '@demo/training/trainingLogs'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const LIST = '/staff/training/planList'
const asked = () => club.sentTo(LIST).map(({ body }) => body as Record<string, unknown>)
const isOn = (page: string) =>
  until(() => place()?.route === `/pages/home/trainingPlan/${page}`, `${page} did not open`)

/** The course of the member 张·O'Neil%&+#, whom the demo coach teaches. */
const COURSE = 200013
const file = `/pages/home/trainingPlan/planEdit?mCourseId=${COURSE}`

test('the list of files narrows by tab and by what was typed, a burst of letters asks once', async () => {
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/planList' })
  // The expected number is counted from the demo data, with the same course type and store that
  // the list is limited to.
  await see(`共${club.holdings.filter(({ goodsType, storeId }) => goodsType === 2 && storeId === 101).length}条`)
  const answered = club.delay(LIST)
  await tap('历史课程')
  await gone('使用中')
  // While the new tab's answer is held back, neither the old rows nor the old total may stay on
  // the screen.
  expect(sees('条')).toBe(false)
  answered()
  await see('已耗尽')
  for (const text of ['张', '张·O', "张·O'Neil%&+#"]) await type('搜索会员姓名、昵称或手机号', text)
  await gone('已耗尽')
  await tap('全部')
  await see('使用中')
  await type('搜索会员姓名、昵称或手机号', '  ')
  // Five requests in all: opening, the tab, one for the burst of three texts, the tab back, and
  // the blank search.
  await until(() => asked().length === 5)
  const page = { page: 1, limit: 10 }
  expect(asked()).toMatchObject([
    page,
    { ...page, finishStatus: 1 },
    { ...page, finishStatus: 1, keyWord: "张·O'Neil%&+#" },
    { ...page, keyWord: "张·O'Neil%&+#" },
    page,
  ])
  // Two blanks are no search, so the key is left out and not sent empty.
  expect(asked()[4]).not.toHaveProperty('keyWord')
})

test.each([
  ['coach', undefined],
  ['manager', 'true'],
])('whoever neither teaches nor sold a course only reads its file: %s', async (as, cantEdit) => {
  await openApp({ as, at: '/pages/home/trainingPlan/planList' })
  await type('搜索会员姓名、昵称或手机号', "O'Neil")
  await gone('董洁')
  await tap('一对一私教')
  await isOn('planEdit')
  const { planId } = place().query as { planId: string }
  // toEqual is needed here: it would also fail on a cantEdit that the coach should not get.
  expect(place().query).toEqual({ mCourseId: String(COURSE), planId, ...(cantEdit && { cantEdit }) })
  await tap('训练日志')
  await see('课次:')
  expect(sees('填写训练日志')).toBe(!cantEdit)
})

test('a log without a lesson takes the first free number, and a kept draft is gone on with', async () => {
  club.logs = club.logs.filter(({ memberCourseId }) => memberCourseId !== COURSE)
  // Numbers 0, 1 and 3 are taken, so the first free one is 2. Three written and 33 left make the
  // countLog of 36 below.
  for (const num of [0, 1, 3]) keepLog(club, { memberCourseId: COURSE, num, isEnd: 0 })
  await openApp({ as: 'coach', at: `${file}&planIndex=1` })
  await see('当前已写3份日志，还可写33份日志')
  await tap('第0节')
  await isOn('logEdit')
  expect(place().query).toMatchObject({
    mCourseId: String(COURSE),
    countLog: '36',
    num: '2',
    numList: '1,3',
    isEnd: '0',
  })
  // The member travels as JSON inside the query, and his name must survive both encodings with its
  // %, & and #.
  expect(JSON.parse((place().query as { memberInfo: string }).memberInfo)).toMatchObject({
    nickName: "张·O'Neil%&+#",
    sysUserName: '林可心',
  })

  const { back } = await import('@/platform/pages')
  back()
  const { store } = await import('@/platform/storage')
  store(`log-draft-${COURSE}`, {} as never)
  await tap('填写训练日志')
  await isOn('logEdit')
  // A new log has to avoid the 0 as well, while the tapped log above had its own 0 left out of the
  // list.
  expect(place().query).toMatchObject({ numList: '0,1,3' })
  await see('林可心')
  expect(sees('陈晓雨')).toBe(false)
  // An empty object in the store does not count as a draft; the one with a num stored next does.
  expect(place().query).not.toHaveProperty('getStorageData')
  back()
  store(`log-draft-${COURSE}`, { num: 4 } as never)
  await tap('填写训练日志')
  await isOn('logEdit')
  expect(place().query).toMatchObject({ getStorageData: 'true' })
})

test('until course and logs are known nothing leads on, and a written course takes no more logs', async () => {
  const answered = club.delay(LIST)
  const course = club.holdings.find(({ id }) => id === COURSE)!
  // Lowering the total to the number of logs already written leaves 0 to write.
  course.total = club.logs.filter(({ memberCourseId }) => memberCourseId === COURSE).length
  await openApp({ as: 'coach', at: file })
  await tap('添加档案')
  await tap('课后总结')
  await tap('训练日志')
  await tap('填写训练日志')
  expect(place().route).toBe('/pages/home/trainingPlan/planEdit')
  answered()
  await see("张·O'Neil%&+#")
  await see('还可写0份日志')
  await tap('填写训练日志')
  await see('全部训练日志数量已完成')
  await tap('课后总结')
  await isOn('logListAfter')
  expect(place().query).toMatchObject({ source: 'after', mCourseId: String(COURSE), memberId: '20001' })
  await pressBack()
  await isOn('planEdit')
})

test('the sample of a log folds what a draft has folded, and only its arrow leaves it', async () => {
  const { store } = await import('@/platform/storage')
  store('log-draft-5', { hideTraining: true, targetForm: { data21: '臀部' } } as never)
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/logDetail?id=5&isSummary=false' })
  await see('臀部')
  expect([sees('平板卧推 - 胸部'), sees('课后小结')]).toEqual([false, true])
  // Going back by the phone's own means must leave the route as it was.
  await pressBack()
  expect(place().route).toBe('/pages/home/trainingPlan/logDetail')
})
