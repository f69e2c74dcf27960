import { computed, shallowRef, watch } from 'vue'
import type { Id } from '@/api/types'

interface Options {
  /** The only one of a list stays ticked. */
  isSingle?: boolean
  /** Ids of the rows that arrive ticked. */
  first?: string[]
}

/** The ticked rows of a list, by their ids: they stay so when the same list comes again, and go when it is emptied. */
export function useTicks<Row>(
  rows: () => Row[],
  idOf: (row: Row) => Id,
  { isSingle = false, first = [] }: Options = {},
) {
  const ids = shallowRef(new Set(first))
  const isTicked = (row: Row) => ids.value.has(String(idOf(row)))
  const ticked = computed(() => rows().filter(isTicked))
  const isAll = computed(() => ticked.value.length > 0 && ticked.value.length === rows().length)
  const tickOnly = (chosen: Row[]) => void (ids.value = new Set(chosen.map((row) => String(idOf(row)))))
  watch(rows, (all) => all.length || tickOnly([]))

  return {
    ticked,
    isAll,
    isTicked,
    tickOnly,
    tick(row: Row) {
      if (isSingle) tickOnly([row])
      else tickOnly(isTicked(row) ? ticked.value.filter((one) => idOf(one) !== idOf(row)) : [...ticked.value, row])
    },
    tickAll: () => tickOnly(isAll.value ? [] : rows()),
    clear: () => tickOnly([]),
  }
}
