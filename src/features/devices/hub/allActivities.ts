import { hActivityList } from '@/api/heartRate'
import { done } from '@/api/request'
import { rowsOf } from '@/shared/lib/rowsOf'

/** To see what has become of one. */
export const allActivities = async () => rowsOf(await done(hActivityList({ page: 1, limit: 9999 })))
