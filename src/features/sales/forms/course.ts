import { buyCourse } from '@/api/applications'
import { COURSE } from '@/shared/goods/kinds'
import { dateSetDay, datedifference, getDate } from '@/shared/lib/dates'
import { toCents } from '@/shared/lib/money'
import cover from '@/shared/look/art/cover-course.svg?url'
import type { ContractKind } from '@/shared/sales/contractKind'
import { AT_ONCE, AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import type { OrderForm } from '@/shared/sales/orderForm'
import { type CourseInfo, shownCourse } from './goods'

/** Its lessons are not counted, and its end follows from its beginning. */
const runsForATime = (course?: CourseInfo) => course?.courseType == 2

/** How many days it can be used. */
function daysOf({ openWay, buyNum, startTime = '', endTime = '' }: OrderForm, course: CourseInfo) {
  if (openWay !== AT_THE_FIRST_VISIT) return datedifference(startTime, endTime) + 1
  return runsForATime(course) ? course.days : Number(buyNum) * (course.validitDay ?? 0)
}

export const courseContract: ContractKind<CourseInfo> = {
  title: '填写开单合同',
  goodsType: COURSE,
  event: 'OpenCourseInfo',
  goodsField: 'courseInfo',
  formField: 'memberBuyCourseQo',
  cover,
  shown: shownCourse,
  nameOf: ({ courseName }) => courseName,
  idOf: ({ courseId }) => courseId,

  fields: () => ({ courseId: null, buyNum: '', startTime: '', endTime: '', classCoachList: [] }),
  begin: (form, course) => (form.courseId = course.courseId),

  rows: (course) => ({
    counts: course?.courseType == 1 ? [{ field: 'buyNum', label: '购买节数', isRequired: true }] : [],
    openWay: true,
    coaches: course?.coachList ?? [],
  }),
  days: ({ openWay }, course, { isSupplement }) => ({
    fields: ['startTime', 'endTime'],
    areLocked: [openWay === AT_ONCE, runsForATime(course) || isSupplement],
  }),
  openWayChosen(form, course, way) {
    form.startTime = way === AT_ONCE ? getDate() : ''
    if (way !== AT_ONCE) form.endTime = ''
    else if (runsForATime(course)) form.endTime = dateSetDay(form.startTime, course.days)
  },
  startChosen(form, course, day) {
    if (runsForATime(course)) form.endTime = dateSetDay(day, course.days)
    else if (form.endTime && day > form.endTime) return '开始时间不得大于结束时间'
    form.startTime = day
  },
  endChosen(form, _, day) {
    if (form.startTime && day < form.startTime) return '结束时间不得小于开始时间'
    form.endTime = day
  },
  lessonsPaid({ buyNum, dealPrice, payPrice }, { maxSinglePrice }, couponCents) {
    if (toCents(dealPrice) <= toCents(payPrice) + couponCents) return Number(buyNum)
    return maxSinglePrice ? Math.trunc(Number(payPrice) / maxSinglePrice) : 0
  },

  checks: ({ buyNum, openWay, startTime, endTime, classCoachList }, { courseType, minBuyNum = 0 }) => [
    [courseType == 1 && !buyNum, '请选择输入购买节数', '购买节数'],
    [Number(buyNum) < minBuyNum, `最少购买${minBuyNum}节`, '购买节数'],
    [openWay !== AT_THE_FIRST_VISIT && !startTime, '请选择生效开始时间', '开始时间'],
    [openWay !== AT_THE_FIRST_VISIT && !endTime, '请选择生效结束时间', '结束时间'],
    [!classCoachList?.length, '请选择上课教练', '上课教练'],
  ],
  paper: (form, course) => ({
    goodsName: course.courseName,
    goodsType: COURSE,
    ...form,
    ...course,
    days: daysOf(form, course),
  }),
  snapshot: (form, course) => ({
    courseInfo: course,
    days: daysOf(form, course),
    category: COURSE,
    payMoney: form.payPrice,
  }),
  contract: ({ remark }, { courseType }) => ({ courseType, remark }),
  waiting: '购买中...',
  file: buyCourse,
}
