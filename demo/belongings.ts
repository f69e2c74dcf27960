/*
 * Derives what is told of a member, from purchases and classes to coupons and body tests, from the
 * few things kept about him. Statuses, kinds and amounts are mostly chosen by the position in a
 * list or by a remainder of the member's id, so the same member gives the same rows each time,
 * while many dates are counted from today. Changing the order of his visits, cards or lessons
 * therefore also changes which of them get which status.
 */
import dayjs from 'dayjs'
import { anHourAfter, moment, now } from './days'
import { bought, type Holding, type Member } from './members'

// What the club's other books say of a member, told by his cards, visits and lessons.

const byNewest =
  <Row>(time: (row: Row) => string) =>
  (a: Row, b: Row) =>
    time(b).localeCompare(time(a))

/** 0 not begun, 1 in use, 3 over, 7 used up */
export function holdingStatus({ boughtAt, endTime, left, total }: Holding) {
  // This goes before the check of the end: a holding with nothing left is 7 even when its time is
  // over as well.
  if (left === 0) return 7
  if (endTime < now()) return 3
  // Being untouched is not enough for 0. The holding must also have been bought in the last few
  // days; an older one with everything left already counts as in use.
  return left === total && boughtAt > moment(-3, '00:00') ? 0 : 1
}

interface Purchase {
  id: number
  goodsType: number
  goodsTypeName: string
  goodsName: string
  time: string
  price: number
  isRefunded: boolean
}

/** Every order line of a member, the newest first. */
export function purchases({ id, cards, courses, visits }: Member): Purchase[] {
  // Takes the kind first and the holding second, so that one function serves cards and courses in
  // the map below. Only a course counts as refunded, and only when it ended with lessons left.
  const sold = (goodsType: number, goodsTypeName: string) => (held: Holding) => ({
    id: held.id,
    goodsType,
    goodsTypeName,
    goodsName: held.name,
    time: held.boughtAt,
    price: held.price,
    isRefunded: goodsType === 2 && holdingStatus(held) === 3 && Boolean(held.left),
  })
  // The two n differ: in the filter it is the place among all visits, so entries 5, 11, 17 and so
  // on may count, and in the map the place among the drinks, which keeps their ids consecutive.
  const drinks = visits
    .filter(({ type }, n) => type === 2 && n % 6 === 5)
    .map(({ time }, n) => ({
      id: id * 100 + n,
      goodsType: 5,
      goodsTypeName: '水吧',
      goodsName: '电解质水',
      time,
      price: 12,
      isRefunded: false,
    }))
  return [...bought(cards).map(sold(1, '会籍卡')), ...bought(courses).map(sold(2, '私教课')), ...drinks].sort(
    byNewest(({ time }) => time),
  )
}

/** The group classes that fell on his evenings in the club. */
export const groupClasses = ({ visits }: Member) =>
  visits
    .filter(({ type }, n) => type === 1 && n % 6 === 0)
    .map(({ time }, n) => ({
      startTime: `${time.slice(0, 10)} 18:30:00`,
      endTime: `${time.slice(0, 10)} 19:20:00`,
      courseName: ['燃脂单车', '流瑜伽', '杠铃塑形'][n % 3],
      signStatus: [1, 1, 0, 2, 3][n % 5],
    }))
    .reverse()

/**
 * The status follows from the stored order of the lessons, before they are sorted. The test for 3
 * goes first: lesson 34 fits both remainders and becomes 3, not 2.
 */
export const privateClasses = ({ lessons }: Member) =>
  lessons
    .map(({ time, isTrial }, n) => ({
      startTime: time,
      endTime: anHourAfter(time),
      courseName: isTrial ? '私教体验课' : '一对一私教',
      signStatus: n % 7 === 6 ? 3 : n % 5 === 4 ? 2 : 1,
    }))
    .sort(byNewest(({ startTime }) => startTime))

/** Those with a private course train in a small group as well. */
export const groupPlaces = ({ id, courses }: Member) =>
  bought(courses).length
    ? [
        { id: id * 10 + 1, groupingName: '产后修复小团体', status: 1, num: 7, endDay: moment(45, '23:59') },
        { id: id * 10 + 2, groupingName: '青少年体能小团体', status: 3, num: 0, endDay: moment(-20, '23:59') },
      ]
    : []

/**
 * Sunday stands first because the day() of dayjs, which is the index here, gives 0 for Sunday.
 */
const weekDays = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

/**
 * Twelve evenings, three days apart: the first is tomorrow and the last 34 days from now.
 */
