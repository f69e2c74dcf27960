import type { CourseApplication, CourseForm, CourseText } from '@/api/applications'
import type { Check } from '@/shared/composables/firstProblem'
import { COURSE } from '@/shared/goods/kinds'
import { dateSetDay, datedifference, getDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import type { SettledPayment } from '@/shared/sales/formParts/application'
import { newForm } from '@/shared/sales/formParts/saleForm'
import { AT_ONCE, AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import type { CourseInfo } from '../catalogue/goods'

type Lessons = Pick<CourseInfo, 'courseType' | 'validitDay'> & { days?: number }
export const isCounted = ({ courseType }: Lessons) => isSame(courseType, 1)
/** Whether the course runs for a time: its lessons are not counted, and its last day follows from the first. */
export const runsForATime = ({ courseType }: Lessons) => isSame(courseType, 2)
/** For how many days the course can be used, if it begins with the first visit. */
export const daysFromVisit = (course: Lessons, buyNum: string) =>
  runsForATime(course) ? course.days : Number(buyNum) * (course.validitDay ?? 0)

export function formFor(course: CourseInfo): CourseForm {
  const form = {
    ...newForm(),
    courseId: course.courseId,
    buyNum: '',
    startTime: '',
    endTime: '',
    classCoachList: [],
  }
  openWayChosen(form, course, form.openWay)
  return form
}

export function openWayChosen(form: Pick<CourseForm, 'startTime' | 'endTime'>, course: CourseInfo, way: number) {
  form.startTime = way === AT_ONCE ? getDate() : ''
  if (way !== AT_ONCE) form.endTime = ''
  else if (runsForATime(course)) form.endTime = dateSetDay(form.startTime, course.days)
}

/** Sets the first day. If that is not possible, the day stays as it was, and the reason is returned. */
export function startChosen(form: CourseForm, course: CourseInfo, day: string) {
  if (runsForATime(course)) form.endTime = dateSetDay(day, course.days)
  else if (form.endTime && day > form.endTime) return '开始时间不得大于结束时间'
  form.startTime = day
  return ''
}
export function endChosen(form: CourseForm, day: string) {
  if (form.startTime && day < form.startTime) return '结束时间不得小于开始时间'
  form.endTime = day
  return ''
}

/** How many lessons have been paid for, by everything that has been paid so far. */
export function lessonsPaid(
  { buyNum, dealPrice, payPrice }: Pick<CourseForm, 'buyNum' | 'dealPrice' | 'payPrice'>,
  { maxSinglePrice }: CourseInfo,
  couponCents: number,
) {
  if (toCents(dealPrice) <= toCents(payPrice) + couponCents) return Number(buyNum)
  return maxSinglePrice ? Math.trunc(Number(payPrice) / maxSinglePrice) : 0
}

export function checksOf(form: CourseForm, course: CourseInfo, isSupplement: boolean): Check[] {
  const { buyNum, openWay, startTime, endTime, classCoachList } = form
  const { minBuyNum = 0 } = course
  const hasDays = openWay !== AT_THE_FIRST_VISIT
  return [
    [isCounted(course) && !buyNum, '请选择输入购买节数', '购买节数'],
    [Number(buyNum) < minBuyNum, `最少购买${minBuyNum}节`, '购买节数'],
    [hasDays && !startTime, '请选择生效开始时间', '开始时间'],
    [hasDays && !endTime, '请选择生效结束时间', '结束时间'],
    [!classCoachList?.length, '请选择上课教练', '上课教练'],
    [hasDays && !isSupplement && endTime < startTime, '结束时间不得小于开始时间', '结束时间'],
  ]
}

/** For how many days the course can be used. */
export function daysOf({ openWay, buyNum, startTime, endTime }: CourseForm, course: CourseInfo) {
  return openWay === AT_THE_FIRST_VISIT ? daysFromVisit(course, buyNum) : datedifference(startTime, endTime) + 1
}

/** What the contract's paper is drawn from. Of a course for a time it names the course's own days, as for the approver. */
export const recordOf = (form: CourseForm, course: CourseInfo) => ({
  goodsName: course.courseName,
  goodsType: COURSE,
  ...form,
  ...course,
  days: runsForATime(course) ? course.days : daysOf(form, course),
})

export function applicationOf(form: CourseForm, course: CourseInfo, settled: SettledPayment) {
  const text = {
    ...form,
    ...settled.text,
    category: COURSE,
    payMoney: form.payPrice,
    days: daysOf(form, course),
    courseInfo: course,
  } satisfies CourseText
  return {
    ...settled.application,
    memberBuyCourseQo: JSON.stringify({ ...settled.filed, ...text }),
    memberContract: { ...settled.contract, courseType: course.courseType, remark: form.remark },
  } satisfies CourseApplication
}
