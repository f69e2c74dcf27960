import { watch } from 'vue'
import { onForeground, platformName, systemInfo, type SystemInfo } from './device'
import { topPage } from './stack'
import { store, stored } from './storage'

declare module './storage' {
  interface StoredValues {
    iosPortraitTopInset: number
  }
}

const LEAST_PORTRAIT_INSET = 20
/** An iPhone tells its new insets some time after a turn or a full-screen video, in ms. */
const LATER = [80, 250, 500, 900]

let portraitInset = 0
let pending: ReturnType<typeof setTimeout>[] = []

const keptInset = () => Number(stored('iosPortraitTopInset')) || Number(stored('statusBarHeight')) || 0
const knownPortraitInset = () => Math.max(portraitInset, keptInset(), LEAST_PORTRAIT_INSET)

/** The room at the screen's upper edge, in px. Upright, an iPhone's never shrinks again. */
export function readTopInset({ platform, safeAreaInsets, statusBarHeight, screenWidth, screenHeight }: SystemInfo) {
  const measured = Math.max(0, safeAreaInsets.top, statusBarHeight)
  if (platform !== 'ios') return measured
  if (screenWidth > screenHeight) return Math.max(0, safeAreaInsets.top)
  if (!measured) return (portraitInset = knownPortraitInset())
  portraitInset = Math.max(portraitInset, measured)
  store('iosPortraitTopInset', portraitInset)
  return portraitInset
}

async function apply() {
  try {
    const { style } = document.documentElement
    style.setProperty('--staff-native-top-inset', `${readTopInset(await systemInfo())}px`)
    style.setProperty('--staff-portrait-top-inset', `${knownPortraitInset()}px`)
  } catch (error) {
    console.warn('Unable to refresh the page safe area', error)
  }
}

/** For whatever has just turned the screen back upright. Does nothing but on an iPhone. */
export function refreshVisibleIosTopInset() {
  if (platformName() !== 'ios') return
  pending.forEach(clearTimeout)
  void apply()
  pending = LATER.map((delay) => setTimeout(() => void apply(), delay))
}

/** Keeps the pages clear of the status bar as long as the app lives. */
export function followTopInset() {
  watch(topPage, () => refreshVisibleIosTopInset(), { immediate: true })
  onForeground(refreshVisibleIosTopInset)
  addEventListener('resize', refreshVisibleIosTopInset)
}
