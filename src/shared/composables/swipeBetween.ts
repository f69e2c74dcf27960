import type { Ref } from 'vue'
import { takeSwipe } from '@/platform/takeSwipe'

const FAR_ENOUGH = 56

/** A popup, and what scrolls sideways itself. */
function movesAlone(target: EventTarget | null, tabs: EventTarget | null) {
  for (let part = target as Element | null; part && part !== tabs; part = part.parentElement) {
    const { position, overflowX } = getComputedStyle(part)
    if (position === 'fixed' || (overflowX === 'auto' && part.scrollWidth > part.clientWidth)) return true
  }
  return false
}

/** A swipe across turns to the neighbouring tab. For `v-on`. */
export function swipeBetween(count: number, chosen: Readonly<Ref<number>>, choose: (place: number) => void) {
  // iPhones move the very `Touch` that a swipe began with
  let start: { x: number; y: number } | undefined
  return {
    touchstart({ touches, target, currentTarget }: TouchEvent) {
      const { clientX: x, clientY: y } = touches[0]
      start = touches.length === 1 && !movesAlone(target, currentTarget) ? { x, y } : undefined
    },
    touchmove(event: TouchEvent) {
      const { clientX, clientY } = event.touches[0]
      if (start) takeSwipe(event, Math.abs(clientX - start.x), clientY - start.y)
    },
    touchend({ changedTouches: [end] }: TouchEvent) {
      if (!start) return
      const [x, y] = [end.clientX - start.x, end.clientY - start.y]
      if (Math.abs(x) < FAR_ENOUGH || Math.abs(x) < 2 * Math.abs(y)) return
      const place = chosen.value - Math.sign(x)
      if (place >= 0 && place < count) choose(place)
    },
  }
}
