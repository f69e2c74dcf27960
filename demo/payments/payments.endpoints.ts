/*
 * Lets staff look through the orders to be paid and register payments for them. Reading and paying
 * share club.payables, which holds the orders, a running import and the outcomes of earlier
 * requests. A client reads an order or a batch preview first and sends back the version it saw,
 * for a batch also the remainder; if either has changed, the call is refused. The requestId keeps
 * a repeated call from paying twice, and batchResult tells what became of a batch whose answer was
 * lost. The outside part can drop a payment call or its answer on demand.
 */
import type * as api from '@/api/payments'
import { type Login, postOf } from '../account/login'
import type { Club, Endpoints, OutsideEndpoints } from '../club'
import { needs, needsQuery, ok, paged, refuse, wrongCall } from '../shared/answers'
import { clockAt } from '../shared/days'
import { brokenOff, offerTroubles } from '../shared/troubles'
import {
  amountText,
  centsOf,
  deducted,
  isOpen,
  isOverdue,
  paid,
  type Payable,
  payableOf,
  payElsewhere,
  payOrders,
  remaining,
  withdrawLast,
} from './payments'

/** This account may not pay, whatever rights it has in the app. */
const FORBIDDEN = 'lakeside'
/** This account is unknown to the payment service. */
const UNKNOWN = 'westside'

/**
 * Decides both the canPay flag that clients see and the refusal in checkPaying, so the two cannot
 * drift apart.
 */
const mayPay = (login: Login) =>
  login.person.account !== FORBIDDEN && postOf(login).permissions.includes('staffApp:paymentPay')

/**
 * The keys are the kinds that the options call accepts. Orders without a plan add nothing to Plan.
 */
const namesOf = ({ payables, stores }: Club): Record<string, string[]> => ({
  Subject: payables.orders.map(({ subject }) => subject),
  Payee: payables.orders.map(({ payee }) => payee),
  Plan: payables.orders.flatMap(({ plan }) => plan ?? []),
  Store: stores.map(({ name }) => name),
})

/**
 * The keys are the tabs a client may name; the orders call checks the name before matches uses it.
 */
const tabs: Record<string, (order: Payable) => boolean> = {
  scheduled: (order) => isOpen(order) && order.isScheduled,
  pending: isOpen,
  // A remainder below zero, after paying too much, counts as settled too.
  settled: (order) => order.status === 1 && remaining(order) <= 0n,
  all: () => true,
}

/**
 * Keyed by settlementStatus: 1 has nothing left to pay, 2 is untouched, 5 is paid in part. Of 100
 * with 40 paid, 60 remain, which is 5.
 */
const settled: Record<number, (order: Payable) => boolean> = {
  1: (order) => remaining(order) <= 0n,
  2: (order) => remaining(order) > 0n && paid(order) === 0n,
  5: (order) => remaining(order) > 0n && paid(order) > 0n,
}

/**
 * Days are compared as text, and both ends belong to the range. An order without a day fails as
 * soon as either bound is set: '' sorts before any date and '9' after those in use.
 */
const isWithin = (day: string | undefined, from?: string, to?: string) =>
  (!from || (day ?? '') >= from) && (!to || (day ?? '9') <= to)

function matches(order: Payable, sent: api.OrdersQuestion) {
  // A filter that was not sent lets everything through.
  const wants = <T>(wanted: T | undefined, value: T) => wanted === undefined || wanted === value
  // Every condition has to hold. Without an orderStatus the orders of status 2 stay hidden, even
  // under the tab for all; they appear when asked for by number.
  return (
    tabs[sent.tab](order) &&
    (sent.orderStatus === undefined ? order.status !== 2 : order.status === sent.orderStatus) &&
    (!sent.unsettledOnly || isOpen(order)) &&
    wants(sent.paymentType, order.isRenovation ? 2 : 1) &&
    wants(sent.approvalStatus, order.isApproved ? 1 : 2) &&
    wants(sent.pendingPayStatus, order.isScheduled ? 1 : 2) &&
    (sent.settlementStatus === undefined || settled[sent.settlementStatus](order)) &&
    wants(sent.overdue, isOverdue(order)) &&
    wants(sent.subjectId, order.subject) &&
    wants(sent.payeeId, order.payee) &&
    wants(sent.planId, order.plan) &&
    (sent.storeId === undefined || order.stores.some(({ storeId }) => String(storeId) === sent.storeId)) &&
    isWithin(order.agreedDay, sent.dueDateFrom, sent.dueDateTo) &&
    isWithin(order.submitTime.slice(0, 10), sent.submitDateFrom, sent.submitDateTo) &&
    [order.orderNo, order.summary].some((text) => text.includes(sent.keyword))
  )
}

