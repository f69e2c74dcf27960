import dayjs from 'dayjs'
import { now } from './days'

/** A card or a course that somebody took or bought. */
export interface Holding {
  id: number
  name: string
  isTrial: boolean
  boughtAt: string
  endTime: string
  /** Visits or lessons; a card that only runs for a time has none. */
  total?: number
  left?: number
  price: number
}

export interface Visit {
  /** 1 in, 2 out */
  type: 1 | 2
  time: string
}

export interface Member {
  id: number
  storeId: number
  fullName: string
  nickName: string
  mobile: string
  /** 0 woman, 1 man */
  sex: 0 | 1
  birthday: string
  idCard: string
  height: number
  weight: number
  urgentName: string
  urgentMobile: string
  province: string
  city: string
  area: string
  source: number
  remark: string
  faceUrl: string
  headImage: string
  registDate: string
  memberTime: string
  fsaleId?: number
  fSaleTime: string
  fcoachId?: number
  fCoachTime: string
  /** The ids of the store's tags that hang on the member. */
  tabs: number[]
  cards: Holding[]
  courses: Holding[]
  /** The gate's book, oldest first. */
  visits: Visit[]
  lessons: { time: string; isTrial: boolean }[]
}

export const bought = (held: Holding[]) => held.filter(({ isTrial }) => !isTrial)
export const isValid = ({ endTime, left }: Holding) => endTime >= now() && left !== 0

/** 1 潜在会员, 2 正式会员, 3 过期会员 */
export function memberStatus({ cards, courses }: Member): 1 | 2 | 3 {
  const owned = bought([...cards, ...courses])
  return owned.some(isValid) ? 2 : owned.length ? 3 : 1
}

export const isInClub = ({ visits }: Member) => visits.at(-1)?.type === 1

/** In the club, with a coach who follows him, and still without a course: worth a word. */
export const isOpportunity = (member: Member) =>
  isInClub(member) && member.fcoachId !== undefined && bought(member.courses).length === 0

export function hasBirthdaySoon(member: Member) {
  const comingDays = Array.from({ length: 7 }, (_, n) => dayjs().add(n, 'day').format('MM-DD'))
  return memberStatus(member) !== 1 && comingDays.includes(member.birthday.slice(5, 10))
}

/** Nobody sells to him, or nobody trains him: he waits to be assigned. */
export const lacksStaff = ({ fsaleId, fcoachId }: Member) => fsaleId === undefined || fcoachId === undefined

/** The three kinds of members that the home screen counts and lists. */
export const homeKinds: Record<number, (member: Member) => boolean> = {
  1: isInClub,
  2: isOpportunity,
  3: hasBirthdaySoon,
}
