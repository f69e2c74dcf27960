import { endOfDay } from '@/shared/lib/dates'

const textFields = [
  'regStartTime',
  'regEndTime',
  'joinStartTime',
  'joinEndTime',
  'distributionStartTime',
  'distributionEndTime',
  'memberCardExpStartTime',
  'memberCardExpEndTime',
  'minNum',
  'maxNum',
] as const
/** Which preset the dates of a block come from, by its number of days. */
const markers = ['rDateType', 'jDateType', 'dDateType', 'mDateType'] as const
type Texts = Record<(typeof textFields)[number], string>

/** An empty text means that a filter is not set. The two ids are missing until somebody is chosen. */
export interface MemberFilter extends Texts, Record<(typeof markers)[number], number | ''> {
  membershipUserId?: string
  coachUserId?: string
}

export const dateBlocks = [
  { title: '按注册时间', start: 'regStartTime', end: 'regEndTime', marker: 'rDateType' },
  { title: '按入会时间', start: 'joinStartTime', end: 'joinEndTime', marker: 'jDateType' },
  { title: '按分配时间', start: 'distributionStartTime', end: 'distributionEndTime', marker: 'dDateType' },
  { title: '按会籍卡到期时间', start: 'memberCardExpStartTime', end: 'memberCardExpEndTime', marker: 'mDateType' },
] as const

/** The filter as a page's address sets it: dates and numbers of lessons. */
export const filterFrom = (query: Partial<Texts>) => {
  const filled = textFields.map((field) => [field, query[field] || ''])
  return Object.fromEntries([...filled, ...markers.map((marker) => [marker, ''])]) as MemberFilter
}
export const emptyFilter = () => filterFrom({})

/** The filter as the back end expects it: without empty fields, and with every last day up to its end. */
export function searchFor(filter: MemberFilter, keyWord: string, memberType?: string) {
  const search: Record<string, unknown> = { keyWord, ...filter, memberType }
  for (const { end } of dateBlocks) if (filter[end]) search[end] = endOfDay(filter[end])
  return Object.fromEntries(Object.entries(search).filter(([, value]) => value !== '' && value !== undefined))
}

const JOINED = { text: '入会时间：', field: 'memberTime' } as const
const EXPIRED = { text: '过期时间：', field: 'expirationTime' } as const
const REGISTERED = { text: '注册时间：', field: 'registDate' } as const

/** The date that a list shows of its members. It depends on the code of the list. */
export const dateLineOf = (memberType?: string) =>
  (({ '1,2': JOINED, 1: JOINED, 2: JOINED, '3,4': EXPIRED, 3: EXPIRED, 4: EXPIRED }) as const)[memberType ?? ''] ??
  REGISTERED
