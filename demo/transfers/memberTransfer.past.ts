/*
 * Makes the transfers that exist from the start, from short rows grouped by how they stand:
 * waiting, rejected, run out and done. pastTransfers adds the status to each row, sorts them by
 * time, finds the holding with heldFor and lets drawn build the transfer. drawn gets its base from
 * draw, with an application made by applicationOf, and then lays status, signatures and ending
 * over it. Members, staff and holdings have to exist before.
 */
import type { TransferApplication } from '@/api/memberTransfer'
import dayjs from 'dayjs'
import type { Club } from '../club'
import { goods, kinds } from '../goods/goods'
import type { Holding } from '../members/holdings'
import { passings } from '../members/holdings.past'
import { offlineWays } from '../sales/payWays'
import { minutesAgo, MOMENT, moment } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { writtenName } from '../shared/signatures'
import { draw, parties, type Party, type Transfer } from './memberTransfer'

/**
 * The short form of a transfer. from and to are member ids and kind is a goodsType; the holding
 * itself is not named, as heldFor looks it up.
 */
interface Row {
  status: Transfer['status']
  from: number
  kind: number
  to: number
  /**
   * Compared as text when sorting and against a holding's endTime, so it needs a format whose text
   * order is the order in time.
   */
  submitTime: string
  /**
   * In the order of signing, since the position sets the time of each signature.
   */
  signed?: Party[]
  rejection?: [party: Party, reason: string]
  /** The fee in yuan, and how it was paid. */
  fee?: [feeSource: 1 | 2, feeAmount: number, payWayName: string]
  managerId?: number
  operatorId?: number
  remark?: string
  isDirect?: boolean
}

const { card, course, smallGroup } = kinds

/**
 * A function and not a constant, so the times are worked out when the transfers are made and not
 * when the module loads.
 */
const waiting = (): Omit<Row, 'status'>[] => [
  {
    from: 20029,
    kind: card,
    to: 20017,
    submitTime: minutesAgo(134),
    signed: ['source'],
    fee: [1, 200, '微信收款码'],
    remark: '两人是同事，已当面说明',
  },
  { from: 20026, kind: course, to: 20016, submitTime: minutesAgo(190), signed: ['source', 'target'], operatorId: 1003 },
  { from: 20036, kind: smallGroup, to: 20028, submitTime: minutesAgo(400), managerId: 1007, fee: [2, 100, '现金'] },
  { from: 20020, kind: course, to: 20018, submitTime: minutesAgo(700), signed: ['manager'], operatorId: 1001 },
  // its time ends two minutes after the club has opened
  { from: 20023, kind: card, to: 20030, submitTime: minutesAgo(24 * 60 - 2), signed: ['target', 'manager'] },
]

/**
 * The reason of a rejection may be empty, as in the last row.
 */
const rejected = (): Omit<Row, 'status'>[] => [
  {
    from: 20021,
    kind: card,
    to: 20031,
    submitTime: moment(-2, '14:03'),
    signed: ['source'],
    fee: [2, 100, '现金'],
    rejection: ['target', '上课时间合不上，先不接了'],
  },
  {
    from: 20022,
    kind: course,
    to: 20032,
    submitTime: moment(-4, '10:40'),
    signed: ['target'],
    rejection: ['manager', '一对三课程须三人同意后再转'],
  },
  { from: 20035, kind: card, to: 20027, submitTime: moment(-9, '18:22'), rejection: ['source', ''], managerId: 1007 },
]

const late = (): Omit<Row, 'status'>[] => [
  { from: 20025, kind: smallGroup, to: 20028, submitTime: moment(-5, '15:21'), signed: ['source', 'target'] },
  { from: 20024, kind: card, to: 20018, submitTime: moment(-11, '09:15'), signed: ['manager'] },
  { from: 20032, kind: card, to: 20016, submitTime: moment(-13, '20:05'), fee: [1, 50, '支付宝收款码'] },
  { from: 20015, kind: course, to: 20031, submitTime: moment(-19, '11:30') },
  { from: 20034, kind: card, to: 20030, submitTime: moment(-21, '16:48'), signed: ['source'], operatorId: 1006 },
]

/**
 * Built from passings, the list that comes with the past holdings. Every second row has a fee,
 * beginning with the second. The fourth is direct, and drawn then leaves out its signatures
 * although all parties are listed.
 */
