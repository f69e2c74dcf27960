import type { Club } from '../club'
import { now } from '../shared/days'
import { earn } from './points'

export interface StaffTraining {
  id: number
  storeId: number
  title: string
  startTime?: string
  endTime?: string
  day: string
  peopleNum: number
  code: string
  joined: { sysUserId?: number; name: string; signType: 1 | 2; signTime: string }[]
}

/** What a training earns those who sign in. */
export const POINTS = 10

/** Signs somebody in to a training. Returns the reason if that is not possible. */
export function signIn(club: Club, code: string, sysUserId: number) {
  const training = club.trainings.find((one) => one.code === code)
  if (!training) return '签到码无效'
  if (training.day !== now().slice(0, 10)) return '培训活动不在今天'
  if (training.joined.some((one) => one.sysUserId === sysUserId)) return '您已签到，请勿重复签到'
  const name = club.staff.find(({ id }) => id === sysUserId)!.fullName
  training.joined.unshift({ sysUserId, name, signType: 1, signTime: now() })
  earn(club, sysUserId, training.title, POINTS)
  return undefined
}
