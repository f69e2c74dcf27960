/*
 * Checks picking departments and people at two depths. The tables run the pure tree functions on a
 * small store with a locked and a hidden department; the later tests open the app, let pickScope
 * show the picker and work it by its texts. There the promise from pickScope is kept and awaited
 * only after the confirming tap, since it has no answer before that.
 */
import { expect, test } from 'vitest'
import type { Department } from '@/api/staff'
import { club, gone, openApp, see, sees, tap, type } from '@tools/screen'
import { openRows, findIn, tick, type Ticks, treeOf, waysTo } from './staffTree'

const person = (id: number, fullName: string) => ({ id, fullName })
/** Departments with (people), by id: 1 ─ 2 (21, 22), 3 ─ 31 (311), 32 locked (321), 33 hidden; 11 is in 1 itself. */
const store: Department = {
  id: 1,
  label: '滨江店',
  sysUserList: [person(11, 'label')],
  children: [
    { id: 2, label: '会籍部', sysUserList: [person(21, '王珂'), person(22, 'Coco')] },
    {
      id: 3,
      label: '私教部',
      children: [
        { id: 31, label: '青少年组', sysUserList: [person(311, '王珂')] },
        { id: 32, label: '外聘', disabled: true, sysUserList: [person(321, '林晓彤')] },
        { id: 33, label: '旧部门', visible: false, sysUserList: [person(331, '韩子墨')] },
      ],
    },
  ],
}
const [top] = treeOf(store)
/**
 * With no path closed, openRows lists the whole tree, so a node is found at any depth. The ids in
 * this store are unique, which makes the id enough; the hidden department and its person have no
 * node.
 */
const nodeOf = (id: number) => openRows([top], new Set()).find((node) => node.id === id)!
const none: Ticks = { all: new Set(), some: new Set() }

// Taps run in order from an empty state. In [1, 311] the first tap ticks the whole store but for
// locked 32; the second takes away 311 and with it 31, 3 and 1. Person 321 stays ticked, yet 3 is
// not ticked in part, because a locked department does not count for the one above it. The store
// does, through 2 and 11.
test.each<[taps: number[], all: number[], some: number[]]>([
  [[2], [2, 21, 22], [1]],
  [[21], [21], [2, 1]],
  [[21, 22], [21, 22, 2], [1]],
  [[3], [3, 31, 311, 321], [1]],
  [[21, 2, 11, 3], [21, 2, 22, 11, 3, 31, 311, 321, 1], []],
  [[1, 311], [2, 11, 21, 22, 321], [1]],
  [[21, 21], [], []],
  // a locked department is not ticked along with its people, and the one above it is whole without it
  [[321], [321], [3, 1]],
  [[311], [311, 31, 3], [1]],
])('after taps on %j these are ticked: %j, and these in part: %j', (taps, all, some) => {
  const ticks = taps.reduce((now, id) => tick(now, nodeOf(id)), none)
  // The order counts for full ticks: an id keeps the place of its first tick, and a department
  // completed by its last part comes after that part. Partial ticks are compared sorted.
  expect([...ticks.all]).toEqual(all)
  expect([...ticks.some].sort()).toEqual([...some].sort())
})

test.each([
  ['王', [1, 2, 21, 3, 31, 311]],
  ['coco', [1, 2, 22]],
  ['会籍', [1, 2, 21, 22]],
  ['韩', []],
  ['1380', []],
])('a search for %s finds the way to it and all below it', (text, ids) => {
  const found = findIn([top], text)
  expect(openRows(found, new Set()).map(({ id }) => id)).toEqual(ids)
  const ways = openRows([top], new Set()).filter(({ path }) => waysTo(found, text).includes(path))
  // Only departments above a match have to be opened, so none of them may hold the text itself.
  expect(ways.every(({ name }) => !name.toLowerCase().includes(text))).toBe(true)
})

const ticked = (name: string) => document.querySelector<HTMLInputElement>(`input[aria-label="${name}"]`)!

test('departments and people are found, ticked and handed to whoever asked', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  const { pickScope } = await import('./pickScope')
  const answer = pickScope('card')
  await see('青少年训练组')
  await tap('私教部')
  await gone('青少年训练组')
  await type('请输入员工姓名/手机号', '吴昊')
  // The tap had folded this department, so seeing the group again shows that a search opens the
  // way to its match.
  await see('青少年训练组')
  expect(sees('会籍部')).toBe(false)
  // this also ticks the colleagues whom the search hides
  ticked('私教部').click()
  await tap('取消')
  await see('会籍部')
  // Ticks outlive the search, and the store is ticked only in part because other departments are
  // not.
  expect([ticked('私教部').checked, ticked('Tessaro 滨江店').indeterminate]).toEqual([true, true])
  await tap('确认')
  const ids = await answer
  expect(ids).toEqual(expect.arrayContaining([1003, 1006]))
  expect(ids).not.toContain(1002)
})

test('a tree that is lost can be asked for again, and nobody ticked is an answer too', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  const { pickScope } = await import('./pickScope')
  const mend = club.fail('/listDeptLeve')
  const answer = pickScope('member')
  await see('加载失败')
  mend()
  await tap('加载失败')
  await see('前台')
  await tap('确认')
  // An empty list means confirmed with nobody ticked; leaving the picker without a choice would
  // give undefined.
  expect(await answer).toEqual([])
})
