/*
 * Shows a store's cameras with their snapshots, calendars and recordings, and runs play sessions
 * that are created, renewed, queried and stopped. The sessions are kept in club.cameras.sessions,
 * and answers about a known one are built by recordOf, which gives out a stream address only while
 * it plays. The player then fetches that address from the route in outside, which goes by id and
 * key. The troubles at the end act on the same sessions, or set a flag that the next start or stop
 * uses up.
 */
import type * as api from '@/api/equipmentVideo'
import { checkStore } from '../account/login'
import type { Endpoints, OutsideEndpoints } from '../club'
import { needs, needsQuery, ok, wrongCall } from '../shared/answers'
import { brokenOff, offerTroubles } from '../shared/troubles'
import {
  areaOf,
  beijingText,
  cameraOf,
  camerasIn,
  isRecorded,
  openSession,
  recordingsOf,
  RENEW_AFTER,
  renewSession,
  type Session,
  stateOf,
  stopSession,
} from './cameras'
import { still, streamFile } from './stream'

const messages = {
  ready: '通道在线，可实时观看与回放',
  unbound: '该摄像头尚未绑定录像通道',
  disabled: '该通道已停用',
  unavailable: '录像机暂时无法连接该通道',
}

/**
 * Types do not hold for what arrives over the wire, so the wish is checked here, before a camera
 * is looked up or a session opened.
 */
function checkWish({ cameraId, mode, requestId, startTime = '' }: api.PlayRequest) {
  if (typeof cameraId !== 'string') wrongCall('cameraId is no text')
  if (!/^[\da-f]{32}$/.test(requestId)) wrongCall('no such requestId')
  if (mode !== 'live' && mode !== 'playback') wrongCall('no such mode')
  // The offset is part of the pattern: 2026-03-01T18:20:00+08:00 passes, while the same time
  // ending in Z or with milliseconds does not.
  if (mode === 'playback' && !/^\d{4}(-\d\d){2}T\d\d(:\d\d){2}\+08:00$/.test(startTime)) wrongCall('no such startTime')
}

