import type { Enrolment, PlansQuery } from '@/api/trainingPlans'
import { planList } from '@/api/trainingPlans'
import { listen } from '@/platform/events'
import { usePage } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { usePagedList } from '@/shared/composables/usePagedList'
import { dayOf } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import type { CodeTable } from '@/shared/lib/labelOf'

declare module '@/platform/events' {
  interface Events {
    /** Somebody has tried to add a member's file. */
    PlanListRefresh: undefined
  }
}
declare module '@/platform/storage' {
  interface HandedOn {
    /** The course whose file was chosen last. For whoever relies on this name: nothing reads it now. */
    PLAN_MEMBER_DATA: Enrolment & { salesNames: string; coursePeriod: string }
  }
}

export const enrolmentStatus: CodeTable = {
  0: { text: '待开课', tone: 'blue' },
  1: { text: '使用中', tone: 'green' },
  2: { text: '临时停卡', tone: 'orange' },
  3: { text: '已过期', tone: 'grey' },
  4: { text: '已退课', tone: 'red' },
  5: { text: '已转课', tone: 'grey' },
  6: { text: '已升课', tone: 'grey' },
  7: { text: '已耗尽', tone: 'grey' },
}

export const salesNames = ({ shareList }: Enrolment) =>
  (shareList ?? [])
    .map(({ name }) => name)
    .filter(Boolean)
    .join('、')

export const coursePeriod = ({ startDay, endDay }: Enrolment) =>
  startDay && endDay ? `${dayOf(startDay)} 至 ${dayOf(endDay)}` : '待开课'

/** Lessons, or the length of a course that is counted in time: as many logs can be written. */
export const totalOf = ({ courseType, totalNum, totalTimeLimit }: Enrolment) =>
  Number(isSame(courseType, 1) ? totalNum : totalTimeLimit) || 0

/** Neither its coach nor one of those who sold it. */
function isOthers({ shareList, fcoachId, fsaleId }: Enrolment) {
  const userId = stored('userId')
  return ![...(shareList ?? []).map(({ id }) => id), fcoachId, fsaleId].some((id) => isSame(id, userId))
}

/** What the page of a member's file is opened with. */
export const fileQuery = (enrolment: Enrolment) => ({
  mCourseId: enrolment.mCourseId,
  ...(enrolment.planId && { planId: enrolment.planId }),
  ...(isOthers(enrolment) && { cantEdit: true }),
})

/** `narrowed` is read each time that the list is asked for. */
export function useEnrolments(narrowed: () => PlansQuery) {
  const enrolments = usePagedList((page, limit) => planList({ page, limit, ...narrowed() }), {
    total: ({ info }) => info?.totalCount,
  })
  listen('PlanListRefresh', () => void enrolments.reloadQuietly())
  usePage().on('pull', enrolments.reload)
  return enrolments
}
