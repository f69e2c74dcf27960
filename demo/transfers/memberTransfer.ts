/*
 * Takes a transfer from application to end and keeps it in `club.transfers`. `submit` checks an
 * application and has `draw` turn it into a record with status 10, in which the goods to be given,
 * the fee and both snapshots are already worked out. `signTransfer` collects signatures and, once
 * all parties have signed, moves the holding and books the fee; `rejectTransfer` and `endOverdue`
 * close the record without moving anything. Time runs out only when `endOverdue` is called: until
 * then an overdue transfer keeps status 10 and blocks its holding, so it has to run before a
 * status is judged.
 */
import dayjs from 'dayjs'
import type { SourceSnapshot, TargetSnapshot, TransferApplication } from '@/api/memberTransfer'
import type { Club } from '../club'
import { giftRules } from '../goods/giftRules'
import { kindNames, kinds } from '../goods/goods'
import { give, type Given, heldBy, type Holding, holdingStatus, isValid, take } from '../members/holdings'
import type { Member } from '../members/members'
import { type Payment, sell } from '../sales/orders'
import { bind, release } from '../sales/received'
import { refuse } from '../shared/answers'
import { daysTo, dayText, MOMENT, now } from '../shared/days'
import type { MemberView } from '../shared/memberPhone'
import { memberOf } from '../shared/people'
import { nextId } from '../shared/rows'
import { writtenName } from '../shared/signatures'
import { storeName } from '../shared/stores'

/**
 * `signTransfer` completes a transfer when everyone in this list has signed, so another entry here
 * would mean another signature to wait for.
 */
export const parties = ['source', 'target', 'manager'] as const
export type Party = (typeof parties)[number]

/** A card, a course or a small group place that is passed on from one member to another. */
export interface Transfer {
  id: number
  memberContractId: number
  /** Made in the back office, without a contract or signatures. */
  isDirect?: boolean
  storeId: number
  operatorId: number
  submitTime: string
  /**
   * Compared with the club's time as text, which works only while both are written in the same
   * sortable format.
   */
  expireTime: string
  finishTime?: string
  /** 10 being signed, 30 done, 40 rejected, 50 out of time. */
  status: 10 | 30 | 40 | 50
  /**
   * A party that has not signed has no key here, and rows count the keys to tell how many have
   * signed.
   */
  signatures: Partial<Record<Party, { time: string; url: string }>>
  rejection?: { party: Party; reason: string; time: string }
  /**
   * The old member's holding. It stays with that member until the last signature.
   */
  holdingId: number
  /** What the new member gets. */
  gives: Given
  /** The payments of the fee; empty if there is none. */
  payments: Payment[]
  payWayName: string
  /**
   * Kept as it was sent: its `requestNo` recognises a repeated application, and its `managerId`
   * names who may approve.
   */
  application: TransferApplication
  /**
   * Both snapshots are made at submission, so that later pages show the goods and people as they
   * were then.
   */
  sourceSnapshot: SourceSnapshot
  targetSnapshot: TargetSnapshot
}

/** The club's time, which may differ from the phone's. */
export const clubTime = ({ clockLead = 0 }: Club) => dayjs(Date.now() + clockLead).format(MOMENT)

/** How much can still be used: visits, lessons or days. */
export const quotaOf = (held: Holding, since = now()) =>
  held.total ? (held.left ?? 0) : daysTo(held.endTime) - daysTo(since)

/**
 * Without a `total` the holding runs by days. Otherwise the unit depends on the goods: 4 left
 * reads `4次` on a card and `4节` on a course.
 */
export function quotaText(held: Holding, quota = quotaOf(held)) {
  if (!held.total) return `${quota}天`
  return `${quota}${held.goodsType === kinds.card ? '次' : '节'}`
}

const childName = ({ children }: Member, childId?: number) => children.find(({ id }) => id === childId)?.name

/**
 * Valid holdings are offered even if they cannot be passed on; `blockOf` gives the reason for
 * those.
 */
export const offered = (club: Club, memberId: number, goodsType: number) =>
  heldBy(club, memberId, goodsType).filter(isValid)

/** The reason why something cannot be passed on at all. */
export function blockOf({ transfers }: Club, held: Holding) {
  if (held.isTrial) return `体验${held.goodsType === kinds.card ? '卡' : '课'}不支持转让`
  // Only a running transfer blocks. Once it is rejected or out of time, the same holding can be
  // applied for again.
  if (transfers.some(({ status, holdingId }) => status === 10 && holdingId === held.id)) return '该权益正在转让签署中'
}

