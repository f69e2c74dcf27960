import { expect, test } from 'vitest'
import {
  buildStageTypeList,
  createDefaultStageList,
  extractStageListFromResponse,
  formatMovementItem,
  normalizeStageTypeList,
  parseRawStageList,
} from './trainingStage'

test.each([
  [[], null],
  ['[]', null],
  ['{"type":1}', null],
  [[null, 7, { name: 'A' }], [{ type: 1, name: 'A' }]],
  [[{ type: '2', name: '  ' }], [{ type: 2, name: '训练阶段2' }]],
  [[{ type: 'x', typeName: ' 拉伸 ' }], [{ type: 1, name: '拉伸' }]],
])('stages of %j', (value, stages) => {
  expect(parseRawStageList(value)).toEqual(stages)
})

test('stages stand in one of seven places', () => {
  const stageList = [{ type: 1, name: '热身' }]
  expect(extractStageListFromResponse({ info: { stageList } }, { stageList: [] })).toEqual(stageList)
  expect(extractStageListFromResponse({ data: { trainingInfo: { stageList } } }, undefined)).toEqual(stageList)
  expect(extractStageListFromResponse({ info: null, stageList }, null)).toEqual(stageList)
  expect(extractStageListFromResponse(undefined, undefined)).toBeNull()
})

test('a movement gets its sets, its usual set and its note', () => {
  const received = {
    logDescribe: '膝盖外展',
    dUnit: 'kg,次',
    dValue: 20,
    groupList: [{ unit: 'kg,次', value: '20' }, null],
  }
  expect(formatMovementItem(received)).toMatchObject({
    describe: '膝盖外展',
    defaultUnitList: [
      { unit: 'kg', value: '20' },
      { unit: '次', value: '' },
    ],
    groupList: [
      [
        { unit: 'kg', value: '20' },
        { unit: '次', value: '' },
      ],
      [{ unit: '', value: '' }],
    ],
  })
  const held = [[{ unit: '次', value: '12' }]]
  expect(formatMovementItem({ describe: '', logDescribe: '旧', groupList: held })).toMatchObject({
    describe: '',
    defaultUnitList: [],
    groupList: held,
  })
})

const names = (stages: { type: number; name: string; list: unknown[] }[]) =>
  stages.map(({ type, name, list }) => `${type} ${name} ${list.length}`)

test('movements find their stages', () => {
  const named = [{ type: 2, typeName: 'A' }, null, { type: 2, typeName: ' B ' }, {}]
  expect(names(buildStageTypeList(null, named))).toEqual(['1 热身 1', '2 B 2', '3 有氧运动 0', '4 冷身 0'])
  const told = [{ type: 1, name: '热身' }]
  const stages = buildStageTypeList(told, [{ type: 7 }, { type: 1, typeName: 'C' }])
  expect(names(stages)).toEqual(['1 热身 1', '7 训练阶段7 1'])
  expect(stages[0].list[0]).toMatchObject({ type: 1, typeName: '热身' })
})

test('stages are numbered by their places', () => {
  const stages = buildStageTypeList([{ type: 1 }, { type: 2 }, { type: 5, name: '拉伸' }], [{ type: 5 }])
  const { typeList, stageList } = normalizeStageTypeList(stages)
  expect(typeList).toBe(stages)
  expect(stageList[2]).toEqual({ type: 3, name: '拉伸' })
  expect(stages[2].list[0]).toMatchObject({ type: 3, typeName: '拉伸' })
  expect(normalizeStageTypeList([]).typeList).toEqual(createDefaultStageList())
})
