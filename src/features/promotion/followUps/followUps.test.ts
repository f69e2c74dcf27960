/*
 * Follows a coach and a manager through the lists and pages of AI body tests, and compares what
 * the screen shows, which requests were sent and what the simulated club has in its own records.
 * Several tests turn on answers that come late or not at all: club.delay holds one back until the
 * returned function is called, club.fail with 'after' loses it once the mark is booked, and
 * club.lose breaks more than one path until it is recovered. The reading of AI texts is tested
 * without a page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'
import { readAiResult } from './aiResult'

const COACH = 1003
const LIST = '/pages/home/AiRecord/record'

// The clock is set before a page opens, since the dates that the lists ask for, today's and the
// whole year's, are worked out from it.
beforeEach(() => void vi.setSystemTime('2027-02-10T12:00:00'))
const asked = () => club.sentTo('aiBodyTestFollowList').map(({ body }) => body)
const marked = () => club.sentTo('updateFollowStatus').map(({ body }) => body)
const storeOf = (memberId: number) => club.members.find(({ id }) => id === memberId)?.storeId
/**
 * Filters the club's records anew at each call, so its length changes with each mark. The records
 * are the club's own objects: one taken before a mark shows the new status after it.
 */
const ofToday = (wanted: number) =>
  club.followUps.filter(
    ({ sysUserId, status, createTime, memberId }) =>
      sysUserId === COACH && status === wanted && createTime.startsWith('2027-02-10') && storeOf(memberId) === 101,
  )

test('a coach marks whom he has talked to, and the manager’s figures follow', async () => {
  await openApp({ as: 'coach', at: `${LIST}?sysUserId=${COACH}` })
  await see('生成时间:')
  expect(asked()).toMatchObject([
    { page: 1, limit: 10, sysUserId: `${COACH}`, keyWord: '', startTime: '2027-02-10', endTime: '2027-02-10' },
  ])
  // A filter that is not set is left out of the request, not sent empty.
  expect(asked()[0]).not.toHaveProperty('followStatus')
  expect(asked()[0]).not.toHaveProperty('memberType')

  await tap('待跟进')
  await until(() => asked().length === 2)
  const waiting = ofToday(1).length
  await tap('跟进')
  await see('请确认是否已跟进该会员，及时响应提升转化～')
  // Cancelling must send nothing: further down just one mark is counted.
  await tap('取消')
  await tap('跟进')
  // The answer is held back to show that the question closes without waiting for it.
  const answer = club.delay('updateFollowStatus')
  await tap('已跟进')
  await gone('请确认是否已跟进该会员，及时响应提升转化～')
  answer()
  await see('跟进成功！')
  // The mark makes the list load again, from page 1 and with the chosen tab still in force.
  await until(() => asked().length === 3)
  expect(asked()[2]).toMatchObject({ page: 1, followStatus: 1 })
  expect(marked()).toMatchObject([{ operateType: 1 }])
  expect(ofToday(1)).toHaveLength(waiting - 1)

  await openApp({ as: 'manager', at: '/pages/home/AiRecord/staff' })
  const row = await see('林可心')
  const figures = [...row.closest('tr')!.querySelectorAll('td')].map((cell) => cell.textContent)
  // The columns stand in the order of the tabs, not of the codes: waiting 1, followed 2, bought 4,
  // not bought 3.
  expect(figures.slice(0, 4)).toEqual([1, 2, 4, 3].map((status) => `${ofToday(status).length}`))
  await tap('林可心')
  await see('查看详情')
  expect(place()).toMatchObject({ route: LIST, query: { sysUserId: `${COACH}` } })
  expect(sees('目标体型：')).toBe(true)
  await tap('待跟进')
  await see('生成时间:')
  // The manager looks at a list that is not his own, so its rows offer no marking.
  expect([...document.querySelectorAll('article button')].every((one) => one.textContent.trim() === '查看详情')).toBe(
    true,
  )
})

