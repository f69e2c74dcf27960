import { relaunch } from '@/platform/pages'

/** For the arrow of a list that leads home wherever it was opened from; the back key goes one page back. */
export function goHome() {
  void relaunch('/pages/index/index')
  return false
}
