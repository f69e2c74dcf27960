import { aloud, type Voice } from '@/api/request'
import type { Paged } from '@/api/types'

/** Looks for a row in a whole list, page by page. */
export async function findRow<Row>(
  load: (asked: Paged) => Promise<Row[]>,
  isIt: (row: Row) => boolean,
  { limit = 20, voice = aloud }: { limit?: number; voice?: Voice } = {},
): Promise<Row | undefined> {
  for (let page = 1; ; page++) {
    const rows = await voice(() => load({ page, limit }))
    const found = rows.find(isIt)
    if (found || rows.length < limit) return found
  }
}
