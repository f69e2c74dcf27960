import type { CardApplication, CardForm, CardText } from '@/api/applications'
import type { Check } from '@/shared/composables/firstProblem'
import { CARD } from '@/shared/goods/kinds'
import { dateSetDay, getDate } from '@/shared/lib/dates'
import type { SettledPayment } from '@/shared/sales/formParts/application'
import { giftsOf } from '@/shared/sales/formParts/giftDays'
import { newForm } from '@/shared/sales/formParts/saleForm'
import { AT_ONCE, AT_THE_FIRST_VISIT } from '@/shared/sales/openWays'
import { type CardInfo, runsForATime } from '../catalogue/goods'

/** Extra days only come with cards that run for a time, and not with trials. */
export const takesGifts = (card: CardInfo) => runsForATime(card) && !card.experienceCard

export function formFor(card: CardInfo): CardForm {
  const form = {
    ...newForm(),
    memberIdCard: undefined,
    cardId: card.cardId,
    nums: '',
    startTime: '',
    endTime: '',
    giftDayRuleList: [],
    giveDay: '',
    giveNum: '',
  }
  openWayChosen(form, card, form.openWay)
  return form
}

type Days = Pick<CardForm, 'openWay' | 'startTime' | 'endTime'>
/** Sets the days for a way of beginning. Chosen again, it leaves a card of visits its last day. */
export function openWayChosen(form: Days, card: CardInfo, way: number) {
  form.startTime = way === AT_ONCE ? getDate() : ''
  if (way === AT_ONCE && runsForATime(card)) form.endTime = dateSetDay(form.startTime, card.days)
  else if (way !== form.openWay) form.endTime = ''
}
export function startChosen(form: CardForm, card: CardInfo, day: string) {
  form.startTime = day
  if (runsForATime(card)) form.endTime = dateSetDay(day, card.days)
}

export function checksOf(form: CardForm, card: CardInfo, isSupplement: boolean): Check[] {
  const { nums, openWay, startTime, endTime } = form
  const hasDays = openWay !== AT_THE_FIRST_VISIT
  return [
    [!runsForATime(card) && !nums, '请输入购买次数', '购买次数'],
    [hasDays && !startTime, '请选择开始时间', '开始时间'],
    [hasDays && !endTime, '请选择结束时间', '结束时间'],
    [hasDays && !isSupplement && endTime < startTime, '结束时间不得小于开始时间', '结束时间'],
  ]
}

/** The card as the paper shows it: with the number of visits that were bought. */
const bought = (card: CardInfo, { nums }: CardForm) => (runsForATime(card) ? card : { ...card, times: nums || 0 })

/** What the contract's paper is drawn from. */
export const recordOf = (form: CardForm, card: CardInfo) => ({
  ...bought(card, form),
  goodsName: card.name,
  goodsType: CARD,
  ...form,
  ...giftsOf(form),
  ...(form.openWay === AT_THE_FIRST_VISIT && { startTime: '', endTime: '' }),
})

export function applicationOf(form: CardForm, card: CardInfo, settled: SettledPayment) {
  const text = {
    ...form,
    ...giftsOf(form),
    ...settled.text,
    category: CARD,
    payedMoney: form.payPrice,
    cardInfo: bought(card, form),
  } satisfies CardText
  return {
    ...settled.application,
    giftDayRuleList: text.giftDayRuleList,
    memberBuyCardQo: JSON.stringify({ ...settled.filed, ...text }),
    memberContract: { ...settled.contract, ctype: card.ctype, remark: form.remark },
  } satisfies CardApplication
}
