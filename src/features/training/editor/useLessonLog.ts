import { reactive } from 'vue'
import { done } from '@/api/request'
import { logDetail, type LoggedClass, type TrainingLog, trainingLogByNum } from '@/api/trainingLogs'
import { selectTrainingTemplate } from '@/api/trainingTemplates'
import type { Id, Named } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { registerLoader } from '@/shared/composables/pageLoaders'
import type { AnswerStatus } from '@/shared/composables/useAnswer'
import { logMistake } from '@/shared/lib/logMistake'
import { setFields } from '@/shared/lib/setFields'
import { useCentral } from '@/shared/session/central'
import { isWritten } from '@/shared/training/trainingLog'
import type { LogDraft } from './drafts'
import { remember } from './enteredSince'
import { encodeMovements } from './movements'
import { type Editor, readCodes } from './targets'
import {
  buildStageTypeList,
  createDefaultStageList,
  type EditedStage,
  extractStageListFromResponse,
  normalizeStageTypeList,
} from './trainingStage'
import { useSendLog } from './useSendLog'

/** All that belongs to one log. */
interface Content {
  /** None for a lesson without a log. */
  logId?: Id
  templateId?: Id
  templateName?: string
  form: TrainingLog
  stages: EditedStage[]
}

interface Place {
  /** The lesson shown. */
  num?: number
  /** What the back end tells of the lesson chosen last: its booking and times. */
  booked?: LoggedClass
  /** Of the log that the page was opened for: until it is there, nothing may be typed or sent. */
  status: AnswerStatus
  /** Logs and templates on their way: until they are here, nobody knows whose the form is. */
  underWay: number
  /** The sections that are folded up. */
  hideTarget: boolean
  hideTraining: boolean
}

interface Opening {
  of: Exclude<Editor, 'template'>
  mCourseId?: Id
  /** The log that the page was opened for, and its lesson's number if it has one. */
  logId?: Id
  num?: Id
}

const isBooking = (id: unknown) => Boolean(id) && id !== '0'

/** They are held apart from a log's other fields. */
const lists = { movementsList: undefined, movementList: undefined, stageList: undefined }

/**
 * The lesson that an editor is turned to, and its log: what the form holds always belongs to the number shown. A lesson's
 * log is laid over what had been entered before the first one came; a lesson without a log brings that back.
 */
