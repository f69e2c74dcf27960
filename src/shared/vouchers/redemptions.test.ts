/*
 * Calls the voucher helpers directly with small made-up records: the choice of platform, the test
 * for cash vouchers and the merging of a detail into its record.
 */
import { expect, test } from 'vitest'
import { platformOf } from './platforms'
import { isCashVoucher, voucherHandOver } from './redemptions'

test.each([
  [1, '美团'],
  ['1', '美团'],
  [2, '抖音'],
  ['2', '抖音'],
  [undefined, '抖音'],
])('checkType %o is of %s', (checkType, name) => expect(platformOf(checkType).name).toBe(name))

test('a cash voucher is told by its kind or by the money that it became', () => {
  expect(
    [{ verifyType: 2 }, { invoicingLogId: 5 }, { verifyType: 1, invoicingLogId: null }].map(isCashVoucher),
  ).toEqual([true, true, false])
})

test('an order form gets the goods and the member of the detail, and all else from the record', () => {
  const bound = { fullName: ' ', nickName: '思远', mobile: '13800000002' }
  const record = {
    id: 7,
    status: 2,
    goodsName: '旧名',
    dealPrice: 88,
    storeInfo: { name: '滨江店' },
    bindMemberInfo: bound,
  }
  // Status 9 must give way to the record's 2, while 月卡 must replace 旧名. cardInfo comes through
  // because the record has none.
  const detail = { goodsId: 105, goodsType: 1, goodsName: '月卡', bindMemberId: 3, cardInfo: { ctype: 1 }, status: 9 }
  expect(voucherHandOver(detail, record)).toEqual({
    ...record,
    goodsId: 105,
    goodsType: 1,
    goodsName: '月卡',
    bindMemberId: 3,
    cardInfo: { ctype: 1 },
    storeName: '滨江店',
    fullName: '思远',
    nickName: '思远',
    mobile: '13800000002',
  })
  expect(voucherHandOver({ fullName: '李思远 ' }, record).fullName).toBe('李思远')
  // The goods come from the detail even when it is empty, so 旧名 does not step in, but the price of
  // 88 stays.
  expect(voucherHandOver({}, record)).toMatchObject({ goodsId: undefined, goodsName: undefined, dealPrice: 88 })
})
