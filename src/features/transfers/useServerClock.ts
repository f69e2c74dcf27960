import { computed, type Ref, ref } from 'vue'
import { useNow } from '@/shared/composables/useNow'
import type { DateLike } from '@/shared/lib/dates'
import { parseDateMs } from '@/shared/transfers/memberTransfer'

export interface ServerClock {
  /** In milliseconds, each second while the page is in sight. */
  now: Readonly<Ref<number>>
  /** For the time that an answer tells. */
  set: (serverTime?: DateLike | null) => void
}

/** Deadlines run on the back end's clock, which the phone's need not agree with. */
export function useServerClock(): ServerClock {
  const device = useNow()
  const ahead = ref(0)
  return {
    now: computed(() => device.value + ahead.value),
    set(serverTime) {
      const time = parseDateMs(serverTime)
      if (time > 0) ahead.value = time - Date.now()
    },
  }
}
