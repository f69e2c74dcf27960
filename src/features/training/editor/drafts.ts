import type { TrainingLog, TrainingStage } from '@/api/trainingLogs'
import type { Id } from '@/api/types'
import { back, usePage } from '@/platform/pages'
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
    /** The draft of a log, by the member's course; with "-others" behind it what was typed at a colleague's lesson. */
    [log: `log-draft-${string}`]: LogDraft
    /** The draft of a template, by the id of its folder, or "new". */
    [template: `logTemplate-draft-${string}`]: TemplateDraft
  }
  interface HandedOn {
    /** A saved log that is to become a template. */
    TEMP_ADD_TEMPLATE_PAYLOAD: { trainingTemplateLog: TrainingLog; stageList: TrainingStage[]; movementList: object[] }
  }
}
type DraftKey = `log-draft-${string}` | `logTemplate-draft-${string}`
type DraftAt<Key extends DraftKey> = Key extends `log-${string}` ? LogDraft : TemplateDraft

/** Returns a draft and removes it from the phone. */
export function takeDraft<Key extends DraftKey>(key: Key) {
  const draft = stored(key) as DraftAt<Key> | undefined
  if (draft) store(key, undefined)
  return draft
}

/** Whether a draft is still as the editor was at first. */
const isEmpty = ({ targetForm, typeList }: TemplateDraft) =>
  !Object.values(targetForm).some(Boolean) && JSON.stringify(typeList) === JSON.stringify(createDefaultStageList())

/** The question whether what was entered is to be kept, behind the reason for it. */
export const toKeep = (why = '') => ({ text: `${why}将此次编辑保留？`, no: '不保留', yes: '保留' })
/** The question to whoever leaves while it is being sent. */
export const toLeave = { text: '正在提交，离开后仍会继续，要离开吗？', no: '等待结果', yes: '离开' }

/**
 * Asks people who leave an editor whether to keep what they have entered; while it is being sent, it is kept until that has
 * succeeded. The title bar's arrow has to call `mayLeave`; the back key is handled here. `read` returns the draft;
 * undefined if there is nothing to ask about.
 */
export function useDraft<Key extends DraftKey>(
  key: Key | undefined,
  read: () => DraftAt<Key> | undefined,
  isSending: () => boolean,
) {
  const page = usePage()
  /** The stored draft that this editor goes on with. */
  let taken: DraftAt<Key> | undefined
  /** What this editor has taken from the phone or kept there last. */
  let own: string | undefined

  async function keep() {
    const draft = read()
    // the log may have been saved while the question was open, and an empty draft must not replace a stored one
    if (!draft || (isEmpty(draft) && stored(key!))) return true
    try {
      await storeSafely(key!, draft as never)
      own = JSON.stringify(draft)
      return true
    } catch (error) {
      page.toast((error as Error).message)
      return false
    }
  }

  async function leave() {
    const isSent = isSending()
    const isWanted = await page.ask(isSent ? toLeave : toKeep())
    const stays = isWanted === undefined || (isSent && !isWanted)
    if (stays || (isWanted && !(await keep()))) return
    taken = undefined
    // the person's own step: a page that closes itself has none below it ask again for what is still being sent
    if (page.isInFront()) back()
  }

  function mayLeave() {
    if (key === undefined || read() === undefined) return true
    void leave()
    return false
  }
  page.onSystemBack(() => !mayLeave())
  const isOwnStored = () => own !== undefined && own === JSON.stringify(stored(key!))
  // once it is out of sight, the phone may end the app
  page.on('hide', () => {
    const entered = key && read()
    const draft = entered && !isEmpty(entered) ? entered : taken
    if (!draft || stored(key!)) return
    store(key!, draft as never)
    own = JSON.stringify(draft)
  })
  page.on('show', () => isOwnStored() && store(key!, undefined))
  // if the page closes without a question the draft is given back, but not what was entered: it may be what nobody wanted
  page.on('unload', () => taken && !stored(key!) && store(key!, taken as never))

  return {
    mayLeave,
    take() {
      taken = key && takeDraft(key)
      own = JSON.stringify(taken)
      return taken
    },
    /** To be called once the content has been saved, even if the person has left the page and kept a draft of it. */
    drop() {
      // the next one may have been kept since
      if (isOwnStored()) store(key!, undefined)
      taken = undefined
    },
  }
}
