/*
 * Pins how codes, marks and times from the back end become words, states and countdowns, whether
 * they come as numbers, texts or not at all. The inputs go through the real helpers in one list,
 * so the place in the list links a result to its input.
 */
import { expect, test } from 'vitest'
import {
  feeSourceLabel,
  formatRemainCountdown,
  goodsTypeLabel,
  goodsTypeShortLabel,
  isTransferContractItem,
  parseDateMs,
  partySignDetailLabel,
  partySignLabel,
  rejectRoleLabel,
  transferStateOf,
} from './memberTransfer'

test('a code is read as a number, and an unknown one has words too', () => {
  // `Number(null)` is 0, the code for a free transfer, while `Number(undefined)` is NaN, finds no
  // text and falls back to the pay way or "--".
  expect([
    feeSourceLabel(null, '现金'),
    feeSourceLabel('', '现金'),
    feeSourceLabel(undefined, '现金'),
    feeSourceLabel(undefined),
    feeSourceLabel(1),
    feeSourceLabel('2', '现金'),
    partySignLabel(undefined),
    partySignLabel('9'),
    partySignDetailLabel(2),
    goodsTypeLabel(10),
    goodsTypeShortLabel(' 24 '),
    rejectRoleLabel(0),
  ]).toEqual(
    '免费转卡 免费转卡 现金 -- 线上历史收款单 线下支付(现金) 待签 免签 已拒绝 权益商品 小团体 参与方'.split(' '),
  )
})

test('a transfer among contracts is told by its mark, and where it stands by its contract if need be', () => {
  expect(
    [undefined, { contractType: '3' }, { transferApplyId: 0, contractType: 1 }, { transferApplyId: 7 }].map(
      isTransferContractItem,
    ),
  ).toEqual([false, true, false, true])
  // The transfer's own status wins over the approval. Without one, an approval of null becomes 0
  // and means rejected (40), but a missing approval becomes NaN and means pending (10).
  expect(
    [
      { transferStatus: '50', approvalStatus: 1 },
      { transferStatus: null, approvalStatus: 1 },
      { approvalStatus: 3 },
      { approvalStatus: null },
      { approvalStatus: 2 },
      {},
    ].map(transferStateOf),
  ).toEqual([50, 30, 50, 40, 10, 10])
})

test('a deadline counts down from whatever way its time is written', () => {
  const end = new Date(2026, 0, 2).getTime()
  // The expected time is local midnight. `Date.parse` would take "2026-01-02" with hyphens as UTC,
  // so this holds in other time zones only through the slashes.
  const times = ['2026-01-02', '2026/01/02 00:00:00', '2026-01-02T00:00:00', ` ${end} `, end, new Date(end)]
  expect(new Set(times.map(parseDateMs))).toEqual(new Set([end]))
  expect([' ', 'soon', null, 0].map(parseDateMs)).toEqual([0, 0, 0, 0])

  const left = (seconds: number, withSeconds?: boolean) => formatRemainCountdown(end, end - seconds * 1000, withSeconds)
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Hours run on past a day, so 360000 seconds
  // give 100, and 0.9 is floored to 0, which has expired.
  expect([left(3725), left(3725, true), left(59), left(360_000, true), left(0.9), left(-5, true)]).toEqual(
    '剩1小时02分 01:02:05 剩0分59秒 100:00:00 已到期 已到期'.split(' '),
  )
  expect(formatRemainCountdown(undefined)).toBe('')
})