export function useLessonLog({ of, mCourseId = '', logId, num }: Opening) {
  const page = usePage()
  const none = of === 'log' ? '' : 0
  const state = reactive<Content & Place>({
    logId: undefined,
    templateId: undefined,
    templateName: undefined,
    form: {
      targetMuscle: '',
      sleepStatus: none,
      eatStatus: none,
      consume: '',
      completion: 0,
      classAtmosphere: 0,
      classStrength: 0,
      summary: '',
    },
    stages: createDefaultStageList(),
    num: Number(num) || undefined,
    booked: undefined,
    status: logId ? 'loading' : 'there',
    underWay: 0,
    hideTarget: false,
    hideTraining: false,
  })

  const heldNow = () => JSON.stringify([state.form, state.stages])
  /** The form as it was loaded or last saved. */
  let unchanged = heldNow()

  let entered: Content | undefined
  function take(record: TrainingLog, answer: unknown) {
    const { logId, templateId, templateName, form, stages } = state
    entered ??= { logId, templateId, templateName, form, stages }
    setFields(state, {
      logId: record.id,
      templateId: record.trainingTemplateId,
      templateName: record.trainingTemplateName,
      form: { ...entered.form, ...record, ...readCodes(of, record), ...lists },
      stages: buildStageTypeList(
        extractStageListFromResponse(answer, record),
        record.movementsList ?? record.movementList,
      ),
    })
    unchanged = heldNow()
  }

  let lastTurn: Promise<unknown> = Promise.resolve()
  let enteredSince = remember(state)
  /**
   * Answers are taken in the order in which they were asked for, however late they come. What is entered meanwhile is
   * laid over them.
   */
  function inTurn<Answer>(asked: Promise<Answer>, take: (answer: Answer) => void) {
    const before = lastTurn
    const turn = asked.then(async (answer) => {
      await before
      const layOver = enteredSince(state)
      take(answer)
      layOver(state)
      enteredSince = remember(state)
    })
    if (!state.underWay++) enteredSince = remember(state)
    lastTurn = turn.catch(() => {}).then(() => void state.underWay--)
    return turn
  }

  function tell(error: unknown) {
    // every other trouble has been shown already
    if (error instanceof NoAnswer) toast('网络异常，请重试')
    logMistake(error)
  }

  const logOf = (num: number) => done(trainingLogByNum({ id: mCourseId, num }))

  /** The lesson that the form is filed under. */
  let formNum = state.num
  /** Files what the form holds under another lesson. */
  const assignTo = (num?: number) => void (state.num = formNum = num)

  let choices = 0
  /** Turns to another lesson of the course. Of several choices the last one counts. */
  async function choose(num: number) {
    const choice = ++choices
    state.num = num
    try {
      await inTurn(logOf(num), (answer) => {
        if (choice !== choices) return
        formNum = num
        state.status = 'there'
        state.booked = answer.info?.baseInfo ?? {}
        if (answer.info?.trainingInfo) return take(answer.info.trainingInfo, answer)
        // a log that was added meanwhile stays where it is
        setFields(state, { ...entered, logId: undefined })
        entered = undefined
      })
    } catch (error) {
      if (choice === choices) state.num = formNum
      tell(error)
    }
  }

  async function openedLog() {
    const answer = state.num && (await logOf(state.num))
    // a log that has no number yet is found by none
    return answer && answer.info?.trainingInfo ? answer : done(logDetail({ logId: logId! }))
  }

  /** Asks for the log that the page was opened for; true when it came. What is shown stays until then. */
  async function load() {
    if (state.status === 'failed') state.status = 'loading'
    try {
      await inTurn(openedLog(), (answer) => {
        if (!answer.info?.trainingInfo) throw new NoAnswer()
        take(answer.info.trainingInfo, answer)
        state.status = 'there'
      })
      return true
    } catch (error) {
      if (state.status === 'there') tell(error)
      else state.status = 'failed'
      return false
    }
  }
  const retry = registerLoader({ hasFailed: () => state.status === 'failed', load })
  if (logId) void load()

  /** Brings its aims, stages and movements, and nothing else. */
  async function applyTemplate({ id, name }: Named) {
    try {
      await inTurn(done(selectTrainingTemplate({ id })), (answer) => {
        const record: TrainingLog = answer.info?.trainingTemplateLogList?.[0] ?? {}
        const { targetMuscle = state.form.targetMuscle, consume = state.form.consume } = record
        setFields(state.form, { targetMuscle, consume, ...readCodes(of, record) })
        setFields(state.form, { name: answer.info?.name, trainingTemplateId: id, trainingTemplateName: name })
        setFields(state, { templateId: id, templateName: name })
        state.stages = buildStageTypeList(extractStageListFromResponse(answer, record), record.movementList)
      })
    } catch (error) {
      tell(error)
    }
  }

  // the list of templates leaves the chosen one with the app and goes back
  const central = useCentral()
  page.on('show', () => {
    const template = central.logTemplateData
    if (!template) return
    central.SET_LOG_TEMPLATE_DATA(null)
    void applyTemplate(template)
  })

  /** Goes on with what was left half written. */
  function restore({ targetForm, typeList, templateId, templateName, hideTarget, hideTraining }: LogDraft) {
    setFields(state.form, targetForm)
    setFields(state, { templateId, templateName, stages: normalizeStageTypeList(typeList).typeList })
    setFields(state, { hideTarget: Boolean(hideTarget), hideTraining: Boolean(hideTraining) })
  }

  /** What is sent. The booking that the page was opened for gives way to the log's own. */
  function record({ appointmentId, isEnd }: { appointmentId?: Id; isEnd: 0 | 1 }) {
    const { typeList, stageList } = normalizeStageTypeList(state.stages)
    state.stages = typeList
    const { form, num = '' } = state
    return {
      ...form,
      appointmentId: isBooking(form.appointmentId) ? form.appointmentId : appointmentId,
      consumme: form.consume || 0,
      isEnd,
      mCourseId,
      num,
      id: state.logId,
      stageList,
      movementList: encodeMovements(typeList),
    }
  }

  const sendLog = useSendLog(logOf)
  /** Adds the log, or updates the one that the form holds. */
  async function send(sent: ReturnType<typeof record>) {
    state.logId = await sendLog({ ...sent, id: state.logId }, isWritten(state.form.isEnd))
    unchanged = heldNow()
  }

  const share = (appointmentId: Id = '') =>
    page.replace('/pages/home/trainingPlan/logShare', { logId: state.logId ?? '', appointmentId })

  const isChanged = () => heldNow() !== unchanged
  return Object.assign(state, { choose, assignTo, load, retry, applyTemplate, restore, record, send, share, isChanged })
}

export type LessonLog = ReturnType<typeof useLessonLog>
