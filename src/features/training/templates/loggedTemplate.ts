import { isRecord } from '@/api/request'
import { store, stored } from '@/platform/storage'
import { parseJsonSafely } from '@/shared/lib/readJson'
import { encodeMovements } from '../editor/movements'
import {
  buildStageTypeList,
  DEFAULT_TRAINING_STAGES,
  normalizeStageTypeList,
  parseRawStageList,
} from '../editor/trainingStage'

type Handed = Partial<Record<'trainingTemplateLog' | 'movementList' | 'stageList', string>>

/** The log that is to become a template, from the query and from storage. Either may be missing or broken. */
export function takeLog(query: Handed) {
  const kept = stored('TEMP_ADD_TEMPLATE_PAYLOAD')
  if (kept) store('TEMP_ADD_TEMPLATE_PAYLOAD', undefined)

  const [log, movements] = [parseJsonSafely(query.trainingTemplateLog), parseJsonSafely(query.movementList)]
  const trainingTemplateLog = isRecord(log) ? log : (kept?.trainingTemplateLog ?? {})
  const told =
    parseRawStageList(query.stageList) ??
    parseRawStageList(trainingTemplateLog.stageList) ??
    parseRawStageList(kept?.stageList) ??
    DEFAULT_TRAINING_STAGES
  const typeList = buildStageTypeList(told, Array.isArray(movements) ? movements : kept?.movementList)
  const { stageList } = normalizeStageTypeList(typeList)
  return {
    trainingTemplateLog: { ...trainingTemplateLog, stageList },
    stageList,
    movementList: encodeMovements(typeList),
  }
}
