import { Hono } from 'hono'
import type { Login } from './account/login'
import { releases, type Release } from './account/releases'
import { addBooks, type Books } from './books'
import type { Member } from './members/members'
import { members, tags } from './members/members.past'
import { answerTo, notFound, refuse, wrongCall } from './shared/answers'
import type { MemberCode } from './shared/memberPhone'
import { type StaffMember, staff } from './shared/staff'
import { type Store, stores } from './shared/stores'

/** What the club knows. It keeps what is written to it for as long as it runs. */
export interface Club extends Books {
  app: Hono
  stores: Store[]
  staff: StaffMember[]
  members: Member[]
  /** The labels that a store's members can carry. */
  tags: { id: number; name: string }[]
  logins: Map<string, Login>
  /** By staff member: the push client id of the device that signed in last. */
  pushIds: Map<number, string>
  /** What was uploaded, by the last part of its address. */
  files: Map<string, File>
  /** Mobile numbers and what an SMS code was last sent to them for. */
  codes: Map<string, string>
  /** The codes that members were shown to scan, the newest last. */
  memberCodes: MemberCode[]
  /** By how many milliseconds its clock is ahead of the device's. */
  clockLead?: number
  /** The version that older apps are offered, by their store. */
  releases: Record<number, Release>
}

/** The staff side; behind the login, `c.var.login` tells who asks. */
export type StaffSide = Hono<{ Variables: { login: Login } }>
export type Endpoints = (side: StaffSide, club: Club) => void
export type OutsideEndpoints = (app: Hono, club: Club) => void

/** What an `.endpoints.ts` file may export to have it answered. */
interface Family {
  /** On the staff side, before anyone has signed in. */
  beforeLogin?: Endpoints
  behindLogin?: Endpoints
  /** Beside the staff side, under whole paths. */
  outside?: OutsideEndpoints
}

const files = import.meta.glob<Family>('./*/*.endpoints.ts', { eager: true })
const families = Object.values(files)

function staffSide(club: Club) {
  const side: StaffSide = new Hono()
  for (const { beforeLogin } of families) beforeLogin?.(side, club)
  side.use(async (c, next) => {
    const isUpload = c.req.header('content-type')?.startsWith('multipart/')
    if (c.req.header('loginname') === undefined && !isUpload) wrongCall('no header Loginname')
    const login = club.logins.get(c.req.header('authorization') ?? '')
    if (!login) refuse('登录已失效，请重新登录', '401')
    c.set('login', login)
    await next()
  })
  for (const { behindLogin } of families) behindLogin?.(side, club)
  return side
}

/** Of two answers to one path the second would never be heard. */
function refuseTwins({ routes }: Hono) {
  const known = new Set<string>()
  for (const { method, path } of routes) {
    const address = `${method} ${path.replace(/:\w+/g, ':')}`
    if (known.has(address)) throw new Error(`the demo club has two answers to ${address}`)
    known.add(address)
  }
}

/** A fresh club; everything in it can be replaced by a test. */
export function openClub(records: Partial<Omit<Club, 'app'>> = {}): Club {
  const club = {
    app: new Hono(),
    stores: stores(),
    staff: staff(),
    members: members(),
    tags: [...tags],
    logins: new Map(),
    pushIds: new Map(),
    files: new Map(),
    codes: new Map(),
    memberCodes: [],
    releases: releases(),
    ...records,
  } as Club
  addBooks(club)
  club.app.onError(answerTo)
  club.app.notFound(notFound)
  // first, since some of them stand before the staff side
  for (const { outside } of families) outside?.(club.app, club)
  club.app.route('/saas-staff-api', staffSide(club))
  refuseTwins(club.app)
  return club
}

/** The club behind the dev server and the preview. */
export const { app } = openClub()
