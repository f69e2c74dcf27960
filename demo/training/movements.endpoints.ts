/*
 * Serves the catalogue of movements and lets coaches keep their own. Reading goes through
 * `groupsAt`, which shows a coach the club's movements and the coach's own. Writing passes `told`,
 * which checks what was sent, and then `keepMovement`; changes and deletions first need `ownOf` to
 * find the movement among those of the person logged in.
 */
import type * as api from '@/api/movements'
import type { Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { equipment, equipmentOf, groupsAt, keepMovement, ownPosition, positions } from './movements'

export const behindLogin: Endpoints = (side, club) => {
  // A movement of the club or of another coach is refused just like an unknown id.
  const ownOf = ({ person }: Login, id: unknown) =>
    club.movements.find((one) => one.id === Number(id) && one.ownerId === person.id) ?? refuse('动作不存在')

  function told({ name, positionList, equipmentList, groupNum, unit, value }: api.Movement, { person }: Login) {
    if (positionList.length !== 1 || positionList[0] !== 0) wrongCall('an own movement belongs to position 0')
    const [equipmentId] = equipmentList.map(Number)
    if (!equipment.some(({ id }) => id === equipmentId)) wrongCall('no such equipment')
    // Units and values are matched by place: 'kg,次' goes with '20,12', while '20' alone is a wrong
    // call.
    if (unit.split(',').length !== value.split(',').length) wrongCall('units and values differ in number')
    return { name, positions: [0], equipmentId, unit, value, groupNum, ownerId: person.id }
  }

  side.get('/staff/training/movementsCatalog', (c) => {
    // Pairs of position id and groups, which become the keys and values of `movementsByPosition`.
    // Position 0 is among them, though `positions` in the answer does not list it.
    const groups = [...positions, ownPosition].map(({ id }) => [id, groupsAt(club, id, c.var.login.person.id)] as const)
    // parts of the body without movements are left out
    return ok<typeof api.movementsCatalog>({
      positions,
      movementsByPosition: Object.fromEntries(groups.filter(([, list]) => list.length)),
    })
  })
  side.get('/staff/training/positionList', () => ok<typeof api.positionList>(positions))
  side.post('/staff/training/movementsList/:id', async (c) => {
    const { positionId } = await needs<typeof api.movementsList>(c, 'positionId')
    return ok<typeof api.movementsList>(groupsAt(club, Number(positionId), c.var.login.person.id))
  })
  side.post('/staff/training/listTrainingEquipment', async (c) => {
    const { page, limit } = await needs<typeof api.listTrainingEquipment>(c, 'page', 'limit')
    return ok<typeof api.listTrainingEquipment>(null, { page: paged(equipment, page, limit) })
  })

  side.post('/staff/training/trainingMovementsInfo/:id', (c) => {
    const movement = ownOf(c.var.login, c.req.param('id'))
    const { name, unit, value, groupNum = '' } = movement
    return ok<typeof api.trainingMovementsInfo>({ name, unit, value, groupNum, equipmentList: [equipmentOf(movement)] })
  })
  const fields = ['name', 'positionList', 'equipmentList', 'groupNum', 'unit', 'value'] as const
  side.post('/staff/training/addTrainingMovements', async (c) =>
    ok<typeof api.addTrainingMovements>(
      keepMovement(club, told(await needs<typeof api.addTrainingMovements>(c, ...fields), c.var.login)).id,
    ),
  )
  side.post('/staff/training/updateTrainingMovements', async (c) => {
    const sent = await needs<typeof api.updateTrainingMovements>(c, 'id', ...fields)
    // This has to come before `keepMovement`, which would add a movement under an unknown id and
    // replace one that belongs to somebody else.
    const { id } = ownOf(c.var.login, sent.id)
    keepMovement(club, { ...told(sent, c.var.login), id })
    return ok()
  })
  side.post('/staff/training/delTrainingMovements', async (c) => {
    const { id } = await needs<typeof api.delTrainingMovements>(c, 'id')
    // `ownOf` refuses before `indexOf` can give -1, with which `splice` would remove the last
    // movement.
    club.movements.splice(club.movements.indexOf(ownOf(c.var.login, id)), 1)
    return ok()
  })
}
