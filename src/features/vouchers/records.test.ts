/*
 * Checks the list of redeemed vouchers: which tag and buttons a card has, how filters and counts
 * work together, and what unbinding, undoing and opening a contract do. The tests write vouchers,
 * contracts and received money straight into the demo club, open the list and compare the cards,
 * the requests sent and the club's data. Times are set relative to now, because some buttons
 * depend on the minutes since redemption.
 */
import dayjs from 'dayjs'
import { expect, test, vi } from 'vitest'
import type { Redeemed } from '@demo/vouchers/vouchers'
import { club, gone, openApp, place, pressBack, readOn, see, sees, tap, type, until } from '@tools/screen'

const LIST = '/pages/home/meiTuan/list'
const month = { goodsName: '月卡', platformGoodsName: '新客月卡', goodsType: 1, goodsId: 105, price: 26_800, days: 30 }
const cash = { goodsName: '健身代金券', price: 8_800 }

const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format('YYYY-MM-DD HH:mm:ss')

/** Puts these redeemed vouchers into the demo club, the newest first. */
function redeemed(...vouchers: (Partial<Redeemed> & { minutes?: number })[]) {
  // Ids are given before the reversal, so the first argument has id 1 and code 880001 but stands
  // last in the club's array. What a test passes in overrides the defaults. The default of 500
  // minutes lies beyond the time for taking back on both platforms.
  club.vouchers.redeemed = vouchers
    .map(({ minutes = 500, ...voucher }, n) => ({
      id: n + 1,
      checkType: 1 as const,
      storeId: 101,
      sysUserId: 1005,
      deal: month,
      consumeTime: minutesAgo(minutes),
      code: `88000${n + 1}`,
      orderNumber: `4926${n + 1}`,
      ...voucher,
    }))
    .reverse()
}
const openList = (checkType = '') => openApp({ as: 'manager', at: `${LIST}?checkType=${checkType}` })
/**
 * One row for each card: its tag first, or an empty text if it has none, then its buttons from
 * left to right.
 */
const cards = () =>
  [...document.querySelectorAll('article')].map((card) => [
    card.querySelector('.top > .tag')?.textContent ?? '',
    ...[...card.querySelectorAll('button')].map((button) => button.textContent.trim()),
  ])
/**
 * The id grows with the list, so several calls in one test give different ids. Without an argument
 * `memberContractId` becomes undefined, which also clears the one of the copied record.
 */
const received = (memberContractId?: number) => {
  const record = { ...club.received[0], id: 9_000_000 + club.received.length, payWay: 100, memberContractId }
  club.received.push(record)
  return record.id
}

test('what can be done with a voucher depends on what became of it, and for how long', async () => {
  const waiting = club.contracts.find(({ approvalStatus }) => approvalStatus === 2)!.id
  const [sold] = club.orders.filter(({ memberContractId }) => memberContractId)
  // The pairs of 9 and 11 minutes lie on both sides of the 10 minutes in which platform 1 lets a
  // voucher be taken back. The cash vouchers differ by their received money: without a contract
  // they wait, with a waiting contract they count as 已开单, and with a contract that has an order
  // they carry no tag.
  redeemed(
    { minutes: 9 },
    { minutes: 11 },
    { minutes: 9, memberId: 20002 },
    { minutes: 9, deal: cash, receivedId: received() },
    { minutes: 11, deal: cash, receivedId: received() },
    { deal: cash, receivedId: received(waiting) },
    { deal: cash, receivedId: received(sold.memberContractId) },
    { orderDetailId: sold.id },
    { isTakenBack: true },
    { memberContractId: waiting },
    { deal: cash, receivedId: received(), memberContractId: waiting },
  )
  readOn()
  await openList()
  await see('全部(11)')
  await until(() => cards().length === 11)
  expect(cards()).toEqual([
    ['待绑定', '撤销核销', '绑定会员'],
    ['待绑定', '绑定会员'],
    ['待开单', '撤销核销', '解绑会员', '交易开单'],
    ['待绑定(代金券)', '撤销核销', '前往开单历史'],
    ['待绑定(代金券)', '前往开单历史'],
    ['已开单'],
    ['', '查看关联订单'],
    ['', '取消关联', '查看关联订单'],
    ['已撤销'],
    ['审核中', '查看合同'],
    ['审核中'],
  ])
  // The first six cards make 已核销(6), the two without a tag 已完成(2), and one is 已撤销. With the two
  // under approval that is 11.
  for (const words of ['已核销(6)', '已完成(2)', '已撤销(1)', '平台商品：新客月卡']) expect(sees(words)).toBe(true)

  // Platform 2 allows 60 minutes, so 59 and 61 are its two sides.
  redeemed({ checkType: 2, minutes: 59 }, { checkType: 2, minutes: 61 })
  await tap('抖音核销')
  await see('抖音券码：')
  expect(cards()).toEqual([
    ['待绑定', '撤销核销', '绑定会员'],
    ['待绑定', '绑定会员'],
  ])
})

