/*
 * Constant tables of cards and courses are built once on load, partly by spreading entries of
 * goods, while the small groups are worked out for a store on each call. The row functions then
 * turn one entry into the shape that the API types ask for: they pass prices through yuan and
 * replace missing values by codes or defaults. Stores and coaches are looked up in the club at
 * that moment, so the tables hold only places and counts.
 */
import type { MembershipCard, PrivateCourse, SmallGroup } from '@/api/goods'
import type { Club } from '../club'
import { yuan } from '../sales/orders'
import { dayText } from '../shared/days'
import { staffIn } from '../shared/people'
import { goods, groupsOf } from './goods'

// The goods that a store sells by contract. They are the same in all stores, except for small groups. Prices in cents.

export interface CardForSale {
  /**
   * gateOf in the holdings endpoints finds the sold card by comparing this with the holding's
   * goodsId and takes the first match, so ids have to be unique.
   */
  id: number
  name: string
  price: number
  /** 1 for the whole club, 2 for the gym alone. */
  category: 1 | 2
  days: number
  /** The number of visits. Undefined for a card that runs for a time. */
  times?: number
  /** The places of the stores that it opens. */
  stores: number[]
  /**
   * Pairs of times of day. If missing, cardRow writes a text instead of a list.
   */
  hours?: [start: string, end: string][]
  isTrial?: boolean
}

const { trialCard, yearCard, tenVisits, course, courseForThree, trialCourse, monthOfCoaching } = goods
/**
 * Places in club.stores, not store ids. cardRow reads the id of the store at each place, so a club
 * with fewer than three stores makes it throw.
 */
const everywhere = [0, 1, 2]

export const cards: CardForSale[] = [
  { ...yearCard, category: 1, days: 365, stores: everywhere },
  { ...tenVisits, category: 1, days: 180, times: 10, stores: everywhere },
  { ...trialCard, category: 2, days: 3, stores: everywhere, isTrial: true },
  { id: 101, name: '两年卡', price: 498_000, category: 1, days: 730, stores: everywhere },
  { id: 102, name: '半年卡', price: 168_000, category: 1, days: 183, stores: [0, 1] },
  {
    id: 103,
    name: '工作日轻享半年卡',
    price: 98_000,
    category: 2,
    days: 183,
    stores: [0],
    hours: [
      ['09:00', '11:30'],
      ['13:00', '17:00'],
    ],
  },
  { id: 104, name: '季卡', price: 98_000, category: 2, days: 90, stores: [0, 2] },
  { id: 105, name: '月卡', price: 39_800, category: 2, days: 30, stores: everywhere },
  { id: 106, name: '游泳30次卡', price: 218_000, category: 1, days: 365, times: 30, stores: [0] },
  {
    id: 107,
    name: '夜场次卡',
    price: 48_000,
    category: 2,
    days: 90,
    times: 12,
    stores: [1],
    hours: [['20:00', '23:00']],
  },
  { id: 108, name: '新客体验周卡', price: 9_900, category: 2, days: 7, stores: everywhere, isTrial: true },
  { id: 109, name: '减脂塑形百日卡', price: 128_800, category: 1, days: 100, stores: everywhere },
  { id: 110, name: '学生暑期卡', price: 69_900, category: 2, days: 62, stores: everywhere },
]

export interface CourseForSale {
  id: number
  name: string
  /** The lowest and the highest price of a lesson. */
  prices: number[]
  /**
   * Any number above 1 gives the row model 2.
   */
  peopleNum: number
  /** How long the course runs. Undefined if its lessons are counted. */
  days?: number
  /** For how many days each lesson can be used. */
  validitDay?: number
  minBuyNum?: number
  /** How many of the store's coaches teach it. */
  coaches: number
}

const lessons = { validitDay: 15, minBuyNum: 10 }
/**
 * Fields after a spread win over those from goods: the trial course costs 0 there but 9,900 here,
 * and the month of coaching changes its id from 24 to 122.
 */
