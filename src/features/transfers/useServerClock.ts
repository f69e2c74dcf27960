import { computed, type Ref, ref } from 'vue'
import { useNow } from '@/shared/composables/useNow'
import type { DateLike } from '@/shared/lib/dates'
import { parseDateMs } from '@/shared/transfers/memberTransfer'

export interface ServerClock {
  /** The server's time in milliseconds. It changes each second while the page is in sight. */
  now: Readonly<Ref<number>>
  /** Sets the clock to the server's time, as an answer has it. */
  set: (serverTime?: DateLike | null) => void
}

/** The server's clock. Deadlines depend on it, and the phone's clock may be wrong. */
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
