import { hActivityList } from '@/api/heartRate'
import { done } from '@/api/request'
import { rowsOf } from '@/shared/lib/rowsOf'

/** Used after a write without an answer, to see whether the activity has changed. */
export const allActivities = async () => rowsOf(await done(hActivityList({ page: 1, limit: 9999 })))
