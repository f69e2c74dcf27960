import type { EquipmentGroup } from '@/api/movements'
import type { Club } from '../club'
import { nextId } from '../shared/rows'

/** A movement of the catalogue. `unit` and `value` are lists of the same length, joined by commas. */
export interface Movement {
  id: number
  name: string
  /** The parts of the body that it is for; 0 holds those that coaches have added. */
  positions: number[]
  equipmentId: number
  unit: string
  value: string
  groupNum?: number | string
  /** The coach who has added it. Undefined for the club's own. */
  ownerId?: number
}

const named = (names: string) => names.split(' ').map((name, n) => ({ id: n + 1, name }))
export const positions = named('胸部 背部 肩部 手臂 腿部 臀部 核心 有氧 拉伸 康复')
export const equipment = named('杠铃 哑铃 史密斯机 壶铃 绳索 固定器械 弹力带 自重 有氧器械 泡沫轴')

export const ownPosition = { id: 0, name: '自定义' }

const nameOf = (rows: { id: number; name: string }[], id: number) => rows.find((row) => row.id === id)?.name ?? ''

export const equipmentOf = ({ equipmentId }: Movement) => ({
  id: equipmentId,
  name: nameOf(equipment, equipmentId),
})

/** A part of the body in the catalogue, as one coach sees it: its movements by equipment. */
export function groupsAt({ movements }: Club, positionId: number, coachId: number): EquipmentGroup[] {
  const there = movements.filter(
    ({ positions, ownerId }) => positions.includes(positionId) && (ownerId === undefined || ownerId === coachId),
  )
  return equipment
    .map(({ id, name }) => ({
      equipmentId: id,
      equipmentName: name,
      movementsList: there
        .filter(({ equipmentId }) => equipmentId === id)
        .map(({ id, name, unit, value, groupNum }) => ({ id, name, unit, value, groupNum })),
    }))
    .filter(({ movementsList }) => movementsList.length)
}

/** Adds a movement, or replaces the one with the same id. */
export function keepMovement(
  { movements }: Club,
  { id = nextId(movements), ...told }: Omit<Movement, 'id'> & { id?: number },
) {
  const movement = { ...told, id }
  const place = movements.findIndex((one) => one.id === id)
  movements.splice(place < 0 ? movements.length : place, 1, movement)
  return movement
}

/**
 * A movement as logs and templates hold it, with a text of values for each set: `trained(club, '杠铃深蹲', '40,12')`.
 * The caller adds its stage, `type` and `typeName`.
 */
export function trained({ movements }: Club, name: string, ...sets: string[]) {
  const movement = movements.find((one) => one.name === name)
  if (!movement) throw new Error(`the catalogue has no ${name}`)
  const {
    id,
    positions: [positionId],
    unit,
    value,
  } = movement
  return {
    positionId,
    positionName: positionId ? nameOf(positions, positionId) : ownPosition.name,
    movementsId: id,
    movementsName: name,
    describe: '',
    dUnit: unit,
    dValue: value,
    groupList: sets.map((values) => ({ unit, value: values })),
  }
}
