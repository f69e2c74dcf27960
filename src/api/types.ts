import type { ApiResponse } from './request'

/** An id or a code from the back end: number or text, so `isSame` compares them. */
export type Id = number | string

/** A record that passes through, or whose fields nothing has read yet. */
export type Row = Record<string, unknown>

/** Yuan, a percentage or another figure: number or text. */
export type Figure = number | string

/** Pages count from 1; limit -1 asks for everything. */
export interface Paged {
  page: number
  limit: number
}

/** Days or moments as text. */
export interface TimeSpan {
  startTime: string
  endTime: string
}

// An endpoint answers its rows in one of these shapes and keeps to it.
export interface List<T = Row> {
  list: T[]
  totalCount?: number
}
export interface Records<T = Row> {
  records: T[]
  totalCount?: number
}
export interface Result<T = Row> {
  result: T[]
}
/** The rows stand beside `info`, not in it. */
export type PageAnswer<T = Row> = ApiResponse & { page: List<T> }

export interface Named {
  id: Id
  name: string
}

/** A staff member as the pickers list them. */
export interface SysUser {
  id: Id
  fullName: string
  nickName: string
  mobile: string
  headImage: string
}

export interface ById {
  id: Id
}
export interface OfContract {
  memberContractId: Id
}

export type OfMember = { memberId: Id }
export type InStore = { memberId: Id; storeId: Id }

/** What a member is to the store: 1 prospect, 2 paying, 3 former. Some endpoints write it as text. */
export type MemberStatus = 1 | 2 | 3 | '1' | '2' | '3'
