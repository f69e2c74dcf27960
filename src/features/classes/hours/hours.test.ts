/*
 * Plays the planning and deleting of coaches' hours through the app, mostly with answers that come
 * late, get lost or refuse. `club.workHours` holds what is stored: cases fill it where its content
 * matters, act on the screen and then compare it, or the requests sent, with what they expect. A
 * request failed with 'before' does not take effect; one failed with 'after' does and only its
 * answer is missing, so the page has to look again to learn the outcome.
 */
import { expect, test, vi } from 'vitest'
import { getDate, getFutureDate, weekDate } from '@/shared/lib/dates'
import { hoursOn, planHours } from '@demo/classes/workPlans'
import { dayText } from '@demo/shared/days'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, until } from '@tools/screen'

const STAFF = '/staff/StaffController'
const LIST = '/pages/mine/StaffScheduling/index'

test('hours are planned for several coaches, seen in the list and deleted one by one', async () => {
  club.workHours = []
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('私教排班')
  await see('暂无内容')
  const week = weekDate()
  // The end is one day past the week, so that its last day is covered even where the end does not
  // count.
  expect(club.sentTo(`${STAFF}/sysUserWorkPlanHead`)[0].query).toMatchObject({
    startTime: week[0],
    endTime: getFutureDate(week[6], 1),
  })

  await tap('添加排班')
  await tap('提交')
  await see('请填写排班时段')
  for (const day of ['开始日期', '结束日期']) await choose(day, '确定')
  await choose('开始时间', '10:00')
  // Earlier than the start on purpose: the two are put in order, and 08:00-10:00 is what the
  // coach's page shows later.
  await choose('结束时间', '08:00')
  await choose('请选择教练', '林可心', '马莉', '确定')
  // Choosing a name again unticks it, which leaves 1003 and 1006.
  await choose('林可心、马莉', '马莉', '吴昊', '确定')
  const lose = club.fail(`${STAFF}/addWorkPlan`, 'before')
  await tap('提交')
  await see('网络异常，请重试')
  lose()
  club.fail(`${STAFF}/addWorkPlan`, 'after')
  await tap('提交', { times: 2 })
  await see('添加成功！')
  const sent = club.sentTo(`${STAFF}/addWorkPlan`)
  // One body is from the failed try and one from the double tap, whose second tap must not send
  // anything.
  expect(sent.map(({ body }) => body)).toMatchObject(Array(2).fill({ storeId: 101, sysUserList: [1003, 1006] }))

  await until(() => place().route === LIST)
  await see('吴昊')
  await tap('林可心')
  await see('08:00-10:00')
  await tap('09:00')
  await see('是否确认删除排班时间')
  club.fail(`${STAFF}/delSomeWorkPlan`, 'after')
  await tap('确定')
  await see('删除成功')
  await see('08:00-09:00')
  expect(hoursOn(club, 101, dayText(0), 1003).map(({ startTime }) => startTime)).toEqual([`${dayText(0)} 08:00:00`])
})

/** In the form for new hours, for today. */
async function fillIn(from: string, to: string, ...coaches: string[]) {
  for (const day of ['开始日期', '结束日期']) await choose(day, '确定')
  await choose('开始时间', from)
  await choose('结束时间', to)
  await choose('请选择教练', ...coaches, '确定')
}

/**
 * Coach and hour, as '1006 05' for 05:00, sorted so that the order of storing does not matter.
 */
const planned = () => club.workHours.map(({ sysUserId, startTime }) => `${sysUserId} ${startTime.slice(11, 13)}`).sort()

