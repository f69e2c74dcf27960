import { computed, nextTick, onScopeDispose, shallowRef, watch } from 'vue'
import type { Id } from '@/api/types'
import { type Check, firstProblem } from './firstProblem'

/** After such a pause nobody is about to tap the next row. */
const PAUSE = 1000
/** In milliseconds: a tap that comes so soon after they have moved was meant for what stood there before. */
const LATE = 400

/**
 * Leads late taps in each `data-section` to what they were meant for. It is to be told right before the rows move; a row that
 * has changed its section is found by its `data-id`.
 */
function useLateTaps() {
  let movedAt = 0
  let sections: Element[] = []
  let spots: { control: HTMLElement; id?: string; box: DOMRect }[] = []

  function controlAt(x: number, y: number) {
    const spot = spots.find(({ box }) => x >= box.left && x < box.right && y >= box.top && y < box.bottom)
    const rows = [...document.querySelectorAll<HTMLElement>('[data-id]')]
    const row = spot?.id && rows.find(({ dataset }) => dataset.id === spot.id)
    return row && !row.contains(spot.control) ? (row.querySelector('input') ?? row) : spot?.control
  }
  function lead(event: MouseEvent) {
    const met = event.target as Element
    // keys and programs click without `detail`
    if (!event.detail || event.timeStamp - movedAt > LATE) return
    // what lies over the sections has not moved
    if (!sections.some((section) => section.contains(met) || met.contains(section))) return
    const meant = controlAt(event.clientX, event.clientY)
    if (meant?.contains(met)) return
    event.stopImmediatePropagation()
    event.preventDefault()
    meant?.dispatchEvent(new MouseEvent(event.type, event))
  }
  // a field takes the focus before the click
  const types = ['mousedown', 'click'] as const
  for (const type of types) addEventListener(type, lead, true)
  onScopeDispose(() => {
    for (const type of types) removeEventListener(type, lead, true)
  })

  return function noteSpots() {
    movedAt = performance.now()
    sections = [...document.querySelectorAll('[data-section]')]
    spots = sections
      .flatMap((section) => [...section.querySelectorAll<HTMLElement>('button:enabled, label')])
      .map((control) => ({
        control,
        id: control.closest<HTMLElement>('[data-id]')?.dataset.id,
        box: control.getBoundingClientRect(),
      }))
  }
}

/**
 * For lists whose chosen rows stand in a section of their own. A row that is tapped shows it where it stands, or the next
 * tap would hit a neighbour: all of them move together, when nothing has been chosen for a while.
 */
export function useSections<Row>(chosen: () => readonly Row[], idOf: (row: Row) => Id) {
  /** The rows in the section of the chosen ones. */
  const placed = shallowRef(chosen())
  const idsOf = (rows: readonly Row[]) => rows.map((row) => String(idOf(row)))
  const ids = computed(() => new Set(idsOf(placed.value)))

  /** At once, for rows that have been loaded or handed over. */
  const place = () => void (placed.value = chosen())

  const noteSpots = useLateTaps()
  function move() {
    if (idsOf(placed.value).join() !== idsOf(chosen()).join()) noteSpots()
    place()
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
    place,
    /** For a `SendButton` that has told a problem: the row that it is about gets its place, and comes into sight. */
    async leadTo(checks: readonly Check[]) {
      move()
      await nextTick()
      firstProblem(checks)
    },
  }
}
