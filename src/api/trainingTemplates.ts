import { at, post, type ApiResponse } from './request'
import type { LoggedMovement, TrainingLog, TrainingStage } from './trainingLogs'
import type { ById, Id, Named, PageAnswer, Paged } from './types'

/** 1: a submitted training log asks whether to become a template. */
export const getIsTrainingLog = () => post<ApiResponse<number>>(at`/staff/StaffController/getIsTrainingLog`)
export const setIsTrainingLog = (body: { val: number }) => post(at`/staff/StaffController/setIsTrainingLog`, body)

export interface TemplateFolder extends Named {
  /** 1 is a system folder. */
  type: number
  trainingTemplateList: (Named & {
    trainingTemplateLogMapList: { trainingTemplateLogMovementsList: Pick<LoggedMovement, 'movementsName'>[] }[]
  })[]
}
export const trainingTemplateGroupList = (query: Paged) =>
  post<PageAnswer<TemplateFolder> & { canManageSystemTemplate?: boolean }>(
    at`/staff/trainingTemplate/trainingTemplateGroupList`,
    query,
  )
export const addTrainingTemplateGroup = (body: { name: string }) =>
  post(at`/staff/trainingTemplate/addTrainingTemplateGroup`, body)
export const updateTrainingTemplateGroup = (body: Named) =>
  post(at`/staff/trainingTemplate/updateTrainingTemplateGroup`, body)
export const delTrainingTemplateGroup = (body: ById) => post(at`/staff/trainingTemplate/delTrainingTemplateGroup`, body)

/** With `needConfirmOverwrite` nothing was published: ask with `message` (else `msg`) and send again. */
export const publishSystemTemplateGroup = (body: { groupId: Id; overwrite: boolean }) =>
  post<ApiResponse & { needConfirmOverwrite?: boolean; message?: string }>(
    at`/staff/trainingTemplate/publishSystemTemplateGroup`,
    body,
  )

export interface Template {
  name: string
  /** Its folder. */
  trainingGroupId?: Id
  trainingTemplateLog: TrainingLog
  stageList: TrainingStage[]
  movementList: LoggedMovement[]
}
export interface TemplateDetail {
  name: string
  trainingGroupId: Id
  /** The first one counts. */
  trainingTemplateLogList?: TrainingLog[]
}
export const selectTrainingTemplate = (query: ById) =>
  post<ApiResponse<TemplateDetail>>(at`/staff/trainingTemplate/selectTrainingTemplate`, query)
/** `info` is the new template's id. */
export const addTrainingTemplate = (body: Template) =>
  post<ApiResponse<Id>>(at`/staff/trainingTemplate/addTrainingTemplate`, body)
export const updateTrainingTemplate = (body: Template & ById) =>
  post<ApiResponse<Id | null>>(at`/staff/trainingTemplate/updateTrainingTemplate`, body)
export const delTrainingTemplate = (body: ById) => post(at`/staff/trainingTemplate/delTrainingTemplate`, body)
export const moveTrainingTemplate = (moves: { id: Id; trainingGroupId: Id }[]) =>
  post(at`/staff/trainingTemplate/moveTrainingTemplate`, moves)
