/*
 * Loads the ranking of people in steps of three and decides whether its foot unfolds or folds the
 * list.
 */
import { sysUserPerformanceNew } from '@/api/analysis'
import { done } from '@/api/request'
import { rowsOf } from '@/shared/lib/rowsOf'
import type { AnalysisTab } from '../frame/useAnalysisTab'
import { useSplitRows } from '../frame/useSplit'

const PAGE = 3
type Row = Awaited<ReturnType<typeof sysUserPerformanceNew>>['page']['list'][number]

/** People with their sales, three more at a time, and after the last of them the first three again. */
export const useStaffPages = ({ filter }: AnalysisTab) =>
  useSplitRows<Row>(async (before, isTapped) => {
    const goesOn = isTapped && before?.foot === '展开'
    const page = goesOn ? (before.page ?? 1) + 1 : (!isTapped && before?.page) || 1
    // With two pages shown, unfolding asks for page 3 with a limit of 3 and appends it, a refresh
    // asks for page 1 with a limit of 6 to renew all rows at once, and folding returns to page 1
    // with 3.
    const asked = goesOn ? { page, limit: PAGE } : { page: 1, limit: PAGE * page }
    const answer = await done(sysUserPerformanceNew({ ...filter(), ...asked }))
    const rows = [...(goesOn ? before.rows : []), ...rowsOf(answer)]
    const hasFoot = rows.length > 0 && Number(answer.page?.totalCount) !== PAGE
    const foot = rows.length < PAGE * page ? '收起' : '展开'
    return { rows, page, foot: hasFoot ? foot : undefined }
  })