export const courses: CourseForSale[] = [
  { ...course, peopleNum: 1, prices: [28_000, 42_000], ...lessons, coaches: 9 },
  { ...courseForThree, peopleNum: 3, prices: [16_000, 22_000], ...lessons, coaches: 2 },
  { ...trialCourse, peopleNum: 1, prices: [9_900], validitDay: 7, minBuyNum: 1, coaches: 9 },
  { id: 121, name: '产后康复私教', peopleNum: 1, prices: [36_000], ...lessons, coaches: 1 },
  { ...monthOfCoaching, id: 122, peopleNum: 1, prices: [monthOfCoaching.price], days: 30, coaches: 2 },
  { id: 123, name: '双人燃脂季', peopleNum: 2, prices: [680_000, 880_000], days: 90, coaches: 9 },
]

export interface GroupForSale {
  id: number
  name: string
  courseId: number
  start: string
  /** The number of days from today to the last lesson. */
  days: number
  lessons: number
  price: number
  memberPrice: number
}

export const groupsForSale = (storeId: number): GroupForSale[] =>
  groupsOf(storeId).map(({ id, name, start }, n) => {
    // Matched by position with the four names in groupsOf; a fifth name without a number here
    // would make the prices NaN. The first group has 12 lessons at 14,000, so it costs 168,000, or
    // 151,200 for members, and runs for 24 days.
    const lessons = [12, 24, 16, 10][n]
    const price = lessons * goods.smallGroup.price
    return { id, name, courseId: 300 + n, start, days: lessons * 2, lessons, price, memberPrice: price * 0.9 }
  })

/**
 * A card with visits becomes ctype 2, one that runs for a time ctype 1 with 0 times.
 */
export const cardRow = ({ stores }: Club, card: CardForSale): MembershipCard => ({
  cardId: card.id,
  name: card.name,
  storePrice: yuan(card.price),
  category: card.category,
  ctype: card.times ? 2 : 1,
  days: card.days,
  times: card.times ?? 0,
  storeList: card.stores.map((place) => ({ id: stores[place].id, name: stores[place].name })),
  cardStaggerTimes: card.hours?.map(([startTime, endTime]) => ({ startTime, endTime })) ?? '不限时',
  experienceCard: card.isTrial ? 1 : null,
})

/**
 * The count is an upper limit: a store with fewer matching people gives a shorter list.
 */
const coachRows = (club: Club, storeId: number, count = 9) =>
  staffIn(club, storeId, [3])
    .slice(0, count)
    .map(({ id, fullName, nickName, mobile, headImg: headImage }) => ({ id, fullName, nickName, mobile, headImage }))

/**
 * Two prices are joined by a hyphen into a range, and a single one stands alone. A course with
 * days gets courseType 2; one with counted lessons gets courseType 1 and 0 days.
 */
export const courseRow = (club: Club, storeId: number, sold: CourseForSale) =>
  ({
    courseId: sold.id,
    courseName: sold.name,
    price: sold.prices.map(yuan).join('-'),
    model: sold.peopleNum > 1 ? 2 : 1,
    courseType: sold.days ? 2 : 1,
    days: sold.days ?? 0,
    validitDay: sold.validitDay,
    minBuyNum: sold.minBuyNum,
    coachList: coachRows(club, storeId, sold.coaches),
  }) satisfies PrivateCourse

/**
 * The group's id is ten times the store's plus its position, so the test for odd ids depends on
 * the position alone: the first and third groups get courseType 2, the others 1.
 */
export const groupRow = (club: Club, storeId: number, group: GroupForSale): SmallGroup => ({
  id: group.id,
  courseId: group.courseId,
  title: group.name,
  openClassDayStart: `${dayText(0)} 00:00:00`,
  openClassDayEnd: `${dayText(group.days)} 00:00:00`,
  classCycle: `每隔一天 ${group.start}`,
  normalPrice: yuan(group.price),
  memberPrice: yuan(group.memberPrice),
  totalNumber: group.lessons,
  courseType: group.id % 2 ? 1 : 2,
  days: group.days,
  validitDay: 15,
  coachList: coachRows(club, storeId, 1),
})
