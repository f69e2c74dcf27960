import { onScopeDispose } from 'vue'
import { sysUserForContracts } from '@/api/contracts'
import { done, isRefused, type ApiResponse } from '@/api/request'
import type { Id } from '@/api/session'
import type { Figure, Row } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { isSame } from '@/shared/composables/useOptions'
import { getDate, getDateAll } from '@/shared/lib/dates'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'

interface Sale {
  memberId: Id
  goodsName: string
  /** The deal amount. */
  price: Figure
  /** Of a rejected application that is filed again. */
  memberContractId?: Id
}

/** Phone and back end may differ by so much. */
const CLOCKS = 60_000

function buyerOf({ json }: { json?: unknown }) {
  try {
    return (typeof json === 'string' ? (JSON.parse(json) as Row) : (json as Row | undefined))?.memberId
  } catch {
    return undefined
  }
}

async function filedSince(moment: number, { memberId, goodsName, price, memberContractId }: Sale) {
  const startDate = getDate(moment - CLOCKS)
  const rows = rowsOf(await done(sysUserForContracts({ page: 1, limit: 20, keyword: goodsName, startDate })))
  const found = rows.find(
    (row) =>
      row.approvalStatus != 0 &&
      (!memberContractId || isSame(row.id, memberContractId)) &&
      row.goodsName === goodsName &&
      isSame(buyerOf(row), memberId) &&
      toCents(row.orderPrice) === toCents(price) &&
      row.payTime >= getDateAll(moment - CLOCKS),
  )
  return found?.id
}

/** Since when there may be an application that nobody has seen filed, by sale: whoever starts over has a new form. */
const unseen = new Map<string, number>()

/**
 * Files an application and gives back its id. When nobody answers, or the form is left before, it may have arrived all
 * the same: the next try first looks for it among one's own applications, so that no sale stands there twice.
 */
export function useFileOnce() {
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  return async (sale: Sale, file: () => Promise<ApiResponse<Id>>): Promise<Id> => {
    const key = [sale.memberContractId, sale.memberId, toCents(sale.price), sale.goodsName].join()
    const since = unseen.get(key)
    let id = since && (await filedSince(since, sale))
    if (!id) {
      unseen.set(key, since ?? Date.now())
      const answer = await file()
      if (isRefused(answer)) unseen.delete(key)
      id = (await done(answer)).info
      if (!id) throw new NoAnswer()
    }
    if (!isLeft) unseen.delete(key)
    return id
  }
}
