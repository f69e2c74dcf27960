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
  let start: Touch | undefined
  return {
    touchstart({ touches, target, currentTarget }: TouchEvent) {
      start = touches.length === 1 && !movesAlone(target, currentTarget) ? touches[0] : undefined
    },
    touchmove(event: TouchEvent) {
      const { clientX, clientY } = event.touches[0]
      if (start) takeSwipe(event, Math.abs(clientX - start.clientX), clientY - start.clientY)
    },
    touchend({ changedTouches: [end] }: TouchEvent) {
      if (!start) return
      const [x, y] = [end.clientX - start.clientX, end.clientY - start.clientY]
      if (Math.abs(x) < FAR_ENOUGH || Math.abs(x) < 2 * Math.abs(y)) return
      const place = chosen.value - Math.sign(x)
      if (place >= 0 && place < count) choose(place)
    },
  }
}
