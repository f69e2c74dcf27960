import { beforeEach, expect, test, vi } from 'vitest'
import * as cardForm from './membershipCard'
import * as courseForm from './course'
import type { CardInfo, CourseInfo, GroupInfo } from '../catalogue/goods'
import { courseInfo } from '../catalogue/goods'
import * as groupForm from './smallGroup'

beforeEach(() => vi.useFakeTimers({ now: new Date('2026-05-01T15:00:00') }))

const timeCard = { name: '月卡', ctype: 1, days: 30 } as CardInfo
const countCard = { name: '十次卡', ctype: 2, days: 180, times: 10 } as CardInfo
const course = (more: object) =>
  courseInfo({
    courseId: 5,
    courseName: '一对一',
    price: '200-400',
    courseType: 1,
    validitDay: 15,
    ...more,
  } as CourseInfo)
const group = {
  id: 31,
  courseId: 7,
  title: '小班',
  totalNumber: 12,
  openClassDayEnd: '2026-05-30 00:00:00',
} as GroupInfo

const cardOf = (card: CardInfo, more: object = {}) => ({ ...cardForm.formFor(card), ...more })
const lessonsOf = (sold: CourseInfo, more: object = {}) => ({ ...courseForm.formFor(sold), ...more })
const placeOf = (more: object = {}) => ({ ...groupForm.formFor(group), ...more })

test.each([
  ['a time card', cardForm, timeCard, 1, ['2026-05-01', '2026-05-31']],
  ['a card of ten visits', cardForm, countCard, 1, ['2026-05-01', '']],
  ['a card from a chosen day on', cardForm, timeCard, 2, ['', '']],
  ['a course that runs for a time', courseForm, course({ courseType: 2, days: 30 }), 1, ['2026-05-01', '2026-05-31']],
  ['a course from the first visit on', courseForm, course({ courseType: 2, days: 30 }), 3, ['', '']],
] as const)('%s has its days from the way in which it begins', (_, kind, goods, way, days) => {
  const form = kind.formFor(goods as never)
  kind.openWayChosen(form, goods as never, way)
  expect([form.startTime, form.endTime]).toEqual(days)
})

test('the end follows a chosen beginning where the goods run for a time, else it must not come before it', () => {
  const card = cardOf(timeCard, { openWay: 2 })
  cardForm.startChosen(card, timeCard, '2026-01-31')
  expect(card.endTime).toBe('2026-03-02')

  const lessons = lessonsOf(course({}), { openWay: 2, startTime: '2026-05-10', endTime: '2026-05-20' })
  expect(courseForm.startChosen(lessons, course({}), '2026-05-21')).toBe('开始时间不得大于结束时间')
  expect(courseForm.endChosen(lessons, '2026-05-09')).toBe('结束时间不得小于开始时间')
  expect(lessons).toMatchObject({ startTime: '2026-05-10', endTime: '2026-05-20' })

  const place = placeOf({ endDay: '2026-05-12' })
  groupForm.startChosen(place, group, '2026-05-10')
  expect(place).toMatchObject({ startDay: '2026-05-10', endDay: '2026-05-30' })
  expect(groupForm.isOver(placeOf({ startDay: '2026-06-01', endDay: '2026-05-30' }))).toBe(true)
})

test('the contract tells for how many days the goods can be used, both days included', () => {
  const month = { startTime: '2026-05-01', endTime: '2026-05-31' }
  const period = course({ courseType: 2, days: 30 })
  expect(courseForm.daysOf(lessonsOf(period, month), period)).toBe(31)
  expect(courseForm.daysOf(lessonsOf(period, { openWay: 3 }), period)).toBe(30)
  expect(courseForm.daysOf(lessonsOf(course({}), { openWay: 3, buyNum: '10' }), course({}))).toBe(150)
  expect(groupForm.daysOf(placeOf(), group)).toBe(30)
})

test.each([
  ['all', '1000', '1000', 0, 10],
  ['all with a coupon of 100', '1000', '900', 100, 10],
  ['one yuan too little', '1000', '899', 100, 2],
  ['all with a discount', '143', '128.7', 14.3, 10],
  ['a part', '1000', '950', 0, 2],
])('who has paid %s can take so many lessons', (_, dealPrice, payPrice, coupon, lessons) => {
  const form = lessonsOf(course({}), { dealPrice, payPrice, buyNum: '10' })
  expect(courseForm.lessonsPaid(form, course({}), coupon * 100)).toBe(lessons)
  if (lessons === 2) expect(courseForm.lessonsPaid(form, course({ price: 300 }), coupon * 100)).toBe(0)
})

test('of a course the paper has the goods, of a card and a small group the form where both know a field', () => {
  const remark = { remark: '早班' }
  const sold = { ...course({}), remark: '旧' }
  expect(courseForm.recordOf(lessonsOf(sold, remark), sold)).toMatchObject({ remark: '旧', goodsType: 2 })
  const visits = cardOf(countCard, { ...remark, nums: '12', openWay: 3, startTime: '2026-05-01' })
  expect(cardForm.recordOf(visits, { ...countCard, remark: '旧' } as CardInfo)).toMatchObject({
    remark: '早班',
    times: '12',
    startTime: '',
    endTime: '',
  })
  const filed = cardForm.applicationOf(visits, countCard, {} as never).memberBuyCardQo
  expect(JSON.parse(filed)).toMatchObject({ cardInfo: { times: '12' } })
  const place = placeOf({ buyNum: '3', totalNumber: '12' })
  expect(groupForm.recordOf(place, group)).toMatchObject({ buyNum: '12', goodsName: '小班' })
})
