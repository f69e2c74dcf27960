import { computed } from 'vue'
import type { Id } from '@/api/types'
import { usePage } from '@/platform/pages'
import { store, stored } from '@/platform/storage'
import type { Check } from '@/shared/composables/firstProblem'
import { useBusy } from '@/shared/composables/useBusy'
import { isSame } from '@/shared/lib/isSame'
import type { LogOpening } from '@/shared/training/logQuery'
import type { LessonLog } from '../editor/useLessonLog'

/**
 * Saves a lesson's log. People who want this are then asked whether to keep it as a template too. `saved` is called
 * once the log has been saved, before the page closes.
 */
export function useSaving(log: LessonLog, opened: LogOpening, saved: () => void) {
  const page = usePage()
  const { isBusy, run } = useBusy({ isForm: true })
  const asksForTemplate = isSame(stored('templateFlag'), 1)

  type Sent = ReturnType<LessonLog['record']>
  async function send(sent: Sent) {
    if (!opened.bandLog) return log.send(sent)
    if (!log.logId) {
      await log.send(sent)
      // whoever has left may have written it anew from its booking by now, which has tied it too
      if (!page.isInFront() && (await log.isTied())) return
    }
    await log.send({ ...sent, appointmentId: opened.appointmentId })
  }

  function toTemplate({ stageList, movementList }: Sent, savePlanId: Id) {
    const { consume, eatStatus, sleepStatus, targetMuscle } = log.form
    const trainingTemplateLog = { consume, eatStatus, sleepStatus, targetMuscle, stageList }
    const template = { trainingTemplateLog, movementList, stageList }
    store('TEMP_ADD_TEMPLATE_PAYLOAD', template)
    const [targets, movements, stages] = [trainingTemplateLog, movementList, stageList].map((one) =>
      JSON.stringify(one),
    )
    return page.open('/pages/home/trainingPlan/addTemplateList', {
      trainingTemplateLog: targets,
      movementList: movements,
      stageList: stages,
      savePlanId,
      mCourseId: opened.mCourseId,
    })
  }

  /** While a log is loading, the form may belong to another lesson. */
  const isHeldBack = () => isBusy.value || log.underWay > 0
  const checks = computed((): Check[] => [[!isHeldBack() && !log.num, '请选择课次！', '课次']])

  function save({ asTemplate = false } = {}) {
    if (isHeldBack()) return
    return run(
      async () => {
        // for a lesson that has begun without a log (`bandLog`), the summary is still to be written after this
        const isEnd = opened.isSummary && !opened.bandLog ? 1 : 0
        const sent = log.record({ appointmentId: opened.bandAppointmentId, isEnd })
        await send(sent)
        saved()
        if (asTemplate && log.logId) {
          page.toast('保存成功！', { mask: true, mark: 'done' })
          return toTemplate(sent, log.logId)
        }
        await page.toastAndWait('保存成功！')
        page.back()
      },
      { waiting: '加载中' },
    )
  }

  async function finish() {
    if (!asksForTemplate) return save()
    if (isHeldBack()) return
    const asTemplate = await page.ask({ text: '填写完成，是否保存为模板', no: '取消', yes: '确认' })
    if (asTemplate !== undefined) await save({ asTemplate })
  }

  return { isBusy, checks, save, finish }
}
