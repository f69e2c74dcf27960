import { at, get, post, type ApiResponse } from './request'
import type { Figure, Id, List, PageAnswer, Paged, Row, SysUser, TimeSpan } from './types'

type GoodsQuery = Paged & { storeId: Id; keyword: string }

export interface MembershipCard {
  cardId: Id
  name: string
  storePrice: Figure
  /** 1 opens the whole club, 2 the gym alone. No kind of goods. */
  category: number
  /** 1 runs for its `days`, 2 also counts its `times`. */
  ctype: number
  days: number
  times: Figure
  storeList?: { name: string }[] | null
  /** A text such as "不限时" if it opens at all hours. */
  cardStaggerTimes?: TimeSpan[] | string | null
  experienceCard?: unknown
}
export const openOrderCardList = (query: GoodsQuery) =>
  post<ApiResponse<List<MembershipCard>>>(at`/staff/order/openOrderCardList`, query)

export interface PrivateCourse {
  courseId: Id
  courseName: string
  /** Of one lesson: "280", or "280-420" from the lowest to the highest. */
  price: Figure
  /** 1 for one member, 2 for several. */
  model: number
  coachList?: SysUser[] | null
  /** 1 counts its lessons, 2 runs for its `days`. */
  courseType: number
  days: number
  /** How many days one lesson adds. */
  validitDay?: number
  minBuyNum?: number
}
export const openOrderCourseList = (query: GoodsQuery) =>
  post<ApiResponse<List<PrivateCourse>>>(at`/staff/order/openOrderCourseList`, query)

export interface SmallGroup {
  id: Id
  courseId: Id
  title: string
  openClassDayStart?: string | null
  openClassDayEnd?: string | null
  classCycle?: string | null
  normalPrice: Figure
  memberPrice?: Figure | null
  totalNumber: Figure
  courseType: number
  days?: number
  validitDay?: number
  coachList?: SysUser[] | null
}
export const openOrderPrivateTeamList = (query: GoodsQuery & { statusList: number[] }) =>
  post<PageAnswer<SmallGroup>>(at`/grouping/groupingInfo/list`, query)

/** 22 gift card, 23 company card. */
export type CardCategory = { category?: number | string }
export const isGiftCard = ({ category }: CardCategory) => Number(category) === 22

/** A gift or company card; what it holds may be missing. */
export interface CardForSale {
  id: Id
  name: string
  payPrice: Figure
  goodsList?: { goodsName: string; goodsType: number }[] | null
}
export const cardOrderList = (query: GoodsQuery & CardCategory) =>
  post<ApiResponse<List<CardForSale>>>(
    isGiftCard(query) ? at`/staff/order/openOrderGiftList` : at`/staff/order/openOrderEnterpriseList`,
    query,
  )

export interface CardProduct {
  name: string
  /** Days from today to the last day a gift card can be claimed. */
  num: number
  operatorName: string
  goodsList: CardGoods[]
}
export interface CardGoods {
  goodsName: string
  goodsType: number
  goodsSubType: number
  numberSales: Figure
  quotaUnit: string
  unlimited: unknown
  effectiveDays: Figure | null
  storeName: string
}
export const cardOrderInfo = (body: { id: Id } & CardCategory) =>
  post<ApiResponse<CardProduct>>(at`/staff/order/cardOrderInfo`, body)

// For whoever relies on these names: nothing calls them now.
export const groupingInfo = (id: Id, query: Row) => get(at`/grouping/groupingInfo/groupingInfo/${id}`, query)
/** The staff path really stands twice before this endpoint. */
export const getCourseStorePirce = (courseId: Id, storeId: Id, quantity: number) =>
  get(at`/saas-pc-api/store/openOrder/getCourseStorePirce/${courseId}/${storeId}/${quantity}`)