/** The reason why an application with these fields would be refused. */
export function problemOf(club: Club, held: Holding, application: TransferApplication) {
  // Returns the first reason that applies, or undefined if the application can be filed. The
  // general reasons of `blockOf` come last.
  const { sourceMemberId, targetMemberId, targetTrumpetId } = application
  // Both ids are turned into numbers, so that `'20007'` and `20007` count as the same member.
  if (Number(sourceMemberId) === Number(targetMemberId)) return '新会员不能与原会员为同一人'
  // Goods held for a child must go to a child of the new member too.
  if (held.childId && !targetTrumpetId) return '请选择新会员名下亲子小号'
  // Only open bookings made with this very holding matter; lessons the member booked with other
  // goods do not stop the transfer.
  const lesson = club.classes.find(
    ({ startTime, bookings }) =>
      startTime > now() &&
      startTime < dayText(1) &&
      bookings.some(({ holdingId, signStatus }) => holdingId === held.id && signStatus === 0),
  )
  if (lesson) return `原会员${lesson.startTime.slice(0, 16)}有一节课待上，请先取消预约`
  return blockOf(club, held)
}

/**
 * The id alone is not enough: the holding must also belong to the member named as its source. Ids
 * may come as text and are therefore converted.
 */
export function heldFor({ holdings }: Club, { sourceGoodsId, sourceMemberId }: TransferApplication) {
  const found = holdings.find(({ id, memberId }) => id === Number(sourceGoodsId) && memberId === Number(sourceMemberId))
  return found ?? refuse('原权益不存在')
}

/**
 * Sums the gift days that count at once. With 7 days from a rule of type 1 and 3 from another rule
 * the result is 3. A missing list or a missing number of days counts as 0, and a rule that is not
 * in `giftRules` is counted.
 */
const giftDaysOf = ({ giftDayRuleList = [] }: TransferApplication) =>
  giftDayRuleList
    // rules of type 1 repeat: their days are given later
    .filter(({ giftDayRuleId }) => giftRules.find(({ id }) => id === Number(giftDayRuleId))?.ruleType !== 1)
    .reduce((sum, { giftDayRuleDays = 0 }) => sum + giftDayRuleDays, 0)

/** What the new member gets. A card begins anew with the days that are left; a course goes on as it was. */
function rightOf(held: Holding, application: TransferApplication, time: string): Given {
  // What is left becomes the new total: with 4 of 10 visits left, the new member gets 4 of 4.
  const { goodsType, goodsId, name, total, left, peopleNum, coachIds, storeId } = held
  // Without a chosen start day, a card starts on the day of `time`.
  const { openType, startDay = time.slice(0, 10), targetTrumpetId, targetMemberId } = application
  const isCard = goodsType === kinds.card
  // Only cards without a `total` use this sum, as their end is counted anew from the start day.
  // With 30 days left and 5 as a gift, the card ends 35 days after that day; without gifts and
  // starting today, it keeps its old last day. Cards with visits and courses keep their `endTime`.
  const days = quotaOf(held, time) + giftDaysOf(application)
  return {
    storeId,
    goodsType,
    goodsId,
    name,
    peopleNum,
    coachIds,
    left,
    total: total && left,
    memberId: Number(targetMemberId),
    childId: targetTrumpetId === undefined ? undefined : Number(targetTrumpetId),
    startTime: isCard ? (openType === 3 ? undefined : `${startDay} 00:00:00`) : held.startTime,
    endTime: isCard && !total ? `${dayjs(startDay).add(days, 'day').format('YYYY-MM-DD')} 23:59:00` : held.endTime,
  }
}

const personIn = ({ fullName, sex, mobile, idCard }: Member) => ({ memberName: fullName, sex, mobile, idCard })

function sourceSnapshot(club: Club, held: Holding, time: string): SourceSnapshot {
  const member = memberOf(club, held.memberId)
  // Orders keep prices in hundredths, so 20_000 is shown as 200. A holding without a known order
  // gets no price at all.
  const price = club.orders.find(({ id }) => id === held.orderDetailId)?.price
  return {
    ...personIn(member),
    trumpetName: childName(member, held.childId),
    goodsName: held.name,
    goodsType: held.goodsType,
    goodsTypeName: kindNames[held.goodsType],
    remainQuotaText: quotaText(held, quotaOf(held, time)),
    startDay: held.startTime,
    endDay: held.startTime && held.endTime,
    status: holdingStatus(held),
    origPayPrice: price && price / 100,
    storeName: storeName(club, held.storeId),
  }
}

