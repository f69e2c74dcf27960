/*
 * Plays the salesperson's list of contracts and the approver's list through the screen, from
 * signature to approval, receipts and renewed applications. Each test opens one of the two pages,
 * usually narrows the list to a single member with `only`, and compares what is shown with the
 * requests that `club` recorded. Failed, lost and delayed answers show that nothing is approved or
 * uploaded twice and that a page which was left still reports its result.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { club, givePictures, gone, openApp, place, pressBack, readOn, see, sees, tap, type, until } from '@tools/screen'

const centre = '/pages/openOrder/ApplicationRecord'
const approvals = '/pages/openOrder/ApprovalCenter/ApprovalCenter'

// the day decides which contracts are of this month
beforeEach(() => vi.setSystemTime('2026-06-18T12:00:00'))

const lastSent = (path: string) => club.sentTo(path).at(-1)?.body
/**
 * The whole month of the clock set above, which the filters start with.
 */
const [startDate, endDate] = ['2026-06-01', '2026-06-30']

/** Searches for one member, so that each button is there only once. */
async function only(name: string, other: string) {
  // `other` must be on the page before the search: its disappearance proves that the new list has
  // arrived, while `name` may have been there from the start.
  await type('姓名/商品/手机号', name)
  await tap('搜索')
  await gone(other)
  await see(name)
}

test('a member signs by his code, the approver finds the contract and approves it, the salesperson sees it', async () => {
  // The name and the card hold characters that have a meaning in addresses, such as %, & and #, so
  // a search or link that fails to encode them would lose the contract.
  const member = "张·O'Neil%&+#"
  const card = '减脂50%&塑形+ 百日卡'
  const filed = club.contracts.find(({ sale }) => sale.goodsName === '减脂塑形百日卡')!
  // Renames the goods wherever they occur in the contract. `Object.assign` writes into the same
  // object, so the club's list keeps it.
  Object.assign(filed, JSON.parse(JSON.stringify(filed).replaceAll(filed.sale.goodsName, card)))
  await openApp({ as: 'sales', at: centre })
  await see('李思远')
  await only(member, '李思远')
  await tap('生成合同签订码')
  await see('请让会员打开微信扫码签订')
  await see('小程序码')
  actAsMember(club, '签署')
  await tap('关闭')
  await see('转发给审批人')

  await openApp({ as: 'manager', at: approvals })
  await see('李思远')
  await only(member, '李思远')
  await tap('去审批')
  await tap('上次签名')
  // The earlier signature has to be on the page as a picture before it can be confirmed.
  await until(() => document.querySelectorAll('.mine img').length)
  await tap('确认签名')
  await see('审批成功！')
  await see('审核中心')
  // The message outlives the way back to the list, where the row already shows the new state.
  expect(sees('审批成功！')).toBe(true)
  await see('通　过')
  expect(sees('去审批')).toBe(false)

  await openApp({ as: 'sales', at: centre })
  await see('李思远')
  await only(member, '李思远')
  await see('通　过')
  // The approval creates the member's card under the name with the special characters intact.
  expect(club.holdings.at(-1)).toMatchObject({ memberId: 20001, name: card })
})

test.each(['answered', 'lost'])('an approver who goes on while he approves finds it approved: %s', async (outcome) => {
  await openApp({ as: 'manager', at: approvals })
  await see('李思远')
  await only("张·O'Neil%&+#", '李思远')
  await tap('去审批')
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  const answerNow = club.delay('managerSignContract')
  // Combined with the delay, the approval is carried out, but its late answer is an error. The
  // outcome on the list has to be the same as for a normal answer.
  if (outcome === 'lost') club.fail('managerSignContract', 'after')
  await tap('确认签名')
  await tap('返回')
  // The approver is back on the list before the answer, so the row still offers 去审批 until
  // `answerNow` lets it change.
  await see('去审批')
  answerNow()
  await see('审批成功！')
  await see('通　过')
  expect(sees('去审批')).toBe(false)
})

test('every choice takes along what was typed, and coming back asks again from the first page', async () => {
  await openApp({ as: 'sales', at: centre })
  await see('李思远')
  await type('姓名/商品/手机号', ' 年卡 ')
  // Typing alone asks for nothing; the text goes along with the next choice.
  expect(club.sentTo('sysUserForContracts')).toHaveLength(1)
  await tap('已拒绝')
  await see('孙若曦')
  // The blanks around 年卡 are trimmed. Status 0 means rejected and has to be sent, although it is
  // falsy.
  const query = { keyword: '年卡', startDate, endDate, approvalStatus: 0, page: 1, limit: 10 }
  expect(lastSent('sysUserForContracts')).toMatchObject(query)
  await tap('孙若曦')
  await until(() => place().route === '/pages/Contract/index')
  await pressBack()
  await until(() => club.sentTo('sysUserForContracts').length === 3)
  expect(lastSent('sysUserForContracts')).toMatchObject(query)

  await see('孙若曦')
  await tap('重置')
  await see('李思远')
  // Resetting removes the keyword but returns to the month's days, not to an unlimited period.
  expect(lastSent('sysUserForContracts')).toEqual(expect.not.objectContaining({ keyword: '年卡' }))
  expect(lastSent('sysUserForContracts')).toMatchObject({ startDate, endDate })
})