const done = (): Omit<Row, 'status'>[] =>
  passings.map(([from, kind, to, daysAgo], n) => ({
    from,
    kind,
    to,
    submitTime: moment(-daysAgo, '18:40'),
    signed: [...parties],
    fee: n % 2 ? [2, 200, '刷卡'] : undefined,
    isDirect: n === 3,
  }))

const FIRST = 8001
/**
 * later('2024-05-01 18:40', 50) is 19:30 on the same day, written in the format of MOMENT.
 */
const later = (time: string, minutes: number) => dayjs(time).add(minutes, 'minute').format(MOMENT)

function applicationOf(club: Club, held: Holding, { to, kind, fee, managerId, remark, submitTime }: Row) {
  const target = memberOf(club, to)
  // A row without a fee gets 0 and 0. Its feeSource is then not 2, so no pay way is looked up and
  // fee is not read as a list further down.
  const [feeSource, feeAmount] = fee ?? [0, 0]
  const application: TransferApplication = {
    requestNo: `STF_${dayjs(submitTime).valueOf()}_${to}`,
    transferMode: 1,
    goodsType: kind,
    sourceGoodsId: held.id,
    sourceMemberId: held.memberId,
    targetMemberId: to,
    targetMobile: target.mobile,
    feeSource,
    feeAmount,
    managerId: managerId ?? 1001,
    remark,
    templateId: 503,
    ...(kind === card && { openType: 1, startDay: submitTime.slice(0, 10) }),
    ...(feeSource === 2 && { payWayId: offlineWays.find(({ name }) => name === fee![2])?.id }),
    ...(held.childId && { targetTrumpetId: target.children[0]?.id }),
  }
  return application
}

function drawn(club: Club, held: Holding, id: number, row: Row): Transfer {
  const { status, submitTime, to, operatorId = 1002, signed = [], rejection, fee, isDirect } = row
  const transfer = draw(club, held, applicationOf(club, held, row), {
    id,
    operatorId,
    submitTime,
    payWayName: fee?.[2] ?? '',
  })
  // The manager is taken from the finished application, where a row without managerId has already
  // got 1001.
  const signers = {
    source: memberOf(club, held.memberId).fullName,
    target: memberOf(club, to).fullName,
    manager: staffName(club, Number(transfer.application.managerId)),
  }
  // Signatures come 12, 31 and 50 minutes after submitting. The third one falls on the very minute
  // at which a finished transfer ends.
  const signatures = signed.map((party, n) => [
    party,
    { time: later(submitTime, 12 + n * 19), url: writtenName(signers[party]) },
  ])
  // The end by status: none while waiting, 50 minutes after submitting when done, 218 when
  // rejected, which is later than any signature, and the transfer's own expireTime when it has run
  // out. The time of a rejection is read from here too.
  const ends = { 10: undefined, 30: later(submitTime, 50), 40: later(submitTime, 218), 50: transfer.expireTime }
  return {
    ...transfer,
    status,
    isDirect,
    finishTime: ends[status],
    signatures: isDirect ? {} : (Object.fromEntries(signatures) as Transfer['signatures']),
    rejection: rejection && { party: rejection[0], reason: rejection[1], time: ends[40] },
  }
}

/** What the member passes on: the last thing of this kind that he has, or has had. Nobody passes on a month. */
const heldFor = ({ holdings }: Club, { from, kind, status, submitTime }: Row) =>
  holdings.findLast(
    (held) =>
      held.memberId === from &&
      held.goodsType === kind &&
      !held.isTrial &&
      held.goodsId !== goods.monthOfCoaching.id &&
      held.endTime > submitTime &&
      held.status === (status === 30 ? 5 : undefined),
  )

/** All transfers, the oldest first. */
export const pastTransfers = (club: Club): Transfer[] =>
  [
    ...waiting().map((row): Row => ({ ...row, status: 10 })),
    ...rejected().map((row): Row => ({ ...row, status: 40 })),
    ...late().map((row): Row => ({ ...row, status: 50 })),
    ...done().map((row): Row => ({ ...row, status: 30 })),
  ]
    .sort((one, other) => (one.submitTime < other.submitTime ? -1 : 1))
    .flatMap((row, n) => {
      // A done transfer looks for a holding with status 5, the others for one without a status, so
      // the two do not pick the same holding.
      const held = heldFor(club, row)
      // A row without a fitting holding is dropped, but n still counts it. If the third row falls
      // out, the ids run 8001, 8002, 8004.
      return held ? [drawn(club, held, FIRST + n, row)] : []
    })
