/*
 * Serves the voucher pages of two platforms from one loop, which registers the same set of
 * endpoints for each. A code is first looked up, then redeemed into one or more records in
 * `club.vouchers.redeemed`; the later endpoints list, count, bind, unbind or take back those
 * records. `checkType`, 1 for `mt` and 2 for `dy`, goes along with each lookup, so that a record
 * is only found through its own platform. `rowOf` gives the records their form for the answers,
 * and `found` does the filtering that the list and the counts share.
 */
import type * as api from '@/api/vouchers'
import type { OfMember } from '@/api/types'
import { checkStore, type Login } from '../account/login'
import type { Club, Endpoints } from '../club'
import { cards, courses } from '../goods/catalogue'
import { kinds } from '../goods/goods'
import { yuan } from '../sales/orders'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { memberOf, staffIn, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import {
  bindVoucher,
  boundMember,
  type CheckType,
  codeOf,
  isBound,
  isFoundBy,
  linesFrom,
  redeem,
  type Redeemed,
  redemptionOf,
  takeBack,
  unbindVoucher,
  undoOrder,
  type VoucherDeal,
  voucherStatus,
} from './vouchers'

/**
 * Builds a record's row for either platform. The common fields come first; the order number and
 * the code then get the names that the platform uses. Values that are missing are sent as null,
 * not left out.
 */
function rowOf(club: Club, voucher: Redeemed): api.Redemption {
  const { id, checkType, deal, storeId, sysUserId, receivedId } = voucher
  const { code, orderNumber } = voucher
  // Undefined while no member is bound, which makes both member fields null.
  const member = boundMember(club, voucher)
  return {
    id,
    storeId,
    status: voucherStatus(club, voucher),
    consumeTime: voucher.consumeTime,
    goodsName: deal.goodsName,
    platformGoodsName: deal.platformGoodsName ?? null,
    dealPrice: yuan(deal.price),
    days: deal.days ?? null,
    time: deal.time ?? null,
    verifyType: deal.goodsType ? 1 : 2,
    invoicingLogId: receivedId ?? null,
    voucherBindStatus: isBound(club, voucher) ? 1 : 0,
    consumeUserId: sysUserId,
    consumeUserName: staffName(club, sysUserId),
    bindMemberId: member?.id ?? null,
    bindMemberInfo: member ? { fullName: member.fullName, nickName: member.nickName, mobile: member.mobile } : null,
    orderPayDetailList: linesFrom(club, voucher).map((line) => ({ id: line.id })),
    ...(checkType === 1
      ? { mtOrderId: orderNumber, scanCode: code, dealId: 8801, dealgroupId: 8800, openShopName: 'Tessaro' }
      : { dyOrderId: orderNumber, originCode: code, count: 1, type: voucher.isScanned ? 1 : 2 }),
  }
}

/** The settings of a voucher's goods, as the order forms read them. */
function settingsOf({ goodsType, time, isTrial }: VoucherDeal): api.RedemptionDetail {
  // Courses and small groups use 1 for goods with a number of lessons and 2 for those without.
  // Cards count the other way round: `ctype` is 2 with a number of visits and 1 without.
  const kind = time ? 1 : 2
  const course = { courseType: kind, experienceCourse: isTrial ? 1 : null }
  if (goodsType === kinds.card) return { cardInfo: { ctype: time ? 2 : 1, experienceCard: isTrial ? 1 : null } }
  return goodsType === kinds.smallGroup ? { groupingInfo: course } : { courseInfo: course }
}

/** Whether a code was scanned; undefined if the app has not said so. */
const isScan = (type?: number) => (type === undefined ? undefined : type === 1)

/** The endpoints of both platforms. They give the same answers, but are sent different fields. */
export const behindLogin: Endpoints = (side, club) => {
  // Used by both the list and the counts, so that their numbers agree for the same search.
  function found({ storeId }: Login, checkType: CheckType, { keyWord, status }: api.CountQuery) {
    if (status !== undefined && ![1, 2, 4].includes(status)) wrongCall(`nobody can choose the status ${status}`)
    // The status is worked out anew for each record, as it is not stored, and only after the
    // cheaper filters have run. `reverse` turns round the new array, so the club's own list keeps
    // its order; the latest entry comes first.
    return club.vouchers.redeemed
      .filter((one) => one.checkType === checkType && one.storeId === storeId)
      .filter((one) => isFoundBy(one, keyWord))
      .map((one) => ({ one, status: voucherStatus(club, one) }))
      .filter((row) => status === undefined || row.status === status)
      .reverse()
  }

  // `as const` keeps 1 and 2 as literal types, which `CheckType` needs.
  for (const [family, checkType] of [['mt', 1] as const, ['dy', 2] as const]) {
    // The platform appears twice in some paths, as in `/member/mt/mtPreScanCode`, because the
    // callers below put it into the name as well.
    const path = (name: string) => `/member/${family}/${name}`
    // The field that names this platform's record and the one that must not be sent along when
    // binding.
    const [ownKey, otherKey] =
      checkType === 1 ? (['mtRecordId', 'dyRecordId'] as const) : (['dyRecordId', 'mtRecordId'] as const)

    // Only looks a code up and tells what it is worth; nothing is redeemed yet.
    side.post(path(`${family}PreScanCode`), async (c) => {
      const { scanCode, type } = await needs<typeof api.mtPreScanCode>(c, 'scanCode')
      // `dy` must say whether the code was scanned or typed. `mt` may leave it out, but if it
      // sends a type, that must be 1 or 2 as well.
      if (type !== 1 && type !== 2 && (checkType === 2 || type !== undefined)) wrongCall('type is neither 1 nor 2')
      const code = codeOf(club, checkType, scanCode, isScan(type))
      const { deal, left, endDay } = code
      // A deal without a kind of goods is a money voucher, which gets `verifyType` 2 and a name
      // for it.
      return ok<typeof api.mtPreScanCode>({
        scanCode: code.digits ?? code.scanned,
        count: left,
        endDay,
        dealPrice: yuan(deal.price),
        goodsName: deal.platformGoodsName ?? deal.goodsName,
        goodsType: deal.goodsType ?? null,
        ...(deal.goodsType ? { verifyType: 1 } : { verifyType: 2, verifyTypeName: '代金券' }),
      })
    })

    side.post(path(`${family}ConsumeCode`), async (c) => {
      const sent = await needs<typeof api.mtConsumeCode>(c, 'count', 'scanCode', 'storeId')
      // `dy` has to send more fields. For `mt` this is false, and `isScanned` below stays
      // undefined.
      const told = checkType === 2 && (await needs<typeof api.dyConsumeCode>(c, 'type', 'sysUserId', 'userName'))
      checkStore(c.var.login, sent.storeId)
      // Written as a negation so that a missing count or a text that is no number fails too, which
      // `count <= 0` would let pass.
      if (!(sent.count > 0)) wrongCall('count is no number of vouchers')
      const { person, storeId } = c.var.login
      const isScanned = isScan(told ? told.type : undefined)
      const code = codeOf(club, checkType, sent.scanCode, isScanned)
      // One call can redeem several vouchers, and each one becomes a row of its own in the answer.
      const made = redeem(club, code, sent.count, { storeId, sysUserId: person.id, isScanned })
      const list = made.map((one): api.Redemption => ({ ...rowOf(club, one), storeName: storeName(club, storeId) }))
      return ok<typeof api.mtConsumeCode>({ list })
    })

    side.post(path(`${family}ConsumeCodeCancel`), async (c) => {
      const { scanCode } = await needs<typeof api.mtConsumeCodeCancel>(c, 'scanCode')
      // Only the check matters here; the voucher is found by its code alone.
      if (checkType === 2)
        await needs<typeof api.dyConsumeCodeCancel>(c, 'count', 'storeId', 'sysUserId', 'type', 'userName')
      // The code is compared within one platform, since the other one's records lie in the same
      // list.
      const voucher = club.vouchers.redeemed.find((one) => one.checkType === checkType && one.code === scanCode)
      takeBack(club, voucher ?? wrongCall('no redeemed voucher has this code'))
      return ok()
    })

    side.post(path(`${family}ConsumeRecordPage`), async (c) => {
      const sent = await needs<typeof api.mtConsumeRecordPage>(c, ...(['keyWord', 'limit', 'page', 'storeId'] as const))
      checkStore(c.var.login, sent.storeId)
      // Filtering comes before paging, so a page is cut from the matching records only.
      const { list, totalCount } = paged(found(c.var.login, checkType, sent), sent.page, sent.limit)
      const storeInfo = { name: storeName(club, c.var.login.storeId) }
      return ok<typeof api.mtConsumeRecordPage>({
        list: list.map(({ one }): api.Redemption => ({ ...rowOf(club, one), storeInfo })),
        totalCount,
      })
    })

    side.post(path(`${family}ConsumeRecordCount`), async (c) => {
      const sent = await needs<typeof api.mtConsumeRecordCount>(c, 'keyWord')
      const counts = new Map<number, number>()
      // Only statuses that occur get an entry: records with 1, 1 and 4 give a count of 2 for 1 and
      // of 1 for 4, and none for 2.
      for (const { status } of found(c.var.login, checkType, sent)) counts.set(status, (counts.get(status) ?? 0) + 1)
      return ok<typeof api.mtConsumeRecordCount>([...counts].map(([status, count]) => ({ status, count })))
    })

    side.post(path(`${family}ConsumeDetail/:id`), async (c) => {
      // Both platforms send the id as `mtRecordId` here. Which platform's record is meant follows
      // from the path, through `checkType`.
      const { mtRecordId } = await needs<typeof api.mtConsumeDetail>(c, 'mtRecordId')
      // The id in the path is text, so the one in the body is converted before they are compared.
      if (String(mtRecordId) !== c.req.param('id')) wrongCall('the path names another record')
      const voucher = redemptionOf(club, checkType, mtRecordId)
      const { goodsId, goodsType, goodsName } = voucher.deal
      const member = boundMember(club, voucher)
      return ok<typeof api.mtConsumeDetail>({
        goodsId,
        goodsType,
        goodsName,
        bindMemberId: member?.id ?? null,
        ...(member && { fullName: member.fullName, nickName: member.nickName, mobile: member.mobile }),
        ...settingsOf(voucher.deal),
      })
    })

    side.post(path('bindMember'), async (c) => {
      const sent = await needs<api.Unbinding & OfMember>(c, 'memberId', ownKey)
      if (otherKey in sent) wrongCall(`${otherKey} belongs to the other platform`)
      const voucher = redemptionOf(club, checkType, sent[ownKey])
      // With status 4 an order has already been made from the voucher, so it is too late to choose
      // a member.
      if (voucherStatus(club, voucher) === 4) refuse('该核销记录已开单，不能绑定会员')
      bindVoucher(voucher, memberOf(club, sent.memberId).id)
      return ok()
    })

    side.post(path('unBindMember'), async (c) => {
      // Here, unlike in `bindMember`, both names have to be sent, and with the same id.
      const sent = await needs<typeof api.mtUnBindMember>(c, 'mtRecordId', 'dyRecordId')
      if (sent.mtRecordId !== sent.dyRecordId) wrongCall('the two names tell of two records')
      const voucher = redemptionOf(club, checkType, sent[ownKey])
      // The flag chooses between letting go of the member only and undoing the order.
      if (sent.onlyUnbindMember) unbindVoucher(club, voucher)
      else undoOrder(club, voucher)
      return ok()
    })

    side.post(path('goodsDetail'), async (c) => {
      const { goodsId, goodsType } = await needs<typeof api.mtGoodsDetail>(c, 'goodsId', 'goodsType')
      const sold = [...(goodsType === kinds.card ? cards : courses)].find(({ id }) => id === goodsId)
      // Only goods that state a number of coaches get any. For cards without one and for unknown
      // goods it is 0, and the answer is an empty list.
      const count = sold && 'coaches' in sold ? sold.coaches : 0
      const coaches = staffIn(club, c.var.login.storeId, [3]).slice(0, count)
      return ok<typeof api.mtGoodsDetail>({
        courseCoachList: coaches.map(({ id, fullName, headImg, mobile }) => ({
          id,
          fullName,
          headImage: headImg,
          mobile,
        })),
      })
    })
  }
}
