import { relaunch } from '@/platform/pages'

/** For the title bar's arrow on lists from which it always leads home. The back key only goes one page back. */
export function goHome() {
  void relaunch('/pages/index/index')
  return false
}
