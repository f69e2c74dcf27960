import type { TrainingLog, TrainingStage } from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { store, stored, storeSafely } from '@/platform/storage'
import { createDefaultStageList, type EditedStage } from './trainingStage'

export interface TemplateDraft {
  hideTarget: boolean
  hideTraining: boolean
  targetForm: TrainingLog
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
    TEMP_ADD_TEMPLATE_PAYLOAD: { trainingTemplateLog: TrainingLog; stageList: TrainingStage[]; movementList: object[] }
  }
}
type DraftKey = `log-draft-${string}` | `logTemplate-draft-${string}`
type DraftAt<Key extends DraftKey> = Key extends `log-${string}` ? LogDraft : TemplateDraft

/** Gives back what was kept, and forgets it. */
export function takeDraft<Key extends DraftKey>(key: Key) {
  const draft = stored(key) as DraftAt<Key> | undefined
  if (draft) store(key, undefined)
  return draft
}

/** What an editor holds before anything has been entered. */
const isEmpty = ({ targetForm, typeList }: TemplateDraft) =>
  !Object.values(targetForm).some(Boolean) && JSON.stringify(typeList) === JSON.stringify(createDefaultStageList())

/**
 * Whoever leaves the editor is asked whether to keep what it holds, by the title bar's arrow (`mayLeave`) and by the back
 * key. `read` gives what to keep; nothing where there is nothing to ask.
 */
export function useDraft<Key extends DraftKey>(key: Key | undefined, read: () => DraftAt<Key> | undefined) {
  const page = usePage()
  /** What was kept before and is gone on with here. */
  let taken: DraftAt<Key> | undefined
  let hasKept = false

  async function keep() {
    const draft = read()
    // it may have been saved while the question stood open, and nothing takes the place of what was kept earlier
    if (!draft || (isEmpty(draft) && stored(key!))) return true
    try {
      await storeSafely(key!, draft as never)
      return (hasKept = true)
    } catch (error) {
      toast((error as Error).message)
      return false
    }
  }

  async function askToKeep() {
    const isKept = await page.ask({ text: '将此次编辑保留？', no: '不保留', yes: '保留' })
    if (isKept === undefined || (isKept && !(await keep()))) return
    taken = undefined
    page.back()
  }

  function mayLeave() {
    if (key === undefined || read() === undefined) return true
    void askToKeep()
    return false
  }
  page.onSystemBack(() => !mayLeave())
  // whoever left without being asked has not given it up, and the phone may end an app that is out of sight
  const putBack = () => taken && !stored(key!) && store(key!, taken as never)
  page.on('unload', putBack)
  page.on('hide', putBack)
  page.on('show', () => taken && store(key!, undefined))

  return {
    mayLeave,
    take: () => (taken = key && takeDraft(key)),
    /** What it holds has been saved, perhaps after the person had left and kept it. */
    drop() {
      if (taken || hasKept) store(key!, undefined)
      taken = undefined
    },
  }
}
