/*
 * Runs one table of area and search words through `findCameras` and compares the ids of the
 * cameras that are left, in their original order.
 */
import { expect, test } from 'vitest'
import { findCameras } from './findCameras'

/**
 * Area 8 comes once as text and once as a number, and both must match '8'.
 */
const cameras = [
  { id: 1, name: '前台', sn: 'c2-0413', groupId: 7, groupName: '一楼大厅' },
  { id: 2, name: '跑步机区', sn: 'C2-0421', groupId: '8', groupName: '有氧区' },
  { id: 3, name: null, groupId: 8 },
]

test.each([
  ['', '', [1, 2, 3]],
  ['', '  ', [1, 2, 3]],
  ['', ' C2-0413 ', [1]],
  ['', '有氧', [2]],
  ['7', '', [1]],
  ['8', '', [2, 3]],
  ['7', '跑步', []],
])('in area %j the words %j find %j', (area, words, ids) => {
  expect(findCameras(cameras, area, words).map(({ id }) => id)).toEqual(ids)
})