test('a choice takes the former rows away, and a lost answer can be asked for again', async () => {
  await openApp({ as: 'coach', at: LIST })
  await see('生成时间:')
  expect(asked()[0]).not.toHaveProperty('sysUserId')
  const restore = club.fail('aiBodyTestFollowList')
  await tap('已购课')
  await see('加载失败，点击重试')
  // Rows of the former tab must not stay under the new one when its load fails.
  expect(sees('生成时间:')).toBe(false)
  restore()
  await tap('加载失败，点击重试')
  await see('生成时间:')
  await tap('本年')
  // The fourth request: the first load, the one that failed, its retry and now the year.
  await until(() => asked().length === 4)
  await tap('潜在会员')
  await until(() => asked().length === 5)
  await type('请输入姓名/手机号搜索', '139')
  await until(() => asked().length === 6)
  // The choices add up: the tab, the kind, the word and the year all go into one request.
  expect(asked().at(-1)).toMatchObject({
    followStatus: 4,
    memberType: 3,
    keyWord: '139',
    startTime: '2027-01-01',
    endTime: '2027-12-31',
  })
})

test('on the member’s page the next step follows the record, and a reason may stay empty', async () => {
  const [record] = ofToday(1)
  const query = new URLSearchParams({ id: `${record.memberId}`, followId: `${record.id}`, sysUserId: `${COACH}` })
  await openApp({ as: 'coach', at: `/pages/home/AiRecord/memberDetail?${query}` })
  await tap('跟进')
  await tap('已跟进')
  await tap('未购课')
  await type('请输入', '减脂50%&塑形+')
  await tap('取消')
  await tap('未购课')
  // What was typed before cancelling is gone when the question opens again.
  expect((await see('请输入')) as HTMLTextAreaElement).toHaveProperty('value', '')
  // Two quick taps must make one mark: with the step before it, two in all.
  await tap('提交', { times: 2 })
  await gone('未购课')
  expect(marked()).toMatchObject([{ operateType: 1 }, { operateType: 2, failReason: '' }])
  expect(record.status).toBe(3)

  await tap('【一周训练与饮食建议报告】')
  await see('结果展示')
  await tap('身高/cm')
  await until(() => place().route === '/pages/home/trainingPlan/physical/physicalDetail')
  expect(place().query).toMatchObject({ id: `${record.bodyTestId}`, beforeId: '0' })
})

test('an AI test that says nothing of the member’s training is called by its target', async () => {
  const { id, memberId } = ofToday(1)[0]
  // Without a training experience the target takes its place in the name, and the null must not be
  // shown as a word.
  club.answer('aiBodyTestList', { code: 0, info: [{ aiBodyTestId: 1, trainExp: null, target: '匀称身材' }] })
  await openApp({ as: 'coach', at: `/pages/home/AiRecord/memberDetail?id=${memberId}&followId=${id}` })
  await see('匀称身材【一周训练与饮食建议报告】')
  expect(sees('null')).toBe(false)
})

test('figures wait for the end of a word, and go with its first letter', async () => {
  await openApp({ as: 'manager', at: '/pages/home/AiRecord/staff' })
  const sent = () => club.sentTo('storeStaffFollowStats').map(({ body }) => body)
  await see('林可心')
  expect(sent()).toMatchObject([{ keyWord: '', page: 1, limit: 10, status: 'loading', storeId: 101 }])
  await type('请输入姓名/手机号搜索', '林')
  await vi.advanceTimersByTimeAsync(440)
  expect(sees('林可心')).toBe(false)
  await type('请输入姓名/手机号搜索', '林可')
  // At least 880 ms have passed since the first letter and still nothing is sent, because each
  // letter starts the wait anew.
  await vi.advanceTimersByTimeAsync(440)
  expect(sent()).toHaveLength(1)
  await see('林可心')
  expect(sent()[1]).toMatchObject({ keyWord: '林可' })
  expect(sees('吴昊')).toBe(false)
})