/**
 * Adds up in bigint, so large sums lose no cents, and turns the sum into text at the very end.
 */
const total = (orders: Payable[], count: (order: Payable) => bigint) =>
  amountText(orders.reduce((sum, order) => sum + count(order), 0n))
/**
 * An order that is not open owes nothing here, whatever its remainder says.
 */
const owed = (order: Payable) => (isOpen(order) ? remaining(order) : 0n)

/** The orders that the brand has to pay, and their payments. */
export const behindLogin: Endpoints = (side, club) => {
  // Status 3 shows a remainder of 0 instead of the calculated one. The version goes along because
  // paying requires it back.
  const rowOf = (order: Payable, login: Login): api.PayableOrder => ({
    id: order.id,
    orderNo: order.orderNo,
    paymentType: order.isRenovation ? 2 : 1,
    summary: order.summary,
    subjectName: order.subject,
    payeeName: order.payee,
    submitTime: order.submitTime,
    agreedPayDate: order.agreedDay,
    totalAmount: amountText(BigInt(order.total)),
    deductionAmount: amountText(deducted(order)),
    paidAmount: amountText(paid(order)),
    remainingAmount: amountText(order.status === 3 ? 0n : remaining(order)),
    orderStatus: order.status,
    approvalStatus: order.isApproved ? 1 : 2,
    pendingPayStatus: order.isScheduled ? 1 : 2,
    overdue: isOverdue(order),
    version: order.version,
    canPay: mayPay(login) && isOpen(order),
  })
  // lastPayTime reads the first payment, so payments must stand newest first. The cash amount is
  // the total less deductions, whatever has been paid already. Each store of an order must exist
  // in the club.
  const detailOf = (order: Payable, login: Login): api.PayableDetail => ({
    ...rowOf(order, login),
    applicantName: order.applicant,
    createTime: order.submitTime,
    lastPayTime: order.payments[0]?.time ?? '',
    planName: order.plan ?? '',
    cashPayableAmount: amountText(BigInt(order.total) - deducted(order)),
    remark: order.remark,
    stores: order.stores.map(({ storeId, percent }) => ({
      id: storeId,
      storeName: club.stores.find(({ id }) => id === storeId)!.name,
      allocationPercent: percent,
    })),
    deductions: order.deductions.map(({ id, amount, subject, remark, withdrawn }) => ({
      id,
      subjectName: subject,
      amount: amountText(BigInt(amount)),
      recordStatus: withdrawn === undefined ? 1 : 2,
      remark,
      revokeReason: withdrawn,
    })),
  })

  // An import stops everybody with 423, and is therefore checked before the rights of the account.
  function checkPaying(login: Login) {
    if (club.payables.running) refuse(club.payables.running.message, 423)
    if (!mayPay(login)) refuse('暂无付款权限', 403)
  }
  // Finds an order and refuses with 409 if it is no longer what the client saw. A single payment
  // compares just the version; a batch also passes the remainder it expects, compared in cents and
  // not as text.
  function named(id: unknown, version: unknown, expected?: string) {
    const order = payableOf(club, id)
    const isAsExpected = expected === undefined || centsOf(expected) === remaining(order)
    if (Number(version) !== order.version || !isAsExpected) refuse('单据已发生变化，请核对后重新登记', 409)
    return order
  }
  // The time is compared as text, so payTime has to be written the way clockAt writes it. As this
  // runs while the arguments of payOrders are put together, a time in the future is refused before
  // anything is registered.
  const fieldsOf = ({ payTime, channel, remark }: api.PayPayload | api.BatchPayload) => {
    if (payTime > clockAt(14)) refuse('支付时间不能晚于当前时间', 400)
    return { time: payTime, channel, remark }
  }

  // Stands ahead of the routes because handlers run in the order they were registered. Reading
  // needs its own right; paying is checked separately by checkPaying.
  side.use('/staff/payment/*', async (c, next) => {
    if (c.var.login.person.account === UNKNOWN) refuse('员工已失效', 403)
    if (!postOf(c.var.login).permissions.includes('staffApp:paymentRead')) refuse('无付款单查看权限', 403)
    await next()
  })
  side.get('/staff/payment/overview', (c) =>
    ok<typeof api.overview>({ brandId: 1, operatorId: c.var.login.person.id, canPay: mayPay(c.var.login) }),
  )
  side.get('/staff/payment/moduleState', () => {
    const { running } = club.payables
    // Each question moves the import on by 40 rows, so 1200 rows take 30 questions. Reaching the
    // total does not end it: running stays set, and paying refused, until the import is ended
    // below.
    if (running) running.processedRows = Math.min(running.processedRows + 40, running.totalRows)
    return ok<typeof api.moduleState>({ readOnly: Boolean(running), stage: running ? 'IMPORTING' : '', ...running })
  })
  side.post('/staff/payment/orders', async (c) => {
    const sent = await needs<typeof api.orders>(c, 'page', 'limit', 'tab', 'keyword')
    if (!(sent.tab in tabs)) wrongCall('no such tab')
    // The sums in the summary cover all orders found, while the list holds one page of them.
    const found = club.payables.orders.filter((order) => matches(order, sent))
    const { list, totalCount } = paged(found, sent.page, sent.limit)
    return ok<typeof api.orders>({
      summary: {
        activeRemainingAmount: total(found, owed),
        overdueRemainingAmount: total(found, (order) => (isOverdue(order) ? remaining(order) : 0n)),
        paidAmount: total(found, paid),
        deductionAmount: total(found, deducted),
      },
      page: { list: list.map((order) => rowOf(order, c.var.login)), totalCount },
    })
  })
  side.get('/staff/payment/orders/:id', (c) =>
    ok<typeof api.detail>(detailOf(payableOf(club, c.req.param('id')), c.var.login)),
  )
  side.post('/staff/payment/records', async (c) => {
    const { orderId, page, limit } = await needs<typeof api.records>(c, 'orderId', 'page', 'limit')
    const { list, totalCount } = paged(payableOf(club, orderId).payments, page, limit)
    // withdrawn is compared with undefined, so a payment taken back with an empty reason still
    // shows status 2.
    const rows = list.map(({ id, amount, time, channel, remark, isSum, withdrawn }): api.PaymentRecord => ({
      id,
      amount: amountText(BigInt(amount)),
      recordStatus: withdrawn === undefined ? 1 : 2,
      payTime: time,
      recordSource: isSum ? 3 : 1,
      payChannel: channel,
      remark,
      revokeReason: withdrawn,
    }))
    return ok<typeof api.records>({ page: { list: rows, totalCount } })
  })
  side.get('/staff/payment/options', (c) => {
    const { kind, keyword, page, limit } = needsQuery<typeof api.options>(c, 'kind', 'keyword', 'page', 'limit')
    // Many orders share a payee or a plan, and the Set offers each name once.
    const names = [...new Set(namesOf(club)[kind] ?? wrongCall('no such kind'))].filter((name) =>
      name.includes(keyword),
    )
    // Stores are chosen by number, everything else by its name. That is why matches compares
    // subjectId, payeeId and planId directly with the names in the order.
    const idOf = (name: string) => club.stores.find((store) => store.name === name)?.id ?? name
    return ok<typeof api.options>({
      page: paged(
        names.map((name) => ({ id: idOf(name), name })),
        page,
        limit,
      ),
    })
  })

  side.post('/staff/payment/pay', async (c) => {
    const sent = await needs<typeof api.pay>(
      c,
      'orderId',
      'version',
      'amount',
      'requestId',
      'payTime',
      'channel',
      'remark',
    )
    checkPaying(c.var.login)
    // Has to come before named: a repeated call still carries the version from before the first
    // payment and could be refused although it had succeeded.
    if (club.payables.outcomes.has(sent.requestId)) return ok()
    const order = named(sent.orderId, sent.version)
    payOrders(club, sent.requestId, [{ order, amount: centsOf(sent.amount) }], fieldsOf(sent))
    return ok()
  })
  side.post('/staff/payment/batchPreview', async (c) => {
    const { orderIds } = await needs<api.OrdersToPay>(c, 'orderIds')
    checkPaying(c.var.login)
    // The limit counts the orders sent, before settled and closed ones are left out.
    if (!orderIds.length || orderIds.length > 200) refuse('单次最多选择200单', 400)
    const orders = orderIds.map((id) => payableOf(club, id))
    // Registers nothing. Versions and remainders given here are what batchConfirm expects back.
    // Orders of status 1 that are no longer open count as settled, those of any other status as
    // closed.
    return ok<typeof api.batchPreview>({
      items: orders.filter(isOpen).map((order) => ({
        orderId: order.id,
        version: order.version,
        remainingAmount: amountText(remaining(order)),
        summary: order.summary,
        orderNo: order.orderNo,
        payeeName: order.payee,
        paymentProgress: paid(order) ? 'PARTIAL' : 'UNPAID',
        pendingPayStatus: order.isScheduled ? 1 : 2,
      })),
      excludedSettledCount: orders.filter((order) => order.status === 1 && !isOpen(order)).length,
      excludedClosedCount: orders.filter(({ status }) => status !== 1).length,
    })
  })
  side.post('/staff/payment/batchConfirm', async (c) => {
    const sent = await needs<typeof api.batchConfirm>(c, 'requestId', 'items', 'payTime', 'channel', 'remark')
    checkPaying(c.var.login)
    const known = club.payables.outcomes.get(sent.requestId)
    // A repeated batch gets the outcome of the first one, without looking at the orders again.
    if (known) return ok<typeof api.batchConfirm>(known)
    // The whole batch is checked before payOrders is called, so one changed order refuses all of
    // them and none is paid. Each order is paid to its full remainder.
    const payments = sent.items.map(({ orderId, version, expectedRemainingAmount }) => {
      const order = named(orderId, version, expectedRemainingAmount)
      return { order, amount: remaining(order) }
    })
    return ok<typeof api.batchConfirm>(payOrders(club, sent.requestId, payments, fieldsOf(sent)))
  })
  // Does not call checkPaying, so a client can ask about a lost answer even during an import. NONE
  // means that no outcome is kept under this requestId.
  side.get('/staff/payment/batchResult', (c) => {
    const { requestId } = needsQuery<api.OfBatch>(c, 'requestId')
    const outcome = club.payables.outcomes.get(requestId)
    return ok<typeof api.batchResult>(outcome ? { status: 'COMMITTED', ...outcome } : { status: 'NONE', requestId })
  })
}

