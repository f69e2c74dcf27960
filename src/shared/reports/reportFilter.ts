import type { ReportFilter } from '@/api/salesReports'
import type { Id } from '@/api/types'
import { stored } from '@/platform/storage'
import { endOfDay } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import type { Period } from '@/shared/lib/periods'
import { seesOwnDataOnly } from '@/shared/session/rights'

/** The kinds of goods in reports. Their codes differ from those of an order. */
export const goodTypes: readonly { value: Id; text: string }[] = [
  { value: '', text: '全部' },
  { value: 1, text: '会籍' },
  { value: 200, text: '私教' },
  { value: 300, text: '泳池' },
  { value: 6, text: '球场' },
  { value: 24, text: '私教小团体' },
  { value: 5, text: '水吧' },
  { value: 400, text: '其他' },
]

/** What is sent for people who only see their own data: then only that is asked for. */
export const ownPart = () => (seesOwnDataOnly() ? { isIndividual: 1 as const, sysUserIds: stored('userId') } : {})

/** Whether this person's sales can be shown. People who only see their own would find these under another name. */
export const seesSalesOf = (sysUserId?: Id) => !seesOwnDataOnly() || isSame(sysUserId, stored('userId'))

/** What all requests for sales have in common. */
export function reportFilter({ start, end }: Period, goodsType?: Id, sysUserId?: Id): ReportFilter {
  const period = { startTime: start, endTime: endOfDay(end) }
  return {
    isIndividual: 0,
    ...period,
    thisWeekStartTime: period.startTime,
    thisWeekEndTime: period.endTime,
    goodTypes: goodsType || undefined,
    sysUserIds: sysUserId,
    ...ownPart(),
  }
}
