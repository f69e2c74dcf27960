/*
 * Describes template folders and decides who may see or change them. templateOf finds the folder
 * that holds a template and leaves the question of rights to folderOf, so both follow the same
 * rules. checkMovements tests the contents of a template and ends the call at the first movement
 * that does not fit.
 */
import type { LoggedMovement, TrainingLog, TrainingStage } from '@/api/trainingLogs'
import type { Club } from '../club'
import { refuse, wrongCall } from '../shared/answers'
import type { StaffMember } from '../shared/staff'

export interface TrainingTemplate {
  id: number
  name: string
  /** The aims of the lesson. */
  log: TrainingLog
  stageList: TrainingStage[]
  movementList: LoggedMovement[]
}

export interface TemplateFolder {
  id: number
  name: string
  /** The coach whose folder it is. Undefined for the club's system folders. */
  sysUserId?: number
  templates: TrainingTemplate[]
}

export const canManageSystem = ({ job }: StaffMember) => job.includes(5)

/** Finds a folder that the person can see or, with `toChange`, change. System folders can be seen by everybody. */
export function folderOf({ templateFolders }: Club, person: StaffMember, id: unknown, toChange = false) {
  const folder = templateFolders.find((one) => one.id === Number(id)) ?? refuse('该文件夹不存在')
  const { sysUserId } = folder
  // Another coach's folder gets the same answer as one that does not exist. System folders pass,
  // as they have no sysUserId.
  if (sysUserId && sysUserId !== person.id) refuse('该文件夹不存在')
  if (toChange && !sysUserId && !canManageSystem(person)) refuse('系统模板不支持直接修改')
  return folder
}

export function templateOf(club: Club, person: StaffMember, id: unknown, toChange = false) {
  // Searches everyone's folders; whether the person may use the one found is settled by folderOf
  // below.
  const holder = club.templateFolders.find(({ templates }) => templates.some((one) => one.id === Number(id)))
  if (!holder) return refuse('该模板不存在')
  const folder = folderOf(club, person, holder.id, toChange)
  return { folder, template: folder.templates.find((one) => one.id === Number(id))! }
}

export function checkMovements(movements: LoggedMovement[], stages: TrainingStage[]) {
  for (const { movementsName, type, groupList } of movements) {
    if (!stages.some((stage) => stage.type === type)) wrongCall(`${movementsName} stands in no stage`)
    // Units and values are lists joined by commas and have to be equally long: two units go with
    // '20,12', while '20' alone counts 1 against 2.
    const isUneven = ({ unit, value }: { unit: string; value: string }) =>
      unit.split(',').length !== value.split(',').length
    if (groupList.some(isUneven)) wrongCall(`a set of ${movementsName} has not as many values as units`)
  }
}