export const outside: OutsideEndpoints = (app, club) => {
  // Set by the last two troubles below and used up by the next payment call.
  let losing: 'before' | 'after' | undefined
  app.use('/saas-staff-api/staff/payment/:write{pay|batchConfirm}', async (c, next) => {
    const when = losing
    // Cleared before the call goes on, so that a single call is hit and the client's next attempt
    // gets through.
    losing = undefined
    // The handler never runs, so nothing is registered and batchResult finds nothing new.
    if (when === 'before') return brokenOff(c)
    await next()
    // The handler has run and its payment stands; just the answer is replaced. A second call with
    // the same requestId then finds the outcome.
    if (when === 'after') c.res = brokenOff(c)
  })
  offerTroubles(app, '/demo/payments', {
    title: '付款服务',
    state: () => (club.payables.running ? '正在导入' : '可以付款'),
    troubles: {
      开始导入: () => {
        // While this is set, checkPaying refuses with this message and moduleState reports
        // readOnly.
        club.payables.running = { message: '当前品牌正在导入付款单', processedRows: 0, totalRows: 1200 }
      },
      结束导入: () => (club.payables.running = undefined),
      同事付清未付的第一单: () => {
        // With no open order left this does nothing.
        const first = club.payables.orders.find(isOpen)
        if (first) payElsewhere(club, first.id)
      },
      撤回最近一笔付款: () => withdrawLast(club),
      下一笔付款未到达: () => (losing = 'before'),
      '下一笔付款已登记，但没有回音': () => (losing = 'after'),
    },
  })
}
