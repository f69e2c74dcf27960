/*
 * Drives the pages that list lessons and their logs in an app that runs against a demo club, and
 * checks which requests go out and with what query the next page opens. Scenes are set through
 * club.logs, stored drafts and the opening route; the screen is then worked by its visible texts,
 * and club.sentTo and place() tell the outcome. A lesson with a log leads to the editor by its
 * logId, one without by bandLog, so emptying club.logs switches between the two. Requests are
 * compared in the order they were sent, which is why steps wait for a count first.
 */
import { expect, test } from 'vitest'
import { choose, club, openApp, place, see, sees, tap, type, until } from '@tools/screen'

const LESSONS = '/staff/training/logList'
const asked = (path = LESSONS) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)
const isOn = (page: string) =>
  until(() => place()?.route === `/pages/home/trainingPlan/${page}`, `${page} did not open`)
const at = (page: string) => `/pages/home/trainingPlan/${page}`

const COACH = 1003
/** The course of the member 张·O'Neil%&+#, whom the demo coach teaches. */
const COURSE = 200013

test('summaries come by tab and search, of the own lessons alone where a coach sees no others', async () => {
  // The route names coach 1006 and a start time, yet the requests below must carry the coach's own
  // id 1003 and no startTime.
  await openApp({ as: 'coach', at: at('logListAfter?source=after&sysUserIds=1006&startTime=2000-01-01') })
  await see('已填写')
  await tap('未填写')
  // The tab's request has to be out before typing starts, or the third body expected below could
  // not be told from the second.
  await until(() => asked().length === 2)
  await type('搜索会员姓名或手机号', '没有这个人')
  await see('暂无内容')
  const all = { page: 1, limit: 10, hasLog: true, sysUserIds: [COACH] }
  expect(asked()).toMatchObject([
    { ...all, keyWord: '' },
    { ...all, keyWord: '', isEnd: 0 },
    { ...all, keyWord: '没有这个人', isEnd: 0 },
  ])
  // toMatchObject ignores surplus keys, so the absence of a filter needs its own check.
  expect(asked()[0]).not.toHaveProperty('isEnd')
  expect(asked()[0]).not.toHaveProperty('startTime')
})

// A period in the query moves the page to the other endpoint and takes the search field away; the
// course alone keeps it.
test.each([
  ['mCourseId=200013', 'logListByPlanId', true],
  ['mCourseId=200013&memberId=20001&startTime=2000-01-01&endTime=2050-12-31', 'logList', false],
])('the summaries of one course have no tabs: %s', async (query, endpoint, canSearch) => {
  await openApp({ as: 'manager', at: at(`logListAfter?source=plan&${query}`) })
  await see('一对一私教')
  expect([sees('全部'), sees('搜索会员姓名或手机号')]).toEqual([false, canSearch])
  const [sent] = asked(`/staff/training/${endpoint}`)
  // The last day counts in full: 2050-12-31 is sent with 23:59:59 added.
  expect(sent).toMatchObject({ mCourseId: '200013', ...(!canSearch && { endTime: '2050-12-31 23:59:59' }) })
  expect(sent).not.toHaveProperty('isEnd')
})

test('a summary is written by its own coach and read by who manages, and only where there is a log', async () => {
  const of = `source=after&mCourseId=${COURSE}`
  await openApp({ as: 'manager', at: at(`logListAfter?${of}`) })
  await tap('上课教练：')
  await see('不是教练本人！')

  await openApp({ at: at(`logListAfter?${of}&isManage=true`) })
  await tap('已填写')
  await isOn('logEditSummary')
  expect(place().query).toMatchObject({ isSummary: 'true', isEnd: '1', isManage: 'true' })
  expect(place().query).toHaveProperty('logId')

  // With no logs at all, isManage does not help either: there is nothing to summarise yet.
  club.logs = []
  await openApp({ at: at(`logListAfter?${of}&isManage=true`) })
  await tap('上课教练：')
  await see('请教练先填写训练日志！')
})

test.each([true, false])('a template goes to the lesson chosen, but over no log: there is one %s', async (hasLog) => {
  if (!hasLog) club.logs = []
  // The name holds %, & and +, which would cut or change it in a plain query string;
  // URLSearchParams escapes them.
  const query = new URLSearchParams({ id: '7', name: '减脂50%&塑形+' })
  await openApp({ as: 'coach', at: at(`templateSelectRecord?${query}`) })
  await type('搜索会员姓名或手机号', "O'Neil")
  await until(() => asked().length === 2)
  await tap('确认关联')
  await isOn('logEdit')
  const given = place().query as Record<string, string>
  expect(given).toMatchObject({ mCourseId: String(COURSE), appointmentId: expect.any(String) as string })
  const ofTemplate = { bandLog: 'true', templateId: '7', templateName: '减脂50%&塑形+' }
  const ofLog = { logId: expect.any(String) as string, num: expect.any(String) as string, isEnd: '1' }
  expect(given).toMatchObject(hasLog ? ofLog : ofTemplate)
  // The two sets exclude each other, so the keys of the one that does not apply must be missing
  // altogether.
  for (const key of Object.keys(hasLog ? ofTemplate : ofLog)) expect(given).not.toHaveProperty(key)
})

test('a draft of the lesson’s course is gone on with, or given up', async () => {
  const { stored, store } = await import('@/platform/storage')
  club.logs = []
  // Which course comes first in the list is left open, so a draft is laid down for all holdings
  // and the real course is read from the route later.
  const keep = () => {
    for (const { id } of club.holdings) store(`log-draft-${id}`, { num: 2 } as never)
  }
  await openApp({ as: 'coach', at: at('logList') })
  for (const [answer, query] of [
    ['去填写', { getStorageData: 'true' }],
    ['放弃所填内容', {}],
  ] as const) {
    keep()
    await tap('去查看')
    await see('存在未提交的训练日志 是否前往填写')
    await tap(answer)
    await isOn('logEdit')
    const { mCourseId, getStorageData } = place().query as Record<string, string>
    expect({ getStorageData }).toMatchObject(query)
    // the editor has taken the draft, or it was thrown away
    await until(() => stored(`log-draft-${mCourseId}`) === undefined)
    const { back } = await import('@/platform/pages')
    back()
    await see('去查看')
  }
})

test('a log written from the list is tied to its lesson, which stays open for the summary', async () => {
  club.logs = []
  await openApp({ as: 'coach', at: at('logList') })
  await tap('去查看')
  await isOn('logEdit')
  const { appointmentId } = place().query as Record<string, string>
  await choose('请选择节数', '第1节')
  await until(() => !document.querySelector('[aria-busy=true]'))
  await tap('完成')
  await see('保存成功！')
  await until(() => place().route === at('logList'))
  // The path fits both the adding and the updating request. Neither may end the lesson, so isEnd
  // is 0 twice and the summary can still be written.
  expect(asked('TrainingLogNo').map(({ isEnd }) => isEnd)).toEqual([0, 0])
  expect(club.logs).toMatchObject([{ num: 1, isEnd: 0, appointmentId: Number(appointmentId) }])
})
