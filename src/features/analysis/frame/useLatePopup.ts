import { nextTick, ref } from 'vue'

/** For a popup that few people open: it is made then, and not with every tab. It comes in a moment later, or it would not slide. */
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
