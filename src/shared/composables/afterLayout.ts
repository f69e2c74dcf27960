import { onScopeDispose } from 'vue'

/**
 * Runs once, after the next layout of the element that its function is given and before that is seen. Whoever asks for
 * sizes earlier makes the browser lay out the page twice.
 */
export function afterLayout(run: () => void) {
  const laidOut = new ResizeObserver(() => {
    laidOut.disconnect()
    run()
  })
  onScopeDispose(() => laidOut.disconnect())
  return (element: Element | null | undefined) => element && laidOut.observe(element)
}
