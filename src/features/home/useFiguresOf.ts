import { computed, shallowRef } from 'vue'
import { type ApiResponse, done } from '@/api/request'
import type { Id } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import { registerLoader } from '@/shared/composables/pageLoaders'
import type { AnswerStatus } from '@/shared/composables/useAnswer'
import { logMistake } from '@/shared/lib/logMistake'

/** Figures of an owner, such as a store. Another owner's are never shown; after a failure the old ones stay. */
export function useFiguresOf<Info>(owner: () => Id, count: () => Promise<ApiResponse<Info>>) {
  const held = shallowRef<{ owner: Id; info?: Info | null; hasFailed: boolean }>()
  const own = computed(() => (held.value?.owner === owner() ? held.value : undefined))

  const loadNewest = latest(
    async (asked: Id) => {
      const answer = await done(count()).catch(logMistake)
      const info = answer ? (answer.info ?? null) : own.value?.info
      return { owner: asked, info, hasFailed: !answer }
    },
    (now) => (held.value = now),
  )

  const hasFailed = () => own.value?.hasFailed ?? false
  const load = () => loadNewest(owner())
  registerLoader({ hasFailed, load })

  return {
    get info() {
      return own.value?.info
    },
    get status(): AnswerStatus {
      if (own.value?.info !== undefined) return 'there'
      return hasFailed() ? 'failed' : 'loading'
    },
    /** The last request has failed, though older figures may still be shown. */
    get hasFailed() {
      return hasFailed()
    },
    load,
  }
}