test('platform, state and words narrow the list; the counts tell of all states', async () => {
  // The third voucher belongs to platform 2 and must not enter the counts of platform 1, which
  // stay at two in all and one taken back.
  redeemed({}, { isTakenBack: true }, { checkType: 2, isTakenBack: true })
  // The counts are held back to show that the cards do not wait for them.
  const release = club.delay('/mtConsumeRecordCount')
  await openList()
  await until(() => cards().length === 2)
  release()
  await tap('已撤销(1)')
  await until(() => cards().length === 1)
  await see('全部(2)')
  // This is the code of the voucher that was not taken back, so together with the state 已撤销
  // nothing is found.
  await type('搜索订单或券码', '880001')
  await see('暂无内容')
  expect(sees('全部')).toBe(false)
  expect(club.sentTo('/mtConsumeRecordPage').at(-1)!.body).toMatchObject({ keyWord: '880001', status: 1, page: 1 })
  expect(club.sentTo('/mtConsumeRecordCount').at(-1)!.body).toMatchObject({ keyWord: '880001' })
  // With the state in this request the counts would cover that one state instead of all.
  expect(club.sentTo('/mtConsumeRecordCount').at(-1)!.body).not.toHaveProperty('status')
  // the counts are not loaded after this change
  const countAgain = club.fail('/mtConsumeRecordCount')
  await tap('取消')
  await see('已撤销')
  // After a failed count the labels stand without numbers rather than with the old ones.
  expect(sees('全部(')).toBe(false)
  countAgain()
  await tap('已核销')
  await see('已撤销(1)')
  // One state comes without a count and others are missing altogether; the labels must show 0 for
  // them, not NaN.
  club.answer('/mtConsumeRecordCount', { code: 0, info: [{ status: 1, count: 7 }, { status: 2 }] })
  await tap('已撤销(1)')
  await see('已撤销(7)')
  expect([sees('NaN'), sees('已完成(0)')]).toEqual([false, true])
  await tap('抖音核销')
  await see('抖音券码：')
  // The chosen state is kept when the platform changes.
  expect(club.sentTo('/dyConsumeRecordPage').at(-1)!.body).toMatchObject({ keyWord: '', status: 1 })
})

test('a member is untied and an order undone after a question, also where the answer was lost', async () => {
  const sold = club.orders.findLast(({ memberContractId }) => !memberContractId)!
  redeemed({ memberId: 20002 }, { orderDetailId: sold.id, memberId: 20002 })
  await openList()
  await tap('解绑会员')
  await see('确认解绑当前已绑定会员（李思远）？解绑后可重新扫码绑定其他会员。')
  // A refused question sends nothing: below, the club has received just two requests, one for each
  // voucher.
  await tap('取消')
  await tap('解绑会员')
  // The club carries the request out and only the answer is lost, so the page has to find out that
  // the member is untied.
  const answerAgain = club.fail('/mt/unBindMember', 'after')
  await tap('确定')
  await see('解绑成功！')
  await see('绑定会员')
  await gone('解绑会员')
  answerAgain()
  await tap('取消关联')
  // The double tap must not undo the order twice.
  await tap('确定', { times: 2 })
  await see('取消关联成功！')
  await gone('查看关联订单')
  expect(club.orders).not.toContain(sold)
  const sent = club.sentTo('/mt/unBindMember').map(({ body }) => body as object)
  // The record's id goes out under the keys of both platforms. The flag `onlyUnbindMember`
  // separates untying a member from undoing an order, which is why it must be absent from the
  // second request.
  expect(sent).toMatchObject([
    { mtRecordId: 1, dyRecordId: 1, onlyUnbindMember: true },
    { mtRecordId: 2, dyRecordId: 2 },
  ])
  expect(sent[1]).not.toHaveProperty('onlyUnbindMember')
})

