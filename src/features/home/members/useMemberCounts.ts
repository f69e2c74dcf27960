/*
 * Fetches numbered counts for a job with a menu and the fixed statistics for the others, both into
 * one holder keyed by `owner`. `load` fills it and, for a menu, refreshes the thresholds alongside
 * without waiting for them. `counts` stays empty unless `status` is 'there'.
 */
import { computed, type Ref } from 'vue'
import {
  type MemberStatistics,
  memberCountDetail,
  memberStatistics,
  type RoleCounts,
  staffMemberTypeInfo,
} from '@/api/memberLists'
import { type ApiResponse, infoOf } from '@/api/request'
import type { Named } from '@/api/types'
import { useAnswer } from '@/shared/composables/useAnswer'
import { useFiguresOf } from '../useFiguresOf'
import type { Staff } from '../useStaff'
import { hasMenu } from './memberMenus'

export type MemberCounts = RoleCounts & Partial<MemberStatistics>

/** Counts for the present store and job alone. The menu's counts are for the job that the server was last told of. */
export function useMemberCounts(store: Ref<Named>, { data, syncedJobId }: Staff) {
  const isMenu = computed(() => hasMenu(data.value.jobId))
  // With store 101, job 2 and synced job 3 a menu's key is `101,2,3`, and it becomes `101,2,2`
  // after the sync. Without a menu the last part is `false`, so a sync changes nothing.
  const owner = computed(() => [store.value.id, data.value.jobId, isMenu.value && syncedJobId.value].join())
  const figures = useFiguresOf<MemberCounts>(
    () => owner.value,
    (): Promise<ApiResponse<MemberCounts>> => (isMenu.value ? memberCountDetail() : memberStatistics()),
  )
  const thresholds = useAnswer(() => infoOf(staffMemberTypeInfo()), { starts: false })
  let running: string | undefined

  async function load() {
    if (running === owner.value) return
    const mine = (running = owner.value)
    if (isMenu.value) void thresholds.reload()
    await figures.load()
    // A slower load for an earlier owner must not clear the mark of the newer one.
    if (running === mine) running = undefined
  }

  /** A menu shows no old counts after a failure. */
  const status = computed(() => (isMenu.value && figures.hasFailed ? 'failed' : figures.status))

  return {
    thresholds: computed(() => thresholds.info ?? {}),
    status,
    counts: computed(() => (status.value === 'there' && figures.info) || {}),
    hasFailed: computed(() => figures.hasFailed),
    load,
  }
}