/** The store's cameras with live pictures and recordings. */
export const behindLogin: Endpoints = (side, club) => {
  const recordOf = (session: Session, address: string): api.PlaySession => {
    const state = stateOf(session)
    // The path begins with a slash, so only the scheme and host of the request's own address are
    // kept.
    const playUrl = new URL(`/play/${session.id}/${session.key}/index.m3u8`, address).href
    // Spreading false adds nothing, so a session that is expired, stopping or stopped comes
    // without address and interval. Renewal is due after 30 seconds and expiry comes after 90, so
    // a single missed renewal does not end the picture.
    return { sessionId: session.id, state, ...(state === 'playing' && { playUrl, renewAfterSeconds: RENEW_AFTER }) }
  }
  const sessionOf = (id: string) => club.cameras.sessions.find((session) => session.id === id)

  side.post('/staff/equipmentVideo/bound-cameras', async (c) => {
    const { storeId } = await needs<typeof api.fetchBoundCameras>(c)
    if (storeId !== undefined) checkStore(c.var.login, storeId)
    const cameras = camerasIn(club, c.var.login.storeId)
    const areas = club.cameras.areas.filter((area) => area.storeId === c.var.login.storeId)
    return ok<typeof api.fetchBoundCameras>({
      storeId: c.var.login.storeId,
      totalCount: cameras.length,
      groups: areas.map(({ id, name }) => ({
        id,
        name,
        cameraCount: cameras.filter(({ areaId }) => areaId === id).length,
      })),
      cameras: cameras.map((camera): api.BoundCamera => ({
        id: camera.id,
        name: camera.name,
        sn: camera.sn,
        groupId: String(camera.areaId),
        groupName: areaOf(club, camera).name,
      })),
    })
  })
  side.post('/staff/equipmentVideo/camera-detail', async (c) => {
    const { cameraId } = await needs<api.OfCamera>(c, 'cameraId')
    const { id, name, status } = cameraOf(club, c.var.login.storeId, cameraId)
    return ok<typeof api.fetchCameraDetail>({
      cameraId: String(id),
      status,
      message: messages[status],
      channel: { name },
    })
  })
  side.post('/staff/equipmentVideo/camera-snapshot', async (c) => {
    const { cameraId } = await needs<api.SnapshotRequest>(c, 'cameraId', 'force')
    // Called only for its refusal when the camera is not in this store; the picture is the same
    // for all cameras.
    cameraOf(club, c.var.login.storeId, cameraId)
    const picture = (await still()).toString('base64')
    return ok<typeof api.fetchCameraSnapshot>({
      imageDataUrl: `data:image/jpeg;base64,${picture}`,
      capturedAt: beijingText(Date.now()),
    })
  })
  side.post('/staff/equipmentVideo/calendar', async (c) => {
    const { cameraId, year, month } = await needs<typeof api.fetchVideoCalendar>(c, 'cameraId', 'year', 'month')
    const { id, hasCalendar } = cameraOf(club, c.var.login.storeId, cameraId)
    if (!hasCalendar) return ok<typeof api.fetchVideoCalendar>({ supported: false, days: {} })
    // Day 0 is the last day of the month before. Date.UTC counts months from 0, so month 2 of 2026
    // asks for day 0 of March and gives 28.
    const days = Array.from(
      { length: new Date(Date.UTC(Number(year), Number(month), 0)).getUTCDate() },
      (_, n) => n + 1,
    )
    // Here the day is a real one, so the month has to be lowered by 1. UTC on both ways keeps the
    // machine's time zone from shifting the date.
    const dateOf = (day: number) => new Date(Date.UTC(Number(year), Number(month) - 1, day)).toISOString().slice(0, 10)
    // recorders write days in two ways, and leave some of them out
    const known = days.filter((day) => day % 10 !== 9)
    // Odd camera ids get the bare day as key and even ones the whole date: for 5 February 2026,
    // camera 7001 has "5" and 7002 has "2026-02-05".
    const entries = known.map((day) => [id % 2 ? day : dateOf(day), isRecorded(dateOf(day))] as const)
    return ok<typeof api.fetchVideoCalendar>({ supported: true, days: Object.fromEntries(entries) })
  })
  side.post('/staff/equipmentVideo/recordings', async (c) => {
    const { cameraId, date } = await needs<typeof api.fetchVideoRecordings>(c, 'cameraId', 'date')
    // A recording that crosses midnight is listed under both days with its full span, so a start
    // may lie on the day before the date asked for.
    const recordings = recordingsOf(cameraOf(club, c.var.login.storeId, cameraId), date)
    return ok<typeof api.fetchVideoRecordings>({
      recordings: recordings.map(({ start, end }) => ({ start: beijingText(start), end: beijingText(end) })),
    })
  })

  side.post('/staff/equipmentVideo/play-sessions', async (c) => {
    const wish = await needs<typeof api.createPlaySession>(c, 'cameraId', 'mode', 'requestId')
    checkWish(wish)
    const camera = cameraOf(club, c.var.login.storeId, wish.cameraId)
    // A repeated requestId gets the session it opened before, in its present state, so asking
    // again after a lost answer does not take up a second place.
    return ok<typeof api.createPlaySession>(recordOf(openSession(club, { ...wish, camera }), c.req.url))
  })
  side.post('/staff/equipmentVideo/play-sessions/:id/renew', async (c) => {
    const { cameraId } = await needs<api.OfCamera>(c, 'cameraId')
    const session = sessionOf(c.req.param('id'))
    if (!session) return ok<typeof api.renewPlaySession>({ sessionId: c.req.param('id'), state: 'not_found' })
    // The id is compared as text, so a cameraId sent as a number does not match, just as checkWish
    // wants text.
    if (String(session.camera.id) !== cameraId) wrongCall('the session is another camera’s')
    // This changes nothing once the session has expired or been stopped; the answer then tells
    // that state and carries no address.
    renewSession(session)
    return ok<typeof api.renewPlaySession>(recordOf(session, c.req.url))
  })
  side.delete('/staff/equipmentVideo/play-sessions/:id', (c) => {
    const session = sessionOf(c.req.param('id'))
    if (!session) return ok<typeof api.stopPlaySession>({ sessionId: c.req.param('id'), state: 'not_found' })
    // After the trouble "stops late" the answer says stopping. That flag is used up by it, so a
    // second stop of the same session ends as stopped.
    stopSession(club.cameras, session)
    return ok<typeof api.stopPlaySession>(recordOf(session, c.req.url))
  })
  side.get('/staff/equipmentVideo/play-session-status', (c) => {
    const { sessionId, requestId } = needsQuery<typeof api.fetchPlaySessionStatus>(c, 'cameraId')
    // An app that never got the answer to its start knows no sessionId, and can still find the
    // session by its own requestId.
    const session = club.cameras.sessions.find((one) =>
      sessionId ? one.id === sessionId : one.requestId === requestId,
    )
    return ok<typeof api.fetchPlaySessionStatus>(
      session ? recordOf(session, c.req.url) : { sessionId, state: 'not_found' },
    )
  })
}

export const outside: OutsideEndpoints = (app, club) => {
  app.get('/play/:id/:key/:file', async (c) => {
    const { id, key, file } = c.req.param()
    const session = club.cameras.sessions.find((session) => session.id === id && session.key === key)
    // Checked for every file and not just the playlist, so a stopped or expired session ends with
    // the next piece the player fetches.
    if (!session || stateOf(session) !== 'playing') return new Response('gone', { status: 410 })
    return (await streamFile(file, session.begun, session.lasts)) ?? c.notFound()
  })

  let isLosing = false
  app.use('/saas-staff-api/staff/equipmentVideo/play-sessions', async (c, next) => {
    // The flag is taken and cleared before waiting, so that another start arriving meanwhile is
    // not lost as well.
    const isLost = isLosing
    isLosing = false
    await next()
    // The answer is replaced only after the handler has run, so the session exists although the
    // app hears nothing of it.
    if (isLost) c.res = brokenOff(c)
  })
  offerTroubles(app, '/demo/cameras', {
    title: '视频服务',
    state: () => `正在播放：${club.cameras.sessions.filter((session) => stateOf(session) === 'playing').length} 路`,
    troubles: {
      '下一次开始已受理，但没有回音': () => (isLosing = true),
      下一次停止暂未确认: () => (club.cameras.stopsLate = true),
      // Sets the state directly and not through stopSession, so a late stop that was asked for
      // still waits for the next single stop.
      结束所有播放: () => club.cameras.sessions.forEach((session) => (session.state = 'stopped')),
    },
  })
}