function targetSnapshot(club: Club, held: Holding, application: TransferApplication, time: string): TargetSnapshot {
  const { openType, feeSource, feeAmount, remark } = application
  const member = memberOf(club, application.targetMemberId)
  // Worked out by the same function that fills `gives`, so the dates shown are the dates given.
  const right = rightOf(held, application, time)
  // With `openType` 3 the card starts at the first visit. There are no dates to show yet, and a
  // text takes their place.
  const isUnopened = openType === 3
  return {
    ...personIn(member),
    trumpetName: childName(member, right.childId),
    goodsName: held.name,
    goodsType: held.goodsType,
    transferQuotaText: quotaText(held, quotaOf(held, time)),
    giftDays: giftDaysOf(application),
    openType,
    openTypeName: openType ? (isUnopened ? '到店开卡' : '立即开卡') : undefined,
    validityText: isUnopened
      ? '首次到店激活起算'
      : [right.startTime, right.endTime].flatMap((day) => day?.slice(0, 10) ?? []).join(' ~ '),
    startDay: isUnopened ? undefined : right.startTime,
    endDay: isUnopened ? undefined : right.endTime,
    feeSource,
    feeAmount,
    remark,
    storeName: storeName(club, held.storeId),
    transferDate: time,
  }
}

/**
 * Shares its calculation with `draw` but stores nothing and checks nothing; a caller who wants to
 * know about refusals has to ask `problemOf`.
 */
export const previewOf = (club: Club, held: Holding, application: TransferApplication) =>
  targetSnapshot(club, held, application, clubTime(club))

/** Contracts for transfers have ids of their own, which never meet those for sales. */
const FIRST_CONTRACT = 700_000

/**
 * What only the caller knows when a transfer is drawn; the rest follows from the holding and the
 * application.
 */
type Filed = Pick<Transfer, 'id' | 'operatorId' | 'submitTime' | 'payWayName'>

/**
 * Builds the record but does not add it to `club.transfers`; that is up to the caller. Transfer 12
 * gets contract 700012. A fee of 19.99 is rounded after multiplying, since 19.99 * 100 falls just
 * short of 1999 in floating point. Without a fee the payments stay empty, and nothing is sold at
 * the end.
 */
export function draw(club: Club, held: Holding, application: TransferApplication, filed: Filed): Transfer {
  // Deadline, goods and snapshots are all reckoned from this one moment, so they cannot disagree.
  const { submitTime } = filed
  return {
    ...filed,
    memberContractId: FIRST_CONTRACT + filed.id,
    storeId: held.storeId,
    expireTime: dayjs(submitTime).add(1, 'day').format(MOMENT),
    status: 10,
    signatures: {},
    holdingId: held.id,
    gives: rightOf(held, application, submitTime),
    payments: application.feeAmount
      ? [{ time: submitTime, price: Math.round(application.feeAmount * 100), payWayName: filed.payWayName }]
      : [],
    application,
    sourceSnapshot: sourceSnapshot(club, held, submitTime),
    targetSnapshot: { ...targetSnapshot(club, held, application, submitTime), payWayName: filed.payWayName },
  }
}

/** Files an application. If its number is known already, the first answer was lost, and nothing new is filed. */
export function submit(club: Club, application: TransferApplication, operatorId: number, payWayName = '') {
  // This must come before `problemOf`, which would refuse a repeat because its own first filing
  // already blocks the holding. The match ignores the status, so even an ended transfer is
  // returned for its old number.
  const known = club.transfers.find((one) => one.application.requestNo === application.requestNo)
  if (known) return known
  const held = heldFor(club, application)
  const problem = problemOf(club, held, application)
  if (problem) refuse(problem)
  // Without an id this becomes NaN, which equals no id, so nothing is found below.
  const receivedId = Number(application.sysUserInvoicingLogId)
  const received = club.received.find(({ id }) => id === receivedId)
  const filed = { id: nextId(club.transfers), operatorId, submitTime: clubTime(club) }
  // The way in which received money was paid takes precedence over the name passed in.
  const transfer = draw(club, held, application, { ...filed, payWayName: received?.payWayName ?? payWayName })
  // Money already received replaces the payment that `draw` derived from the fee. It needs the
  // contract's id, so it comes after `draw`; it comes before the push, so that nothing is filed if
  // `bind` throws.
  if (application.feeSource === 1) transfer.payments = bind(club, transfer.memberContractId, [receivedId])
  club.transfers.push(transfer)
  return transfer
}

/**
 * The shared end of rejected and overdue transfers. The holding needs no change, as it was never
 * taken and the new status stops blocking it, but money bound to the contract has to be released.
 */