test('what was corrected after a lost answer stands in the place of the first try, and nothing else is touched', async () => {
  const own = { id: 1, storeId: 101, sysUserId: 1006, startTime: `${dayText(0)} 09:00:00` }
  club.workHours = [own]
  await openApp({ as: 'manager', at: '/pages/mine/StaffScheduling/add' })
  await fillIn('05:00', '07:00', '吴昊')
  async function lose() {
    // The hours get stored, but neither that answer nor the look at the plan comes through, so the
    // page cannot tell a success from a loss.
    const mend = club.lose(`${STAFF}/addWorkPlan`, `${STAFF}/oneSysUserWorkPlanHead`)
    await tap('提交')
    await see('网络异常，请重试')
    mend()
  }
  await lose()
  expect(planned()).toEqual(['1006 05', '1006 06', '1006 09'])

  await choose('吴昊', '吴昊', '马莉', '确定')
  await lose()
  // The second try names another coach, so 05 and 06 of the first go away. The hour at 09 was
  // there before and is among the `ids` of `hoursBefore`, so it does not count as added.
  expect(planned()).toEqual(['1006 09', '1010 05', '1010 06'])

  await choose('05:00', '21:00')
  await choose('07:00', '23:00')
  await tap('提交')
  await see('添加成功！')
  expect(planned()).toEqual(['1006 09', '1010 21', '1010 22'])
})

test('before new hours are sent, only days are read on which their coaches have some', async () => {
  club.workHours = [
    { id: 1, storeId: 101, sysUserId: 1003, startTime: `${dayText(0)} 09:00:00` },
    { id: 2, storeId: 101, sysUserId: 1006, startTime: `${dayText(1)} 09:00:00` },
  ]
  await openApp({ as: 'manager', at: '/pages/mine/StaffScheduling/add' })
  await fillIn('05:00', '06:00', '吴昊')
  await tap('提交')
  await see('添加成功！')
  // Today is the only day asked for. Coach 1006 has hours tomorrow alone and 1003 is not chosen,
  // so `plansOf` finds no marked day and reads no list.
  expect(club.sentTo(`${STAFF}/sysUserWorkPlanList`)).toEqual([])
})

test.each([
  ['nothing comes', () => club.answer(`${STAFF}/oneSysUserWorkPlanHead`, { code: 0, info: null })],
  ['it takes too long', () => club.delay(`${STAFF}/oneSysUserWorkPlanHead`)],
])('hours are sent though %s when the plan is read first, and then none are ever taken back', async (_, hide) => {
  // With null there are fewer marks than days and `plansOf` throws; with the delay `pause` wins
  // after 5000 ms. Either way `ids` stays undefined.
  club.workHours = [{ id: 1, storeId: 101, sysUserId: 1006, startTime: `${dayText(0)} 09:00:00` }]
  await openApp({ as: 'manager', at: '/pages/mine/StaffScheduling/add' })
  await fillIn('05:00', '06:00', '吴昊')
  const show = hide()
  const mend = club.fail(`${STAFF}/addWorkPlan`, 'after')
  await tap('提交')
  await see('网络异常，请重试')
  show()
  mend()
  // the day after counts for clubs that leave out the last one
  const asked = { sysUserId: '1006', startTime: dayText(0), endTime: dayText(1) }
  // A single request: without `ids` from before, `hoursSince` gives up before it reads anything.
  expect(club.sentTo(`${STAFF}/oneSysUserWorkPlanHead`).map(({ query }) => query)).toMatchObject([asked])
  await choose('05:00', '21:00')
  await choose('06:00', '22:00')
  await tap('提交')
  await see('添加成功！')
  // The hour at 05 from the first try stays beside the corrected 21, since nothing proves that it
  // came from this form.
  expect(planned()).toEqual(['1006 05', '1006 09', '1006 21'])
})

