import { reactive, ref, shallowRef } from 'vue'
import { pageInFront } from '@/platform/pages'
import { datedifference, getDate, getMonthStartEnd, twoDigits } from '@/shared/lib/dates'
import { calendarPeriods, daysOfMonths, monthsOf, type Period } from '@/shared/lib/periods'

/** 1 single days, 2 whole months, 3 a year. */
export type DateType = 1 | 2 | 3
export const periodPages = ['月', '年', '自定义'] as const
const pageOf: Record<DateType, PeriodPage> = { 1: '自定义', 2: '月', 3: '年' }
export type PeriodPage = (typeof periodPages)[number]

/** The pages on which a first and a last month or day are chosen. */
type RangePage = Exclude<PeriodPage, '年'>
const isRange = (page: PeriodPage): page is RangePage => page !== '年'

const MOST_DAYS = 30

/** The 31st of a short month is its last day. */
const withinMonth = (day: string) => [day, getMonthStartEnd(`${day.slice(0, 7)}-01`).endDay].sort()[0]

/** The period that counts, and the state of its popup, which is kept so that a range can be changed bit by bit. */
export function usePeriodChoice() {
  const period = shallowRef<Period & { dateType: DateType }>({ ...calendarPeriods.本月(), dateType: 2 })
  const page = ref<PeriodPage>('月')
  /** The day on which the wheels stand, the same for every page of the popup. */
  const picked = ref(getDate())
  const boxes = reactive<Record<RangePage, Period>>({ 月: { start: '', end: '' }, 自定义: { start: '', end: '' } })
  const active = reactive<Partial<Record<RangePage, keyof Period>>>({})
  /** Set when a range is confirmed: the next turn of a wheel then leaves the boxes alone. */
  const isStill = { 月: false, 自定义: false }

  const pickedFor = (page: RangePage) => (page === '月' ? picked.value.slice(0, 7) : picked.value)

  /** Back to this month. */
  function reset() {
    period.value = { ...calendarPeriods.本月(), dateType: 2 }
    picked.value = getDate()
  }

  /** Turns the wheels to a year or a month. */
  const standOn = (text: string) => (picked.value = withinMonth(text + getDate().slice(text.length)))

  function open() {
    const { dateType, ...days } = period.value
    page.value = pageOf[dateType]
    if (dateType === 1) boxes.自定义 = days
    if (dateType === 2) {
      boxes.月.start = monthsOf(days).start
      active.月 = 'start'
      standOn(boxes.月.start)
    }
    if (dateType === 3) standOn(days.start.slice(0, 4))
  }

  function turnTo(next: PeriodPage) {
    page.value = next
    if (isRange(next)) active[next] = 'start'
  }

  function tapBox(page: RangePage, which: keyof Period) {
    // the wheels still stand on the other box's month
    if (page === '月' && active.月 !== which && boxes.月[which]) standOn(boxes.月[which])
    active[page] = which
    boxes[page][which] = pickedFor(page)
  }

  /** One wheel has moved: 0 the years, 1 the months, 2 the days. */
  function turnWheel(column: number, value: string | number) {
    const parts = picked.value.split('-').map(Number)
    parts[column] = Number(value)
    picked.value = withinMonth(parts.map(twoDigits).join('-'))
    const { value: shown } = page
    if (!isRange(shown)) return
    const which = active[shown]
    if (isStill[shown]) isStill[shown] = false
    else if (which) boxes[shown][which] = pickedFor(shown)
  }

  function chosenRange(page: RangePage): Period | undefined {
    const { start, end } = boxes[page]
    if (start && end) isStill[page] = true
    if (!end) return void pageInFront().toast(page === '月' ? '请选择结束月份' : '请选择结束时间')
    if (!start) return void pageInFront().toast('请选择开始时间')
    if (page === '自定义' && datedifference(start, end) > MOST_DAYS)
      return void pageInFront().toast('选择的时间范围超过30天,请缩小范围后重试')
    const [first, last] = [start, end].sort()
    return (boxes[page] = { start: first, end: last })
  }

  /** Makes the period on the shown page count. False, with a toast, where something is still missing. */
  function confirm() {
    if (page.value === '年') {
      const year = picked.value.slice(0, 4)
      period.value = { start: `${year}-01-01`, end: `${year}-12-31`, dateType: 3 }
      return true
    }
    const range = chosenRange(page.value)
    if (!range) return false
    period.value = page.value === '月' ? { ...daysOfMonths(range), dateType: 2 } : { ...range, dateType: 1 }
    return true
  }

  return { period, page, picked, boxes, active, reset, open, turnTo, tapBox, turnWheel, confirm }
}
export type PeriodChoice = ReturnType<typeof usePeriodChoice>

/** The period as short as its type allows: "2025-02 ~ 2025-02", "2024". */
export function periodText({ dateType, ...days }: PeriodChoice['period']['value']) {
  if (dateType === 3) return days.start.slice(0, 4)
  const { start, end } = dateType === 2 ? monthsOf(days) : days
  return `${start} ~ ${end}`
}