function end(club: Club, transfer: Transfer, status: 40 | 50, time: string) {
  transfer.status = status
  transfer.finishTime = time
  release(club, transfer.memberContractId)
}

/** Ends transfers whose time has run out, so that their goods can be used again. */
export function endOverdue(club: Club) {
  // The finish time is the deadline itself and not the moment somebody noticed it, so the result
  // does not depend on when this runs.
  const time = clubTime(club)
  for (const transfer of club.transfers)
    if (transfer.status === 10 && transfer.expireTime <= time) end(club, transfer, 50, transfer.expireTime)
}

/** Adds a signature. With the third one, the goods go from one member to the other. */
export function signTransfer(club: Club, transfer: Transfer, party: Party, url: string) {
  // Has to come first, or a signature after the deadline could still complete the transfer.
  endOverdue(club)
  if (transfer.status !== 10) refuse('该转让申请已结束')
  // Without this check a second signature would overwrite the time and image of the first.
  if (transfer.signatures[party]) refuse('该方已签署，请勿重复提交')
  const time = clubTime(club)
  transfer.signatures[party] = { time, url }
  // The order of the parties does not matter; whoever signs last sets off the steps below.
  if (!parties.every((one) => transfer.signatures[one])) return
  transfer.status = 30
  transfer.finishTime = time
  const { storeId, gives, payments, memberContractId, operatorId } = transfer
  // The old holding is looked up by its id and closed with status 5. The lookup relies on the
  // holding still being in the club's list.
  take(
    club,
    club.holdings.find(({ id }) => id === transfer.holdingId)!,
    5,
  )
  // Hands over what was fixed at submission and does not reckon it again.
  give(club, gives)
  // Only fills an empty time: somebody who has been a member before keeps the earlier one.
  memberOf(club, gives.memberId).memberTime ||= now()
  if (!payments.length) return
  // The fee becomes a sale to the new member that gives no goods. Its price is the sum of the
  // payments, and the whole share goes to whoever filed the transfer.
  sell(club, {
    storeId,
    memberId: gives.memberId,
    goodsType: 7,
    goodsName: '转卡手续费',
    dealTypeName: '',
    buyMsg: '',
    price: payments.reduce((sum, { price }) => sum + price, 0),
    payments,
    memberContractId,
    deductions: [],
    shares: [{ sysUserId: operatorId, proportion: 100 }],
    gives: [],
  })
}

/**
 * Any party may reject as long as the transfer is running, and one rejection is enough to end it.
 */
export function rejectTransfer(club: Club, transfer: Transfer, party: Party, reason: string) {
  endOverdue(club)
  if (transfer.status !== 10) refuse('该转让申请已结束')
  const time = clubTime(club)
  transfer.rejection = { party, reason, time }
  end(club, transfer, 40, time)
}

/**
 * Only the manager named in the application may approve, and only until that signature is there.
 */
export const isApprover = ({ status, signatures, application }: Transfer, staffId: number) =>
  status === 10 && !signatures.manager && Number(application.managerId) === staffId

const partyNames = { source: '原会员', target: '新会员' }

/** The page that a transfer's code opens. Both members can scan it. */
export function transferView(club: Club, scene: string): MemberView {
  // Run first, so that the page shows an overdue transfer as ended and offers no actions for it.
  endOverdue(club)
  const transfer = club.transfers.find(({ id }) => `t_${id}` === scene) ?? refuse('转卡申请不存在')
  const { status, signatures, sourceSnapshot, targetSnapshot } = transfer
  const actions: MemberView['actions'] = {}
  // Builds one line for each member and fills `actions` on the way.
  const lines = (['source', 'target'] as const).map((party) => {
    const name = { source: sourceSnapshot, target: targetSnapshot }[party].memberName!
    // A member who has signed can neither sign again nor reject from this page; the other one
    // keeps both choices.
    if (status === 10 && !signatures[party]) {
      // The action runs later, when the transfer may have ended meanwhile. `signTransfer` checks
      // that again, so an old page does no harm.
      actions[`${partyNames[party]}签署`] = () => signTransfer(club, transfer, party, writtenName(name))
      actions[`${partyNames[party]}拒绝`] = () => rejectTransfer(club, transfer, party, '不想转了')
    }
    return `${partyNames[party]}：${name}${signatures[party] ? '，已签署' : ''}`
  })
  const states = { 10: '待签署', 30: '已完成', 40: '已拒绝', 50: '已超时' }
  return { title: '转让合同签署', lines: [sourceSnapshot.goodsName!, ...lines, states[status]], actions }
}
