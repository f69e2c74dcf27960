import { ref } from 'vue'
import { type Period, reportPeriods, type ReportPreset } from '@/shared/lib/periods'

/**
 * The days that a page tells of, today at first, with the name that is lit for them in a PeriodRow. Days chosen by hand put
 * it out, unless it `staysLit`.
 */
export function useChosenDays(load: () => unknown, { staysLit = false } = {}) {
  const period = ref(reportPeriods.今天())
  const preset = ref<ReportPreset | undefined>('今天')

  function chooseDays(days: Period, name?: ReportPreset) {
    period.value = days
    if (name || !staysLit) preset.value = name
    void load()
  }
  return { period, preset, chooseDays }
}
