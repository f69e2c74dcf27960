/*
 * Lists the training activities of a store within a time span, lists who has joined one, and signs
 * somebody in with a scanned code.
 */
import { at, post, type ApiResponse } from './request'
import type { Id, List, Paged, TimeSpan } from './types'

export interface TrainActivity {
  id: Id
  title: string
  date: string
  peopleNum: number
  startTime?: string
  endTime?: string
  /** What its sign-in code carries. */
  trainQrCode: string
}
export const trainActivityList = (query: TimeSpan & { storeId: Id }) =>
  post<ApiResponse<List<TrainActivity>>>(at`/staff/StaffController/train/trainActivityList`, query)

export interface TrainJoin {
  fullName: string
  /** 1 by scanning, 2 by hand. */
  signType: number
  signTime: string
}
export const trainJoinList = (query: Paged & { trainId: Id; keyWord: string }) =>
  post<ApiResponse<List<TrainJoin>>>(at`/staff/StaffController/train/joinList`, query)

/**
 * The position goes as text, not as numbers. The person's id and name may be left out, while the
 * code and both coordinates are required.
 */
export const trainScanCodeSign = (body: {
  code: string
  latitude: string
  longitude: string
  sysUserId?: Id
  userName?: string
}) => post(at`/staff/StaffController/train/scanCodeSign`, body)
