/*
 * Checks how tab, filters and batch payment change each other. Each case starts from a choice,
 * applies one change and compares the whole result, so a field that should have stayed alone is
 * checked as well. The helpers below build the choices and wrap the three functions into changes
 * that take only the old choice.
 */
import { expect, test } from 'vitest'
import { type ListChoice, type Tab, withBatch, withFilters, withTab } from './listChoice'
import { emptyFilters, type PaymentFilters } from './paymentFilters'

type Some = Partial<PaymentFilters>
/**
 * Filters that are not named are empty, so a case states only what matters to it.
 */
const choice = (tab: Tab, filters: Some = {}, isBatch = false): ListChoice => ({
  tab,
  filters: { ...emptyFilters(), ...filters },
  isBatch,
})
/**
 * The new filters replace the old ones entirely. A case that stays under 待付 must therefore name
 * `pendingPayStatus: 1` again, and `filter({})` drops the mark and leads to 全部.
 */
const filter = (filters: Some) => (from: ListChoice) => withFilters(from, { ...emptyFilters(), ...filters })
const turn = (tab: Tab) => (from: ListChoice) => withTab(from, tab)
const gather = (isBatch: boolean) => (from: ListChoice) => withBatch(from, isBatch)

test.each([
  ['待付 asks for its mark', choice('pending'), turn('scheduled'), choice('scheduled', { pendingPayStatus: 1 })],
  [
    '待付 drops what contradicts it',
    choice('all', { orderStatus: 2, settlementStatus: 1 }),
    turn('scheduled'),
    choice('scheduled', { pendingPayStatus: 1 }),
  ],
  [
    'and keeps what does not',
    choice('all', { orderStatus: 1, settlementStatus: 5 }),
    turn('scheduled'),
    choice('scheduled', { pendingPayStatus: 1, orderStatus: 1, settlementStatus: 5 }),
  ],
  ['leaving it takes the mark along', choice('scheduled', { pendingPayStatus: 1 }), turn('all'), choice('all')],
  [
    'cancelled orders stand under 全部',
    choice('pending'),
    filter({ orderStatus: 2 }),
    choice('all', { orderStatus: 2 }),
  ],
  ['a payee fits every tab', choice('settled'), filter({ overdue: 'true' }), choice('settled', { overdue: 'true' })],
  [
    '待付 keeps normal orders',
    choice('scheduled'),
    filter({ pendingPayStatus: 1, orderStatus: 1 }),
    choice('scheduled', { pendingPayStatus: 1, orderStatus: 1 }),
  ],
  ['and is left without its mark', choice('scheduled'), filter({}), choice('all')],
  [
    'a batch takes open orders',
    choice('settled', { settlementStatus: 1 }),
    gather(true),
    choice('pending', { orderStatus: 1 }, true),
  ],
  [
    'also under 待付',
    choice('scheduled', { pendingPayStatus: 1 }),
    gather(true),
    choice('scheduled', { pendingPayStatus: 1, orderStatus: 1 }, true),
  ],
  [
    'and leaves them when it ends',
    choice('pending', { orderStatus: 1 }, true),
    gather(false),
    choice('pending', { orderStatus: 1 }),
  ],
])('%s', (_what, from, change, to) => expect(change(from)).toEqual(to))
