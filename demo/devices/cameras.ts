import { randomBytes, randomUUID } from 'node:crypto'
import type { CameraDetail } from '@/api/equipmentVideo'
import type { Club } from '../club'
import { refuse } from '../shared/answers'

export interface Area {
  id: number
  storeId: number
  name: string
  cover: string
}
export interface Camera {
  id: number
  areaId: number
  name: string
  sn: string
  cover: string
  status: CameraDetail['status']
  /** The recorder can say on which days of a month it has recorded. */
  hasCalendar: boolean
  /** The camera only records when something moves, which is hundreds of times a day. */
  isTriggered: boolean
}

export interface Session {
  id: string
  /** A random part of the stream's address, so that nobody can guess it. */
  key: string
  requestId: string
  camera: Camera
  begun: number
  /** For how many seconds the recording goes on. Undefined for a live picture. */
  lasts?: number
  renewed: number
  state: 'playing' | 'stopping' | 'stopped'
}

export interface Cameras {
  areas: Area[]
  cameras: Camera[]
  sessions: Session[]
  /** Set for one stop that the recorder is slow to confirm. */
  stopsLate?: boolean
}

const MOST_AT_ONCE = 4
export const RENEW_AFTER = 30
const EXPIRES_AFTER = 90_000

/** Refuses for good: the app then does not ask again. */
const reject = (msg: string): never => refuse(msg, 409, { videoOutcome: 'rejected' })

export const areaOf = ({ cameras }: Club, { areaId }: Camera) => cameras.areas.find(({ id }) => id === areaId)!
export const camerasIn = (club: Club, storeId: number) =>
  club.cameras.cameras.filter((camera) => areaOf(club, camera).storeId === storeId)
export const cameraOf = (club: Club, storeId: number, id: unknown) =>
  camerasIn(club, storeId).find((camera) => String(camera.id) === String(id)) ?? reject('该通道不属于当前门店')

export const stateOf = ({ state, renewed }: Session) =>
  state === 'playing' && Date.now() - renewed > EXPIRES_AFTER ? 'expired' : state

interface Wish {
  camera: Camera
  requestId: string
  /** Where a recording starts. Undefined for a live picture. */
  startTime?: string
}

/** Opens a session, or returns the one that this request id has already opened. */
export function openSession(club: Club, { camera, requestId, startTime }: Wish) {
  const { sessions } = club.cameras
  const known = sessions.find((session) => session.requestId === requestId)
  if (known) return known
  if (camera.status !== 'ready') reject('通道当前不可用')
  const running = sessions.filter((session) => stateOf(session) === 'playing')
  if (running.some((session) => session.camera.id === camera.id)) reject('该通道正在被其他同事观看，请稍后再试')
  const { storeId } = areaOf(club, camera)
  if (running.filter((session) => areaOf(club, session.camera).storeId === storeId).length >= MOST_AT_ONCE) {
    reject('门店同时观看的通道已达上限，请稍后再试')
  }
  const begun = Date.now()
  const session: Session = {
    id: randomUUID(),
    key: randomBytes(32).toString('base64url'),
    state: 'playing',
    requestId,
    camera,
    begun,
    renewed: begun,
    lasts: startTime ? (lastsFrom(camera, Date.parse(startTime)) ?? reject('所选时间没有录像')) : undefined,
  }
  sessions.push(session)
  return session
}

export function renewSession(session: Session) {
  if (stateOf(session) === 'playing') session.renewed = Date.now()
}

export function stopSession(cameras: Cameras, session: Session) {
  session.state = cameras.stopsLate ? 'stopping' : 'stopped'
  cameras.stopsLate = false
}

// Recordings use Beijing time, whatever this machine's time zone is.
const HOUR = 3_600_000
const DAY = 24 * HOUR
export const beijingText = (time: number) => `${new Date(time + 8 * HOUR).toISOString().slice(0, 19)}+08:00`
const startOf = (date: string) => Date.parse(`${date}T00:00:00+08:00`)
const daysAgo = (date: string) => (startOf(beijingText(Date.now()).slice(0, 10)) - startOf(date)) / DAY

/** Whether anything was recorded on a day. Recordings are kept for a month, and some days have none. */
export const isRecorded = (date: string) => daysAgo(date) >= 0 && daysAgo(date) <= 30 && daysAgo(date) % 9 !== 4

const usual = [
  ...['06:28:15-09:46:02', '10:02:30-12:31:48', '13:05:12-18:20:09', '18:22:40-22:58:31', '23:10:05-23:10:45'],
  // goes on past midnight
  '23:50:00-24:12:40',
].map((span) =>
  span.split('-').map((clock) => clock.split(':').reduce((sum, part) => sum * 60 + Number(part), 0) * 1000),
)
const triggered = Array.from({ length: 300 }, (_, n) => [n * 288_000, n * 288_000 + 70_000 + (n % 7) * 20_000])

/** All recordings of a day in any order, with those that began the day before. */
export function recordingsOf({ isTriggered }: Camera, date: string) {
  const dayBefore = beijingText(startOf(date) - DAY).slice(0, 10)
  const begins = startOf(date)
  return [date, dayBefore]
    .filter(isRecorded)
    .flatMap((day) => (isTriggered ? triggered : usual).map((span) => span.map((time) => startOf(day) + time)))
    .map(([start, end]) => ({ start, end: Math.min(end, Date.now()) }))
    .filter(({ start, end }) => end > start && end > begins && start < begins + DAY)
}

function lastsFrom(camera: Camera, time: number) {
  const recordings = recordingsOf(camera, beijingText(time).slice(0, 10))
  const found = recordings.find(({ start, end }) => start <= time && time < end)
  return found && (found.end - time) / 1000
}
