import { computed, nextTick, onScopeDispose, shallowRef, watch } from 'vue'
import type { Id } from '@/api/types'
import { usePage } from '@/platform/pages'
import { refuseTaps } from '@/platform/stack'
import { type Check, firstProblem } from './firstProblem'

/** After such a pause nobody is about to tap the next row. */
const PAUSE = 1000

/**
 * For lists whose chosen rows stand in a section of their own. A row that is tapped shows it where it stands, or the next
 * tap would hit a neighbour: all of them move together, when nothing has been chosen for a while.
 */
export function useSections<Row>(chosen: () => readonly Row[], idOf: (row: Row) => Id) {
  const page = usePage()
  /** The rows in the section of the chosen ones. */
  const placed = shallowRef(chosen())
  const idsOf = (rows: readonly Row[]) => rows.map((row) => String(idOf(row)))
  const ids = computed(() => new Set(idsOf(placed.value)))

  /** At once, for rows that have been loaded or handed over. */
  const place = () => void (placed.value = chosen())
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(
    () => idsOf(chosen()).join(),
    () => {
      clearTimeout(timer)
      timer = setTimeout(place, PAUSE)
    },
  )
  onScopeDispose(() => clearTimeout(timer))
  watch(
    () => [...ids.value].join(),
    () => page.isInFront() && refuseTaps(),
  )

  return {
    placed,
    isPlaced: (row: Row) => ids.value.has(String(idOf(row))),
    place,
    /** For a `SendButton` that has told a problem: the row that it is about gets its place, and comes into sight. */
    async leadTo(checks: readonly Check[]) {
      place()
      await nextTick()
      firstProblem(checks)
    },
  }
}
