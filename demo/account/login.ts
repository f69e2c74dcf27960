import type { userLogin } from '@/api/login'
import { randomUUID } from 'node:crypto'
import type { Class } from '../classes/classes'
import type { Club } from '../club'
import type { Member } from '../members/members'
import { ok, wrongCall } from '../shared/answers'
import { rights } from '../shared/rights'
import type { Job, StaffMember } from '../shared/staff'
import { brand } from '../shared/stores'

/** A device that is signed in. It stays so when another one signs in, until it signs out or finds out. */
export interface Login {
  token: string
  person: StaffMember
  storeId: number
  jobId?: Job
  pushId: string
}

export function signIn(club: Club, person: StaffMember, pushId: string): Login {
  const login = { token: randomUUID(), person, storeId: person.posts[0].storeId, jobId: person.job[0], pushId }
  club.logins.set(login.token, login)
  club.pushIds.set(person.id, pushId)
  return login
}

export function postOf({ person, storeId }: Login) {
  const post = person.posts.find((post) => post.storeId === storeId) ?? person.posts[0]
  return { ...post, permissions: rights[post.rights] }
}

/** Whether somebody may sign a class: the store's manager, and for group classes also the front desk. */
export function maySign(login: Login, { kind, storeId }: Class) {
  const { rights } = postOf(login)
  return storeId === login.storeId && (rights === 'manager' || (kind === 2 && rights === 'frontDesk'))
}

export const storesOf = (club: Club, { person }: Login) =>
  club.stores.filter(({ id }) => person.posts.some(({ storeId }) => storeId === id))

export function checkStore({ storeId }: Login, sent: unknown) {
  if (Number(sent) !== storeId) wrongCall('storeId is not the store of this login')
}

/** The members that somebody sees. With scope 1, salespeople and coaches only see those whom they look after. */
export function membersOf(club: Club, login: Login): Member[] {
  const { jobId, person } = login
  const isOwnOnly = postOf(login).dataAuthority === 1
  return club.members.filter((member) => {
    if (member.storeId !== login.storeId) return false
    if (isOwnOnly && jobId === 2) return member.fsaleId === person.id
    if (isOwnOnly && jobId === 3) return member.fcoachId === person.id
    return true
  })
}

export function staffRecord(club: Club, login: Login) {
  const { id, account, fullName, nickName, mobile, headImg } = login.person
  return {
    id,
    username: account,
    fullName,
    nickName,
    phone: mobile,
    headImage: headImg,
    brandId: brand.id,
    rolesOfStores: storesOf(club, login).map(({ id, name }) => ({ storeId: id, storeName: name })),
  }
}

export const loginAnswer = (club: Club, login: Login) =>
  ok<typeof userLogin>(null, { token: login.token, user: { user: staffRecord(club, login) } })
