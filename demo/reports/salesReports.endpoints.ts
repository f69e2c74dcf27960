/*
 * Answers four GET requests on sales work: the totals of a period, its list of sales, its list of
 * refunds, and a ranking of sellers. Each handler has askedBy turn the query and the login into
 * one `Asked` value and fetches income parts, refund parts or both with it. A part ties a sold
 * line to one `sysUserId` with a proportion and an amount. The handlers sum the parts, or page
 * them and map them to rows. Sums are taken on the raw amounts, and yuan converts the result last.
 * The handlers change nothing in the club.
 */
import type * as api from '@/api/salesReports'
import { type Login, postOf } from '../account/login'
import type { Club, Endpoints } from '../club'
import { kindNames, kinds } from '../goods/goods'
import { orderStatus, paidFor, type SoldLine, yuan } from '../sales/orders'
import { type AsQuery, needsQuery, ok, paged, wrongCall } from '../shared/answers'
import { isCalled, memberOf, staffIn, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { type Asked, countOf, incomeOf, NOBODY, type Part, refundsOf, sumOf } from './performance'

/**
 * "1,3" becomes [1, 3]. An absent or empty list must give undefined and not []: an empty array is
 * truthy, so the filter on `asked.sysUserIds` in the ranking would drop everybody.
 */
const numbers = (list?: string) => (list ? list.split(',').map(Number) : undefined)

/** Reads what a report asks for, and checks that the login may see it. Older pages send the period in other fields. */
function askedBy(login: Login, sent: AsQuery<api.ReportFilter>): Asked {
  const { thisWeekStartTime, thisWeekEndTime, storeId } = sent
  // `startTime` wins over the older field, and the call ends here when neither was sent.
  const startTime = sent.startTime ?? thisWeekStartTime ?? wrongCall('no period')
  const endTime = sent.endTime ?? thisWeekEndTime ?? wrongCall('no period')
  if (!endTime.endsWith(' 23:59:59')) wrongCall('endTime has no time of day')
  // A field that was not sent falls back to the value just chosen and so equals itself. Only a
  // request that sends both names with different values is turned down.
  if ((thisWeekStartTime ?? startTime) !== startTime || (thisWeekEndTime ?? endTime) !== endTime)
    wrongCall('the two periods differ')
  // The sent store is only compared. The result takes the store from the login, so a request
  // without `storeId` still gets that store.
  if (storeId && Number(storeId) !== login.storeId) wrongCall('storeId is not the store of this login')
  const isOwnOnly = postOf(login).dataAuthority === 1
  // Such a login must name exactly itself. Number('5,7') and Number(undefined) are both NaN, which
  // equals no id, so a list of people or a missing field is turned down too.
  if (isOwnOnly && (sent.isIndividual !== '1' || Number(sent.sysUserIds) !== login.person.id))
    wrongCall('this login sees its own sales only')
  return {
    startTime,
    endTime,
    storeId: login.storeId,
    kinds: numbers(sent.goodTypes),
    sysUserIds: numbers(sent.sysUserIds),
  }
}

export const behindLogin: Endpoints = (side, club) => {
  const path = '/staff/StaffController'

  side.get(`${path}/querySalesInfo`, (c) => {
    const asked = askedBy(c.var.login, needsQuery<typeof api.querySalesInfo>(c))
    // Both calls get the same `asked`, so the net sums below compare the same period, store, kinds
    // and people.
    const [income, refunds] = [incomeOf(club, asked), refundsOf(club, asked)]
    // Net of the goods types that `isMeant` accepts. A refund counts under the type of its own
    // line, so the result is negative when a type had more refunds than income in the period.
    const net = (isMeant: (goodsType: number) => boolean) => {
      const meant = (parts: Part[]) => sumOf(parts.filter(({ line }) => isMeant(line.goodsType)))
      return yuan(meant(income) - meant(refunds))
    }
    const { card, course, monthlyCourse } = kinds
    // `otherPerformanceSum` takes whatever the first three sums leave, so no goods type is lost
    // between them and `totalPerformance`.
    return ok<typeof api.querySalesInfo>({
      membershipSum: net((kind) => kind === card),
      privateEducationSum: net((kind) => kind === course),
      privateEducationPackageSum: net((kind) => kind === monthlyCourse),
      otherPerformanceSum: net((kind) => ![card, course, monthlyCourse].includes(kind)),
      orderCount: countOf(income),
      refundCount: countOf(refunds),
      actualPerformance: yuan(sumOf(income)),
      refundPerformance: yuan(sumOf(refunds)),
      totalPerformance: net(() => true),
    })
  })

  side.get(`${path}/querySalesInfoList/:page/:limit`, (c) => {
    // One row for each income part. Nothing is merged here, unlike in the refund list.
    const rows = incomeOf(club, askedBy(c.var.login, needsQuery<typeof api.querySalesInfoList>(c)))
    const { list, totalCount } = paged(rows, c.req.param('page'), c.req.param('limit'))
    return ok<typeof api.querySalesInfoList>({ records: list.map((part) => saleRow(club, part)), totalCount })
  })

  side.get(`${path}/queryRefundDetailList/:page/:limit`, (c) => {
    const asked = askedBy(c.var.login, needsQuery<typeof api.queryRefundDetailList>(c))
    // `parts` stays unmerged because the sum of the shares below needs each of them, while `rows`
    // is what the list shows.
    const parts = refundsOf(club, asked)
    // without a chosen person, a refund with several shares is one row
    const rows = asked.sysUserIds
      ? parts
      : parts.filter(({ line }, n) => parts.findIndex((one) => one.line === line) === n)
    // Paging follows the merge, so `totalCount` and the page borders count merged rows.
    const { list, totalCount } = paged(rows, c.req.param('page'), c.req.param('limit'))
    // Both amounts cover all pages. Take a refund of 300 whose parts carry 210 and 90: with nobody
    // chosen it is one row, and both totals are 300. With the first person chosen,
    // `refundTotalAmount` stays 300 and `shareRefundTotalAmount` is 210.
    return ok<typeof api.queryRefundDetailList>({
      records: list.map((part) => refundRow(club, part)),
      totalCount,
      refundCount: totalCount,
      refundTotalAmount: yuan(rows.reduce((sum, { line }) => sum + line.refund!.price, 0)),
      shareRefundTotalAmount: yuan(sumOf(parts)),
    })
  })

  side.get(`${path}/queryTeammateRecord/:page/:limit`, (c) => {
    const sent = needsQuery<typeof api.queryTeammateRecord>(c)
    const asked = askedBy(c.var.login, sent)
    const [income, refunds] = [incomeOf(club, asked), refundsOf(club, asked)]
    // Staff with job 2 or 3 are listed even when they sold nothing. Their rows then hold zeros.
    const sellers = staffIn(club, c.var.login.storeId, [2, 3]).map(({ id }) => id)
    // Parts can name people outside that list, or NOBODY, so their ids are added. The Set keeps
    // one row for an id found in both.
    const ids = [...new Set([...sellers, ...[...income, ...refunds].map(({ sysUserId }) => sysUserId)])]
    // Filtering and sorting come before paging, so the ranking runs on from page to page and
    // `staffCount` counts the rows of all pages.
    const rows = ids
      .filter((id) => !asked.sysUserIds || asked.sysUserIds.includes(id))
      .filter((id) => !sent.keyWork || club.staff.some((one) => one.id === id && isCalled(one, sent.keyWork!)))
      .map((id) => teammateRow(club, id, income, refunds))
      .sort((a, b) => b.orderSum - a.orderSum)
    const { list, totalCount } = paged(rows, c.req.param('page'), c.req.param('limit'))
    return ok<typeof api.queryTeammateRecord>({
      records: list,
      totalCount,
      summary: {
        staffCount: rows.length,
        orderCount: countOf(income),
        refundCount: countOf(refunds),
        actualSum: yuan(sumOf(income)),
        refundSum: yuan(sumOf(refunds)),
        netSum: yuan(sumOf(income) - sumOf(refunds)),
      },
    })
  })
}

/**
 * The fields that sale rows and refund rows share. Both callers spread them first and then add
 * their own.
 */
function lineRow(club: Club, { line, proportion }: Part) {
  const { fullName, nickName } = memberOf(club, line.memberId)
  return {
    orderDetailId: line.id,
    goodsType: line.goodsType,
    goodsTypeName: kindNames[line.goodsType],
    goodName: line.goodsName,
    memberFullName: fullName,
    memberNickName: nickName,
    myProportion: proportion,
    salesMan: sellersOf(club, line),
  }
}

/**
 * Names everyone with a share in the line, not just the person of the part at hand.
 */
const sellersOf = (club: Club, { shares }: SoldLine) => shares.map(({ sysUserId }) => staffName(club, sysUserId))

function saleRow(club: Club, part: Part): api.Sale {
  // `amount` belongs to this part alone, while the line's price and paidFor concern the whole
  // line.
  const { line, time, amount, whole } = part
  return {
    ...lineRow(club, part),
    detailSn: line.detailSn,
    payTime: time,
    detailPrice: yuan(line.price),
    payPrice: yuan(paidFor(line)),
    actualAmount: yuan(amount),
    price: yuan(whole),
    orderStatus: orderStatus(line),
    shopName: storeName(club, line.storeId),
  }
}

function refundRow(club: Club, part: Part): api.Refund {
  // Holds only for parts from refundsOf, whose lines have a refund. `detailSn` is the refund's own
  // number here, not that of the sold line.
  const { detailSn, time, price, serviceCharge, payWayName, remark } = part.line.refund!
  return {
    ...lineRow(club, part),
    detailSn,
    refundTime: time,
    payWayName,
    refundPrice: yuan(price),
    shareRefundPrice: yuan(part.amount),
    serviceCharge: yuan(serviceCharge),
    remark,
  }
}

function teammateRow(club: Club, sysUserId: number, income: Part[], refunds: Part[]) {
  // Mapping over the pair keeps its order: first this person's income, then the refunds.
  const [own, back] = [income, refunds].map((parts) => parts.filter((part) => part.sysUserId === sysUserId))
  // Nobody is found for NOBODY, which gets a fixed label, nor for an id missing from the staff,
  // which gets empty texts.
  const person = club.staff.find(({ id }) => id === sysUserId)
  return {
    sysUserId,
    sysUserName: sysUserId === NOBODY ? '无销售人员' : (person?.fullName ?? ''),
    deptName: person?.dept ?? '',
    headImage: person?.headImg ?? '',
    jobs: person?.job ?? [],
    orderCount: countOf(own),
    refundCount: countOf(back),
    actualSum: yuan(sumOf(own)),
    refundSum: yuan(sumOf(back)),
    orderSum: yuan(sumOf(own) - sumOf(back)),
  } satisfies api.TeammateSales
}
