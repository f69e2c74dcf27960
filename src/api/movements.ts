import { at, get, post, type ApiResponse } from './request'
import type { ById, Id, Named, PageAnswer, Paged } from './types'

/** `unit` and `value` hold its quantities, joined by commas. */
export interface CatalogueMovement {
  id: Id
  name: string
  unit?: string | null
  value?: string | null
  /** How many sets it usually has. */
  groupNum?: number | string | null
}
export interface EquipmentGroup {
  equipmentId: Id
  equipmentName: string
  movementsList: CatalogueMovement[]
}

/** Everything at once, by part of the body; those without movements may be missing. */
export const movementsCatalog = () =>
  get<ApiResponse<{ positions: Named[]; movementsByPosition?: Record<string, EquipmentGroup[]> }>>(
    at`/staff/training/movementsCatalog`,
  )
export const positionList = () => get<ApiResponse<Named[]>>(at`/staff/training/positionList`)
export const movementsList = (query: { positionId: Id }) =>
  post<ApiResponse<EquipmentGroup[] | null>>(at`/staff/training/movementsList/${query.positionId}`, query)
export const listTrainingEquipment = (query: Paged) =>
  post<PageAnswer<Named & { noallowed?: unknown }>>(at`/staff/training/listTrainingEquipment`, query)

/** A movement of the coach's own; `unit` and `value` hold up to three entries joined by commas. */
export interface Movement {
  name: string
  positionList: Id[]
  equipmentList: Id[]
  groupNum: number | string
  unit: string
  value: string
}
export const trainingMovementsInfo = (query: ById) =>
  post<ApiResponse<Omit<Movement, 'positionList' | 'equipmentList'> & { equipmentList?: Named[] | null }>>(
    at`/staff/training/trainingMovementsInfo/${query.id}`,
    query,
  )
export const addTrainingMovements = (body: Movement) => post(at`/staff/training/addTrainingMovements`, body)
export const updateTrainingMovements = (body: Movement & ById) =>
  post(at`/staff/training/updateTrainingMovements`, body)
export const delTrainingMovements = (body: ById) => post(at`/staff/training/delTrainingMovements`, body)
