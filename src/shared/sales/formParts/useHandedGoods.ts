import { computed, ref, shallowRef } from 'vue'
import { type EventName, type Events, listen } from '@/platform/events'

/** The goods that a new order form sells. They come by an event when it is opened, and are lost after a reload. */
export function useHandedGoods<Name extends EventName>(event: Name) {
  const goods = shallowRef<Events[Name]>()
  // only the first event counts: later ones are for other forms of this kind
  listen(event, (handed) => (goods.value ??= handed))

  const isOverdue = ref(false)
  setTimeout(() => (isOverdue.value = true), 1000)
  return { goods, isForgotten: computed(() => isOverdue.value && !goods.value) }
}
