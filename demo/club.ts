import { Hono } from 'hono'
import { answerTo, notFound, refuse, wrongCall } from './answers'
import { accountEndpoints, openAccountEndpoints } from './endpoints/account'
import { fileEndpoints, publicFileEndpoints } from './endpoints/files'
import { homeEndpoints } from './endpoints/home'
import { memberChangesEndpoints } from './endpoints/memberChanges'
import { memberCountsEndpoints } from './endpoints/memberCounts'
import { memberListsEndpoints } from './endpoints/memberLists'
import { memberProfileEndpoints } from './endpoints/memberProfile'
import { memberSearchEndpoints } from './endpoints/memberSearch'
import { noticesEndpoints } from './endpoints/notices'
import { openPhoneEndpoints, phoneEndpoints, publicPhoneEndpoints } from './endpoints/phone'
import { publicEndpoints } from './endpoints/public'
import { publicPushEndpoints } from './endpoints/push'
import { scansEndpoints } from './endpoints/scans'
import { scheduleEndpoints } from './endpoints/schedule'
import { staffEndpoints } from './endpoints/staff'
import type { Login } from './logins'
import { members, tags } from './memberRecords'
import type { Member } from './members'
import { releases, type Release } from './releases'
import { type StaffMember, staff } from './staff'
import { type Store, stores } from './stores'

/** What the club knows. It keeps what is written to it for as long as it runs. */
export interface Club {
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
  /** The version that older apps are offered, by their store. */
  releases: Record<number, Release>
}

/** The staff side; behind the login, `c.var.login` tells who asks. */
export type StaffSide = Hono<{ Variables: { login: Login } }>

/** The endpoints of one family, added to the staff side. */
export type Endpoints = (side: StaffSide, club: Club) => void

const families: Endpoints[] = [
  accountEndpoints,
  phoneEndpoints,
  homeEndpoints,
  staffEndpoints,
  fileEndpoints,
  scheduleEndpoints,
  memberCountsEndpoints,
  noticesEndpoints,
  scansEndpoints,
  memberListsEndpoints,
  memberProfileEndpoints,
  memberChangesEndpoints,
  memberSearchEndpoints,
]

function staffSide(club: Club) {
  const side: StaffSide = new Hono()
  openAccountEndpoints(side, club)
  openPhoneEndpoints(side, club)
  side.use(async (c, next) => {
    const isUpload = c.req.header('content-type')?.startsWith('multipart/')
    if (c.req.header('loginname') === undefined && !isUpload) wrongCall('no header Loginname')
    const login = club.logins.get(c.req.header('authorization') ?? '')
    if (!login) refuse('登录已失效，请重新登录', '401')
    c.set('login', login)
    await next()
  })
  for (const add of families) add(side, club)
  return side
}

/** A fresh club; everything in it can be replaced by a test. */
export function openClub(records: Partial<Omit<Club, 'app'>> = {}): Club {
  const club: Club = {
    app: new Hono(),
    stores: stores(),
    staff: staff(),
    members: members(),
    tags: [...tags],
    logins: new Map(),
    pushIds: new Map(),
    files: new Map(),
    codes: new Map(),
    releases: releases(),
    ...records,
  }
  club.app.onError(answerTo)
  club.app.notFound(notFound)
  club.app.route('/saas-staff-api', staffSide(club))
  publicEndpoints(club)
  publicPhoneEndpoints(club)
  publicFileEndpoints(club)
  publicPushEndpoints(club)
  return club
}

/** The club behind the dev server and the preview. */
export const { app } = openClub()
