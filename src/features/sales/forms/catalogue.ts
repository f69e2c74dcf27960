/*
 * Loads the goods on sale as `Offer`s and begins the order of the one chosen. Each entry of
 * `catalogue` pairs a text with a `load`, which asks the back end for a page and binds each row's
 * goods to `sell`. Cards, courses and small groups are handed to their form by an event once it is
 * open. Gift and company cards pass an id to their page instead, and leave the received money in
 * storage.
 */
import { cardOrderList, openOrderCardList, openOrderCourseList, openOrderPrivateTeamList } from '@/api/goods'
import type { CollectionRecord } from '@/api/received'
import { type ApiResponse, done } from '@/api/request'
import type { Id } from '@/api/session'
import { emit, type Events } from '@/platform/events'
import { open } from '@/platform/pages'
import { store } from '@/platform/storage'
import { COMPANY_CARD, GIFT_CARD } from '@/shared/goods/kinds'
import { rowsOf, type RowIn } from '@/shared/lib/rowsOf'
import type { Sold } from '@/shared/sales/sold'
import { cardInfo, courseInfo, groupInfo, shownCard, shownCardOrder, shownCourse, shownGroup } from './goods'

/** One thing that the store sells, and how its order is begun. */
export interface Offer {
  shown: Sold
  /** `received` is money that pays for it. */
  sell: (received?: CollectionRecord) => unknown
  /** Only what can be given away has it. */
  give?: () => unknown
}

interface Asked {
  storeId: Id
  page: number
  limit: number
  keyword: string
}

/**
 * Nothing is caught here, so a failed request reaches whoever called `load`.
 */
const offers =
  <Answer extends ApiResponse>(ask: (asked: Asked) => Promise<Answer>, offerOf: (row: RowIn<Answer>) => Offer) =>
  async (asked: Asked) =>
    rowsOf(await done(ask(asked))).map(offerOf)

const forms = {
  OpenCardInfo: '/pages/openOrder/Membership/open',
  OpenCourseInfo: '/pages/openOrder/Private/open',
  OpenTeamInfo: '/pages/openOrder/TeamPrivate/open',
} as const

/** The form listens as soon as it is open. */
const formFor =
  <Event extends keyof typeof forms>(event: Event, goods: Events[Event]) =>
  async (received?: CollectionRecord) => {
    // The goods are copied, so `bindData` never lands on the object that the offer keeps for its
    // next sale.
    const handed = received ? { ...goods, bindData: { ...received } } : { ...goods }
    const route: (typeof forms)[keyof typeof forms] = forms[event]
    if (await open(route)) (emit as (name: string, handed: object) => void)(event, handed)
  }

function cardOrder(id: Id, category: number, received?: CollectionRecord) {
  // Called even without money, since a payment stored for an earlier order would otherwise still
  // lie under this key.
  store('CardOpenBindData', received)
  return open('/pages/openOrder/Card/open', { id, category, grant: 0 })
}

function giftGrant(id: Id) {
  store('CardOpenBindData', undefined)
  return open('/pages/openOrder/GiftCard/giftOpen', { id })
}

/**
 * `category` goes into the request, into what is shown and into the order, so one loader serves
 * both kinds.
 */
const cardOrders = (category: number) =>
  offers(
    (asked) => cardOrderList({ ...asked, category }),
    (card) => ({
      shown: shownCardOrder(card, category),
      sell: (received) => cardOrder(card.id, category, received),
      give: category === GIFT_CARD ? () => giftGrant(card.id) : undefined,
    }),
  )

export const catalogue = [
  {
    text: '会籍卡',
    load: offers(openOrderCardList, (row) => {
      const card = cardInfo(row)
      return { shown: shownCard(card), sell: formFor('OpenCardInfo', card) }
    }),
  },
  {
    text: '私教课',
    load: offers(openOrderCourseList, (row) => {
      const course = courseInfo(row)
      return { shown: shownCourse(course), sell: formFor('OpenCourseInfo', course) }
    }),
  },
  {
    text: '私教小团体',
    load: offers(
      (asked) => openOrderPrivateTeamList({ ...asked, statusList: [0, 1, 2, 3] }),
      (row) => {
        const group = groupInfo(row)
        return { shown: shownGroup(group), sell: formFor('OpenTeamInfo', group) }
      },
    ),
  },
  { text: '礼品卡', load: cardOrders(GIFT_CARD) },
  { text: '企业卡', load: cardOrders(COMPANY_CARD) },
]
