import { nextTick, ref } from 'vue'

/** For a popup that few people open: it is made at the first tap, and opens a tick later, or it would not slide in. */
export function useLatePopup() {
  const isMade = ref(false)
  const isOpen = ref(false)
  return {
    isMade,
    isOpen,
    async open() {
      isMade.value = true
      await nextTick()
      isOpen.value = true
    },
  }
}
