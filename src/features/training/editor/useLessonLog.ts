import { reactive } from 'vue'
import { done, type Voice } from '@/api/request'
import { logDetail, type LoggedClass, type TrainingLog, trainingLogByNum } from '@/api/trainingLogs'
import { selectTrainingTemplate } from '@/api/trainingTemplates'
import type { Id, Named } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { registerLoader, useOwnRefusals } from '@/shared/composables/pageLoaders'
import type { AnswerStatus } from '@/shared/composables/useAnswer'
import { logMistake } from '@/shared/lib/logMistake'
import { setFields } from '@/shared/lib/setFields'
import { useCentral } from '@/shared/session/central'
import { type LogDraft, toKeep } from './drafts'
import { type LayOver, remember } from './enteredSince'
import { encodeMovements } from './movements'
import { type Editor, readCodes } from './targets'
import {
  buildStageTypeList,
  createDefaultStageList,
  type EditedStage,
  extractStageListFromResponse,
  normalizeStageTypeList,
} from './trainingStage'
import { type Photos, useSendLog } from './useSendLog'

/** What belongs to one log. */
interface Content {
  /** Undefined for a lesson that has no log yet. */
  logId?: Id
  form: TrainingLog
  stages: EditedStage[]
}

interface Place {
  /** The number of the lesson that is shown. */
  num?: number
  /** The booking and times of the lesson that was chosen last. */
  booked?: LoggedClass
  /** Whether the log that the page was opened for has come: before, nothing can be typed or sent. */
  status: AnswerStatus
  /** How many logs and templates are loading. Until they have come, the form may belong to another lesson. */
  underWay: number
  /** Whether these two sections are folded. */
  hideTarget: boolean
  hideTraining: boolean
}

interface Opening {
  of: Exclude<Editor, 'template'>
  mCourseId?: Id
  /** The log that the page was opened for, and the number of its lesson if it has one. */
  logId?: Id
  num?: Id
}

const isBooking = (id: unknown) => Boolean(id) && id !== '0'

/** Clears the lists of a loaded log, which `stages` holds instead. */
const lists = { movementsList: undefined, movementList: undefined, stageList: undefined }

/**
 * The lesson that is open in an editor, with its log. What was entered goes along to another lesson that is chosen; if that
 * one has a log, only when the person wants it there.
 */
