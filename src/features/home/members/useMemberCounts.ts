import { computed, shallowRef, type Ref } from 'vue'
import {
  type ActivityThresholds,
  type MemberStatistics,
  memberCountDetail,
  memberStatistics,
  type RoleCounts,
  staffMemberTypeInfo,
} from '@/api/memberLists'
import { type ApiResponse, done } from '@/api/request'
import type { Named } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import { logMistake } from '@/shared/lib/logMistake'
import { useFiguresOf } from '../useFiguresOf'
import type { Home } from '../useHome'
import { hasMenu } from './memberMenus'

export type MemberCounts = RoleCounts & Partial<MemberStatistics>

/** Figures of another store or job never show. The role counts follow the job that the server was last told of. */
export function useMemberCounts(store: Ref<Named>, { data, syncedJobId }: Home) {
  const isMenu = computed(() => hasMenu(data.value.jobId))
  const owner = computed(() => [store.value.id, data.value.jobId, isMenu.value && syncedJobId.value].join())
  const figures = useFiguresOf<MemberCounts>(
    () => owner.value,
    (): Promise<ApiResponse<MemberCounts>> => (isMenu.value ? memberCountDetail() : memberStatistics()),
  )
  const thresholds = shallowRef<ActivityThresholds>({})
  let running: string | undefined

  const loadThresholds = latest(
    () => done(staffMemberTypeInfo()),
    ({ info }) => (thresholds.value = info ?? {}),
  )

  async function load() {
    if (running === owner.value) return
    const mine = (running = owner.value)
    if (isMenu.value) loadThresholds().catch(logMistake)
    await figures.load()
    if (running === mine) running = undefined
  }

  /** After a failure the role counts are no longer known. */
  const status = computed(() => (isMenu.value && figures.hasFailed ? 'failed' : figures.status))

  return {
    thresholds,
    status,
    counts: computed(() => (status.value === 'there' && figures.info) || {}),
    hasFailed: computed(() => figures.hasFailed),
    load,
  }
}
