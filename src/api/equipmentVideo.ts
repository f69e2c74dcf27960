import { stored } from '@/platform/storage'
import { at, callService } from './request'
import { expireSession } from './session'
import type { Id } from './types'

/** A camera that the store's recorder knows. Its id and its area's come as number here and as text there. */
export interface BoundCamera {
  id: Id
  name?: string
  /** The channel's serial number. */
  sn?: string
  groupId?: Id
  groupName?: string
}
/** An area of the store. */
export interface CameraArea {
  id: Id
  name: string
  cameraCount: number
}
export interface BoundCameras {
  storeId?: Id
  totalCount?: number
  groups?: CameraArea[]
  cameras?: BoundCamera[]
}
export interface CameraDetail {
  cameraId: Id
  status: 'ready' | 'unbound' | 'disabled' | 'unavailable'
  message?: string
  channel?: { name?: string }
}
export interface CameraSnapshot {
  imageDataUrl?: string
  /** "2026-03-01T09:40:52+08:00". */
  capturedAt?: string
}
export interface VideoCalendar {
  /** The recorder can tell for a whole month. */
  supported?: boolean
  /** By day of the month or by whole date; a missing one has not been asked for. */
  days?: Record<string, boolean>
}
/** Instants with their offset: "2026-03-01T09:40:52+08:00". */
export interface Recording {
  start: string
  end: string
}

export interface OfCamera {
  cameraId: string
}
/** With `force` the camera takes a new one. */
export interface SnapshotRequest extends OfCamera {
  force: boolean
}
export interface PlayRequest extends OfCamera {
  mode: 'live' | 'playback'
  /** A request that comes again under its id gets the session that it has already. */
  requestId: string
  startTime?: string
}
export interface PlaySession {
  sessionId?: string
  /** "playing", "stopped", "failed", "expired", "not_found"; with any other the outcome is still open. */
  state?: string
  playUrl?: string
  renewAfterSeconds?: number | string
}

/** How a call fails. Only `auth` and `rejected` are final: everything else may have been done all the same. */
export class VideoError extends Error {
  override name = 'VideoError'
  /** The login has expired. */
  readonly auth: boolean
  readonly rejected: boolean
  readonly statusCode?: number
  readonly code?: unknown
  constructor(message: string, more: { auth?: boolean; rejected?: boolean; statusCode?: number; code?: unknown } = {}) {
    super(message)
    this.auth = more.auth ?? false
    this.rejected = more.rejected ?? false
    this.statusCode = more.statusCode
    this.code = more.code
  }
}

interface Body {
  code: unknown
  msg: unknown
  message: unknown
  info: unknown
  videoOutcome: unknown
}

const NO_ANSWER = '网络响应未确认，请查询会话状态'

const firstText = (...candidates: unknown[]) =>
  candidates.find((words): words is string => typeof words === 'string' && words !== '') ?? ''

/** The answer's `info` alone. It shows nothing and never asks twice: only the caller knows what may be repeated. */
async function videoRequest<Info>(path: string, data?: object, method?: string) {
  const { status, body, token } = await callService<Body>(path, data, { method, timeout: 40_000 }).catch(() => {
    throw new VideoError(NO_ANSWER)
  })
  const { code, msg, message } = body
  const rejected = body.videoOutcome === 'rejected'
  if (status === 401 || code === 401 || code === '401') {
    expireSession(token)
    throw new VideoError(firstText(msg, '登录状态已过期，请重新登录'), { auth: true, rejected })
  }
  if (status !== 200) {
    throw new VideoError(firstText(msg, message, NO_ANSWER), { statusCode: status, code, rejected })
  }
  if (![0, '0', 200, '200'].includes(code as string)) {
    throw new VideoError(firstText(msg, message, '视频请求失败'), { code, rejected })
  }
  return body.info as Info | undefined
}

export const fetchBoundCameras = (body: { storeId?: Id } = {}) =>
  videoRequest<BoundCameras>(at`/staff/equipmentVideo/bound-cameras`, body)
export const fetchCameraDetail = (cameraId: string) =>
  videoRequest<CameraDetail>(at`/staff/equipmentVideo/camera-detail`, { cameraId } satisfies OfCamera)
export const fetchCameraSnapshot = (cameraId: string, force = false) =>
  videoRequest<CameraSnapshot>(at`/staff/equipmentVideo/camera-snapshot`, { cameraId, force } satisfies SnapshotRequest)
export const fetchVideoCalendar = (body: { cameraId: string; year: number; month: number }) =>
  videoRequest<VideoCalendar>(at`/staff/equipmentVideo/calendar`, body)
export const fetchVideoRecordings = (body: { cameraId: string; date: string }) =>
  videoRequest<{ recordings?: Recording[] }>(at`/staff/equipmentVideo/recordings`, body)

export const createPlaySession = (body: PlayRequest) =>
  videoRequest<PlaySession>(at`/staff/equipmentVideo/play-sessions`, body)
export const renewPlaySession = (sessionId: string, cameraId: string) =>
  videoRequest<PlaySession>(at`/staff/equipmentVideo/play-sessions/${sessionId}/renew`, { cameraId } satisfies OfCamera)
export const stopPlaySession = (sessionId: string) =>
  videoRequest<PlaySession>(at`/staff/equipmentVideo/play-sessions/${sessionId}`, undefined, 'DELETE')
export const fetchPlaySessionStatus = (query: { cameraId: string; sessionId?: string; requestId?: string }) =>
  videoRequest<PlaySession>(at`/staff/equipmentVideo/play-session-status`, query, 'GET')

/** Releases a session while its page goes away: nobody waits for the answer, and it ends no login. */
export function stopVideoSessionQuietly(sessionId: string | undefined) {
  if (!stored('token') || !sessionId) return
  const path = at`/staff/equipmentVideo/play-sessions/${sessionId}`
  callService(path, undefined, { method: 'DELETE', timeout: 10_000, keepalive: true }).catch(() => {})
}
