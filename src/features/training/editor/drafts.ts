import { shallowRef } from 'vue'
import type { Id } from '@/api/session'
import type { Row } from '@/api/types'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { store, stored } from '@/platform/storage'
import type { TargetFields } from './targets'
import type { EditedStage, TrainingStage } from './trainingStage'

export interface TemplateDraft {
  hideTarget: boolean
  hideTraining: boolean
  targetForm: TargetFields
  typeList: EditedStage[]
}
export interface LogDraft extends TemplateDraft {
  logId: Id | null
  appointmentId: Id
  templateId: Id
  templateName: string
  num: Id
}
declare module '@/platform/storage' {
  interface StoredValues {
    /** By the member's course. */
    [log: `log-draft-${string}`]: LogDraft
    /** By the folder that the template is for, or "new". */
    [template: `logTemplate-draft-${string}`]: TemplateDraft
  }
  interface HandedOn {
    /** A saved log on its way to become a template. */
    TEMP_ADD_TEMPLATE_PAYLOAD: { trainingTemplateLog: Row; stageList: TrainingStage[]; movementList: Row[] }
  }
}
type DraftKey = `log-draft-${string}` | `logTemplate-draft-${string}`
type DraftAt<Key extends DraftKey> = Key extends `log-${string}` ? LogDraft : TemplateDraft

/** The kept one, which is kept no longer. */
export function takeDraft<Key extends DraftKey>(key: Key) {
  const draft = stored(key) as DraftAt<Key> | undefined
  if (draft) store(key, undefined)
  return draft
}

export type AskedDraft = Pick<ReturnType<typeof useDraft>, 'isAsking' | 'stay' | 'leave' | 'keep'>

/**
 * Whoever leaves the editor is asked whether to keep what it holds, by the title bar's arrow (`mayLeave`) and by the back
 * key. `read` gives what to keep; nothing where there is nothing to ask.
 */
export function useDraft<Key extends DraftKey>(key: Key | undefined, read: () => DraftAt<Key> | undefined) {
  const page = usePage()
  const isAsking = shallowRef(false)

  function mayLeave() {
    isAsking.value = key !== undefined && read() !== undefined
    return !isAsking.value
  }
  page.onSystemBack(() => !mayLeave())

  function leave() {
    isAsking.value = false
    page.back()
  }

  return {
    isAsking,
    mayLeave,
    stay: () => void (isAsking.value = false),
    leave,
    keep() {
      try {
        store(key!, read() as never)
      } catch {
        return toast('手机存储空间不足，请清理后重试')
      }
      leave()
    },
    take: () => key && takeDraft(key),
  }
}
