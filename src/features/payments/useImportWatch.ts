import { computed, onScopeDispose } from 'vue'
import {
  askPaymentImportState,
  claimPaymentImportState,
  doubtPaymentImportState,
  identityKey,
  paymentImportState,
  setPaymentImportState,
} from '@/api/paymentImport'
import { moduleState } from '@/api/payments'
import { usePage } from '@/platform/pages'

/**
 * Whether the payment service takes payments, asked again and again while the page is in front. Each time it comes to
 * the front nothing can be paid until the first answer.
 */
export function useImportWatch() {
  let round = 0
  let isWatching = false
  let isAsking = false
  let timer: ReturnType<typeof setTimeout> | undefined
  const waiting: (() => void)[] = []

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
  }

  function start() {
    stop()
    isWatching = true
    askPaymentImportState()
    void refresh()
  }

  const page = usePage()
  page.on('show', start)
  page.on('hide', stop)
  onScopeDispose(stop)

  return {
    state: paymentImportState,
    isReadOnly: computed(() => paymentImportState.readOnly),
    refresh,
    /** Resolves with the next answer for whoever pays now, whoever asked for it. */
    answered: () => new Promise<void>((resolve) => waiting.push(resolve)),
  }
}
