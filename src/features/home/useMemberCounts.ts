/*
 * Loads the member figures for the current store and job, and hands them out only while both still
 * match. `loadCounts` picks the request by job, `running` marks the newest one, and `held` keeps
 * its outcome together with the owner it was asked for.
 */
import { computed, shallowRef, type Ref } from 'vue'
import {
  type ActivityThresholds,
  type MemberStatistics,
  memberCountDetail,
  memberStatistics,
  type RoleCounts,
  staffMemberTypeInfo,
} from '@/api/member'
import { type ApiResponse, done } from '@/api/request'
import type { Id } from '@/api/session'
import type { Named } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import { logMistake } from '@/shared/lib/logMistake'
import { hasMenu } from './memberMenus'
import type { Home } from './useHome'

export type MemberCounts = RoleCounts & Partial<MemberStatistics>

/** Figures of another store or job never show. The role counts follow the job that the server was last told of. */
export function useMemberCounts(store: Ref<Named>, { data, syncedJobId }: Home) {
  // The synced job is part of the key just for jobs with the menu. For the others a late sync
  // leaves the key, and so the figures, as they are.
  const owner = computed(() => {
    const { jobId } = data.value
    return [store.value.id, jobId, hasMenu(jobId) && syncedJobId.value].join()
  })
  const held = shallowRef<{ owner: string; counts?: MemberCounts; hasFailed?: boolean }>({ owner: '' })
  const thresholds = shallowRef<ActivityThresholds>({})
  let running: { owner: string } | undefined

  const current = computed(() => (held.value.owner === owner.value ? held.value : undefined))

  const loadThresholds = latest(
    () => done(staffMemberTypeInfo()),
    ({ info }) => (thresholds.value = info ?? {}),
  )

  async function loadCounts(job: Id) {
    // A repeated call for the same owner is dropped. One for another owner replaces `running`, and
    // the older answer is then ignored.
    if (running?.owner === owner.value) return
    const mine = (running = { owner: owner.value })
    if (hasMenu(job)) loadThresholds().catch(logMistake)
    const load: () => Promise<ApiResponse<MemberCounts>> = hasMenu(job) ? memberCountDetail : memberStatistics
    const answer = await done(load()).catch(logMistake)
    if (running !== mine) return
    running = undefined
    held.value = answer
      ? { ...mine, counts: answer.info ?? {} }
      : { ...mine, counts: hasMenu(job) ? undefined : current.value?.counts, hasFailed: true }
  }

  return {
    thresholds,
    counts: computed(() => current.value?.counts ?? {}),
    hasFailed: computed(() => current.value?.hasFailed ?? false),
    loadCounts: () => loadCounts(data.value.jobId),
  }
}