test('what the AI wrote is read as far as it goes', () => {
  const nothing = { conclusion: '', summary: '', points: [], groups: [], days: [], advice: [] }
  // Text that breaks off and valid JSON that is no object end alike: everything is empty.
  for (const json of [undefined, null, '', '{"adviceList":["一', '[1]', 'null', '"text"'])
    expect(readAiResult(json)).toEqual(nothing)
  // The null at the end is not dropped. It becomes an exercise with an empty title.
  const itemList = [{ title: '深蹲', times: '4×12' }, { title: '散步', times: '30分钟' }, null]
  const plansList = [{ title: '周一', content: '慢', itemList }, { title: '周二休息', itemList }, { title: '周三' }]
  const { groups, points } = readAiResult(
    JSON.stringify({
      bodyTestAnalysis: { problems: ['久坐', '圆肩'], risks: [], strengths: '无' },
      trainGroupsList: [{ groupName: '前半周', plansList }],
    }),
  )
  expect(points).toMatchObject([{ name: '存在问题：', text: '久坐、圆肩' }])
  expect(groups[0].plans).toMatchObject([
    {
      items: [{ title: '深蹲', sets: '4', times: '12' }, { title: '散步', sets: '30分钟', times: '' }, { title: '' }],
    },
    { title: '周二休息', isRest: true, items: [] },
    { title: '周三', isRest: false, items: [] },
  ])
})

test('a mark that arrived without an answer counts, and its step is not offered again', async () => {
  await openApp({ as: 'coach', at: `${LIST}?sysUserId=${COACH}` })
  await tap('待跟进')
  await see('生成时间:')
  const waiting = ofToday(1).length
  club.fail('updateFollowStatus', 'after')
  await tap('跟进')
  await tap('已跟进')
  await see('跟进成功！')
  await until(() => [...document.querySelectorAll('article')].length === waiting - 1)
  // The mark is not sent a second time, though its answer never came.
  expect(marked()).toHaveLength(1)
})

test('a second member is followed up though the first one is still under way', async () => {
  const waiting = ofToday(1).length
  await openApp({ as: 'coach', at: `${LIST}?sysUserId=${COACH}` })
  await tap('待跟进')
  await see('生成时间:')
  // Keeps the list from loading again, so that the first member is still under way when the second
  // is marked.
  const showList = club.delay('aiBodyTestFollowList')
  await tap('跟进')
  await tap('已跟进')
  await see('跟进成功！')
  await until(() => !document.querySelector('.is-refusing-taps'))
  const buttons = [...document.querySelectorAll<HTMLElement>('article button')]
  // Takes the last button, since the row of the member just marked may still stand in the old
  // list.
  buttons.findLast((button) => button.textContent.trim() === '跟进')!.click()
  await tap('已跟进')
  showList()
  await until(() => ofToday(1).length === waiting - 2)
})

test('whoever gives another reason after a lost answer reads that the first one stands', async () => {
  const record = ofToday(2)[0]
  const query = new URLSearchParams({ id: `${record.memberId}`, followId: `${record.id}`, sysUserId: `${COACH}` })
  await openApp({ as: 'coach', at: `/pages/home/AiRecord/memberDetail?${query}` })
  await tap('未购课')
  await type('请输入', '太贵')
  // With the mark's answer and the member's details both lost, the page cannot find out that the
  // mark was booked, and reports a network error.
  const recover = club.lose('updateFollowStatus', 'aiBodyTestFollowDetail')
  await tap('提交')
  await see('网络异常，请重试')
  recover()
  await tap('未购课')
  await type('请输入', '搬家')
  await tap('提交')
  await see('已提交成功，本次未再提交')
  // The second reason is never sent, and the club keeps the first.
  expect([marked().length, record.failReason]).toEqual([1, '太贵'])
})
