import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import {
  askPaymentImportState,
  claimPaymentImportState,
  doubtPaymentImportState,
  identityKey,
  isPaymentImportAsked,
  paymentImportState,
  setPaymentImportState,
} from '@/api/paymentImport'
import { moduleState } from '@/api/payments'
import { usePage } from '@/platform/pages'

/** The first answer rarely takes longer. Until then the page does not say that it is waiting, or it would jump. */
const PATIENCE = 1000

/**
 * Asks again and again whether the payment service takes payments, as long as the page is in front. Whenever
 * the page is shown, nothing can be paid until the first answer. A page without `pays` does not show this wait.
 */
export function useImportWatch({ pays }: { pays: boolean }) {
  let round = 0
  let isWatching = false
  let isAsking = false
  let timer: ReturnType<typeof setTimeout> | undefined
  const waiting: (() => void)[] = []

  const current = () => ({ ...paymentImportState })
  const shown = shallowRef({ ...current(), readOnly: paymentImportState.readOnly && !isPaymentImportAsked() })
  const show = () => void (shown.value = current())
  let patience: ReturnType<typeof setTimeout> | undefined
  watch(current, () => isPaymentImportAsked() || show())

  async function refresh() {
    if (!isWatching || isAsking) return
    const mine = round
    const key = identityKey()
    claimPaymentImportState(key)
    isAsking = true
    const answer = await moduleState().catch(() => undefined)
    if (mine !== round) return
    if (key === identityKey()) {
      if (answer) setPaymentImportState(answer, key)
      else doubtPaymentImportState()
      for (const goOn of waiting.splice(0)) goOn()
    }
    isAsking = false
    clearTimeout(timer)
    timer = setTimeout(() => void refresh(), paymentImportState.readOnly ? 2000 : 10_000)
  }

  function stop() {
    isWatching = isAsking = false
    round++
    clearTimeout(timer)
    clearTimeout(patience)
  }

  function start() {
    stop()
    isWatching = true
    askPaymentImportState()
    if (pays) patience = setTimeout(show, PATIENCE)
    void refresh()
  }

  const page = usePage()
  page.on('show', start)
  page.on('hide', stop)
  onScopeDispose(stop)

  return {
    state: paymentImportState,
    isReadOnly: computed(() => paymentImportState.readOnly),
    /** The state as the page shows it. In the first second of asking this is still the old one. */
    shown,
    /** True in that first second: nothing can be paid, though it looks so. Whatever pays takes no taps then. */
    isAsleep: computed(() => paymentImportState.readOnly && !shown.value.readOnly),
    refresh,
    /** Resolves with the next answer for the present operator, whichever page has asked for it. */
    answered: () => new Promise<void>((resolve) => waiting.push(resolve)),
  }
}
