import { computed, onScopeDispose, ref } from 'vue'
import { orders, type OrdersQuestion, overview } from '@/api/payments'
import { NothingCame } from '@/api/request'
import { usePage } from '@/platform/pages'
import { stored, storeSafely } from '@/platform/storage'
import { registerLoader } from '@/shared/composables/pageLoaders'
import { usePagedList } from '@/shared/composables/usePagedList'
import { useTicks } from '@/shared/composables/useTicks'
import { useErrorToast } from '../errorToast'
import type { ListedOrder } from '../labels'
import { canTakePayment, sumMoney } from '../money'
import { canPay, canRead } from '../rights'
import { storageKey } from '../storageKey'
import { type ListChoice, withBatch } from './listChoice'
import { emptyFilters, filterQuery } from './paymentFilters'

const MOST = 200
const AMOUNTS = ['activeRemainingAmount', 'overdueRemainingAmount', 'paidAmount', 'deductionAmount'] as const

/** The list of payable orders with its search and filters, and the orders that are ticked to be paid together. */
export function usePaymentOrders() {
  const page = usePage()
  const { toastError, toastingErrors } = useErrorToast()
  const mayRead = ref(canRead())
  const mayPay = ref(canPay())
  const keyword = ref('')
  const choice = ref<ListChoice>({ tab: 'pending', filters: emptyFilters(), isBatch: false })
  const hasOpenBatch = ref(false)

  function endBatch() {
    if (choice.value.isBatch) choice.value = withBatch(choice.value, false)
    ticks.clear()
  }

  let latestCheck = 0
  onScopeDispose(() => latestCheck++)
  let hasCheckFailed = false
  async function checkWhoPays() {
    const mine = ++latestCheck
    hasCheckFailed = false
    try {
      const who = await overview()
      if (mine !== latestCheck) return
      mayPay.value = canPay() && who?.canPay === true
      if (!mayPay.value) endBatch()
      hasOpenBatch.value = mayPay.value && stored(storageKey('batchPending')) !== undefined
    } catch (error) {
      if (mine !== latestCheck) return
      hasCheckFailed = true
      mayPay.value = hasOpenBatch.value = false
      endBatch()
      if (/权限|员工已失效/.test((error as Error).message)) mayRead.value = false
      if (page.isInFront()) toastError(error)
    }
  }

  /** Whether a batch payment is still open. It may have been booked since its page was left. */
  function findOpenBatch() {
    try {
      return (hasOpenBatch.value = stored(storageKey('batchPending')) !== undefined)
    } catch {
      return (hasOpenBatch.value = false)
    }
  }

  registerLoader({
    hasFailed: () => hasCheckFailed,
    load: checkWhoPays,
    reloadQuietly: async () => hasOpenBatch.value && findOpenBatch(),
    askedAt: () => 0,
  })

  /** A refresh waits for this, a search does not. */
  let checking: Promise<void> | undefined
  let newest = 0
  /** What field, tab and filters hold once it is known who pays. */
  async function question(): Promise<OrdersQuestion> {
    const mine = ++newest
    await checking
    // a newer one has asked already
    if (!mayRead.value || mine !== newest) throw new NothingCame()
    const { tab, filters, isBatch } = choice.value
    const only = isBatch ? { orderStatus: 1, unsettledOnly: true } : {}
    return { tab, keyword: keyword.value.trim(), ...filterQuery(filters), ...only }
  }
  const list = usePagedList(
    async (page, limit, voice, question) => {
      const asked = await question
      return voice(() => toastingErrors(orders({ page, limit, ...asked })))
    },
    {
      limit: 20,
      total: ({ page }) => page?.totalCount,
      key: ({ id }) => String(id),
      question,
      starts: false,
    },
  )

  function load() {
    ticks.clear()
    return list.clearAndLoad()
  }
  function search() {
    checking = undefined
    return load()
  }
  function askWhoPays() {
    mayRead.value = canRead()
    mayPay.value = canPay()
    if (!mayPay.value) endBatch()
    if (mayRead.value) checking = checkWhoPays()
  }
  /** Loads everything anew: rows, ticks and totals go at once, while the filters stay. */
  function clearAndLoad() {
    askWhoPays()
    return load()
  }
  /** Loads everything anew when the page is shown again: the old rows and totals stay until the new ones have come. */
  function reloadQuietly() {
    askWhoPays()
    ticks.clear()
    return list.reloadQuietly()
  }
  /** If it is not known either whether this person can pay, that is asked for as well. */
  const retryTotals = () => (hasCheckFailed ? clearAndLoad() : search())
  function choose(next: ListChoice) {
    choice.value = next
    void search()
  }

  const payable = computed(() => list.rows.filter(canTakePayment))
  const ticks = useTicks<ListedOrder>(
    () => payable.value,
    ({ id }) => id!,
  )
  const selected = ticks.ticked

  return {
    mayRead,
    mayPay,
    keyword,
    choice,
    hasOpenBatch,
    list,
    totals: computed(() => {
      const totals = list.status === 'failed' ? undefined : list.answer?.summary
      return AMOUNTS.every((field) => (totals?.[field] ?? null) !== null) ? totals : undefined
    }),
    search,
    clearAndLoad,
    reloadQuietly,
    retryTotals,
    choose,
    selected,
    isAllSelected: ticks.isAll,
    selectedAmount: computed(() => sumMoney(selected.value.map(({ remainingAmount }) => remainingAmount))),
    isSelected: ticks.isTicked,
    select(order: ListedOrder) {
      if (!ticks.isTicked(order) && selected.value.length >= MOST) page.toast('单次最多选择200单')
      else ticks.tick(order)
    },
    selectAll() {
      if (!ticks.isAll.value && payable.value.length > MOST) page.toast('单次最多选择200单，请按条件缩小范围')
      else ticks.tickAll()
    },
    toggleBatch: () => choose(withBatch(choice.value, !choice.value.isBatch)),
    /** Stores the ticked orders for the page that pays them. False if the phone has no room. */
    async handOn() {
      try {
        const ids = selected.value.map(({ id }) => String(id))
        await storeSafely(storageKey('selection'), ids)
        return true
      } catch (error) {
        toastError(error)
        return false
      }
    },
    findOpenBatch,
  }
}
