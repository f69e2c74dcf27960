import { Hono } from 'hono'
import { answerTo, notFound, refuse } from './answers'
import { accountEndpoints, openAccountEndpoints } from './endpoints/account'
import { homeEndpoints } from './endpoints/home'
import { publicEndpoints } from './endpoints/public'
import { staffEndpoints } from './endpoints/staff'
import { type Login } from './logins'
import { type Member, members } from './members'
import { type StaffMember, staff } from './staff'
import { type Store, stores } from './stores'

/** What the club knows. It keeps what is written to it for as long as it runs. */
export interface Club {
  app: Hono
  stores: Store[]
  staff: StaffMember[]
  members: Member[]
  logins: Map<string, Login>
  /** By staff member: the push client id of the device that signed in last. */
  pushIds: Map<number, string>
  files: Map<string, File>
}

/** The staff side; behind the login, `c.var.login` tells who asks. */
export type StaffSide = Hono<{ Variables: { login: Login } }>

/** The endpoints of one family, added to the staff side. */
export type Endpoints = (side: StaffSide, club: Club) => void

const families: Endpoints[] = [accountEndpoints, homeEndpoints, staffEndpoints]

function staffSide(club: Club) {
  const side: StaffSide = new Hono()
  openAccountEndpoints(side, club)
  side.use(async (c, next) => {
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
    logins: new Map(),
    pushIds: new Map(),
    files: new Map(),
    ...records,
  }
  club.app.onError(answerTo)
  club.app.notFound(notFound)
  club.app.route('/saas-staff-api', staffSide(club))
  publicEndpoints(club)
  return club
}

/** The club behind the dev server and the preview. */
export const { app } = openClub()
