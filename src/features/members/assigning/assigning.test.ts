import { expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, tap, until } from '@tools/screen'

const sent = () =>
  club.sentTo('/distributionFcoach').map(({ body }) => body as { sysUserId: number; memberIds: string[] })
const member = (name: string) => club.members.find(({ fullName }) => fullName === name)!
const isTicked = async (name: string) => ((await see(`选择${name}`)) as HTMLInputElement).checked

async function giveTo(coach: string) {
  await tap(coach)
  await tap('确认')
}

test.each([
  ['林可心 is new to her', undefined],
  ['林可心 was her coach before', 1003],
])('the coach who was confirmed last gets the member, though the first request hangs, and %s', async (_, before) => {
  Object.assign(member('黄诗琪'), { fcoachId: before, fsaleId: undefined })
  await openApp({ as: 'manager', at: '/pages/member/memberList/assignMember' })
  await tap('选择黄诗琪')
  await tap('分配教练')
  const release = club.delay('/distributionFcoach')
  await giveTo('林可心')
  await giveTo('吴昊')
  await tap('返回')
  await tap('分配教练')
  await giveTo('马莉')
  await vi.advanceTimersByTimeAsync(20_000)
  release()
  await vi.advanceTimersByTimeAsync(10_000)
  expect([sent().at(-1)?.sysUserId, member('黄诗琪').fcoachId]).toEqual([1010, 1010])
})

test.each([
  ['arrives', () => () => {}],
  ['fails', () => club.fail('/distributionFcoach')],
])('whoever is being given to a coach is left out once somebody else is ticked, also if it %s', async (_, end) => {
  await openApp({ as: 'manager', at: '/pages/member/memberList/assignMember' })
  await tap('选择黄诗琪')
  await tap('分配教练')
  const release = club.delay('/distributionFcoach')
  const mend = end()
  await giveTo('林可心')
  await until(() => sent().length)
  mend()
  await tap('返回')
  expect(await isTicked('黄诗琪')).toBe(true)
  await tap('选择胡俊杰')
  expect(await isTicked('黄诗琪')).toBe(false)
  await tap('分配教练')
  // nor does he wait for her
  await giveTo('马莉')
  await see('马莉：分配成功')
  expect(sent()).toMatchObject([
    { sysUserId: 1003, memberIds: ['20007'] },
    { sysUserId: 1010, memberIds: ['20012'] },
  ])
  release()
  await gone('选择教练')
  expect([await isTicked('黄诗琪'), place().route]).toEqual([false, '/pages/member/memberList/assignMember'])
})
