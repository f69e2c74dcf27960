/*
 * Converts a training template between the form that is edited and the shapes the back end answers
 * with and takes. A form starts from newTemplate or readTemplate and goes back through
 * templateBody. In between, the stages with their movements live in typeList, while targetForm
 * holds the remaining fields and the name.
 */
import type { ApiResponse } from '@/api/request'
import type { TrainingLog } from '@/api/trainingLogs'
import type { Template, TemplateDetail } from '@/api/trainingTemplates'
import type { Id } from '@/api/types'
import type { TemplateDraft } from '../editor/drafts'
import { encodeMovements } from '../editor/movements'
import { readCodes } from '../editor/targets'
import {
  buildStageTypeList,
  createDefaultStageList,
  type EditedStage,
  extractStageListFromResponse,
  normalizeStageTypeList,
} from '../editor/trainingStage'

export interface EditedTemplate {
  /** The folder that the template is saved in. */
  folderId?: Id
  targetForm: TrainingLog & { name: string }
  typeList: EditedStage[]
}

const emptyForm = () => ({
  name: '',
  targetMuscle: '',
  sleepStatus: 0,
  eatStatus: 0,
  consume: '',
  completion: 0,
  classAtmosphere: 0,
  classStrength: 0,
  summary: '',
})

/** A new template, filled from a draft if there is one. */
export const newTemplate = (folderId?: Id, kept?: Partial<TemplateDraft>): EditedTemplate => ({
  folderId,
  targetForm: { ...emptyForm(), ...kept?.targetForm },
  typeList: kept ? normalizeStageTypeList(kept.typeList).typeList : createDefaultStageList(),
})

export function readTemplate(answer: ApiResponse<TemplateDetail>): EditedTemplate {
  const { name, trainingGroupId, trainingTemplateLogList } = answer.info
  // A template without a log still gives a full form, made of the empty values.
  const log = trainingTemplateLogList?.[0] ?? {}
  const { movementList, ...fields } = log
  // This changes only the copy made by the rest pattern. The log keeps its stageList, which is
  // still read below.
  delete fields.stageList
  return {
    folderId: trainingGroupId,
    targetForm: { ...emptyForm(), ...fields, ...readCodes('template', fields), name: name ?? '' },
    typeList: buildStageTypeList(extractStageListFromResponse(answer, log), movementList),
  }
}

/**
 * The trimmed name goes into both the template and its log, and so do the normalized stages. An
 * empty folderId is sent as undefined.
 */
export function templateBody({ folderId, targetForm, typeList }: EditedTemplate): Template {
  const name = targetForm.name.trim()
  const { stageList } = normalizeStageTypeList(typeList)
  return {
    trainingGroupId: folderId || undefined,
    name,
    trainingTemplateLog: { ...targetForm, name, stageList },
    stageList,
    movementList: encodeMovements(typeList, true),
  }
}
