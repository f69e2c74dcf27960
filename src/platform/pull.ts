import { onMounted, ref, type Ref } from 'vue'
import { fire, type PageOnStack } from './stack'
import { takeSwipe } from './takeSwipe'

const FULL_PULL = 64
const EDGE = 24
const SWIPE = 80

/** A popup, and a list that scrolls inside the page, move by themselves. */
function movesAlone(target: EventTarget | null, box: HTMLElement) {
  for (let part = target as Element | null; part && part !== box; part = part.parentElement)
    if (part.scrollTop > 0 || getComputedStyle(part).position === 'fixed') return true
  return false
}

/** The two gestures that belong to a page's window: pulled down past its top, and swiped away from its left edge. */
export function usePull(box: Ref<HTMLElement | undefined>, page: PageOnStack, goBack: () => void) {
  const way = ref(0)
  const isRunning = ref(false)
  let start: { x: number; y: number; isAtEdge: boolean; isAtTop: boolean } | undefined

  function began({ touches, target, isTrusted }: TouchEvent) {
    if (touches.length > 1) return stopped()
    const [{ clientX: x, clientY: y }] = touches
    const frame = box.value!
    start = {
      x,
      y,
      // the mouse, which stands for a finger, marks text from there
      isAtEdge: isTrusted && page.canSwipeBack && x - frame.getBoundingClientRect().left <= EDGE,
      isAtTop: !isRunning.value && frame.scrollTop <= 0 && !movesAlone(target, frame),
    }
    if (start.isAtEdge) frame.addEventListener('touchmove', swiped, { passive: false })
  }

  function moved(event: TouchEvent) {
    const touch = event.touches[0]
    if (!page.row.pullDown || !start?.isAtTop || !touch) return
    const down = touch.clientY - start.y
    way.value = Math.max(0, Math.min(FULL_PULL, down / 2))
    takeSwipe(event, down, touch.clientX - start.x)
  }

  /** Heard only while a finger that began at the edge is down: scrolling would wait for it each time. */
  function swiped(event: TouchEvent) {
    const touch = event.touches[0]
    if (start && touch) takeSwipe(event, touch.clientX - start.x, touch.clientY - start.y)
  }

  async function ended({ changedTouches }: TouchEvent) {
    const touch = changedTouches[0]
    const from = start
    forget()
    if (!from || !touch || isRunning.value) return
    const across = touch.clientX - from.x
    const down = Math.abs(touch.clientY - from.y)
    if (from.isAtEdge && across >= SWIPE && down < across / 2) goBack()
    if (way.value === FULL_PULL) {
      isRunning.value = true
      await Promise.allSettled(fire(page, 'pull'))
      isRunning.value = false
    }
    way.value = 0
  }

  function forget() {
    start = undefined
    box.value?.removeEventListener('touchmove', swiped)
  }

  function stopped() {
    forget()
    if (!isRunning.value) way.value = 0
  }

  onMounted(() => {
    const options = { passive: true }
    box.value!.addEventListener('touchstart', began, options)
    box.value!.addEventListener('touchmove', moved, { passive: !page.row.pullDown })
    box.value!.addEventListener('touchend', (event) => void ended(event), options)
    box.value!.addEventListener('touchcancel', stopped, options)
  })
  return { way, isRunning }
}
