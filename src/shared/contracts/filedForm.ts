import type { ListedContract } from '@/api/contracts'
import type { Row } from '@/api/types'
import { readJson } from '@/shared/lib/readJson'

/** The form by which a contract was filed; empty if its text cannot be read. */
export const filedForm = ({ json }: Pick<ListedContract, 'json'>) => (readJson(json) as Row | null | undefined) ?? {}
