import { aloud, type Ask } from '@/api/request'
import type { Paged } from '@/api/types'

/** Looks for a row in a whole list, page by page. */
export async function findRow<Row>(
  load: (asked: Paged) => Promise<Row[]>,
  isIt: (row: Row) => boolean,
  { limit = 20, ask = aloud }: { limit?: number; ask?: Ask } = {},
): Promise<Row | undefined> {
  for (let page = 1; ; page++) {
    const rows = await ask(() => load({ page, limit }))
    const found = rows.find(isIt)
    if (found || rows.length < limit) return found
  }
}
