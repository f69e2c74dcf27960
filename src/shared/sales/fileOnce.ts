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

async function filedSince(moment: number, { memberId, goodsName, price }: Sale) {
  const startDate = getDate(moment - CLOCKS)
  const rows = rowsOf(await done(sysUserForContracts({ page: 1, limit: 20, keyword: goodsName, startDate })))
  const found = rows.find(
    (row) =>
      row.goodsName === goodsName &&
      isSame(buyerOf(row), memberId) &&
      toCents(row.orderPrice) === toCents(price) &&
      row.payTime >= getDateAll(moment - CLOCKS),
  )
  return found?.id
}

/** When nobody answered, by sale: whoever starts over in a new form files nothing twice either. */
const lost = new Map<string, number>()

/**
 * Files an application and gives back its id. When nobody answers it may have arrived all the same: the next try first
 * looks for it among one's own applications, so that no sale stands there twice.
 */
export async function fileOnce(sale: Sale, file: () => Promise<ApiResponse<Id>>): Promise<Id> {
  const key = [sale.memberId, toCents(sale.price), sale.goodsName].join()
  const lostAt = lost.get(key)
  let id = lostAt && (await filedSince(lostAt, sale))
  if (!id) {
    lost.set(key, lostAt ?? Date.now())
    const answer = await file()
    if (isRefused(answer)) lost.delete(key)
    id = (await done(answer)).info
    if (!id) throw new NoAnswer()
  }
  lost.delete(key)
  return id
}
