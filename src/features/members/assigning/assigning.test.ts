/*
 * Plays a manager who ticks members in a list and gives them to a coach, against a simulated club
 * whose answers can be delayed, failed or replaced. The tests settle what must hold when requests
 * overlap: the last confirmed coach wins, and a late answer touches only its own members. They
 * compare the requests the club has received with the ticks, the route and the club's own records.
 * A delay or answer has to be set up before the tap that sends.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, tap, until } from '@tools/screen'

/**
 * The assignments received so far, oldest first, so the position shows the order of sending.
 */
const sent = () =>
  club.sentTo('/distributionFcoach').map(({ body }) => body as { sysUserId: number; memberIds: string[] })
const member = (name: string) => club.members.find(({ fullName }) => fullName === name)!
const isTicked = async (name: string) => ((await see(`选择${name}`)) as HTMLInputElement).checked

/**
 * Ends on the page where the coach is chosen, with one member ticked and nothing sent yet.
 */
async function chooseCoachFor(name: string) {
  await openApp({ as: 'manager', at: '/pages/member/memberList/assignMember' })
  await tap(`选择${name}`)
  await tap('分配教练')
}
async function giveTo(coach: string) {
  await tap(coach)
  await tap('确认')
}

test('members are handed to a coach once, and the list starts afresh', async () => {
  // this member is the coach's already, which does not prove that the others are
  club.members.find(({ id }) => id === 20012)!.fcoachId = 1003
  await openApp({ as: 'manager', at: '/pages/member/memberList/assignMember' })
  await see('刘子涵')
  expect(club.sentTo('/assignMembersList')[0].body).toMatchObject({
    keyWord: null,
    page: 1,
    limit: 10,
    positionType: [5],
  })
  // With nobody ticked the button only asks for a choice, just as confirming without a coach does
  // below.
  await tap('分配教练')
  await see('请选择分配会员')
  await tap('选择黄诗琪')
  await tap('胡俊杰')
  await tap('分配教练')
  await tap('确认')
  await see('请选择分配教练')
  await tap('林可心')
  const lose = club.fail('/distributionFcoach')
  await tap('确认')
  await see('网络异常，请重试')
  lose()
  club.fail('/distributionFcoach', 'after')
  await tap('确认', { times: 2 })
  await see('分配成功')
  await gone('选择教练')
  await gone('黄诗琪')
  const assignment = { storeId: 101, sysUserId: 1003, memberIds: ['20007', '20012'] }
  // Three confirmations with a coach chosen leave two requests, both with the same coach and
  // members.
  expect(sent()).toMatchObject([assignment, assignment])
  await gone('分配成功')
  await tap('分配会籍')
  await see('请选择分配会员')
  for (const words of ['选择胡俊杰', '选择周子墨', '分配会籍']) await tap(words)
  await see('选择会籍')
  // 20012 was ticked before 20008, yet comes second: the ids do not follow the order of ticking.
  expect(place().query).toMatchObject({ ids: '20008,20012' })
})

test.each([
  ['on the same page', () => Promise.resolve()],
  [
    'after he has left it',
    async () => {
      await tap('返回')
      await tap('分配教练')
    },
  ],
])('a coach who is corrected %s takes the place of the first choice, however late that ends', async (_, leave) => {
  await chooseCoachFor('黄诗琪')
  const release = club.delay('/distributionFcoach')
  await giveTo('林可心')
  await until(() => sent().length)
  await leave()
  await giveTo('吴昊')
  // The first answer is still held back. A second of waiting shows that the correction is queued,
  // not sent alongside.
  await vi.advanceTimersByTimeAsync(1000)
  expect(sent()).toHaveLength(1)
  release()
  await see('分配成功')
  await gone('选择教练')
  expect(sent().map(({ sysUserId }) => sysUserId)).toEqual([1003, 1006])
})

