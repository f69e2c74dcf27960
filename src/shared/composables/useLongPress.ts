import { onScopeDispose } from 'vue'

const LONG = 500
/** A finger that lies still trembles; one that goes further scrolls. */
const TREMBLE = 10

/**
 * `v-on="longPress(row)"` beside a `@click`: `press` gets what stands there, and the tap that ends a long press does
 * nothing.
 */
export function useLongPress<What = void>(press: (what: What) => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let from = { x: 0, y: 0 }
  let hasPressed = false
  const end = () => clearTimeout(timer)
  onScopeDispose(end)

  return (what: What) => ({
    pointerdown({ clientX, clientY }: PointerEvent) {
      end()
      from = { x: clientX, y: clientY }
      hasPressed = false
      timer = setTimeout(() => {
        hasPressed = true
        press(what)
      }, LONG)
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - from.x, clientY - from.y) > TREMBLE) end()
    },
    pointerup: end,
    pointercancel: end,
    pointerleave: end,
    // the phone's own menu for pictures and links
    contextmenu: (event: Event) => event.preventDefault(),
    clickCapture(event: MouseEvent) {
      // a key is no finger
      if (!hasPressed || !event.detail) return
      hasPressed = false
      event.stopImmediatePropagation()
      event.preventDefault()
    },
  })
}
