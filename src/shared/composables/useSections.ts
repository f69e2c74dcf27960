import { computed, nextTick, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { Id } from '@/api/types'
import { type Check, firstProblem } from './firstProblem'

/** After such a pause nobody is about to tap the next row. */
const PAUSE = 1000
/** In milliseconds: a tap that comes so soon after they have moved was meant for what stood there before. */
const REST = 700

/**
 * For lists whose chosen rows stand in a section of their own. A row that is tapped shows it where it stands, or the next
 * tap would hit a neighbour: all of them move together, when nothing has been chosen for a while.
 */
export function useSections<Row>(chosen: () => readonly Row[], idOf: (row: Row) => Id) {
  /** The rows in the section of the chosen ones. */
  const placed = shallowRef(chosen())
  const idsOf = (rows: readonly Row[]) => rows.map((row) => String(idOf(row)))
  const ids = computed(() => new Set(idsOf(placed.value)))
  /** For the sections' class `is-resting`. The rest of the page takes taps. */
  const isResting = ref(false)

  /** At once, for rows that have been loaded or handed over. */
  const place = () => void (placed.value = chosen())

  function move() {
    const before = idsOf(placed.value).join()
    place()
    if (idsOf(placed.value).join() === before) return
    isResting.value = true
    setTimeout(() => (isResting.value = false), REST)
  }
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(
    () => idsOf(chosen()).join(),
    () => {
      clearTimeout(timer)
      timer = setTimeout(move, PAUSE)
    },
  )
  onScopeDispose(() => clearTimeout(timer))

  return {
    placed,
    isPlaced: (row: Row) => ids.value.has(String(idOf(row))),
    isResting,
    place,
    /** For a `SendButton` that has told a problem: the row that it is about gets its place, and comes into sight. */
    async leadTo(checks: readonly Check[]) {
      move()
      await nextTick()
      firstProblem(checks)
    },
  }
}
