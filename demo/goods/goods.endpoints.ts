import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { cardProduct, cardProducts } from './cardProducts'
import { cardRow, cards, courseRow, courses, groupRow, groupsForSale } from './catalogue'
import { kinds } from './goods'

interface Asked {
  storeId: number
  page: number
  limit: number
  keyword: string
  category?: number | string
  statusList?: number[]
}

export const behindLogin: Endpoints = (side, club) => {
  /** One page of what the store sells under a name that holds the keyword. */
  const listed = <Sold extends { name: string }>(path: string, soldIn: (asked: Asked) => Sold[], row: RowOf<Sold>) =>
    side.post(path, async (c) => {
      const asked = await needs<Asked>(c, 'storeId', 'page', 'limit', 'keyword')
      checkStore(c.var.login, asked.storeId)
      const found = soldIn(asked).filter(({ name }) => name.includes(asked.keyword))
      const { list, totalCount } = paged(found, asked.page, asked.limit)
      const page = { list: list.map((sold) => row(sold, asked.storeId)), totalCount }
      return path.startsWith('/grouping') ? ok(null, { page }) : ok(page)
    })
  type RowOf<Sold> = (sold: Sold, storeId: number) => object

  listed(
    '/staff/order/openOrderCardList',
    () => cards,
    (card) => cardRow(club, card),
  )
  listed(
    '/staff/order/openOrderCourseList',
    () => courses,
    (course, storeId) => courseRow(club, storeId, course),
  )
  listed(
    '/grouping/groupingInfo/list',
    ({ storeId, statusList }) => {
      if (!statusList) wrongCall('missing: statusList')
      return groupsForSale(storeId)
    },
    (group, storeId) => groupRow(club, storeId, group),
  )
  for (const path of ['openOrderGiftList', 'openOrderEnterpriseList'])
    listed(
      `/staff/order/${path}`,
      ({ category }) => {
        if ((Number(category) === kinds.giftCard) !== (path === 'openOrderGiftList'))
          wrongCall(`category ${category} is not listed here`)
        return cardProducts(category)
      },
      (product) => product,
    )

  side.post('/staff/order/cardOrderInfo', async (c) => {
    const sent = await needs(c, 'id', 'category')
    const { id, name, claimDays, goodsList } = cardProduct(sent.id, sent.category) ?? refuse('商品不存在或已下架')
    return ok({ id, name, num: claimDays, operatorName: c.var.login.person.fullName, goodsList })
  })
}
