import { getCurrentScope, onScopeDispose } from 'vue'

/** The phone's own app names itself in the user agent of its web view; every browser, on a phone too, is "web". */
export function platformName(): 'android' | 'ios' | 'web' {
  const name = /\bTessaroStaff\/(android|ios)\b/i.exec(navigator.userAgent)?.[1]
  return (name?.toLowerCase() as 'android' | 'ios' | undefined) ?? 'web'
}

/** Also in its browser, where `platformName` says "web". */
export const isIphone = () => platformName() === 'ios' || /\b(iPhone|iPad|iPod)\b/.test(navigator.userAgent)

/** Wheels and swipes hear fingers only: on a computer the mouse stands for one. */
export async function letMouseSwipe() {
  if ('ontouchstart' in window) return
  // a picture or a marked text would come along, and the swipe end
  addEventListener('dragstart', (event) => event.preventDefault())
  await import('@vant/touch-emulator').catch(() => undefined)
}

/** Turned by hand, as no tablet on a desk is and no narrow window. Some phones say that a mouse is what points. */
export const isPhone = () => Math.min(screen.width, screen.height) < 600

export interface SystemInfo {
  platform: string
  /** Everything below in px. */
  statusBarHeight: number
  safeAreaInsets: { top: number; right: number; bottom: number; left: number }
  screenWidth: number
  screenHeight: number
}

export function systemInfo(): Promise<SystemInfo> {
  const probe = document.createElement('div')
  const sides = ['top', 'right', 'bottom', 'left'] as const
  probe.style.cssText = `position: fixed; visibility: hidden; padding: ${sides.map((side) => `env(safe-area-inset-${side}, 0px)`).join(' ')}`
  document.body.append(probe)
  const room = getComputedStyle(probe)
  const inset = (side: (typeof sides)[number]) => parseFloat(room.getPropertyValue(`padding-${side}`)) || 0
  const safeAreaInsets = { top: inset('top'), right: inset('right'), bottom: inset('bottom'), left: inset('left') }
  probe.remove()
  return Promise.resolve({
    platform: platformName(),
    statusBarHeight: safeAreaInsets.top,
    safeAreaInsets,
    screenWidth: window.innerWidth,
    screenHeight: window.innerHeight,
  })
}

export const appVersion = () =>
  Promise.resolve({
    versionCode: typeof __VERSION_CODE__ === 'undefined' ? 0 : __VERSION_CODE__,
    versionName: typeof __VERSION_NAME__ === 'undefined' ? '' : __VERSION_NAME__,
  })

// TypeScript's browser types leave it out, since Safari has none
type Turning = ScreenOrientation & { lock?: (way: string) => Promise<void> }

/** False where the screen stays as the person holds it: in most browsers. */
async function lockScreen(way: string) {
  try {
    const turning = screen.orientation as Turning | undefined
    await turning?.lock?.(way)
    return turning?.lock !== undefined
  } catch {
    return false
  }
}
export const lockPortrait = () => lockScreen('portrait-primary')
export const lockLandscape = () => lockScreen('landscape')

function follow(address: string) {
  const link = document.createElement('a')
  link.href = address
  link.click()
}

/** Opens the phone's dialler with the number; a computer without one does nothing. */
export const dial = (number: string | number) => follow(`tel:${encodeURIComponent(number)}`)

/** False when the clipboard is out of reach. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    // a page without https has no clipboard of its own
    const field = document.createElement('textarea')
    field.value = text
    field.style.cssText = 'position: fixed; opacity: 0'
    document.body.append(field)
    field.select()
    const isCopied = document.execCommand?.('copy') ?? false
    field.remove()
    return isCopied
  }
}

/** A web page in the system's browser, or another app by its own scheme. False when it could not be opened. */
export function openLink(address: string) {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(address.trim())?.[1]?.toLowerCase()
  // such an address would run inside this app
  if (!scheme || ['javascript', 'data', 'blob', 'file', 'vbscript'].includes(scheme)) return Promise.resolve(false)
  if (!scheme.startsWith('http')) {
    follow(address.trim())
    return Promise.resolve(true)
  }
  const opened = window.open(address.trim(), '_blank')
  if (opened) opened.opener = null
  return Promise.resolve(opened !== null)
}

/** Ends the phone's app. A browser's tab stays: closing it is the person's business. */
export const leaveApp = () => {}

/** Counts a page view where the container keeps statistics; a browser keeps none. Never fails. */
export const countView: (name: `page_${string}`, details?: Record<string, string>) => void = () => {}

function onVisibility(state: DocumentVisibilityState, run: () => void) {
  const hear = () => {
    if (document.visibilityState === state) run()
  }
  document.addEventListener('visibilitychange', hear)
  const stop = () => document.removeEventListener('visibilitychange', hear)
  if (getCurrentScope()) onScopeDispose(stop)
  return stop
}
/** Not at the start of the app, only at each return. Ends with the part that calls it in its setup. */
export const onForeground = (run: () => void) => onVisibility('visible', run)
export const onBackground = (run: () => void) => onVisibility('hidden', run)
