/*
 * Shows the code by which a member signs a contract, from making it to leaving the page. Each test
 * starts from a freshly filed contract without signatures, whose id goes into the page's address.
 * The member signs outside the page, which notices only when its status is refreshed.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { file } from '@demo/contracts/contracts'
import { actAsMember } from '@demo/shared/memberPhone'
import { club, gone, openApp, place, pressBack, see, sees, tap } from '@tools/screen'

const CODE = '/pages/openOrder/Membership/contractSignCode'
let id: number

beforeEach(() => {
  const sale = { ...club.orders[0], gives: [] }
  id = file(club, { sale, salesId: 1002, managerId: 1001, signatures: {}, json: '{}' }).id
})
const openCode = (more = '') => openApp({ as: 'sales', at: `${CODE}?memberContractId=${id}&memberName=顾念慈${more}` })

test('the member signs by the code, the approver gets his link, and "完成" ends in the contract centre', async () => {
  const share = vi.fn(() => Promise.resolve())
  // Forwarding goes through the browser's share function, replaced here so that the link can be
  // read.
  Object.assign(navigator, { share })
  await openCode()
  await see('小程序码')
  await see('顾念慈')
  expect(club.sentTo('/common/generateQr')).toMatchObject([
    { body: { page: 'pages/Contract/index', scene: String(id) } },
  ])
  await tap('刷新签订状态')
  await see('会员暂未签订')
  actAsMember(club, '签署')
  await tap('刷新签订状态')
  await see('会员签订成功')
  await tap('转发给审批人')
  await vi.waitFor(() => expect(share).toHaveBeenCalled())
  expect(share.mock.calls).toMatchObject([[{ url: expect.stringContaining(`?memberContractId=${id}`) as string }]])
  await tap('完成')
  await see('合同中心')
  expect(place().route).toBe('/pages/openOrder/ApplicationRecord')
})

// The two kinds of contract differ in what is shown while the code is being made: the save button
// or a line about progress.
test.each([
  ['', '保存签订码'],
  ['&cardSnapshot=1', '正在生成签订码…'],
])('a refused code can be made again and is never saved (%s)', async (kind, meanwhile) => {
  const recover = club.answer('/common/generateQr', { code: 500, msg: '合同已失效', info: null })
  await openCode(kind)
  await see('合同已失效')
  expect(sees('保存签订码')).toBe(false)
  recover()
  const release = club.delay('/common/generateQr')
  await tap('重新生成签订码')
  await see(meanwhile)
  release()
  await see('小程序码')
  await see('保存签订码')
  expect(sees('重新生成签订码')).toBe(false)
})

test('nobody goes back from the code to a form that could file again, except to the locked one of a card order', async () => {
  // Both rounds come from the settings page. With '0' going back skips it and ends at the start
  // page; with '1' it returns there.
  for (const [cardSnapshot, route] of [
    ['0', '/pages/index/index'],
    ['1', '/pages/setting/setting'],
  ]) {
    await openApp({ as: 'sales', at: '/pages/setting/setting' })
    const { open } = await import('@/platform/pages')
    await open(CODE, { memberContractId: id, memberName: '顾念慈', cardSnapshot })
    await see('小程序码')
    await pressBack()
    await gone('合同签订码')
    expect(place().route).toBe(route)
  }
})
