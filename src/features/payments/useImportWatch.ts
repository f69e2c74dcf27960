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

/** The first answer comes within it as a rule: until then nobody is told that it is awaited, or the page would jump. */
const PATIENCE = 1000

/**
 * Whether the payment service takes payments, asked again and again while the page is in front. Each time it comes to
 * the front nothing can be paid until the first answer. Where nobody `pays`, the page stays as it was until then.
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
    /** What the page shows of it: in the first second of asking it stays as it was. */
    shown,
    /** For that second: nothing can be paid, though it looks so. What pays takes no tap meanwhile. */
    isAsleep: computed(() => paymentImportState.readOnly && !shown.value.readOnly),
    refresh,
    /** Resolves with the next answer for whoever pays now, whoever asked for it. */
    answered: () => new Promise<void>((resolve) => waiting.push(resolve)),
  }
}
