/*
 * Takes in the contract forms that staff file: card, course and group contracts, forms handed in
 * again, gift and company cards, and presents that are prepared first and given later. The
 * handlers check a form, turn it into an application with applicationOf or saleOf, and pass it to
 * file, or to hand when the contract exists already. A prepared present is neither contract nor
 * order until it is given. Until then it lives in `drafts`, a map in memory that the three present
 * handlers share.
 */
import type * as api from '@/api/applications'
import type { Context } from 'hono'
import type { Login } from '../account/login'
import type { Endpoints } from '../club'
import { checkRejected, type Contract, file, hand } from '../contracts/contracts'
import { cardProduct } from '../goods/cardProducts'
import { kinds } from '../goods/goods'
import { needs, ok, refuse, wrongCall } from '../shared/answers'
import { clockAt, now } from '../shared/days'
import { memberOf } from '../shared/people'
import { nextId } from '../shared/rows'
import { awaitContract, checkOpen } from '../vouchers/vouchers'
import { voucherOfContract } from '../vouchers/voucherSales'
import { applicationOf, receivedIds } from './applications'
import { sell } from './orders'
import { dealWays, offlineWays } from './payWays'

type CardOrder = api.FiledCardOrder

/**
 * The fields that read demands of each card order. `as const` keeps the names literal, so they
 * type-check as keys of the order.
 */
const fields = [
  ...(['id', 'category', 'memberId', 'num', 'templateId', 'dealPrice', 'payPrice', 'shareList'] as const),
  ...(['startTime', 'endTime', 'goodsList', 'remark'] as const),
]
/**
 * Demanded on top for a sale. A prepared present comes without them.
 */
const sold = ['salesId', 'managerId', 'dealTypeId', 'signUrl'] as const

