/*
 * Reads and saves the staff member's notice switches and lists notices by type. No answer is kept
 * here, so a caller holds the switches itself between reading and saving.
 */
import { at, get, post, type ApiResponse } from './request'
import type { PageAnswer, Paged } from './types'

export interface NoticePreferences {
  sysNotice: boolean
  courseNotice: boolean
  orderNotice: boolean
}
/**
 * The switches stand beside the envelope's own fields, and each may be missing, whereas
 * `preferenceSave` requires all three.
 */
export const preferenceGet = () =>
  get<ApiResponse & Partial<NoticePreferences>>(at`/staff/StaffController/noticePreference`)
export const preferenceSave = (params: NoticePreferences) =>
  post(at`/staff/StaffController/saveNoticePreference`, params)

export interface Notice {
  title: string
  sendMsg: string
  sendTime: string
  /** Where it leads, as a push message's JSON text. */
  pageParam?: string
}
/** Type 1 system, 2 order, 3 course notices. */
export const listByNoticeType = (query: { type: number } & Partial<Paged>) =>
  post<PageAnswer<Notice>>(at`/noticeMessageSysuser/list`, query)
