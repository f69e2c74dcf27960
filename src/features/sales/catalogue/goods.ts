import type { CardText, CourseText, GroupText } from '@/api/applications'
import type { CardForSale, MembershipCard, PrivateCourse, SmallGroup } from '@/api/goods'
import type { CollectionRecord } from '@/api/received'
import { cardGoodsName, GIFT_CARD } from '@/shared/goods/kinds'
import { getMonthDay } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { labelOf } from '@/shared/lib/labelOf'
import type { Sold } from '@/shared/sales/sold'

// The goods that are sold by contract. To their row of the catalogue these functions add the texts that order form and
// paper show.

/** Money received before that pays for the goods. */
interface Handed {
  bindData?: CollectionRecord
}
export type CardInfo = CardText['cardInfo'] & Handed
export type CourseInfo = CourseText['courseInfo'] & Handed
export type GroupInfo = GroupText['courseInfo'] & Handed

declare module '@/platform/events' {
  interface Events {
    OpenCardInfo: CardInfo
    OpenCourseInfo: CourseInfo
    OpenTeamInfo: GroupInfo
  }
}
declare module '@/platform/storage' {
  interface HandedOn {
    /** Money received before, for the gift or company card whose form opens next. */
    CardOpenBindData: CollectionRecord
  }
}

/** Where there is nothing to list, some clubs say so in a text. */
const listed = <Row>(rows: Row[] | string | null | undefined, text: (row: Row) => string) =>
  (Array.isArray(rows) ? rows : []).map(text).join('、')

export const cardInfo = (card: MembershipCard): CardInfo => ({
  ...card,
  stores: listed(card.storeList, ({ name }) => name),
  inTimes: listed(card.cardStaggerTimes, ({ startTime, endTime }) => `${startTime}-${endTime}`),
})
export function courseInfo(course: PrivateCourse): CourseInfo {
  const [minSinglePrice, maxSinglePrice = 0] = String(course.price)
    .split('-')
    .map((price) => Number(price) || 0)
  const coachs = listed(course.coachList, ({ fullName, nickName }) => fullName || nickName)
  return { ...course, coachs, minSinglePrice, maxSinglePrice }
}
export const groupInfo = (group: SmallGroup): GroupInfo => ({
  ...group,
  openClassTime: `${getMonthDay(group.openClassDayStart ?? '')}-${getMonthDay(group.openClassDayEnd ?? '')}`,
})

/** Whether the card runs for a time: its visits are not counted, and its last day follows from the first. */
export const runsForATime = ({ ctype }: CardInfo) => isSame(ctype, 1)

const categories = { 1: { text: '全通卡' }, 2: { text: '单健身卡' } }
const models = { 1: { text: '单人私教' }, 2: { text: '多人私教' } }

export function shownCard(card: CardInfo): Sold {
  const { name, storePrice, category, days, times, stores, inTimes } = card
  const [type, visits] = runsForATime(card) ? ['时间卡', '不限'] : ['次数卡', times ?? '--']
  return {
    name,
    price: storePrice,
    facts: [
      ['类别', labelOf(categories, category, '--').text],
      ['类型', type],
      ['额度说明', `${days ?? '--'}天 · ${visits}次`],
    ],
    texts: [['入场门店', stores], ...(inTimes ? [['入场时段', inTimes] satisfies [string, string]] : [])],
  }
}

export const shownCourse = ({ courseName, price, model, coachs }: CourseInfo): Sold => ({
  name: courseName,
  price,
  facts: [['课程模式', labelOf(models, model, '--').text]],
  texts: [['授课教练', coachs]],
})

export const shownGroup = (group: GroupInfo): Sold => ({
  name: group.title,
  price: group.normalPrice,
  after: [`(会员价¥${group.memberPrice ?? '--'})`, `/${group.totalNumber ?? '--'}节`],
  facts: [
    ['开班时间', groupInfo(group).openClassTime],
    ['上课时间', group.classCycle ?? ''],
  ],
})

export function shownCardOrder({ name, payPrice, goodsList }: CardForSale, category: number): Sold {
  const kinds = (goodsList ?? []).map(({ goodsType }) => cardGoodsName(goodsType))
  return {
    name,
    price: payPrice,
    after: [category === GIFT_CARD ? '/张' : '/份'],
    facts: [
      ['关联商品', (goodsList ?? []).map(({ goodsName }) => goodsName)],
      ['类型', [...new Set(kinds)].join(' · ')],
    ],
  }
}