export const behindLogin: Endpoints = (side, club) => {
  for (const path of ['staffAddCardContract', 'staffAddCourseContract', 'staffAddGroupingContract'])
    side.post(`/staff/order/${path}`, async (c) => {
      const filed = await needs<typeof api.buyCard | typeof api.buyCourse | typeof api.staffAddGroupingContract>(
        c,
        ...(['memberContract', 'salesManUrl', 'sex'] as const),
      )
      if (filed.memberContractId !== undefined) wrongCall('a new application has no memberContractId')
      const voucher = voucherOfContract(club, filed)
      // Checked before filing, so that a voucher that is not open stops the request while no
      // contract exists yet. Tying the two together has to wait until file has returned the
      // contract.
      if (voucher) checkOpen(club, voucher)
      const contract = file(club, applicationOf(club, c.var.login, filed), receivedIds(filed))
      if (voucher) awaitContract(club, voucher, contract)
      // Remembers the signature on the person who is logged in. This relies on applicationOf
      // having set a sales signature.
      c.var.login.person.lastSignUrl = contract.signatures.sales!.url
      return ok<typeof api.buyCard>(contract.id)
    })

  side.post('/staff/order/updateContractJson', async (c) => {
    const filed = await needs<typeof api.updateContractJson>(
      c,
      'memberContractId',
      'memberContract',
      'salesManUrl',
      'sex',
    )
    const contract = club.contracts.find(({ id }) => id === Number(filed.memberContractId)) ?? refuse('合同不存在')
    checkRejected(contract)
    const voucher = voucherOfContract(club, filed)
    // A contract that a redeemed voucher points to must be handed in with its voucher again.
    // Without this check the new form could drop the payment by voucher.
    const isVouchers = club.vouchers.redeemed.some(({ memberContractId }) => memberContractId === contract.id)
    if (isVouchers && !voucher) wrongCall('a voucher has paid for this contract')
    const application = applicationOf(club, c.var.login, filed)
    if (voucher) awaitContract(club, voucher, contract)
    hand(club, contract, application, receivedIds(filed))
    return ok<typeof api.updateContractJson>(contract.id)
  })

  /** Prepared presents by their ids, with the order once they have been given. */
  const drafts = new Map<number, { order: CardOrder; login: Login; orderId?: number }>()

  // Runs when a form is read and again in saleOf. A present whose product has gone since it was
  // prepared is therefore refused when it is to be given.
  const productOf = ({ id, category }: { id: unknown; category: unknown }) =>
    cardProduct(id, category) ?? refuse('商品不存在或已下架')

  async function read(c: Context, ...more: (keyof CardOrder)[]) {
    const order = await needs<typeof api.createCardContract>(c, ...fields, ...more)
    productOf(order)
    // saleOf makes an array of `num` entries for gift cards, so only whole numbers from 1 up may
    // pass.
    if (!Number.isInteger(order.num) || order.num < 1) wrongCall('num is no count')
    if (order.endTime < clockAt(-12)) refuse('截止日期不能早于今天')
    return order
  }

  // Builds the sale from a form that read has accepted. The store comes from the login, not from
  // the form.
  function saleOf(order: CardOrder, { storeId }: Login): Contract['sale'] {
    const { id, name } = productOf(order)
    // The form may send the id as text, hence Number. An unknown or missing way gets an empty
    // name.
    const nameIn = (ways: typeof dealWays, way: unknown) => ways.find((one) => one.id === Number(way))?.name ?? ''
    // From yuan to hundredths. Rounding is needed because 19.99 * 100 gives 1998.9999999999998,
    // which must become 1999.
    const price = Math.round(Number(order.dealPrice) * 100)
    const isGift = order.category === kinds.giftCard
    const given = { goodsType: order.category, goodsId: id, name, endTime: order.endTime, giftStatus: 0 }
    // Without a `payWayId` there are no payments, and without shares the salesperson gets 100.
    // Only gift cards fill `gives`, with `num` entries.
    return {
      storeId,
      memberId: memberOf(club, order.memberId).id,
      goodsType: order.category,
      goodsName: name,
      dealTypeName: nameIn(dealWays, order.dealTypeId),
      price,
      deductions: [],
      buyMsg: order.remark,
      payments: order.payWayId ? [{ time: now(), price, payWayName: nameIn(offlineWays, order.payWayId) }] : [],
      shares: order.shareList.length
        ? order.shareList.map(({ sysUserId, proportion }) => ({
            sysUserId: Number(sysUserId),
            proportion: Number(proportion),
          }))
        : [{ sysUserId: Number(order.salesId), proportion: 100 }],
      gives: isGift ? Array.from({ length: order.num }, () => given) : [],
    }
  }

  for (const [path, category] of [
    ['staffAddGiftContract', kinds.giftCard],
    ['staffAddEnterpriseContract', kinds.companyCard],
  ] as const)
    side.post(`/staff/order/${path}`, async (c) => {
      const order = await read(c, ...sold)
      const { sysUserInvoicingLogIds = [], payWayId, signUrl } = order
      const [salesId, managerId] = [order.salesId, order.managerId].map(Number)
      // Inside this handler the name means this array and hides the imported function.
      const receivedIds = sysUserInvoicingLogIds.map(Number)
      if (order.category !== category) wrongCall(`category ${order.category} is not sold here`)
      // Exactly one way of paying is allowed. `>` binds tighter than `===`, so two truth values
      // are compared: a pay way without receipts is true against false and passes, while both or
      // neither are equal and fail.
      if (Boolean(payWayId) === receivedIds.length > 0) wrongCall('paid neither or both ways')
      const signatures = { sales: { time: now(), url: signUrl! } }
      const sale = saleOf(order, c.var.login)
      const operatorId = c.var.login.person.id
      const application = { sale, salesId, operatorId, managerId, signatures, json: JSON.stringify(order) }
      return ok<typeof api.createCardContract>(file(club, application, receivedIds).id)
    })

  // Also returns the id, since cancelling needs it to delete the entry.
  const draftOf = async (c: Context) => {
    const { memberContractId } = await needs<typeof api.giveGiftCard>(c, 'memberContractId')
    const id = Number(memberContractId)
    return { id, draft: drafts.get(id) ?? refuse('赠送单不存在或已取消') }
  }

  side.post('/staff/order/prepareGiftGrant', async (c) => {
    const order = await read(c)
    // nextId expects rows, so the bare keys are wrapped. The first id is 1.
    const id = nextId([...drafts.keys()].map((id) => ({ id })))
    // The login is kept because the present is later booked on the person who prepared it, whoever
    // sends the request to give it.
    drafts.set(id, { order, login: c.var.login })
    return ok<typeof api.prepareGiftGrant>(id)
  })

  side.post('/staff/order/giveGiftCard', async (c) => {
    const { draft } = await draftOf(c)
    // Keeps a repeated request from filing a second contract and order.
    if (draft.orderId) refuse('该礼品卡已赠送')
    // A present earns nobody a share. The override also removes the fallback share of saleOf,
    // whose seller id would be NaN when the form has no `salesId`.
    const sale = { ...saleOf(draft.order, draft.login), shares: [] }
    const salesId = draft.login.person.id
    const contract = file(club, {
      sale,
      salesId,
      operatorId: salesId,
      signatures: {},
      json: JSON.stringify(draft.order),
    })
    // The order id goes to the contract and to the draft. On the draft it marks the present as
    // given, which the two checks of `draft.orderId` rely on.
    draft.orderId = contract.orderId = sell(club, contract.sale).id
    return ok()
  })

  side.post('/staff/order/cancelGiftGrantDraft', async (c) => {
    const { id, draft } = await draftOf(c)
    // A present already given stays in the map, and the answer carries its order id. An undefined
    // `orderId` tells the caller that the draft is gone.
    if (!draft.orderId) drafts.delete(id)
    return ok<typeof api.cancelGiftGrantDraft>({ orderId: draft.orderId })
  })
}
