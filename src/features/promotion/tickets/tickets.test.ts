/*
 * Verifies tickets as staff do, by scanning a code or opening the ticket's address, and counts the
 * confirmations that reach the simulated club. A ticket can be verified once, so the tests tell a
 * true second attempt, which is refused, from a repeat by someone whose first answer was lost,
 * which must end in success without another confirmation.
 */
import { expect, test } from 'vitest'
import { stored } from '@/platform/storage'
import { club, gone, openApp, place, pressBack, see, tap, type, until } from '@tools/screen'

const TICKET = '/pages/activity/detail?id=1&activityId=1&memberId=20001'
const confirmed = () => club.sentTo('/member/memberActivityRecord/confirmMemberActivityRecord')

async function scanTicket() {
  await openApp({ as: 'staff', at: '/pages/index/index' })
  await tap('扫一扫')
  // This extra question comes only while POWER_LIST is not stored, so a later scan in the same
  // test may skip it.
  if (!stored('POWER_LIST')) await tap('确定')
  await type('输入或粘贴码的内容', 'staffAdmin:verify?id=1&activityId=1&memberId=20001')
  await tap('确定')
}

test('a ticket is read and verified once, however often the button is tapped', async () => {
  await scanTicket()
  await see('张先生（家人）')
  await see('减脂、塑形')
  await see('¥99.00')
  await tap('确认核销', { times: 2 })
  await see('可提醒会员刷新-我的票券列表更新核销状态')
  expect(confirmed()).toHaveLength(1)
  await tap('完成')
  await until(() => place().route === '/pages/index/index')
  await openApp({ at: TICKET })
  await tap('确认核销')
  await see('该票券已核销')
})

test('answers that nobody can read leave the rest of the ticket standing', async () => {
  await openApp({ as: 'staff', at: '/pages/activity/detail?id=3&activityId=2&memberId=9' })
  await see('路过的王小姐')
  await see('非会员')
  // The extra answers are JSON text inside the response, and the & and quotes must reach the
  // screen unchanged.
  const extraContent = JSON.stringify({ 紧急联系人: '张先生 & "家人"' })
  const recover = club.answer('/scanMemberActivityRecord', { code: 0, info: { code: 0, extraContent } })
  await openApp({ at: TICKET })
  await see('张先生 & "家人"')
  recover()
  await openApp({ at: '/pages/activity/verifyStatus?status=2&msg=该票券已核销' })
  await see('核销失败')
  await see('该票券已核销')
})

test('a ticket that was verified without an answer is not refused to whoever verified it', async () => {
  await openApp({ as: 'staff', at: TICKET })
  // The club verifies the ticket, and only the answer is lost.
  club.fail('/member/memberActivityRecord/confirmMemberActivityRecord', 'after')
  await tap('确认核销')
  await see('核销成功')
  expect(confirmed()).toHaveLength(1)
})

test('whoever scans a ticket again that he has verified without an answer does not turn the visitor away', async () => {
  await scanTicket()
  // Reading the ticket fails as well, so the page cannot find out how the confirmation ended.
  const recover = club.lose('/confirmMemberActivityRecord', '/scanMemberActivityRecord')
  await tap('确认核销')
  await see('网络异常，请重试')
  recover()
  await scanTicket()
  await tap('确认核销')
  await see('核销成功')
  // Still one: the second attempt succeeds without confirming again. The scan after it is refused
  // like any other.
  expect(confirmed()).toHaveLength(1)
  await scanTicket()
  await see('该票券已核销')
})

test('whoever has left a ticket that was still being verified reads whose it was', async () => {
  await openApp({ as: 'staff', at: TICKET })
  const answer = club.delay('/member/memberActivityRecord/confirmMemberActivityRecord')
  await tap('确认核销')
  // The confirmation must have left before the page does, or there would be no answer to wait for.
  await until(() => confirmed().length)
  await pressBack()
  await gone('确认核销')
  answer()
  // The ticket is no longer on the screen, so the message has to name the member.
  await see(`${club.members.find(({ id }) => id === 20001)!.fullName}：核销成功`)
})
