import { shallowRef, watch } from 'vue'
import {
  type AttendedLesson,
  type AttendedQuery,
  type AttendedTotals,
  queryAttendClassDetailList,
} from '@/api/classData'
import { type ApiResponse, done, infoOf } from '@/api/request'
import type { Id, List } from '@/api/types'
import { useFigures } from '@/shared/composables/useFigures'
import { usePagedList } from '@/shared/composables/usePagedList'
import { endOfDay } from '@/shared/lib/dates'
import type { Period, ReportPreset } from '@/shared/lib/periods'
import { currentStoreId } from '@/shared/session/current'
import { codeSent } from './lessonKinds'

export interface LessonFilter {
  period: Period
  preset?: ReportPreset
  kind: number | ''
  sign: number | ''
}
type Totals = Partial<AttendedTotals>
type Lessons = ApiResponse<List<AttendedLesson>>
interface Answer {
  totals: Totals
  /** The first page of lessons. */
  lessons: Lessons
  filter: LessonFilter
}
/** What the requests for totals and for lessons have in common. */
type Asked = Omit<AttendedQuery, 'page' | 'limit' | 'sysUserIds'>

const askedFor = ({ period, kind }: Pick<LessonFilter, 'period' | 'kind'>): Asked => ({
  storeId: currentStoreId(),
  startTime: period.start,
  endTime: endOfDay(period.end),
  goodType: codeSent(kind),
})

export type CoachLessons = ReturnType<typeof useLessons>

/** One coach's lessons and what they add up to. Both belong to one choice: they come together or not at all. */
export function useLessons(
  first: LessonFilter,
  coachId: Id,
  loadTotals: (asked: Asked) => Promise<ApiResponse<List<Totals>>>,
  /** For totals that do not depend on the sign state: choosing another state does not ask for them again. */
  { keepsTotals = false } = {},
) {
  const lessonsOf = (filter: LessonFilter, page: number) =>
    queryAttendClassDetailList({
      ...askedFor(filter),
      sysUserIds: [coachId],
      page,
      limit: 10,
      signStatus: codeSent(filter.sign),
    })

  let last: Answer | undefined
  /** For a coach who has taught nothing the club may answer no row: his name stays, without figures. */
  const noneTaught = (): Totals => {
    const { fullName, nickName, deptName } = last?.totals ?? {}
    return { fullName, nickName, deptName }
  }
  const figures = useFigures(first, async (filter) => {
    const hasOnlyNewSign = last?.filter.kind === filter.kind && last.filter.sign !== filter.sign
    const [totals, lessons] = await Promise.all([
      keepsTotals && hasOnlyNewSign
        ? last!.totals
        : infoOf(loadTotals(askedFor(filter))).then((found) => found?.list?.[0] ?? noneTaught()),
      done(lessonsOf(filter, 1)),
    ])
    last = { totals, lessons, filter }
    return last
  })

  const listFrom = (first: Promise<Lessons>, filter: LessonFilter) =>
    usePagedList((page) => (page === 1 ? first : lessonsOf(filter, page)))
  /** Before the first answer the list is shown as loading. */
  const list = shallowRef(listFrom(new Promise(() => {}), first))
  watch(
    () => figures.info,
    (info) => info && (list.value = listFrom(Promise.resolve(info.lessons), info.filter)),
  )
  return {
    figures,
    get list() {
      return list.value
    },
  }
}
