/*
 * Describes the sale of a card as a `ContractKind`: its blank fields, rows, days, checks and what
 * is filed. Nearly every choice turns on `runsForATime(card)`: such a card gets its end from its
 * start, while another needs a number of visits in `nums`. The handlers write into the form they
 * are given, whereas `paper`, `snapshot` and `contract` build new objects.
 */
import { buyCard } from '@/api/applications'
import { CARD } from '@/shared/goods/kinds'
import { dateSetDay, getDate } from '@/shared/lib/dates'
import cover from '@/shared/look/art/cover-card.svg?url'
import type { ContractKind } from '@/shared/sales/contractKind'
import { AT_ONCE, AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import type { OrderForm } from '@/shared/sales/orderForm'
import { type CardInfo, runsForATime, shownCard } from './goods'

/** The paper tells of the visits that were bought. */
const bought = (card: CardInfo, { nums }: OrderForm) => (runsForATime(card) ? card : { ...card, times: nums || 0 })

export const cardContract: ContractKind<CardInfo> = {
  title: '填写开单合同',
  goodsType: CARD,
  event: 'OpenCardInfo',
  goodsField: 'cardInfo',
  formField: 'memberBuyCardQo',
  cover,
  shown: shownCard,
  nameOf: ({ name }) => name,
  idOf: ({ cardId }) => cardId,

  fields: () => ({
    cardId: null,
    nums: '',
    startTime: '',
    endTime: '',
    giftDayRuleList: [],
    giveDay: '',
    giveNum: '',
  }),
  begin: (form, card) => (form.cardId = card.cardId),

  rows: (card) => ({
    counts: card && !runsForATime(card) ? [{ field: 'nums', label: '购买次数', unit: '次', isRequired: true }] : [],
    openWay: true,
    gifts: runsForATime(card) && !card?.experienceCard,
  }),
  // `areLocked` matches `fields` by position: the start is locked when the card opens at once, the
  // end when it follows from the start.
  days: ({ openWay }, card) => ({
    fields: ['startTime', 'endTime'],
    areLocked: [openWay === AT_ONCE, runsForATime(card) && openWay !== AT_THE_FIRST_VISIT],
  }),
  openWayChosen(form, card, way) {
    // The start is set first, because the end is counted from it.
    form.startTime = way === AT_ONCE ? getDate() : ''
    form.endTime = way === AT_ONCE && runsForATime(card) ? dateSetDay(form.startTime, card.days) : ''
  },
  startChosen(form, card, day) {
    form.startTime = day
    if (runsForATime(card)) form.endTime = dateSetDay(day, card.days)
  },
  endChosen(form, _, day) {
    form.endTime = day
  },

  checks: ({ nums, openWay, startTime, endTime }, card) => [
    [!runsForATime(card) && !nums, '请输入购买次数', '购买次数'],
    [openWay !== AT_THE_FIRST_VISIT && !startTime, '请选择开始时间', '开始时间'],
    [openWay !== AT_THE_FIRST_VISIT && !endTime, '请选择结束时间', '结束时间'],
  ],
  // The form is spread over the card and wins where names coincide; the last spread then blanks
  // days left from another way of opening.
  paper: (form, card) => ({
    ...bought(card, form),
    goodsName: card.name,
    goodsType: CARD,
    ...form,
    ...(form.openWay === AT_THE_FIRST_VISIT && { startTime: '', endTime: '' }),
  }),
  snapshot: (form, card) => ({ cardInfo: bought(card, form), category: CARD, payedMoney: form.payPrice }),
  contract: ({ remark }, { ctype }) => ({ ctype, remark }),
  file: buyCard,
}
