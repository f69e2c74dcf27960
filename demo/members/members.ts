import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { dayText } from '../shared/days'
import { heldBy, isBought, isValid } from './holdings'

export interface Visit {
  /** 1 for coming in, 2 for going out. */
  type: 1 | 2
  time: string
}

/** A child who trains on the account of its parent. */
export interface Child {
  id: number
  name: string
  faceUrl: string
  birthday: string
}

export interface Member {
  id: number
  storeId: number
  fullName: string
  nickName: string
  mobile: string
  /** 0 for a woman, 1 for a man. */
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
  /** The ids of the member's tags. */
  tabs: number[]
  children: Child[]
  /** The member's visits, the oldest first. */
  visits: Visit[]
}

export const sources = [
  { channelNo: 1, name: '自然到店' },
  { channelNo: 2, name: '朋友介绍' },
  { channelNo: 3, name: '美团' },
  { channelNo: 4, name: '抖音' },
  { channelNo: 5, name: '地推活动' },
]

/** 1 潜在会员, 2 正式会员, 3 过期会员 */
export function memberStatus(club: Club, { id }: Member): 1 | 2 | 3 {
  const owned = heldBy(club, id, kinds.card, kinds.course).filter(isBought)
  return owned.some(isValid) ? 2 : owned.length ? 3 : 1
}

export const hasCourse = (club: Club, { id }: Member) => heldBy(club, id, kinds.course).some(isBought)

type Kind = (club: Club, member: Member) => boolean

export const isInClub: Kind = (_, { visits }) => visits.at(-1)?.type === 1

/** Whether a member could buy a course now: he is in the club and has a coach, but no course. */
const isOpportunity: Kind = (club, member) =>
  isInClub(club, member) && member.fcoachId !== undefined && !hasCourse(club, member)

const hasBirthdaySoon: Kind = (club, member) => {
  const comingDays = Array.from({ length: 7 }, (_, n) => dayText(n).slice(5))
  return comingDays.includes(member.birthday.slice(5, 10)) && memberStatus(club, member) !== 1
}

/** Whether a member has no salesperson or no coach, and so has to be assigned. */
export const lacksStaff = ({ fsaleId, fcoachId }: Member) => fsaleId === undefined || fcoachId === undefined

/** The kinds of members that the home screen counts and lists. */
export const homeKinds: Record<number, Kind> = {
  1: isInClub,
  2: isOpportunity,
  3: hasBirthdaySoon,
}
