import { ref } from 'vue'
import type { Id } from '@/api/session'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { store, stored } from '@/platform/storage'
import { useBusy } from '@/shared/composables/useBusy'
import { pause } from '@/shared/lib/pause'
import type { LessonLog } from '../editor/useLessonLog'

interface Bookings {
  /** The class that a new log is written for. */
  bandAppointmentId?: Id
  /** The one that the log is tied to by a request of its own. */
  tiedTo?: Id
  /** The log ends with this save. */
  isClosed: boolean
  mCourseId?: string
}

/** Saves a lesson's log, and where staff want it asks whether to keep it as a template too. */
export function useSaving(log: LessonLog, { bandAppointmentId, tiedTo, isClosed, mCourseId = '' }: Bookings) {
  const page = usePage()
  const { isBusy, run } = useBusy({ isForm: true })
  const isAsking = ref(false)
  const asksForTemplate = Number(stored('templateFlag')) === 1

  type Sent = ReturnType<LessonLog['record']>
  async function send(sent: Sent) {
    if (tiedTo === undefined) return log.send(sent)
    if (!log.logId) await log.send(sent)
    await log.send({ ...sent, appointmentId: tiedTo })
  }

  function toTemplate({ stageList, movementList }: Sent, savePlanId: Id) {
    const { consume, eatStatus, sleepStatus, targetMuscle } = log.form
    const trainingTemplateLog = { consume, eatStatus, sleepStatus, targetMuscle, stageList }
    const told = { trainingTemplateLog, movementList, stageList }
    try {
      store('TEMP_ADD_TEMPLATE_PAYLOAD', told)
    } catch {
      // the page's own query tells the same
    }
    const [log_, movements, stages] = [trainingTemplateLog, movementList, stageList].map((one) => JSON.stringify(one))
    return page.open('/pages/home/trainingPlan/addTemplateList', {
      ...{ trainingTemplateLog: log_, movementList: movements, stageList: stages },
      ...{ savePlanId, mCourseId },
    })
  }

  /** While a log is on its way nobody knows whose the form is. */
  const mayStart = () => {
    if (isBusy.value || log.underWay) return false
    if (!log.num) toast('请选择课次！')
    return Boolean(log.num)
  }

  function save({ asTemplate = false } = {}) {
    isAsking.value = false
    if (!mayStart()) return
    return run(
      async () => {
        const sent = log.record({ appointmentId: bandAppointmentId, isEnd: isClosed ? 1 : 0 })
        await send(sent)
        toast('保存成功！', { mask: true, mark: 'done' })
        if (asTemplate && log.logId) return toTemplate(sent, log.logId)
        await pause(1500)
        page.back()
      },
      { waiting: '加载中' },
    )
  }

  function finish() {
    if (!asksForTemplate) return save()
    isAsking.value = mayStart()
  }

  return { isBusy, isAsking, run, save, finish }
}