test('whoever comes back from a row far below finds all rows, which are asked for once more', async () => {
  readOn()
  await openApp({ as: 'sales', at: centre })
  await tap('本年')
  const rows = () => [...document.querySelectorAll('article')]
  await until(() => rows().length > 10 && !sees('加载中…'))
  const all = rows().length
  // The list asks for 10 rows at a time, so 23 rows, for example, would take 3 requests to load
  // again.
  const pages = Math.ceil(all / 10)
  rows().at(-1)!.click()
  await until(() => place().route === '/pages/Contract/index')
  const before = club.sentTo('sysUserForContracts').length
  // this also happens after a signature that got no answer
  await (await import('@/shared/composables/pageLoaders')).refreshPages()
  await pressBack()
  await until(() => club.sentTo('sysUserForContracts').length === before + pages)
  expect(rows()).toHaveLength(all)
  // Leaves time for a surplus request or doubled rows to appear after the expected count was
  // reached.
  await vi.advanceTimersByTimeAsync(100)
  expect([rows().length, club.sentTo('sysUserForContracts').length]).toEqual([all, before + pages])
})

test('a receipt belongs to the contract that it was chosen for, and a lost one can be sent again', async () => {
  await openApp({ as: 'sales', at: centre })
  await see('李思远')
  await only('钟声', '李思远')
  const { id } = club.contracts.find(({ sale }) => sale.goodsName === '半年卡')!
  const picture = new File(['凭证'], 'receipt.png', { type: 'image/png' })

  givePictures(new File([new Uint8Array(2_097_153)], 'big.gif', { type: 'image/gif' }))
  await tap('上传支付凭证')
  await see('上传图片不得大于2M')
  // The picture is uploaded, but attaching it to the contract fails, so the next attempt starts
  // with a file the club already has.
  const found = club.fail('payVoucher')
  givePictures(picture)
  await tap('上传支付凭证')
  await see('网络异常，请重试')
  found()
  givePictures(picture)
  await tap('上传支付凭证')
  await see('上传成功')
  expect(lastSent('payVoucher')).toMatchObject({ memberContractId: id })
  await see('支付凭证')

  // Otherwise the message of the first receipt could be taken for that of the second.
  await gone('上传成功')
  club.fail('payVoucher', 'after')
  givePictures(new File(['另一张'], 'other.png', { type: 'image/png', lastModified: 1 }))
  await tap('上传支付凭证')
  await see('上传成功')
  // The oversized picture was not sent, and the repeated one was uploaded once, which with the
  // other makes 2. Attaching took 3 requests: one failed, one answered, one carried out without an
  // answer.
  expect([club.sentTo('uploadHead').length, club.sentTo('payVoucher').length]).toEqual([2, 3])
})

test('a second receipt waits for the one that a left page still sends, and stays', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  const { open } = await import('@/platform/pages')
  const giveReceipt = async (name: string) => {
    await open(centre)
    await see('李思远')
    await only('钟声', '李思远')
    givePictures(new File([name], `${name}.png`, { type: 'image/png' }))
    await tap('上传支付凭证')
    await see('上传中...')
  }
  const arrive = club.delay('uploadHead')
  await giveReceipt('first')
  await pressBack()
  await giveReceipt('second')
  // The second receipt waits although its page is a new one; sent side by side, the older could
  // arrive last and replace it.
  expect(club.sentTo('uploadHead')).toHaveLength(1)
  arrive()
  await until(() => club.sentTo('payVoucher').length === 2)
  expect(club.sentTo('uploadHead').map(({ body }) => (body as { file: File }).file.name)).toEqual([
    'first.png',
    'second.png',
  ])
  await see('支付凭证')
})

test.each([
  ['孙若曦', '/pages/openOrder/Membership/open'],
  ['胡俊杰', '/pages/openOrder/Private/open'],
  ['朱婉清', '/pages/openOrder/TeamPrivate/open'],
])('a rejected contract of %s opens again in %s', async (name, route) => {
  await openApp({ as: 'sales', at: centre })
  await tap('已拒绝')
  await gone('李思远')
  // 何宇航 is among the rejected as well, so he serves as the row that has to disappear.
  await only(name, '何宇航')
  // Takes the last rejected contract of that member, in case there are several.
  const { id } = club.contracts.findLast(({ approvalStatus, sale }) => {
    return approvalStatus === 0 && club.members.find((one) => one.id === sale.memberId)!.fullName === name
  })!
  await tap('重新申请')
  await until(() => place().route === route)
  expect(place().query).toEqual({ memberContractId: String(id) })
})

test('cards that were given back are sold anew, and the arrow leads home', async () => {
  await openApp({ as: 'sales', at: centre })
  await see('李思远')
  await only('何宇航', '李思远')
  await tap('重新申请')
  // A returned contract opens no form, unlike the rejected ones above.
  await see('该合同已退回，请在对应卡种下重新开单')
  await tap('返回')
  await until(() => place().route === '/pages/index/index')
})

test('without WeChat nothing looks as if it had been sent', async () => {
  await openApp({ as: 'sales', at: centre })
  await tap('转发给审批人')
  await see('未检测到微信服务')
})
