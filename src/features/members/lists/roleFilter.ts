import type { FilteredDate, RoleListParams } from '@/api/memberLists'
import type { Id } from '@/api/types'
import { endOfDay } from '@/shared/lib/dates'
import { calendarPeriods, type Period, periodOfDays } from '@/shared/lib/periods'

interface Preset {
  text: string
  period: () => Period
}

const days = (text: string, from: number, to: number): Preset => ({ text, period: () => periodOfDays(from, to) })
/** A preset for everything up to `to`, a negative number of days from today. */
const before = (text: string, to: number): Preset => ({
  text,
  period: () => ({ ...periodOfDays(to, to), start: '2018-01-01' }),
})

const calendarPresets = Object.entries(calendarPeriods).map(([text, period]): Preset => ({ text, period }))
const daysSince = [days('3-7天', -7, -3), days('8-10天', -10, -8), days('11-15天', -15, -11), before('16天以上', -16)]
const daysSinceEnd = [
  days('1-7天', -7, -1),
  days('8-15天', -15, -8),
  days('16-30天', -30, -16),
  before('30天以上', -31),
]
const daysToEnd = [days('1-7天', 1, 7), days('8-15天', 8, 15)]

const dateBlocks: Record<FilteredDate, { title: string; presets: Preset[] }> = {
  experience: { title: '领取时间', presets: calendarPresets },
  expClass: { title: '上课时间', presets: calendarPresets },
  register: { title: '注册时间', presets: calendarPresets },
  join: { title: '入会时间', presets: calendarPresets },
  inStore: { title: '入场间隔', presets: daysSince },
  class: { title: '上课间隔', presets: daysSince },
  expire: { title: '过期间隔', presets: daysSinceEnd },
  last: { title: '剩余时间', presets: daysToEnd },
  ex: { title: '耗尽间隔', presets: daysSince },
}

/** What is chosen in the filter. Each date's `…TimeIndex` is the place of its preset. */
export interface RoleFilter extends Omit<RoleListParams, 'source' | 'tab' | 'belongStartTime' | 'belongEndTime'> {
  /** The day on which the member was given to his salesperson or coach. */
  belongTime?: string
  source?: number
  tab?: Id
}

/** The presets for one date. With `hasAnyTime` there is another behind them, which sets no limit. */
export function presetsOf(block: FilteredDate, hasAnyTime = false) {
  const { title, presets } = dateBlocks[block]
  const texts = [...presets.map(({ text }) => text), ...(hasAnyTime ? ['不限'] : [])]
  return { block, title, options: texts.map((text, value) => ({ value, text })) }
}

export function choosePreset(block: FilteredDate, index: number): RoleFilter {
  const period = dateBlocks[block].presets[index]?.period()
  return {
    [`${block}StartTime`]: period && `${period.start} 00:00:00`,
    [`${block}EndTime`]: period && endOfDay(period.end),
    [`${block}TimeIndex`]: index,
  }
}

/** The filter as the back end expects it, without what is not set. */
export function paramsOf({ source, tab, belongTime, ...chosen }: RoleFilter): RoleListParams {
  const params = {
    ...chosen,
    source: source?.toString(),
    tab: tab?.toString(),
    belongStartTime: belongTime && `${belongTime} 00:00:00`,
    belongEndTime: belongTime && endOfDay(belongTime),
  }
  // 0 means "a woman" in `sex`; in all other fields it means that nothing is set
  return Object.fromEntries(
    Object.entries(params).filter(([field, value]) => value || (field === 'sex' && value === 0)),
  )
}
