import { computed } from 'vue'
import { done } from '@/api/request'
import { trainingLogList } from '@/api/trainingLogs'
import { planList } from '@/api/trainingPlans'
import type { Id } from '@/api/types'
import { useAnswer } from '@/shared/composables/useAnswer'
import { rowsOf } from '@/shared/lib/rowsOf'
import type { LogOpening } from '@/shared/training/logQuery'
import { totalOf } from '../files/enrolments'

const numbersIn = (text = '') => text.split(',').map(Number).filter(Boolean)

/** The lessons for which a log can be written: those without a log, or those that the booking can belong to. */
export function useLessonNumbers(opened: LogOpening) {
  const { mCourseId, countLog, numList, num } = opened
  const usable = opened.bandAppointmentId ? numbersIn(String(opened.useNumList)) : undefined

  async function count() {
    const [plans, logs] = await Promise.all([
      done(planList({ mCourseId })),
      done(trainingLogList({ memberCourseId: mCourseId, page: 1, limit: -1 })),
    ])
    const [enrolment] = rowsOf(plans)
    const total = enrolment ? totalOf(enrolment) : 0
    return { total, used: rowsOf(logs).map((log) => Number(log.num)) }
  }
  // a booking knows no number for a course that runs for a time
  const counted = !countLog && mCourseId ? useAnswer(count) : undefined

  const options = computed(() => {
    const { total, used } = counted?.info ?? { total: countLog ?? 0, used: numbersIn(numList) }
    return Array.from({ length: total }, (_, place) => place + 1)
      .filter((one) => (usable ? usable.includes(one) : one === Number(num) || !used.includes(one)))
      .map((value) => ({ value, text: `第${value}节` }))
  })

  /** The lesson's number if it can be chosen, or if this cannot be found out. */
  async function offered(num?: Id) {
    await counted?.answered()
    const isKnown = counted?.status !== 'failed'
    return (
      options.value.find(({ value }) => value === Number(num))?.value ??
      (isKnown ? undefined : Number(num) || undefined)
    )
  }
  return { options, asked: counted, offered }
}
