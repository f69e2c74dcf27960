import { onScopeDispose, type Ref, watch } from 'vue'
import { endOldToast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { refuseTaps } from '@/platform/stack'

/** The back key, or a keyboard's Esc, closes the popup that was opened last and leaves the page where it is. */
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
      if (!isNowOpen) return
      stop = page.onPopupBack(close)
      endOldToast()
      // a second tap would close it again, or choose what nobody has read
      refuseTaps()
    },
    { immediate: true },
  )
  onScopeDispose(() => stop())
}