export function useLessonLog({ of, mCourseId = '', logId, num }: Opening) {
  const page = usePage()
  const none = of === 'log' ? '' : 0
  const empty: TrainingLog = {
    targetMuscle: '',
    sleepStatus: none,
    eatStatus: none,
    consume: '',
    completion: 0,
    classAtmosphere: 0,
    classStrength: 0,
    summary: '',
  }
  const state = reactive<Content & Place>({
    logId: undefined,
    form: { ...empty },
    stages: createDefaultStageList(),
    num: Number(num) || undefined,
    booked: undefined,
    status: logId ? 'loading' : 'there',
    underWay: 0,
    hideTarget: false,
    hideTraining: false,
  })

  const heldNow = () => JSON.stringify([state.form, state.stages])
  /** The form as it was loaded or last saved, to find out whether it has changed. */
  let unchanged = heldNow()
  /** Finds what has been entered since an empty form was opened. */
  const sinceEmpty = remember(state)
  /** The same since what is shown was loaded or last saved. */
  let sinceLoaded = sinceEmpty
  function rememberNow() {
    unchanged = heldNow()
    sinceLoaded = remember(state)
  }

  /** What stood in the form before a lesson's log took its place. */
  let entered: Content | undefined
  function take(record: TrainingLog, answer: unknown) {
    const { logId, form, stages } = state
    entered ??= { logId, form, stages }
    setFields(state, {
      logId: record.id,
      form: { ...empty, ...record, ...readCodes(of, record), ...lists },
      stages: buildStageTypeList(
        extractStageListFromResponse(answer, record),
        record.movementsList ?? record.movementList,
      ),
    })
    rememberNow()
  }
  /** Does the same for a lesson without a log. */
  function bringBackEntered() {
    // a log that was added meanwhile belongs to the lesson before
    setFields(state, { ...entered, logId: undefined })
    entered = undefined
    sinceLoaded = sinceEmpty
  }

  let lastTurn: Promise<unknown> = Promise.resolve()
  let sinceAsked = remember(state)
  /**
   * Applies answers in the order of their requests, however late they come. What is entered meanwhile is put over
   * the loaded content.
   */
  function inTurn<Answer>(asked: Promise<Answer>, take: (answer: Answer) => void) {
    const before = lastTurn
    const turn = asked.then(async (answer) => {
      await before
      const layOver = sinceAsked(state)
      take(answer)
      layOver?.(state)
      sinceAsked = remember(state)
    })
    if (!state.underWay++) sinceAsked = remember(state)
    lastTurn = turn.catch(() => {}).then(() => void state.underWay--)
    return turn
  }

  function toastNoAnswer(error: unknown) {
    // all other errors have been shown already
    if (error instanceof NoAnswer && page.isInFront()) page.toast('网络异常，请重试')
    logMistake(error)
  }

  const asOwn = useOwnRefusals()
  const logOf = (num: number) => done(trainingLogByNum({ id: mCourseId, num }))

  /** The lesson whose content the form holds. */
  let formNum = state.num
  /** Moves the form's content to another lesson. */
  const assignTo = (num?: number) => void (state.num = formNum = num)

  /** What was entered, but was not wanted over the log that is shown. */
  let leftOut: LayOver[] = []
  /** What was entered over that log was to be kept, or has been sent: nobody leaves it behind unasked. */
  let isWanted = false
  let choices = 0
  /** Opens another lesson of the course. If several are chosen quickly, only the last one counts. */
  async function choose(num: number) {
    const choice = ++choices
    const isLast = () => choice === choices
    state.num = num
    const typed = [...leftOut, sinceLoaded(state)].filter((one) => one !== undefined)
    async function ask() {
      const answer = await asOwn(() => logOf(num))
      const { baseInfo = {}, trainingInfo: log } = answer.info ?? {}
      const isInTheWay = log && typed.length > 0 && isLast()
      const isKept = !isInTheWay || (await page.ask(toKeep(`第${num}节已有训练日志，`)))
      return { answer, baseInfo, log, isKept }
    }
    try {
      await inTurn(ask(), ({ answer, baseInfo, log, isKept }) => {
        if (!isLast()) return
        if (isKept === undefined) return void (state.num = formNum)
        formNum = num
        setFields(state, { status: 'there', booked: baseInfo })
        if (log) take(log, answer)
        else bringBackEntered()
        if (isKept) for (const layOver of typed) layOver(state)
        leftOut = isKept ? [] : typed
        isWanted = isKept && typed.length > 0
      })
    } catch (error) {
      if (isLast()) state.num = formNum
      toastNoAnswer(error)
    }
  }

  async function openedLog(voice: Voice) {
    const answer = state.num && (await logOf(state.num))
    // a log without a lesson number can only be found by its id
    return answer && answer.info?.trainingInfo ? answer : voice(() => done(logDetail({ logId: logId! })))
  }

  /** Loads the log that the page was opened for; true if it came. Until then the form stays as it is. */
  async function load() {
    if (state.status === 'failed') state.status = 'loading'
    try {
      await inTurn(asOwn(openedLog), (answer) => {
        if (!answer.info?.trainingInfo) throw new NoAnswer()
        take(answer.info.trainingInfo, answer)
        state.status = 'there'
      })
      return true
    } catch (error) {
      if (state.status === 'there') toastNoAnswer(error)
      else state.status = 'failed'
      return false
    }
  }
  const retry = registerLoader({ hasFailed: () => state.status === 'failed', load })
  if (logId) void load()

  /** Takes over a template: its aims, stages and movements, but nothing else. */
  async function applyTemplate({ id, name }: Named) {
    try {
      const asked = asOwn(() => done(selectTrainingTemplate({ id })))
      await inTurn(asked, (answer) => {
        const record: TrainingLog = answer.info?.trainingTemplateLogList?.[0] ?? {}
        const { targetMuscle = state.form.targetMuscle, consume = state.form.consume } = record
        setFields(state.form, { targetMuscle, consume, ...readCodes(of, record) })
        setFields(state.form, { name: answer.info?.name, trainingTemplateId: id, trainingTemplateName: name })
        state.stages = buildStageTypeList(extractStageListFromResponse(answer, record), record.movementList)
      })
    } catch (error) {
      toastNoAnswer(error)
    }
  }

  // the list of templates leaves the chosen one in the store, and then goes back to this page
  const central = useCentral()
  page.on('show', () => {
    const template = central.logTemplateData
    if (!template) return
    central.SET_LOG_TEMPLATE_DATA(null)
    void applyTemplate(template)
  })

  /** Fills the form from a draft. */
  function restore({ targetForm, typeList, templateId, templateName, hideTarget, hideTraining }: LogDraft) {
    // older drafts have the template only beside the form
    const template = { trainingTemplateId: templateId || undefined, trainingTemplateName: templateName || undefined }
    setFields(state.form, { ...template, ...targetForm })
    state.stages = normalizeStageTypeList(typeList).typeList
    setFields(state, { hideTarget: Boolean(hideTarget), hideTraining: Boolean(hideTraining) })
  }

  /** The log as it is sent. The log's own booking counts before the one that the page was opened for. */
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
  /** Adds the log, or changes the one that is open. */
  async function send(sent: ReturnType<typeof record>, photo?: Photos) {
    isWanted = true
    state.logId = await sendLog({ ...sent, id: state.logId }, photo)
    rememberNow()
  }

  /** What would be lost with the page: all of a new log, and what was entered over one that the lesson had already. */
  function unsaved(): Content | undefined {
    if (!state.logId) return state
    const layOver = isWanted ? sinceLoaded(state) : undefined
    if (!entered || !layOver) return undefined
    layOver(entered)
    return entered
  }

  /** Whether the club's log belongs to a booking by now. */
  const isTied = async () => isBooking((await asOwn(() => logOf(state.num!))).info?.trainingInfo?.appointmentId)

  const share = (appointmentId: Id = '') =>
    page.replace('/pages/home/trainingPlan/logShare', { logId: state.logId ?? '', appointmentId })

  const isChanged = () => heldNow() !== unchanged
  const actions = { choose, assignTo, load, retry, applyTemplate, restore, send, share }
  return Object.assign(state, actions, { record, unsaved, isTied, isChanged })
}

export type LessonLog = ReturnType<typeof useLessonLog>
