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

/**
 * Files an application and gives back its id. When nobody answers it may have arrived all the same: the next try first
 * looks for it among one's own applications, so that no sale stands there twice.
 */
export function useFileOnce() {
  let lostAt: number | undefined

  return async (sale: Sale, file: () => Promise<ApiResponse<Id>>): Promise<Id> => {
    const arrived = lostAt && (await filedSince(lostAt, sale))
    if (arrived) return arrived
    lostAt ??= Date.now()
    const answer = await file()
    if (isRefused(answer)) lostAt = undefined
    const { info } = await done(answer)
    if (!info) throw new NoAnswer()
    lostAt = undefined
    return info
  }
}
