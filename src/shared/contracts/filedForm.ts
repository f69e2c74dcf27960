import type { ListedContract } from '@/api/contracts'
import type { Row } from '@/api/types'

/** The form by which a contract was filed; a text that cannot be read tells nothing. */
export function filedForm({ json }: Pick<ListedContract, 'json'>): Row {
  try {
    return (JSON.parse(json || '{}') as Row | null) ?? {}
  } catch {
    return {}
  }
}
