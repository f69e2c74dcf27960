/*
 * Walks through the whole way of a voucher on both platforms, from the list of records over
 * redemption and binding to the finished sale. One walk scans a code and ends in a contract with
 * its signing code, the other types a code and ends in a trial order. Both drive the screen by its
 * visible words and then check the demo club's own data.
 */
import { expect, test } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { type CheckType, voucherStatus } from '@demo/vouchers/vouchers'
import { choose, club, openApp, place, pressBack, see, tap, type, until } from '@tools/screen'

const SUCCESS = '/pages/home/meiTuan/openOrder/bindSuccess'
const codeFor = (checkType: CheckType, what: string) =>
  club.vouchers.codes.find((code) => code.checkType === checkType && code.what.endsWith(what))!
const openRecords = (checkType: CheckType) =>
  openApp({ as: 'manager', at: `/pages/home/meiTuan/list?checkType=${checkType}` })
/**
 * Looks at the club anew on each call, so it has to be called after the redemption.
 */
const redeemed = () => club.vouchers.redeemed.at(-1)!

test.each([1, 2] as const)(
  'a scanned voucher, tied to its member by his own phone, becomes a contract with its signing code (platform %i)',
  async (checkType) => {
    await openRecords(checkType)
    await tap('扫码核销')
    await type('输入或粘贴码的内容', codeFor(checkType, '：只能扫码').scanned)
    await tap('确定')
    await tap('立刻核销')
    await see('确认核销')
    await tap('立刻核销')
    await see('绑定会员小程序码')
    // The page's title can be there before its code, so wait until the club has handed one out.
    await until(() => club.memberCodes.length)
    await tap('刷新绑定状态')
    // Refreshing before the member has acted shows that the binding comes from him and not from
    // the refresh.
    await see('会员暂未绑定')
    actAsMember(club, '李思远：绑定')
    await tap('刷新绑定状态')
    await see('交易签单')
    await see('李思远')
    await choose('会员性别', '男')
    await choose('成交方式', '新购')
    await choose('选择合同', '会员服务合同')
    await tap('合同审批人员')
    await tap('手机号：')
    await see('生成签订码')
    await tap('销售签名')
    await tap('上次签名')
    await tap('确认签名')
    await tap('生成签订码')
    await tap('确定')
    await see('请让会员打开微信扫码签订')
    expect(voucherStatus(club, redeemed())).toBe(5)
    await pressBack()
    // Back from the signing code leads to the start page, not to the filled-in form.
    await until(() => place().route === '/pages/index/index')
  },
)

test.each([1, 2] as const)(
  'a typed code for a trial lesson is bound at the counter and becomes an order (platform %i)',
  async (checkType) => {
    await openRecords(checkType)
    await tap('输码核销')
    await type('请输入核销码', codeFor(checkType, '：私教课，体验').digits!)
    await tap('立刻核销')
    await see('确认核销')
    await tap('立刻核销')
    await tap('点击此处帮他完成绑定')
    await see('交易签单')
    await choose('购买会员', '李思远')
    await see('李思远')
    await tap('上课教练')
    await tap('林可心')
    await tap('保存')
    await see('共1位教练')
    await choose('成交方式', '新购')
    await tap('确认关联')
    await until(() => place().route === SUCCESS)
    // A trial order leaves the voucher in state 4, the filed contract above in state 5.
    expect(voucherStatus(club, redeemed())).toBe(4)
    expect(club.holdings.at(-1)).toMatchObject({ memberId: 20002, name: '私教体验课', isTrial: true })
    await pressBack()
    // the pages with the used code and with the voucher's binding code have closed
    await see('输码核销')
  },
)
