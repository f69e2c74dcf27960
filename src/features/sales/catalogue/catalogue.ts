import { cardOrderList, openOrderCardList, openOrderCourseList, openOrderPrivateTeamList } from '@/api/goods'
import type { CollectionRecord } from '@/api/received'
import { type ApiResponse, done } from '@/api/request'
import type { Id } from '@/api/types'
import { open } from '@/platform/pages'
import { store } from '@/platform/storage'
import { COMPANY_CARD, GIFT_CARD } from '@/shared/goods/kinds'
import { rowsOf, type RowIn } from '@/shared/lib/rowsOf'
import type { Sold } from '@/shared/sales/sold'
import { cardInfo, courseInfo, groupInfo, shownCard, shownCardOrder, shownCourse, shownGroup } from './goods'

/** Something that the store sells, and how its order form is opened. */
export interface Offer {
  shown: Sold
  /** `received` is money that came before, and pays for it. */
  sell: (received?: CollectionRecord) => unknown
  /** Missing for what cannot be given away. */
  give?: () => unknown
}

interface Kind {
  text: string
  /** What most of its offers look like, for the grey ones that stand there while they load. */
  shape: Sold
  load: (asked: Asked) => Promise<Offer[]>
}

interface Asked {
  storeId: Id
  page: number
  limit: number
  keyword: string
}

const offers =
  <Answer extends ApiResponse>(ask: (asked: Asked) => Promise<Answer>, offerOf: (row: RowIn<Answer>) => Offer) =>
  async (asked: Asked) =>
    rowsOf(await done(ask(asked))).map(offerOf)

/** The goods for an order form, together with money received before that pays for them. */
const paidBy = <Goods extends object>(received: CollectionRecord | undefined, goods: Goods) =>
  received ? { ...goods, bindData: { ...received } } : { ...goods }

function cardOrder(id: Id, category: number, received?: CollectionRecord) {
  store('CardOpenBindData', received)
  return open('/pages/openOrder/Card/open', { id, category, grant: 0 })
}

function giftGrant(id: Id) {
  store('CardOpenBindData', undefined)
  return open('/pages/openOrder/GiftCard/giftOpen', { id })
}

const cardOrders = (category: number) =>
  offers(
    (asked) => cardOrderList({ ...asked, category }),
    (card) => ({
      shown: shownCardOrder(card, category),
      sell: (received) => cardOrder(card.id, category, received),
      give: category === GIFT_CARD ? () => giftGrant(card.id) : undefined,
    }),
  )

const cardShape = (...goods: string[]): Sold => ({
  name: '一一一一一一',
  price: 1000,
  facts: [
    ['关联商品', goods],
    ['类型', '一一一 · 一一一'],
  ],
})

export const catalogue: Kind[] = [
  {
    text: '会籍卡',
    shape: {
      name: '一一',
      price: 1000,
      facts: [
        ['类别', '一一一'],
        ['类型', '一一一'],
        ['额度说明', '一一一一一一'],
      ],
      texts: [['入场门店', '一一一一一一']],
    },
    load: offers(openOrderCardList, (row) => {
      const card = cardInfo(row)
      return {
        shown: shownCard(card),
        sell: (received) => open('/pages/openOrder/Membership/open', {}, ['OpenCardInfo', paidBy(received, card)]),
      }
    }),
  },
  {
    text: '私教课',
    shape: { name: '一一一一', price: 1000, facts: [['课程模式', '一一一一']], texts: [['授课教练', '一一一一一一']] },
    load: offers(openOrderCourseList, (row) => {
      const course = courseInfo(row)
      return {
        shown: shownCourse(course),
        sell: (received) => open('/pages/openOrder/Private/open', {}, ['OpenCourseInfo', paidBy(received, course)]),
      }
    }),
  },
  {
    text: '私教小团体',
    shape: {
      name: '一一一一一一',
      price: 1000,
      after: ['(会员价¥1000)', '/12节'],
      facts: [
        ['开班时间', '00月00日-00月00日'],
        ['上课时间', '一一一、一、一 00:00'],
      ],
    },
    load: offers(
      (asked) => openOrderPrivateTeamList({ ...asked, statusList: [0, 1, 2, 3] }),
      (row) => {
        const group = groupInfo(row)
        return {
          shown: shownGroup(group),
          sell: (received) => open('/pages/openOrder/TeamPrivate/open', {}, ['OpenTeamInfo', paidBy(received, group)]),
        }
      },
    ),
  },
  { text: '礼品卡', shape: cardShape('一一一一一', '一一一一一'), load: cardOrders(GIFT_CARD) },
  { text: '企业卡', shape: cardShape('一一', '一一一一'), load: cardOrders(COMPANY_CARD) },
]
