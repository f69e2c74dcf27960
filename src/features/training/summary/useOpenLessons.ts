/*
 * Turns lesson numbers into options for a picker. With editSummary set to 'true' they come from
 * the query and nothing is asked; otherwise the back end's unwritten logs supply them in ascending
 * order, and the query's numbers stand in until that answer is there.
 */
import { computed } from 'vue'
import { done } from '@/api/request'
import { trainingLogList } from '@/api/trainingLogs'
import { useAnswer } from '@/shared/composables/useAnswer'
import { rowsOf } from '@/shared/lib/rowsOf'
import { isWritten } from '@/shared/training/trainingLog'
import type { TrainingRoutes } from '../pages'

/** The lessons of a course whose summary has still to be written, from the page's query or from the back end. */
export function useOpenLessons(query: Partial<TrainingRoutes['/pages/home/trainingPlan/logEditSummary']>) {
  const { editSummary, mCourseId, num = '', usedIsEndNum = '' } = query

  async function ask() {
    const logs = await done(trainingLogList({ memberCourseId: mCourseId ?? '', page: 1, limit: -1 }))
    const open = rowsOf(logs).filter(({ isEnd }) => !isWritten(isEnd))
    return open.map((log) => Number(log.num)).sort((a, b) => a - b)
  }
  const asked = editSummary === 'true' ? undefined : useAnswer(ask)

  // A num of '5' with usedIsEndNum '3,4' gives 3, 4 and 5. An empty num gives 0, which the filter
  // below drops.
  const told = (num && usedIsEndNum ? `${usedIsEndNum},${num}` : num).split(',').map(Number)
  const options = computed(() =>
    [...new Set(asked?.info ?? told)].filter(Boolean).map((value) => ({ value, text: `第${value}节` })),
  )
  return { options, asked }
}
