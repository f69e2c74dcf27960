/*
 * Answers the requests for goods that can be put on a new order. Cards, courses and small groups
 * go through listed, which checks the store, filters by keyword and cuts out a page; only that
 * page is then turned into rows. Gift and company cards come from cardProducts by category, and
 * cardOrderInfo gives the details of one of them.
 */
import type * as api from '@/api/goods'
import type { Context } from 'hono'
import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { cardProduct, cardProducts } from './cardProducts'
import { cardRow, cards, courseRow, courses, groupRow, groupsForSale } from './catalogue'
import { kinds } from './goods'

export const behindLogin: Endpoints = (side, club) => {
  /** A page of the goods whose names contain the keyword. */
  async function listed<Sold extends { name: string }>(c: Context<{ Variables: { login: Login } }>, sold: Sold[]) {
    const asked = await needs<typeof api.openOrderCardList>(c, 'storeId', 'page', 'limit', 'keyword')
    checkStore(c.var.login, asked.storeId)
    // Case matters, and an empty keyword matches every name. The filter comes before paging so
    // that pages are cut from the matches.
    const found = sold.filter(({ name }) => name.includes(asked.keyword))
    return paged(found, asked.page, asked.limit)
  }

  side.post('/staff/order/openOrderCardList', async (c) => {
    const { list, totalCount } = await listed(c, cards)
    return ok<typeof api.openOrderCardList>({ list: list.map((card) => cardRow(club, card)), totalCount })
  })
  side.post('/staff/order/openOrderCourseList', async (c) => {
    const { list, totalCount } = await listed(c, courses)
    const rows = list.map((course) => courseRow(club, c.var.login.storeId, course))
    return ok<typeof api.openOrderCourseList>({ list: rows, totalCount })
  })
  side.post('/grouping/groupingInfo/list', async (c) => {
    await needs<typeof api.openOrderPrivateTeamList>(c, 'statusList')
    // Unlike cards and courses, the groups depend on the store, which is taken from the login.
    const { list, totalCount } = await listed(c, groupsForSale(c.var.login.storeId))
    const rows = list.map((group) => groupRow(club, c.var.login.storeId, group))
    return ok<typeof api.openOrderPrivateTeamList>(null, { page: { list: rows, totalCount } })
  })
  for (const path of ['openOrderGiftList', 'openOrderEnterpriseList'])
    side.post(`/staff/order/${path}`, async (c) => {
      const { category } = await needs<typeof api.cardOrderList>(c, 'category')
      // The two sides must agree: category 22 belongs to the gift list alone, and the other path
      // takes every category but 22.
      if ((Number(category) === kinds.giftCard) !== (path === 'openOrderGiftList'))
        wrongCall(`category ${category} is not listed here`)
      return ok<typeof api.cardOrderList>(await listed(c, cardProducts(category)))
    })

  side.post('/staff/order/cardOrderInfo', async (c) => {
    const sent = await needs<typeof api.cardOrderInfo>(c, 'id', 'category')
    // refuse never returns, so the fields are read only from a product that was found.
    const { name, claimDays, goodsList } = cardProduct(sent.id, sent.category) ?? refuse('商品不存在或已下架')
    return ok<typeof api.cardOrderInfo>({ name, num: claimDays, operatorName: c.var.login.person.fullName, goodsList })
  })
}
