import type { Department } from '@/api/staff'
import type { Id } from '@/api/types'

/** A department or somebody in it. */
export interface TreeNode {
  /** The way from the top. An id would not do: somebody may work in two departments. */
  path: string
  level: number
  id: Id
  name: string
  isLocked: boolean
  startsClosed: boolean
  above?: TreeNode
  below: TreeNode[]
}

/** The ids that are ticked, in the order in which this was done. */
export interface Ticks {
  all: ReadonlySet<Id>
  /** Departments of which only some are ticked. */
  some: ReadonlySet<Id>
}

type Listed = Partial<Department> & { fullName?: string }

function nodeOf(one: Listed, path: string, above?: TreeNode): TreeNode {
  const node: TreeNode = {
    path,
    level: above ? above.level + 1 : 0,
    id: one.id ?? '',
    name: String(one.label ?? one.fullName ?? ''),
    isLocked: !!one.disabled,
    startsClosed: !(one.showChildren ?? true),
    above,
    below: [],
  }
  const inside: Listed[] = [...(one.children ?? []), ...(one.sysUserList ?? [])]
  node.below = inside.filter(isShown).map((each, place) => nodeOf(each, `${path}-${place}`, node))
  return node
}
const isShown = ({ visible }: Listed) => visible ?? true

/** The tree below a store or department. Sub-departments stand before people. */
export const treeOf = (top?: Department | null) => (top && isShown(top) ? [nodeOf(top, '0')] : [])

/** The nodes in the order of their rows on the screen, without those in closed departments. */
export function openRows(nodes: TreeNode[], closed: ReadonlySet<string>, rows: TreeNode[] = []) {
  for (const node of nodes) {
    rows.push(node)
    if (!closed.has(node.path)) openRows(node.below, closed, rows)
  }
  return rows
}

/** What a search shows of the tree: names that hold the text, all that lies below them, and the departments above. */
export function findIn(nodes: TreeNode[], text: string): TreeNode[] {
  const wanted = text.toLowerCase()
  const find = (nodes: TreeNode[]): TreeNode[] =>
    nodes.flatMap((node) => {
      if (node.name.toLowerCase().includes(wanted)) return [node]
      const below = find(node.below)
      return below.length ? [{ ...node, below }] : []
    })
  return find(nodes)
}

/** The paths of the departments that have to be open for the found ones to be seen. */
export const waysTo = (found: TreeNode[], text: string): string[] =>
  found
    .filter(({ name }) => !name.toLowerCase().includes(text.toLowerCase()))
    .flatMap(({ path, below }) => [path, ...waysTo(below, text)])

export const allBelow = ({ below }: TreeNode): TreeNode[] => [...below, ...below.flatMap(allBelow)]
const allAbove = ({ above }: TreeNode): TreeNode[] => (above ? [above, ...allAbove(above)] : [])

/** Ticks a node with all that lies below it, or takes these ticks away; the departments above follow. */
export function tick(ticks: Ticks, node: TreeNode): Ticks {
  const [all, some] = [new Set(ticks.all), new Set(ticks.some)]
  const meant = [node, ...allBelow(node).filter(({ isLocked }) => !isLocked)]
  const free = ({ below }: TreeNode) => below.filter(({ isLocked }) => !isLocked)

  if (all.has(node.id)) {
    for (const { id } of meant) all.delete(id)
    some.delete(node.id)
    for (const above of allAbove(node)) {
      all.delete(above.id)
      if (free(above).some(({ id }) => all.has(id) || some.has(id))) some.add(above.id)
      else some.delete(above.id)
    }
    return { all, some }
  }

  for (const { id } of meant) {
    all.add(id)
    some.delete(id)
  }
  let isWhole = true
  for (const above of allAbove(node).filter(({ isLocked }) => !isLocked)) {
    isWhole &&= free(above).every(({ id }) => all.has(id))
    if (isWhole) {
      all.add(above.id)
      some.delete(above.id)
    } else some.add(above.id)
  }
  return { all, some }
}
