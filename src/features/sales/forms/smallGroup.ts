import { staffAddGroupingContract } from '@/api/applications'
import { SMALL_GROUP } from '@/shared/goods/kinds'
import { datedifference, getDate } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import cover from '@/shared/look/art/cover-group.svg?url'
import type { ContractKind } from '@/shared/sales/contractKind'
import { AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import type { OrderForm } from '@/shared/sales/orderForm'
import { type GroupInfo, shownGroup } from './goods'

function daysOf({ openWay, buyNum, startDay = '', endDay = '' }: OrderForm, group: GroupInfo) {
  if (openWay !== AT_THE_FIRST_VISIT) return datedifference(startDay, endDay) + 1
  return group.courseType == 2 ? group.days : Number(buyNum) * (group.validitDay ?? 0)
}

const lastDay = ({ openClassDayEnd }: GroupInfo) => getDate(openClassDayEnd ?? '')

export const groupContract: ContractKind<GroupInfo> = {
  title: '填写开单信息',
  goodsType: SMALL_GROUP,
  event: 'OpenTeamInfo',
  goodsField: 'courseInfo',
  formField: 'memberBuyGroupingQo',
  cover,
  shown: shownGroup,
  nameOf: ({ title }) => title,
  idOf: ({ id }) => id,

  fields: () => ({
    courseId: null,
    number: '',
    groupingMemberTrumpetId: '',
    groupingMemberTrumpetName: '',
    buyNum: '',
    totalNumber: '',
    startDay: '',
    endDay: '',
    classCoachList: [],
  }),
  begin: (form, group) =>
    Object.assign(form, {
      courseId: group.courseId,
      totalNumber: group.totalNumber,
      startDay: getDate(),
      endDay: lastDay(group),
    }),

  rows: (group) => ({
    counts: [
      ...(group?.courseType == 1 ? [{ field: 'buyNum', label: '购买节数', isRequired: true } as const] : []),
      { field: 'totalNumber', label: '购买节数', unit: '节' },
    ],
    family: true,
  }),
  days({ startDay = '', endDay = '' }, _, { isSupplement }) {
    // of a group whose classes are over no day is left to choose
    const isLocked = isSupplement || (endDay !== '' && endDay < startDay)
    return {
      fields: ['startDay', 'endDay'],
      areLocked: [isLocked, isLocked],
      min: startDay || undefined,
      max: endDay || undefined,
    }
  },
  startChosen: (form, group, day) => void Object.assign(form, { startDay: day, endDay: lastDay(group) }),
  endChosen(form, _, day) {
    form.endDay = day
  },

  // of the two counts the whole one is agreed
  checks: ({ totalNumber, startDay, endDay }) => [
    [isMissing(totalNumber), '请选择输入购买节数', '购买节数'],
    [!startDay, '请选择开始时间', '开始时间'],
    [!endDay, '请选择结束时间', '结束时间'],
  ],
  paper: (form, group) => ({
    goodsName: group.title,
    goodsType: SMALL_GROUP,
    ...group,
    ...form,
    buyNum: form.totalNumber,
    days: daysOf(form, group),
  }),
  snapshot: (form, group) => ({
    id: group.id,
    courseInfo: group,
    days: daysOf(form, group),
    payMoney: form.payPrice,
  }),
  contract: () => ({}),
  file: staffAddGroupingContract,
}