test('what is confirmed for a second voucher while the first one is under way is done too, and says whose it is', async () => {
  redeemed({ memberId: 20002 }, { minutes: 5 })
  await openList()
  await tap('解绑会员')
  // With the reload of the list held back, the second voucher is confirmed while the first one is
  // still under way.
  const showList = club.delay('/mtConsumeRecordPage')
  await tap('确定')
  await see('解绑成功！')
  await tap('撤销核销')
  await tap('确定')
  showList()
  // The message names the goods and the last four digits of the code, here 880002. That voucher
  // was the second argument and therefore stands at index 0 after the reversal.
  await see('月卡（尾号0002）：撤销成功！')
  expect(club.vouchers.redeemed[0].isTakenBack).toBe(true)
})

test('the member of a record is tied by its code or at the desk; once it is sold its code is gone', async () => {
  redeemed({ checkType: 2 })
  await openList('2')
  const drawAgain = club.fail('/common/generateQrReturnKey')
  await tap('绑定会员')
  await see('绑定会员小程序码')
  await see('加载失败，点击重试')
  await see('30:00')
  drawAgain()
  await tap('加载失败，点击重试')
  await see('29:58')
  // The scene holds the id as a number and `checkType` as the text "2".
  expect(club.memberCodes.at(-1)!.scene).toBe('{"id":1,"checkType":"2"}')

  // a voucher that comes later is meant for another page
  const { emit } = await import('@/platform/events')
  const { open } = await import('@/platform/pages')
  await tap('点击此处帮他完成绑定', { times: 2 })
  await see('关联商品信息')
  // Two quick taps open the page, and load its details, once.
  expect(club.sentTo('/dyConsumeDetail/1')).toHaveLength(1)
  emit('SET_BIND_GOODS_INFO', { id: 2, status: 2 })
  await vi.advanceTimersByTimeAsync(400)
  await pressBack()
  await see('绑定会员小程序码')
  // Still the price of voucher 1, 26,800 shown as ￥268, although voucher 2 was announced in the
  // meantime.
  await see('￥268')

  await tap('点击此处帮他完成绑定')
  await see('关联商品信息')
  await vi.advanceTimersByTimeAsync(400)
  await open('/pages/home/meiTuan/openOrder/bindSuccess', { checkType: 2 })
  await tap('查看核销列表')
  await until(() => place().route === LIST)
  expect(place().query).toEqual({ checkType: '2' })
  const { stack } = await import('@/platform/stack')
  // Leaving for the list also has to remove the binding page from the stack, or going back would
  // lead to the code of a sold voucher.
  await until(() => !stack.value.some(({ route }) => route === '/pages/home/meiTuan/bindMember'))
})

test('a voucher leads to the contract that was filed for it, unless a colleague has filed it', async () => {
  const waiting = club.contracts.find(({ approvalStatus }) => approvalStatus === 2)!
  // Copies a waiting contract and changes who filed it and for which record; `json` carries the
  // record's id. Operator 1002 counts as the signed-in salesperson, 1003 as a colleague.
  const filed = (id: number, operatorId: number, approvalStatus: 0 | 2 = 2) => {
    const json = JSON.stringify({ mtRecordId: id })
    return { ...waiting, id: 9_000_000 + id, operatorId, json, submitTime: minutesAgo(0), approvalStatus }
  }
  const [own, other, rejected] = [filed(1, 1002), filed(2, 1003), filed(3, 1002, 0)]
  club.contracts.push(own, other, rejected)
  // The ids are set by hand so that each voucher matches the `mtRecordId` in its contract.
  redeemed({ id: 2, memberContractId: other.id }, { id: 1, memberContractId: own.id })
  await openApp({ as: 'sales', at: LIST })
  await until(() => cards().length === 2)
  await tap('查看合同')
  await see('该券的合同由其他同事提交')
  await tap('查看合同')
  await until(() => place().route === '/pages/Contract/index')
  expect(place().query).toMatchObject({ memberContractId: String(own.id), pageType: 'preview' })

  redeemed({ id: 3, memberContractId: rejected.id })
  await pressBack()
  await until(() => cards().length === 1)
  await tap('查看合同')
  await until(() => place().route === '/pages/Contract/index')
  // A rejected contract opens too, with its status 0 handed on as text.
  expect(place().query).toMatchObject({ memberContractId: String(rejected.id), approvalStatus: '0' })

  // a colleague has sold it to another member since
  redeemed({ id: 3, memberContractId: other.id, memberId: 20004 })
  await pressBack()
  await see(club.members.find(({ id }) => id === 20004)!.fullName)
  await tap('查看合同')
  await see('该券的合同由其他同事提交')
})