export const timetable = () =>
  Array.from({ length: 12 }, (_, n) => {
    const day = dayjs().add(n * 3 + 1, 'day')
    const date = day.format('YYYY-MM-DD')
    return {
      startTime: `${date} 19:00:00`,
      endTime: `${date} 20:15:00`,
      weekDay: weekDays[day.day()],
      weekDayString: `${day.day()}|19:00|20:15`,
    }
  })

/**
 * The first group's lessons lie 3 to 23 days back and the second's 33 to 53, so the two never
 * meet. Adding place shifts the statuses by one, which lets the second group reach the 5.
 */
export const groupLessons = (member: Member) =>
  groupPlaces(member).flatMap(({ groupingName }, place) =>
    Array.from({ length: 6 }, (_, n) => ({
      classTime: `${moment(-3 - n * 4 - place * 30).slice(0, 10)} 19:00~20:15`,
      type: n === 3 ? 2 : 1,
      memberGroupingName: groupingName,
      signStatus: [1, 1, 0, 2, 3, 4, 5][(n + place) % 7],
    })),
  )

export const giftCards = ({ id, cards }: Member) =>
  bought(cards).map(({ boughtAt }, n) => ({
    status: [1, 3, 4, 0, 2][n % 5],
    payTime: boughtAt,
    goodsName: n % 2 ? '健身体验礼品卡' : '双人同行礼品卡',
    goodsNameList: n % 2 ? ['三日体验卡'] : ['三日体验卡', '私教体验课', '毛巾一条'],
    giveInfo: { imgUrl: '', openType: 1 + (id % 2) },
  }))

/**
 * The id decides how many of the three coupons a member has: 20001 has none, 20002 the first one
 * and 20004 all three. If there is a second, it is the one with status 1.
 */
export const coupons = ({ id, registDate }: Member) =>
  [
    {
      couponName: '新客立减券',
      type: 1,
      reducePrice: 200,
      fullPrice: 2000,
      rule: '限购会籍卡时使用。\n每单限用一张。',
    },
    {
      couponName: '私教课折扣券',
      type: 2,
      reducePrice: 85,
      fullPrice: 0,
      rule: '购买私教课时使用，不与其他优惠同享。',
    },
    { couponName: '生日礼券', type: 1, reducePrice: 50, fullPrice: 0, rule: '生日当月可用。' },
  ]
    .slice(0, (id + 3) % 4)
    .map(({ couponName, ...couponInfo }, n) => ({
      status: n === 1 ? 1 : 0,
      getTime: registDate,
      couponName,
      startTime: registDate,
      endTime: moment(60, '23:59'),
      couponInfo,
    }))

/** The fewer the lessons the fewer the tests; the newest first. */
export const bodyTests = ({ id, height, weight, lessons }: Member) =>
  Array.from({ length: Math.min(Math.ceil(lessons.length / 2), 14) }, (_, n) => {
    // Test 0 is the newest and has the member's own weight. Going back, each is 0.4 kg heavier, so
    // somebody of 70 kg weighed 72 kg at test 5.
    const kilos = weight + n * 0.4
    const fatRate = 22 + (id % 8) + n * 0.3
    return {
      id: id * 100 + n,
      type: n % 3 === 1 ? 2 : 1,
      recordTime: moment(-2 - n * 14, '17:40'),
      weight: kilos,
      fat: (kilos * fatRate) / 100,
      fatRate: fatRate.toFixed(1),
      bmi: kilos / (height / 100) ** 2,
      skeletalMuscle: kilos * 0.42 - n * 0.1,
    }
  })

/**
 * There is one picture for each lesson. The remainder plus one stays between 1 and 12, so member
 * 20002 begins with face 11, then 12, then 1.
 */
export const gallery = ({ id, lessons }: Member) =>
  Array.from({ length: lessons.length }, (_, n) => ({
    url: `/demo/pictures/face-${((id + n) % 12) + 1}.svg`,
    createTime: moment(-1 - n * 6, '20:10'),
  }))

export const questionnaires = ({ id, registDate, remark }: Member) =>
  ['新会员健康问卷', '训练满意度调查'].slice(0, id % 3).map((questionnaireTitle, n) => ({
    id: id * 10 + n,
    questionnaireTitle,
    submitTime: registDate,
    channel: 1 + n,
    answers: [
      { qid: 1, title: '您平时做哪些运动？', options: [{ name: '跑步' }, { name: '其他', text: '游泳' }] },
      { qid: 2, title: '是否有旧伤或不适？', text: remark },
      { qid: 3, title: '每周可以训练几次？', options: [{ name: '两到三次' }] },
    ],
  }))
