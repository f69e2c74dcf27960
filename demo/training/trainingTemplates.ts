import type { Club } from '../club'
import { refuse, wrongCall } from '../shared/answers'
import type { StaffMember } from '../shared/staff'

/** One exercise with its sets; the units of a set, and its values, are joined by commas. */
export interface TemplateMovement {
  type: number
  typeName: string
  positionId: number | string
  positionName?: string
  movementsId: number | string
  movementsName: string
  describe?: string
  groupList: { unit: string; value: string }[]
}

export interface TrainingTemplate {
  id: number
  name: string
  /** What the lesson aims at. */
  log: Record<string, unknown>
  stageList: { type: number; name: string }[]
  movementList: TemplateMovement[]
}

export interface TemplateFolder {
  id: number
  name: string
  /** A coach's own; the club's system folders belong to nobody. */
  sysUserId?: number
  templates: TrainingTemplate[]
}

export const canManageSystem = ({ job }: StaffMember) => job.includes(5)

/** Whom a folder belongs to can be seen, and changed: everybody sees the system's. */
export function folderOf({ templateFolders }: Club, person: StaffMember, id: unknown, toChange = false) {
  const folder = templateFolders.find((one) => one.id === Number(id)) ?? refuse('该文件夹不存在')
  const { sysUserId } = folder
  if (sysUserId && sysUserId !== person.id) refuse('该文件夹不存在')
  if (toChange && !sysUserId && !canManageSystem(person)) refuse('系统模板不支持直接修改')
  return folder
}

export function templateOf(club: Club, person: StaffMember, id: unknown, toChange = false) {
  const holder = club.templateFolders.find(({ templates }) => templates.some((one) => one.id === Number(id)))
  if (!holder) return refuse('该模板不存在')
  const folder = folderOf(club, person, holder.id, toChange)
  return { folder, template: folder.templates.find((one) => one.id === Number(id))! }
}

export function checkMovements(movements: TemplateMovement[], stages: TrainingTemplate['stageList']) {
  for (const { movementsName, type, groupList } of movements) {
    if (!stages.some((stage) => stage.type === type)) wrongCall(`${movementsName} stands in no stage`)
    const isUneven = ({ unit, value }: { unit: string; value: string }) =>
      unit.split(',').length !== value.split(',').length
    if (groupList.some(isUneven)) wrongCall(`a set of ${movementsName} has not as many values as units`)
  }
}
