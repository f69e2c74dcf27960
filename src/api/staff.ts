/*
 * Finds staff in several shapes: by job, as a tree of departments, as a searchable page, and as
 * approvers. The list by job has its page and limit in the path and its records one level deeper,
 * under `result`; the searches send their paging in the body.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id, PageAnswer, Paged, Records, Row, SysUser } from './types'

export interface StaffByJob {
  id: Id
  sysUserId: Id
  fullName: string
  mobile: string
  faceUrl: string
  headImage: string
}
/** Job codes joined by commas: 2 salespeople, 3 coaches. */
export const sysUserByPosition = (page: number, limit: number, query?: { jobTypes: string }) =>
  get<ApiResponse<{ result: Records<StaffByJob> }>>(
    at`/staff/StaffController/classDataScreenSysUserByJobType/${page}/${limit}`,
    query,
  )

/**
 * A tree: each child is a department again. Children and staff are both optional, so whoever walks
 * it must take a missing list for an empty one.
 */
export interface Department {
  id: Id
  label: string
  children?: Department[]
  sysUserList?: { id: Id; fullName: string }[]
  /** Cannot be ticked. */
  disabled?: boolean
  visible?: boolean
  /** `false`: starts folded. */
  showChildren?: boolean | null
}
export const listDeptLeve = (query: { deptId: Id; storeId: Id; sysUserId: Id }) =>
  post<ApiResponse<{ info: Department }>>(at`/staff/StaffController/listDeptLeve`, query)

export interface StaffQuery extends Paged {
  storeId: Id
  keyword?: string
  /** The picker of shares spells it so. */
  keyWord?: string
  status?: number
  positionType?: number[]
}
export const sysUserList = (query: StaffQuery) => post<PageAnswer<SysUser>>(at`/staff/pcApi/sysUserList`, query)

/**
 * Has no `id` of its own and calls the picture `headImg`, so it cannot stand in for a
 * `StaffByJob`.
 */
export interface Approver {
  sysUserId: Id
  sysUserName: string
  nickName: string
  headImg: string
  mobile: string
}
export const approvedList = (query: Paged & { storeId: Id }) => post<PageAnswer<Approver>>(at`/staff/order/list`, query)

// For whoever relies on this name: nothing calls it now.
export const userByPosition = (page: number, limit: number, query: Row) =>
  get(at`/staff/StaffController/classDataScreenSysUserByJobType/${page}/${limit}`, query)
