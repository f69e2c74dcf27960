/*
 * Checks the plain functions behind the two contract lists: the label of a row, the buttons it
 * offers, the lines of its card, the kind of its order form and the query made from a filter. No
 * page is opened and no request is sent; rows go straight into the functions and the results are
 * compared. The rows hold only the fields that a case is about, so an absent field reaches the
 * code as undefined, which is itself one of the things tested.
 */
import { expect, test } from 'vitest'
import type { ListedContract } from '@/api/contracts'
import { contractFilterQuery, defaultContractFilters, periodNameOf } from './contractFilter'
import { canManagerSignTransfer, contractActions, contractLabel, contractLines, formKindOf } from './contractRows'

type Fields = Partial<ListedContract>
const row = (fields: Fields) => fields as ListedContract

/**
 * The spread comes first in each case, so a case can override single signatures: here only the
 * salesperson has signed, and he is the one looking at the list.
 */
const filed = { memberIsSign: 0, salesIsSign: 1, managerIsSign: 0, salesIsYou: 1 }
const given = { isGive: true, memberIsSign: 0, salesIsSign: 0, managerIsSign: 0, salesIsYou: 1 }
const transfer = { transferApplyId: 7, contractType: 3 }

// The look is tone and sign joined by a space, so a status without a label, such as 7, gives a
// single space. The actions are joined in button order, which makes that order part of the test.
// Some codes come as strings, because rows may carry '2' as well as 2.
test.each<[Fields, tag: string, look: string, actions: string]>([
  [{ ...filed, approvalStatus: 2 }, '待审批', 'grey waits', '生成合同签订码 上传支付凭证'],
  [{ ...filed, approvalStatus: '2', memberIsSign: '1' }, '待审批', 'grey waits', '转发给审批人 上传支付凭证'],
  [
    { ...filed, approvalStatus: 2, memberIsSign: 1, salesIsSign: 0 },
    ...(['待审批', 'grey waits', '转发给审批人 去签名 上传支付凭证'] as const),
  ],
  [{ ...filed, approvalStatus: 2, salesIsSign: 0, salesIsYou: 0 }, '待审批', 'grey waits', '上传支付凭证'],
  [{ ...filed, approvalStatus: 1, memberIsSign: 1, managerIsSign: 1 }, '通　过', 'green done', '上传支付凭证'],
  [{ ...filed, approvalStatus: 0 }, '已拒绝', 'red ended', '重新申请'],
  [{ ...filed, approvalStatus: 3 }, '已拒绝', 'red ended', '生成合同签订码 上传支付凭证'],
  [{ ...given, approvalStatus: 1 }, '免审批 · 待会员签署', 'green done', '生成合同签订码'],
  [{ ...given, approvalStatus: 1, memberIsSign: 1 }, '免审批 · 已签署', 'green done', ''],
  [{ ...filed, approvalStatus: 7, memberIsSign: 1, managerIsSign: 1 }, '', ' ', '上传支付凭证'],
  [
    { ...transfer, transferStatus: 10, signedCount: 0, canManagerSign: true },
    ...(['转让 · 签署中 0/3', 'amber waits', '生成会员签署码 去审批签署'] as const),
  ],
  [transfer, '转让 · 签署中', 'amber waits', '生成会员签署码'],
  [{ ...transfer, transferStatus: 20 }, '转让 · 签署中', 'grey waits', ''],
  [{ ...transfer, approvalStatus: 1 }, '转让 · 已完成', 'green done', ''],
  [{ ...transfer, approvalStatus: null }, '转让 · 已拒绝', 'red ended', '重新发起'],
  [{ ...transfer, transferStatus: '50' }, '转让 · 超时取消', 'grey ended', '重新发起'],
  [{ contractType: '3', approvalStatus: 3 }, '转让 · 超时取消', 'grey ended', ''],
])('%j is tagged %s (%s) and offers: %s', (fields, tag, look, actions) => {
  const { text, tone = '', sign = '' } = contractLabel(row(fields))
  expect([text, `${tone} ${sign}`, contractActions(row(fields)).join(' ')]).toEqual([tag, look, actions])
})

// The cases follow the order of trust: `canManagerSign` decides if it is set, then
// `managerSignStatus`, then `managerIsSign`. In the second case null falls through to the status
// 0, which allows signing although `managerIsSign` is 1.
test.each<[Fields, boolean]>([
  [{ ...transfer, transferStatus: 10, canManagerSign: false, managerIsSign: 0 }, false],
  [{ ...transfer, transferStatus: 10, canManagerSign: null, managerSignStatus: 0, managerIsSign: 1 }, true],
  [{ ...transfer, transferStatus: 10, managerSignStatus: 1 }, false],
  [{ ...transfer, transferStatus: 10 }, true],
  [{ ...transfer, transferStatus: 30, canManagerSign: true }, false],
  [{ approvalStatus: 2, canManagerSign: true }, false],
])('whether the approver may sign %j: %s', (fields, may) => {
  expect(canManagerSignTransfer(row(fields))).toBe(may)
})

test('a missing name or amount reads as each centre has it', () => {
  const sale = row({ memberName: '顾念慈', manager: '', payTime: '2025-06-18 10:45:21' })
  expect(contractLines(sale, true).people[1]).toEqual(['审批人：', '--'])
  expect(contractLines(sale, true).sum).toEqual(['开单金额：', 0])
  expect(contractLines(sale, false).sum[1]).toBeUndefined()
  // The fee of 0 must win over the order price of 9: only null or undefined falls back.
  const passed = row({ ...transfer, memberName: '许安然', feeAmount: 0, orderPrice: 9, salesName: '小雨' })
  expect(contractLines(passed, true)).toEqual({
    people: [
      ['转卡双方：', '许安然 → --'],
      ['经办人：', '小雨'],
      ['审批人：', '--'],
    ],
    sum: ['转卡手续费：', 0],
    time: '--',
  })
})

// A form that can't be parsed, is null or names no kind leaves the decision to the row's own
// `goodsType`, which comes out as a number although it is the string '1' here.
test.each([
  ['{"goodsType":2}', 2],
  ['{"goodsName":"年卡"}', 1],
  ['{"goodsType":', 1],
  ['null', 1],
  [null, 1],
])('the form %s is one of kind %i', (json, kind) => {
  expect(formKindOf(row({ json, goodsType: '1' }))).toBe(kind)
})

test('a filter sends what was chosen and nothing else, with bare days at both ends', () => {
  const filters = defaultContractFilters('2026-02-11')
  const [startDate, endDate] = ['2026-02-01', '2026-02-28']
  expect(contractFilterQuery(filters)).toEqual({ startDate, endDate })
  // The status 0 is a real choice and must be sent although it is falsy; the keyword loses its
  // outer spaces.
  expect(contractFilterQuery({ ...filters, keyword: ' 年卡 ', approvalStatus: 0 })).toEqual({
    keyword: '年卡',
    startDate,
    endDate,
    approvalStatus: 0,
  })
  // Empty dates and a keyword of spaces count as not chosen, so the keys are absent from the
  // query.
  const open = { ...filters, startDate: '', endDate: '', keyword: '  ' }
  expect([contractFilterQuery(open), periodNameOf(open)]).toEqual([{}, '全部'])
  expect(periodNameOf(defaultContractFilters())).toBe('本月')
  expect(() => contractFilterQuery({ ...filters, startDate: '2026-03-01' })).toThrow('开始日期不能晚于结束日期')
})
