import { computed, ref, shallowRef } from 'vue'
import { type EventName, type Events, listen } from '@/platform/events'

/** What a new order form is to sell: it comes with the tap that opens the form, and not once more after a reload. */
export function useHandedGoods<Name extends EventName>(event: Name) {
  const goods = shallowRef<Events[Name]>()
  // what another form of this kind is to sell comes by the same event
  listen(event, (handed) => (goods.value ??= handed))

  const isOverdue = ref(false)
  setTimeout(() => (isOverdue.value = true), 1000)
  return { goods, isForgotten: computed(() => isOverdue.value && !goods.value) }
}
