import { at, post, uploadRequest, type ApiResponse } from './request'
import type { Row } from './types'

export const upLoadFile = (file: File, data?: Row) =>
  uploadRequest<ApiResponse<{ success?: boolean; url: string }>>(at`/staff/StaffController/uploadHead`, file, data)
export const uploadFaceRecognition = (file: File, data?: Row) =>
  uploadRequest(at`/staff/StaffController/uploadFaceRecognition`, file, data, 'post')

// For whoever relies on this name: nothing calls it now.
export const upLoadFileRes = (body: Row) => post(at`/staff/StaffController/uploadHead`, body)
