import { computed, shallowRef } from 'vue'

/** The ticked rows of a list, one or several. A tick goes with its row: whatever an answer brings comes without. */
export function useTicks<Row extends object>(rows: () => Row[], { isSingle = false } = {}) {
  const ticks = shallowRef(new Set<Row>())
  const ticked = computed(() => rows().filter((row) => ticks.value.has(row)))
  const isAll = computed(() => ticked.value.length > 0 && ticked.value.length === rows().length)
  const keep = (chosen: Row[]) => (ticks.value = new Set(chosen))

  return {
    ticked,
    isAll,
    isTicked: (row: Row) => ticks.value.has(row),
    /** The only one of a list stays ticked. */
    tick(row: Row) {
      if (isSingle) keep([row])
      else keep(ticks.value.has(row) ? ticked.value.filter((one) => one !== row) : [...ticked.value, row])
    },
    tickAll: () => keep(isAll.value ? [] : rows()),
    clear: () => keep([]),
    /** These and no others. */
    keep,
  }
}
