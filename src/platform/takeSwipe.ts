/** In px: a finger that taps moves a little as well. */
const TAP = 10

/** Keeps a swipe from the browser, which would take the next tap for its end. `along` is its way, `aside` what leaves it. */
export function takeSwipe(event: TouchEvent, along: number, aside: number) {
  if (event.cancelable && along > TAP && along > Math.abs(aside)) event.preventDefault()
}
