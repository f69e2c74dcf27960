import type { Row } from '@/api/types'

/** The type of the rows that `rowsOf` finds in an answer. */
export type RowIn<Answer> = Answer extends
  | (infer R)[]
  | { info: (infer R)[] }
  | { info: { list: (infer R)[] } }
  | { info: { records: (infer R)[] } }
  | { info: { result: (infer R)[] } }
  | { info: { result: { records: (infer R)[] } } }
  | { page: { list: (infer R)[] } }
  | { page: { records: (infer R)[] } }
  | { info: { page: { list: (infer R)[] } } }
  ? R
  : Row

interface Places {
  list?: unknown
  records?: unknown
  result?: unknown[] | Places
  page?: Places
}

/** The rows of a list, wherever its endpoint puts them; an answer without any gives an empty list. */
export function rowsOf<Answer extends object>(answer: Answer): RowIn<Answer>[] {
  const { info, page } = answer as { info?: Places | null; page?: Places | null }
  const result = info?.result as Places | undefined
  const places = [
    ...[answer, info, info?.list, info?.records, result, result?.records],
    ...[page?.list, page?.records, info?.page?.list],
  ]
  return (places.find(Array.isArray) as RowIn<Answer>[] | undefined) ?? []
}
