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

/** The demo club's data. Whatever is written stays until the club ends. */
export interface Club extends Books {
  app: Hono
  stores: Store[]
  staff: StaffMember[]
  members: Member[]
  /** The tags that a store's members can have. */
  tags: { id: number; name: string }[]
  logins: Map<string, Login>
  /** By staff member: the push id of the device that signed in last. */
  pushIds: Map<number, string>
  /** Uploaded files, by the last part of their address. */
  files: Map<string, File>
  /** What the last SMS code for a mobile number was asked for. */
  codes: Map<string, string>
  /** The codes that members were given to scan, the latest one last. */
  memberCodes: MemberCode[]
  /** How far the club's clock is ahead of the phone's, in ms. */
  clockLead?: number
  /** The new versions that older apps are offered, by store. */
  releases: Record<number, Release>
}

/** The endpoints for staff. Behind the login, `c.var.login` is the person who asks. */
export type StaffSide = Hono<{ Variables: { login: Login } }>
export type Endpoints = (side: StaffSide, club: Club) => void
export type OutsideEndpoints = (app: Hono, club: Club) => void

/** What an `.endpoints.ts` file can export. */
interface Family {
  /** Endpoints for staff who have not signed in yet. */
  beforeLogin?: Endpoints
  behindLogin?: Endpoints
  /** Endpoints outside the staff side, with their whole paths. */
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

/** Fails if two endpoints have the same path, since the second one would never be called. */
function refuseTwins({ routes }: Hono) {
  const known = new Set<string>()
  for (const { method, path } of routes) {
    const address = `${method} ${path.replace(/:\w+/g, ':')}`
    if (known.has(address)) throw new Error(`the demo club has two answers to ${address}`)
    known.add(address)
  }
}

/** Opens a new club. Tests can replace any of its records. */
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
  // first, since some of these paths would also fit the staff side
  for (const { outside } of families) outside?.(club.app, club)
  club.app.route('/saas-staff-api', staffSide(club))
  refuseTwins(club.app)
  return club
}

/** The club that the dev server and the preview use. */
export const { app } = openClub()