test('other hours that were planned since are no sign that a lost plan has arrived', async () => {
  club.workHours = []
  await openApp({ as: 'manager', at: '/pages/mine/StaffScheduling/add' })
  await fillIn('05:00', '06:00', '吴昊')
  const mend = club.fail(`${STAFF}/addWorkPlan`)
  await tap('提交')
  await see('网络异常，请重试')
  mend()
  // A new id alone could pass for the lost plan. `hoursSince` also wants the clock time that was
  // sent: 05:00 is not among the coach's hours, so the plan is sent again.
  planHours(club, 101, 1006, `${dayText(0)} 10:00:00`, `${dayText(0)} 11:00:00`)
  await tap('提交')
  await see('添加成功！')
  expect(planned()).toEqual(['1006 05', '1006 10'])
})

test('ticked coaches go with their day, and only those in sight are deleted', async () => {
  const days = [0, 1].map(dayText)
  // Ids tell coach and day apart: 1003 and 1006 today, 1013 and 1016 tomorrow.
  club.workHours = days.flatMap((day, n) =>
    [1003, 1006].map((sysUserId) => ({
      id: n * 10 + sysUserId,
      storeId: 101,
      sysUserId,
      startTime: `${day} 1${n}:00:00`,
    })),
  )
  await openApp({ as: 'manager', at: LIST })
  await see('10:00-11:00')
  await tap('批量操作')
  await tap('全选')
  const release = club.delay(`${STAFF}/sysUserWorkPlanList/1/10`)
  await chooseDay(days[1])
  await gone('10:00-11:00')
  release()
  await see('11:00-12:00')
  await tap('吴昊')
  const isTicked = async () => (await see('吴昊')).closest('article')?.querySelector('input')?.checked
  // A refusal is an answer: nothing was deleted, and the tick stays for another try.
  const accept = club.answer(`${STAFF}/delBatchWorkPlan`, { code: 500, msg: '已有会员预约' })
  await tap('删除')
  await see('已有会员预约')
  expect(await isTicked()).toBe(true)
  accept()
  const restore = club.fail(`${STAFF}/delBatchWorkPlan`, 'before')
  await tap('删除')
  await see('网络异常，请重试')
  // Waits for the list to be read again, as fresh rows could have lost the tick.
  await until(() => club.sentTo(`${STAFF}/sysUserWorkPlanList/1/10`).length === 4)
  expect(await isTicked()).toBe(true)
  restore()
  club.fail(`${STAFF}/delBatchWorkPlan`, 'after')
  await tap('删除')
  await see('删除成功')
  await see('批量操作')
  await gone('吴昊')
  // Today's rows were all ticked before the day changed, yet only 1016 is gone.
  expect([sees('林可心'), club.workHours.map(({ id }) => id)]).toEqual([true, [1003, 1006, 1013]])
  expect(club.sentTo(`${STAFF}/delBatchWorkPlan`).at(-1)?.body).toMatchObject({ workPlanId: [1016] })
})

/** By the calendar, since the day may lie in another week. */
async function chooseDay(day: string) {
  const today = getDate()
  // The button is found by today's date, so the page must still show today when this is called.
  await tap(`${today.slice(0, 4)}年${today.slice(5, 7)}月${today.slice(8)}日`)
  if (day.slice(0, 7) !== today.slice(0, 7)) await tap('下个月')
  await tap(day)
  await tap('完成')
}

test('an hour that is deleted while another one is under way has its turn, on the day that it was tapped on', async () => {
  const today = dayText(0)
  club.workHours = [9, 10].map((hour) => ({
    id: hour,
    storeId: 101,
    sysUserId: 1003,
    startTime: `${today} ${String(hour).padStart(2, '0')}:00:00`,
  }))
  await openApp({ as: 'manager', at: `/pages/mine/StaffScheduling/detail?sysUserId=1003&date=${today}` })
  const arrive = club.delay(`${STAFF}/delSomeWorkPlan`)
  // The second hour is confirmed while the first request is held back; it has to wait, as both
  // change hours of one coach.
  for (const hour of ['09:00', '10:00']) {
    await tap(hour)
    await tap('确定')
  }
  await chooseDay(dayText(1))
  arrive()
  // The notice names the day of the tap, although the page has moved on by then.
  for (const hour of ['09:00', '10:00']) await see(`林可心 ${today.slice(5)} ${hour}：删除成功`)
  expect(club.workHours).toEqual([])
})

