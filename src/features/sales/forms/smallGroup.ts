import type { GroupForm, GroupingApplication, GroupText } from '@/api/applications'
import type { Check } from '@/shared/composables/firstProblem'
import { SMALL_GROUP } from '@/shared/goods/kinds'
import { datedifference, getDate } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import type { SettledPayment } from '@/shared/sales/formParts/application'
import { newForm } from '@/shared/sales/formParts/saleForm'
import { AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import { daysFromVisit } from './course'
import type { GroupInfo } from '../catalogue/goods'

/** The day of the group's last class. */
export const lastDay = ({ openClassDayEnd }: GroupInfo) => getDate(openClassDayEnd ?? '')

export const formFor = (group: GroupInfo): GroupForm => ({
  ...newForm(),
  courseId: group.courseId,
  number: '',
  groupingMemberTrumpetId: '',
  groupingMemberTrumpetName: '',
  buyNum: '',
  totalNumber: group.totalNumber,
  startDay: getDate(),
  endDay: lastDay(group),
  classCoachList: [],
})

export function startChosen(form: GroupForm, group: GroupInfo, day: string) {
  form.startDay = day
  form.endDay = lastDay(group)
}
/** Whether the group's classes are over, so that no day is left to choose. */
export const isOver = ({ startDay, endDay }: GroupForm) => Boolean(endDay) && endDay < startDay

/** What is wrong with the form. The number agreed on is `totalNumber`, not `buyNum`. */
export const checksOf = ({ totalNumber, startDay, endDay }: GroupForm, isSupplement: boolean): Check[] => [
  [isMissing(totalNumber), '请选择输入购买节数', '总节数'],
  [!startDay, '请选择开始时间', '开始时间'],
  [!endDay, '请选择结束时间', '结束时间'],
  [!isSupplement && endDay < startDay, '结束时间不得小于开始时间', '结束时间'],
]

/** For how many days the place can be used. */
export function daysOf({ openWay, buyNum, startDay, endDay }: GroupForm, group: GroupInfo) {
  return openWay === AT_THE_FIRST_VISIT ? daysFromVisit(group, buyNum) : datedifference(startDay, endDay) + 1
}

/** What the contract's paper is drawn from. */
export const recordOf = (form: GroupForm, group: GroupInfo) => ({
  goodsName: group.title,
  goodsType: SMALL_GROUP,
  ...group,
  ...form,
  buyNum: form.totalNumber,
  days: daysOf(form, group),
})

export function applicationOf(form: GroupForm, group: GroupInfo, settled: SettledPayment) {
  const text = {
    ...form,
    ...settled.text,
    id: group.id,
    payMoney: form.payPrice,
    days: daysOf(form, group),
    courseInfo: group,
  } satisfies GroupText
  return {
    ...settled.application,
    memberBuyGroupingQo: JSON.stringify({ ...settled.filed, ...text }),
    memberContract: settled.contract,
  } satisfies GroupingApplication
}