test('the coach who was confirmed last gets the member, also when he was the first choice too', async () => {
  await chooseCoachFor('黄诗琪')
  const release = club.delay('/distributionFcoach')
  // The third choice equals the first, but it must not be taken for a repetition: it has to undo
  // the second, so three requests are expected.
  for (const coach of ['林可心', '吴昊', '林可心']) await giveTo(coach)
  release()
  await until(() => sent().length === 3)
  expect(place().route).toBe('/pages/member/memberList/selectSale')
  await gone('选择教练')
  expect(club.members.find(({ fullName }) => fullName === '黄诗琪')!.fcoachId).toBe(1003)
})

test('an assignment that ends late takes only its own ticks away', async () => {
  await chooseCoachFor('黄诗琪')
  const release = club.delay('/distributionFcoach')
  await giveTo('林可心')
  await until(() => sent().length)
  await tap('返回')
  // She is still ticked while her request is under way, so this tap takes the tick away.
  await tap('选择黄诗琪')
  await tap('选择胡俊杰')
  release()
  await see('林可心：分配成功')
  await gone('选择黄诗琪')
  await tap('分配教练')
  await until(() => place().route === '/pages/member/memberList/selectSale')
  // Only 20012 is left: the late success removed 20007 and kept the tick that was set meanwhile.
  expect(place().query).toEqual({ type: '2', ids: '20012' })
})

test.each([
  ['林可心 is new to her', undefined],
  ['林可心 was her coach before', 1003],
])('the coach who was confirmed last gets the member, though the first request hangs, and %s', async (_, before) => {
  // If she had coach 1003 before, finding her with 1003 does not prove that the hanging request
  // has arrived.
  Object.assign(member('黄诗琪'), { fcoachId: before, fsaleId: undefined })
  await chooseCoachFor('黄诗琪')
  const release = club.delay('/distributionFcoach')
  await giveTo('林可心')
  await giveTo('吴昊')
  await tap('返回')
  await tap('分配教练')
  await giveTo('马莉')
  await vi.advanceTimersByTimeAsync(20_000)
  release()
  await vi.advanceTimersByTimeAsync(10_000)
  // The last request and the club's record must both name 1010, or an earlier choice has overtaken
  // it.
  expect([sent().at(-1)?.sysUserId, member('黄诗琪').fcoachId]).toEqual([1010, 1010])
})

test.each([
  ['arrives', { code: 0 }],
  ['is refused', { code: 500, msg: '系统繁忙' }],
])('whoever is being given to a coach is left out once somebody else is ticked, also if it %s', async (_, answer) => {
  await chooseCoachFor('黄诗琪')
  const release = club.delay('/distributionFcoach')
  const answerOthers = club.answer('/distributionFcoach', answer)
  await giveTo('林可心')
  await until(() => sent().length)
  // The prepared answer is meant for the first request alone, so it is withdrawn before the second
  // is sent.
  answerOthers()
  await tap('返回')
  expect(await isTicked('黄诗琪')).toBe(true)
  await tap('选择胡俊杰')
  // Ticking somebody else starts a new selection without the member whose assignment is still
  // open.
  expect(await isTicked('黄诗琪')).toBe(false)
  await tap('分配教练')
  // nor does he wait for her
  await giveTo('马莉')
  await see('分配成功')
  expect(sent()).toMatchObject([
    { sysUserId: 1003, memberIds: ['20007'] },
    { sysUserId: 1010, memberIds: ['20012'] },
  ])
  release()
  await gone('选择教练')
  await vi.advanceTimersByTimeAsync(1000)
  // Even a refusal that comes this late does not bring her tick back.
  expect([await isTicked('黄诗琪'), await isTicked('胡俊杰')]).toEqual([false, false])
})

test('whoever was refused a coach stays ticked while others join', async () => {
  await chooseCoachFor('黄诗琪')
  club.answer('/distributionFcoach', { code: 500, msg: '该教练已停课' })
  await giveTo('林可心')
  await see('该教练已停课')
  await tap('返回')
  await tap('选择胡俊杰')
  await tap('分配教练')
  await until(() => place().route === '/pages/member/memberList/selectSale')
  // Her request had already ended in a refusal before the second tick, so both ids go along,
  // unlike with a request still open.
  expect(place().query).toEqual({ type: '2', ids: '20007,20012' })
})
