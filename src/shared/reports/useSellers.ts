import { queryTeammateRecord } from '@/api/salesReports'
import { useOptions } from '@/shared/composables/useOptions'

/** Everybody who has ever sold something here, or taught a class of the kind, to choose from. */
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
