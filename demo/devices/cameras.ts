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
  /** Its recorder tells for a whole month where recordings lie. */
  hasCalendar: boolean
  /** It records only when something moves: hundreds of times a day. */
  isTriggered: boolean
}

export interface Session {
  id: string
  /** The part of its address that nobody can guess. */
  key: string
  requestId: string
  camera: Camera
  begun: number
  /** Seconds until the recording ends; a live picture does not. */
  lasts?: number
  renewed: number
  state: 'playing' | 'stopping' | 'stopped'
}

export interface Cameras {
  areas: Area[]
  cameras: Camera[]
  sessions: Session[]
  /** The recorder takes its time to confirm the next stop. */
  stopsLate?: boolean
}

const MOST_AT_ONCE = 4
export const RENEW_AFTER = 30
const EXPIRES_AFTER = 90_000

/** Final: whoever is told so does not ask again. */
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
  /** For a recording. */
  startTime?: string
}

/** One wish has one session, however often it is told. */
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

// Recordings count in Beijing time, whatever the clock of this machine says.
const HOUR = 3_600_000
const DAY = 24 * HOUR
export const beijingText = (time: number) => `${new Date(time + 8 * HOUR).toISOString().slice(0, 19)}+08:00`
const startOf = (date: string) => Date.parse(`${date}T00:00:00+08:00`)
const daysAgo = (date: string) => (startOf(beijingText(Date.now()).slice(0, 10)) - startOf(date)) / DAY

/** A month is kept; on some days nothing was recorded. */
export const isRecorded = (date: string) => daysAgo(date) >= 0 && daysAgo(date) <= 30 && daysAgo(date) % 9 !== 4

const usual = [
  ...['06:28:15-09:46:02', '10:02:30-12:31:48', '13:05:12-18:20:09', '18:22:40-22:58:31', '23:10:05-23:10:45'],
  // past midnight
  '23:50:00-24:12:40',
].map((span) =>
  span.split('-').map((clock) => clock.split(':').reduce((sum, part) => sum * 60 + Number(part), 0) * 1000),
)
const triggered = Array.from({ length: 300 }, (_, n) => [n * 288_000, n * 288_000 + 70_000 + (n % 7) * 20_000])

/** Everything of a day, also what began the day before; in no order. */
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
