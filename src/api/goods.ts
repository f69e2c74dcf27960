import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { Figure, List, PageAnswer, Paged, Row } from './types'

type GoodsQuery = Paged & { storeId: Id; keyword: string }

export const openOrderCardList = (query: GoodsQuery) =>
  post<ApiResponse<List>>(at`/staff/order/openOrderCardList`, query)
export const openOrderCourseList = (query: GoodsQuery) =>
  post<ApiResponse<List>>(at`/staff/order/openOrderCourseList`, query)
export const openOrderPrivateTeamList = (query: GoodsQuery & { statusList: number[] }) =>
  post<PageAnswer>(at`/grouping/groupingInfo/list`, query)
export const groupingInfo = (id: Id, query: Row) => get(at`/grouping/groupingInfo/groupingInfo/${id}`, query)

/** 22 gift card, 23 enterprise card. */
export type CardCategory = { category?: number | string }
export const isGiftCard = ({ category }: CardCategory) => Number(category) === 22

export const cardOrderList = (query: GoodsQuery & CardCategory) =>
  post<ApiResponse<List>>(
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

/** The staff path really stands twice before this endpoint. */
export const getCourseStorePirce = (courseId: Id, storeId: Id, quantity: number) =>
  get(at`/saas-pc-api/store/openOrder/getCourseStorePirce/${courseId}/${storeId}/${quantity}`)
