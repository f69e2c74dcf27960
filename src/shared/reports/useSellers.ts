import { queryTeammateRecord } from '@/api/salesReports'
import { useOptions } from '@/shared/composables/useOptions'

/** People to choose from: everybody who has sold something in this store, or taught a class of this kind. */
export const useSellers = (courseType?: () => number | undefined) =>
  useOptions(
    () =>
      queryTeammateRecord(1, 9999, {
        thisWeekStartTime: '2010-01-01',
        thisWeekEndTime: '2030-12-30 23:59:59',
        courseType: courseType?.(),
      }),
    ({ sysUserId, sysUserName }) => ({ value: sysUserId, text: sysUserName }),
    [{ value: 0, text: '全部' }],
  )
