/*
 * Builds what the app shows as the paper of a contract, either as the filed form's text or as a
 * concluded contract. Both put it together from the contract, the form that was sent, the member
 * and the sale, and add the signatures last. Gift and company cards get one and the same snapshot
 * both ways. Nothing is stored, so a paper follows its records whenever it is asked for.
 */
import type { Club } from '../club'
import { cardProducts, enterpriseBuyers } from '../goods/cardProducts'
import { kinds } from '../goods/goods'
import { agreedFor, flowNumber, owedFor, paidFor, type Sale, savedBy, yuan } from '../sales/orders'
import { daysTo } from '../shared/days'
import { memberOf } from '../shared/people'
import { storeName } from '../shared/stores'
import { type Contract, type Signer } from './contracts'
import { templateOf } from './templates'

type Fields = Record<string, unknown>

const signers: Signer[] = ['member', 'sales', 'manager']

/** The signatures. They replace those in the form's text, which may be from before it was filed again. */
const signatureFields = ({ signatures }: Contract) =>
  Object.fromEntries(
    signers.flatMap((signer) => [
      [`${signer}SignUrl`, signatures[signer]?.url],
      [`${signer}SignDate`, signatures[signer]?.time.slice(0, 10)],
    ]),
  )

/**
 * Contracts of the past have an empty text, which JSON.parse would throw on.
 */
const formOf = ({ json }: Contract) => (json ? JSON.parse(json) : {}) as Fields

function memberFields(club: Club, { memberId }: Sale) {
  const { fullName, sex, mobile, idCard, province, city, area, urgentName, urgentMobile } = memberOf(club, memberId)
  const person = { memberId, memberName: fullName, sex, mobile, idCard, urgentName, urgentMobile }
  return { ...person, province, city, area, address: province + city + area }
}

function moneyFields(sale: Sale) {
  const { payments } = sale
  // The date is that of the first payment, or empty if there was none. Each way to pay is named
  // once: three payments by A, B and A give A、B.
  return {
    totalPrice: yuan(agreedFor(sale)),
    couponPrice: yuan(savedBy(sale)),
    payPrice: yuan(paidFor(sale)),
    owePrice: yuan(owedFor(sale)),
    buyDate: payments[0]?.time ?? '',
    payWay: [...new Set(payments.map(({ payWayName }) => payWayName))].join('、'),
  }
}

const templateId = (form: Fields) => form.contractTemplateId ?? form.templateId

/** The contract of a gift or company card, with everything that its paper shows. */
function cardSnapshot(club: Club, contract: Contract) {
  const { sale, managerId } = contract
  const form = formOf(contract)
  const { totalPrice, payPrice, buyDate, payWay } = moneyFields(sale)
  // The card's paper has the sex under another name, so it is taken out of the shared fields.
  const { sex, ...member } = memberFields(club, sale)
  const saleScene = sale.goodsType === kinds.giftCard ? 'GIFT_SALE' : 'ENTERPRISE_SALE'
  // The order decides who wins. What stands before the form is only a default that the form can
  // replace. What stands after it, such as store, number and signatures, holds whatever the form
  // says.
  return {
    ...member,
    memberSex: sex,
    goodsName: sale.goodsName,
    num: 1,
    enterpriseName: enterpriseBuyers(club, sale.storeId).find(({ memberId }) => memberId === sale.memberId)
      ?.enterpriseName,
    goodsList: cardProducts(sale.goodsType).find(({ name }) => name === sale.goodsName)?.goodsList,
    endTime: heldBy(club, contract)?.endTime,
    totalPrice,
    contractPrice: payPrice,
    buyDate,
    payWayName: payWay,
    dealWayName: sale.dealTypeName,
    storeMobile: '057188001868',
    orderScene: managerId ? saleScene : 'GIFT_GRANT',
    contractTemplate: templateOf(sale.storeId, templateId(form)),
    ...form,
    contractSnapshotVersion: 1,
    category: sale.goodsType,
    storeName: storeName(club, sale.storeId),
    sn: numberOf(contract),
    ...signatureFields(contract),
  }
}

const numberOf = ({ submitTime, id }: Contract) => `TS${flowNumber(submitTime, id)}`

const isCard = ({ sale }: Contract) => sale.goodsType === kinds.giftCard || sale.goodsType === kinds.companyCard

/** The text of the order form, with the signatures since. */
export const applicationText = (club: Club, contract: Contract) =>
  JSON.stringify(
    isCard(contract) ? cardSnapshot(club, contract) : { ...formOf(contract), ...signatureFields(contract) },
  )

/** What the buyer has got by the contract, or will get. */
function heldBy({ orders, holdings }: Club, { id, sale }: Contract) {
  // Until the goods are sold there is no order, and the sale's first gift stands in. For a present
  // this shows what the member will get. Without gifts the result is undefined.
  const line = orders.find((one) => one.memberContractId === id)
  return line ? holdings.find(({ orderDetailId }) => orderDetailId === line.id) : sale.gives[0]
}

function goodsPart(club: Club, contract: Contract) {
  const { sale, submitTime } = contract
  const held = heldBy(club, contract)
  // Before a sale is concluded there may be nothing to describe, and the paper then lacks these
  // fields.
  if (!held) return {}
  const { startTime, endTime, total, name } = held
  // A missing or empty giveDay has to count as 0, or the days below could become NaN.
  const giveDay = Number(formOf(contract).giveDay || 0)
  // The days that were paid for, without those given on top. If it starts in 5 days, ends in 400
  // and 30 days are a gift, that makes 400 - 5 - 30 = 365. Goods that have not started count from
  // the day of filing.
  const days = daysTo(endTime) - daysTo(startTime ?? submitTime) - giveDay
  const runs = { startTime: startTime ?? '', endTime }
  if (sale.goodsType === kinds.card)
    return { ...runs, memberCard: { ctype: total ? 2 : 1, days, giveDay, times: total, openType: startTime ? 1 : 3 } }
  // The details of a small group go out as JSON text inside the answer, not as an object like the
  // others.
  if (sale.goodsType === kinds.smallGroup)
    return {
      memberGrouping: JSON.stringify({ groupingName: name, totalNum: total, startDay: startTime, endDay: endTime }),
    }
  // Mind that the numbers run the other way than for cards: with a total, courseType is 1 where
  // ctype is 2.
  return { ...runs, memberCourse: { courseType: total ? 1 : 2, buyNum: total, days, open: startTime ? 1 : 3 } }
}

/**
 * Unlike applicationText, this takes only the template's id from the form, unless it is a card.
 * Everything else comes from the club's records.
 */
export function concludedContract(club: Club, contract: Contract) {
  if (isCard(contract)) return cardSnapshot(club, contract)
  const { sale } = contract
  return {
    ...memberFields(club, sale),
    ...moneyFields(sale),
    ...goodsPart(club, contract),
    sn: numberOf(contract),
    category: sale.goodsType,
    goodsName: sale.goodsName,
    dealWayName: sale.dealTypeName,
    storeName: storeName(club, sale.storeId),
    remark: sale.buyMsg,
    contractTemplate: templateOf(sale.storeId, templateId(formOf(contract))),
    ...signatureFields(contract),
  }
}
