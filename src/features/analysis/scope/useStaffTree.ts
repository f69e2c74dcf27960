import { computed, shallowRef, watch } from 'vue'
import type { Department } from '@/api/staff'
import type { Id } from '@/api/types'
import { allBelow, findIn, openRows, tick, type Ticks, treeOf, type TreeNode, waysTo } from './staffTree'

/** A tree of departments and people to tick, search and fold. */
export function useStaffTree(top: () => Department | null | undefined) {
  const tree = computed(() => treeOf(top()))
  const shown = shallowRef<TreeNode[]>([])
  const closed = shallowRef<ReadonlySet<string>>(new Set())
  const ticks = shallowRef<Ticks>({ all: new Set(), some: new Set() })
  watch(tree, (whole) => {
    shown.value = whole
    const folded = whole.flatMap((one) => [one, ...allBelow(one)]).filter(({ startsClosed }) => startsClosed)
    closed.value = new Set(folded.map(({ path }) => path))
  })

  /** The server gets ids alone. Where a person has the same one as a department, it means whichever stands higher. */
  const highest = computed(() => {
    const known = new Map<Id, TreeNode>()
    for (let level = tree.value; level.length; level = level.flatMap(({ below }) => below))
      for (const node of level) if (!known.has(node.id)) known.set(node.id, node)
    return known
  })

  return {
    rows: computed(() => openRows(shown.value, closed.value)),
    ticks,
    isClosed: ({ path }: TreeNode) => closed.value.has(path),
    fold({ path }: TreeNode) {
      const now = new Set(closed.value)
      if (!now.delete(path)) now.add(path)
      closed.value = now
    },
    /** Shows what is found, and opens the departments above it, which then stay open. */
    search(text: string) {
      shown.value = findIn(tree.value, text)
      if (!text) return
      const ways = new Set(waysTo(shown.value, text))
      closed.value = new Set([...closed.value].filter((path) => !ways.has(path)))
    },
    tick: ({ id }: TreeNode) => (ticks.value = tick(ticks.value, highest.value.get(id)!)),
  }
}
