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
    /** Somebody has tried to add a training file. */
    PlanListRefresh: undefined
  }
}
declare module '@/platform/storage' {
  interface HandedOn {
    /** The course whose file was chosen last. Nothing in the app reads this; the name is known outside. */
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

/** How many logs can be written: the number of lessons, or the length of a course that runs for a time. */
export const totalOf = ({ courseType, totalNum, totalTimeLimit }: Enrolment) =>
  Number(isSame(courseType, 1) ? totalNum : totalTimeLimit) || 0

/** Whether the signed-in person is neither the course's coach nor one of those who sold it. */
function isOthers({ shareList, fcoachId, fsaleId }: Enrolment) {
  const userId = stored('userId')
  return ![...(shareList ?? []).map(({ id }) => id), fcoachId, fsaleId].some((id) => isSame(id, userId))
}

/** The query of the page with a member's file. */
export const fileQuery = (enrolment: Enrolment) => ({
  mCourseId: enrolment.mCourseId,
  ...(enrolment.planId && { planId: enrolment.planId }),
  ...(isOthers(enrolment) && { cantEdit: true }),
})

/** Members' courses with their training files. `narrowed` returns the filters, and is called for each request. */
export function useEnrolments(narrowed: () => PlansQuery) {
  const enrolments = usePagedList((page, limit) => planList({ page, limit, ...narrowed() }), {
    total: ({ info }) => info?.totalCount,
  })
  listen('PlanListRefresh', () => void enrolments.reloadQuietly())
  usePage().on('pull', enrolments.reload)
  return enrolments
}