test('an hour of the day before cannot be deleted off a day that has not come', async () => {
  await openApp({ as: 'manager', at: `/pages/mine/StaffScheduling/detail?sysUserId=1003&date=${dayText(0)}` })
  await see('09:00')
  // If the old hours stayed in sight when the new day cannot be read, a tap could delete under the
  // wrong day.
  const restore = club.fail(`${STAFF}/sysUserWorkPlanInfo`)
  await chooseDay(dayText(1))
  await gone('09:00')
  await see('加载失败，点击重试')
  restore()
  await tap('加载失败，点击重试')
  await see('林可心')
  expect(club.sentTo(`${STAFF}/sysUserWorkPlanInfo`).at(-1)?.query).toMatchObject({
    targetDay: dayText(1),
    sysUserId: '1003',
  })
})

const sentTo = (name: string) => club.sentTo(`${STAFF}/${name}`)
const hourOf = (sysUserId: number, hour: string) => ({
  id: sysUserId,
  storeId: 101,
  sysUserId,
  startTime: `${dayText(0)} ${hour}:00`,
})

test.each([
  [
    'an hour',
    'delSomeWorkPlan',
    async () => {
      for (const words of ['林可心', '09:00', '确定']) await tap(words)
    },
    `林可心 ${dayText(0).slice(5)} 09:00：删除成功`,
  ],
  [
    'a day',
    'delBatchWorkPlan',
    async () => {
      for (const words of ['批量操作', '林可心', '删除']) await tap(words)
    },
    '林可心的排班：删除成功',
  ],
])('what is planned while %s of the same coach is taken back stays planned', async (_, path, remove, words) => {
  club.workHours = [hourOf(1003, '09:00')]
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('私教排班')
  const arrive = club.delay(path)
  await remove()
  await until(() => sentTo(path).length)
  await pressBack()
  // From the coach's page, back leads to the list; from the list itself it leads away, and the
  // list has to be opened again.
  if (place().route !== LIST) await tap('私教排班')
  await tap('添加排班')
  await fillIn('09:00', '10:00', '林可心')
  await tap('提交')
  await vi.advanceTimersByTimeAsync(3000)
  // Both writes wait under the key that `changedHours` makes for coach 1003. Sent at once, the new
  // hours could arrive first and be deleted with the old.
  expect(sentTo('addWorkPlan')).toEqual([])
  const plan = club.delay('addWorkPlan')
  arrive()
  await see(words)
  plan()
  await see('添加成功！')
  // as if the hours had gone after all
  await gone('添加成功！')
  expect(sees(words)).toBe(false)
  expect(planned()).toEqual(['1003 09'])
})

test('hours are taken back once those that are being planned for the same coach have arrived', async () => {
  club.workHours = [hourOf(1003, '09:00'), hourOf(1006, '09:00')]
  await openApp({ as: 'manager', at: LIST })
  await tap('添加排班')
  await fillIn('12:00', '13:00', '林可心')
  const arrive = club.delay('addWorkPlan')
  await tap('提交')
  await until(() => sentTo('addWorkPlan').length)
  await pressBack()
  for (const coach of ['林可心', '吴昊']) {
    for (const words of [coach, '09:00', '确定']) await tap(words)
    await pressBack()
  }
  await see('吴昊')
  await vi.advanceTimersByTimeAsync(3000)
  // Only the deletion for 1006 is out: the wait is per coach, so the plan for 1003 holds up nobody
  // else.
  expect(sentTo('delSomeWorkPlan').map(({ body }) => body)).toMatchObject([{ sysUserId: 1006 }])
  arrive()
  await until(() => sentTo('delSomeWorkPlan').length === 2)
  expect(planned()).toEqual(['1003 12'])
})
