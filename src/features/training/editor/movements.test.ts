import { expect, test } from 'vitest'
import { addSet, type ChosenMovement, encodeMovements, takeChoice, unitValue } from './movements'
import { createDefaultStageList, type EditedStage, type StageMovement } from './trainingStage'

const chosen = (movementsId: number, more: Partial<ChosenMovement> = {}): ChosenMovement => ({
  keyId: `5-${movementsId}`,
  positionId: 5,
  positionName: '腿部',
  equipmentId: 1,
  equipmentName: '杠铃',
  movementsId,
  movementsName: `动作${movementsId}`,
  unit: 'kg,次',
  value: '20,12',
  groupNum: 2,
  ...more,
})

function stageWith(...ids: number[]): EditedStage {
  const stage = createDefaultStageList()[1]
  takeChoice(stage, { list: ids.map((id) => chosen(id)), ids: ids.map((id) => `5-${id}`) }, false)
  return stage
}
const ids = ({ list }: EditedStage) => list.map(({ movementsId }) => movementsId)

test.each([
  ['a log keeps its order and takes new ones last', false, [1, 3, 9]],
  ['a template is arranged as it was chosen', true, [9, 3, 1]],
])('%s', (_, inChosenOrder, order) => {
  const stage = stageWith(1, 2, 3)
  stage.list[2].groupList[0][0].value = '80'
  takeChoice(stage, { ids: ['5-9', '5-3', '5-1'], list: [chosen(9), chosen(3)] }, inChosenOrder)
  expect(ids(stage)).toEqual(order)
  const kept = stage.list.find(({ movementsId }) => movementsId === 3)!
  expect(kept.groupList[0]).toEqual([
    { unit: 'kg', value: '80' },
    { unit: '次', value: '12' },
  ])
  takeChoice(stage, {}, inChosenOrder)
  expect(stage.list).toEqual([])
})

test('a movement begins with its usual sets, one more is like the last', () => {
  const stage = createDefaultStageList()[0]
  const list = [
    chosen(1, { unit: 'kg,次,秒', value: '20,12' }),
    chosen(2, { groupNum: null }),
    chosen(3, { value: null }),
  ]
  takeChoice(stage, { ids: ['5-1', '5-2', '5-3'], list }, false)
  const [first, withoutSets, withoutValues] = stage.list
  first.groupList[1][1].value = unitValue('8,5')
  for (const movement of [first, withoutSets]) addSet(movement)
  first.groupList[2][0].value = '30'
  const sets = ({ groupList }: StageMovement) =>
    groupList.map((set) => set.map(({ value, unit }) => value + unit).join())
  expect([first, withoutSets, withoutValues].map(sets)).toEqual([
    ['20kg,12次', '20kg,8，5次', '30kg,8，5次'],
    ['20kg,12次'],
    ['kg', 'kg'],
  ])
})

test('movements travel stage by stage with their sets joined', () => {
  const [stage, other] = [stageWith(1), stageWith(2)]
  stage.list[0].describe = '减脂50%&塑形+'
  const set = { unit: 'kg,次', value: '20,12' }
  expect(encodeMovements([stage, other])[0]).toEqual({
    type: 2,
    typeName: '力量训练',
    positionId: 5,
    positionName: '腿部',
    movementsId: 1,
    movementsName: '动作1',
    describe: '减脂50%&塑形+',
    groupList: [set, set],
  })
  expect(encodeMovements([stage, other], true)[1]).toMatchObject({ typeIndex: 1, subIndex: 0 })
})
