import { onScopeDispose, type Ref, watch } from 'vue'
import { usePage } from '@/platform/pages'

/** The back key closes the popup that was opened last and leaves the page where it is. */
export function closeOnBack(isOpen: Ref<boolean>) {
  const page = usePage()
  let stop = () => {}
  const close = () => {
    isOpen.value = false
    return true
  }
  watch(
    isOpen,
    (isNowOpen) => {
      stop()
      if (isNowOpen) stop = page.onSystemBack(close)
    },
    { immediate: true },
  )
  onScopeDispose(() => stop())
}
