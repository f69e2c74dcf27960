/*
 * Holds the gift and company cards on sale, and names the members who can buy for a company. The
 * helpers `forATime`, `visits` and `lessons` build what a card contains, `products` puts the cards
 * together, and the exported functions look them up by category. Prices are kept in cents and go
 * through `yuan` for the catalogue. Buyers are the third and fourth member of a store, so a store
 * with fewer has fewer buyers or none.
 */
import type { EnterpriseBuyer } from '@/api/buyers'
import type { CardForSale } from '@/api/goods'
import type { Club } from '../club'
import { yuan } from '../sales/orders'
import { goods, kinds } from './goods'

/** Goods that a gift or company card contains. */
interface CardRight {
  goodsName: string
  goodsType: number
  /** 1 for a card that runs for a time, 2 for a course that does. */
  goodsSubType: number
  /**
   * Goes with `numberSales`: where this is true the number is 0 and means no limit, not nothing
   * left.
   */
  unlimited: boolean
  numberSales: number
  quotaUnit: string
  effectiveDays: number
  storeName: string
}

export interface CardProduct {
  id: number
  /** 22 for gift cards, 23 for company cards. */
  category: number
  name: string
  /** In cents. */
  price: number
  /** For how many days a gift card can be claimed. */
  claimDays: number
  goodsList: CardRight[]
}

const here = 'Tessaro 滨江店'

/**
 * Entry for a number of days without a count. The store can be given, as a pair of cards may be
 * meant for two stores.
 */
const forATime = (goodsName: string, effectiveDays: number, storeName = here): CardRight => ({
  goodsName,
  goodsType: kinds.card,
  goodsSubType: 1,
  unlimited: true,
  numberSales: 0,
  quotaUnit: '次',
  effectiveDays,
  storeName,
})
/**
 * Entry that ends by count or by date: `visits('十次卡', 10, 90)` is ten visits within 90 days.
 */
const visits = (goodsName: string, numberSales: number, effectiveDays: number): CardRight => ({
  goodsName,
  goodsType: kinds.card,
  goodsSubType: 2,
  unlimited: false,
  numberSales,
  quotaUnit: '次',
  effectiveDays,
  storeName: here,
})
/**
 * Like `visits`, but for a course, so it is counted in lessons (节) and not in times (次).
 */
const lessons = (goodsName: string, numberSales: number, effectiveDays: number): CardRight => ({
  goodsName,
  goodsType: kinds.course,
  goodsSubType: 1,
  unlimited: false,
  numberSales,
  quotaUnit: '节',
  effectiveDays,
  storeName: here,
})

/**
 * These two are also ordinary goods. Spreading them below takes over id, name and price, so that
 * both places agree; category, claim days and contents are added here.
 */
const { pairGift, trialGift } = goods
const products: CardProduct[] = [
  {
    ...pairGift,
    category: kinds.giftCard,
    claimDays: 180,
    goodsList: [forATime('三日体验卡', 3), forATime('三日体验卡', 3, 'Tessaro 湖畔店')],
  },
  {
    ...trialGift,
    category: kinds.giftCard,
    claimDays: 90,
    goodsList: [forATime('三日体验卡', 3), lessons('私教体验课', 2, 60), visits('十次卡', 10, 90)],
  },
  {
    id: 61,
    category: kinds.companyCard,
    name: '企业健康年度卡',
    price: 192_000,
    claimDays: 0,
    goodsList: [forATime('年卡', 365), lessons('一对一私教', 4, 90)],
  },
  {
    id: 62,
    category: kinds.companyCard,
    name: '企业团队十次卡',
    price: 48_000,
    claimDays: 0,
    goodsList: [visits('十次卡', 10, 180)],
  },
]

/**
 * Both have to match, so a gift card's id with the company category finds nothing. `Number` lets
 * either arrive as text; the result is undefined if there is no such card.
 */
export const cardProduct = (id: unknown, category: unknown) =>
  products.find((one) => one.id === Number(id) && one.category === Number(category))

/** The cards of a category, as the catalogue lists them. */
export const cardProducts = (category: unknown) =>
  products
    .filter((one) => one.category === Number(category))
    .map(({ id, name, price, goodsList }): CardForSale => ({ id, name, payPrice: yuan(price), goodsList }))

/** Members who can buy for their companies. */
export const enterpriseBuyers = ({ members }: Club, storeId: number) =>
  members
    .filter((member) => member.storeId === storeId)
    .slice(2, 4)
    .map(({ id, fullName, mobile }, n): EnterpriseBuyer => ({
      enterpriseId: storeId * 10 + n,
      enterpriseName: ['云栖数字科技有限公司', '江岸建筑设计事务所'][n],
      memberId: id,
      memberName: fullName,
      memberMobile: mobile,
    }))
