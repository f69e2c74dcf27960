import type { Club } from '../club'
import { anHourAfter } from '../shared/days'
import { nextId } from '../shared/rows'

export interface WorkHour {
  id: number
  storeId: number
  sysUserId: number
  /** "2026-03-01 09:00:00" */
  startTime: string
}

/** Coaches who help out in the largest store. They have no accounts. */
export const visitingCoaches = [
  '沈亦舟',
  '唐书言',
  '韩子墨',
  '阿依努尔·买买提江',
  '罗一帆',
  '周启航',
  '林晓彤',
  '欧阳靖宇',
  '程野',
].map((fullName, n) => ({ id: 1101 + n, fullName, headImg: n % 3 ? `/demo/pictures/face-${n + 1}.svg` : '' }))

/** The hours of a day in the order of their times, for one coach or for all. */
export const hoursOn = ({ workHours }: Club, storeId: number, day: string, sysUserId?: number) =>
  workHours
    .filter(
      (hour) =>
        hour.storeId === storeId &&
        hour.startTime.startsWith(day) &&
        (sysUserId === undefined || hour.sysUserId === sysUserId),
    )
    .sort((a, b) => a.startTime.localeCompare(b.startTime))

/** Joins hours that follow each other. Each span has its first and its last moment. */
export function spans(hours: WorkHour[]) {
  const found: [start: string, end: string][] = []
  for (const { startTime } of hours) {
    const last = found.at(-1)
    if (last?.[1] === startTime) last[1] = anHourAfter(startTime)
    else found.push([startTime, anHourAfter(startTime)])
  }
  return found
}

/** Adds working hours. Hours that are already planned stay as they are. */
export function planHours(club: Club, storeId: number, sysUserId: number, from: string, to: string) {
  for (let startTime = from; startTime < to; startTime = anHourAfter(startTime)) {
    const isPlanned = club.workHours.some((hour) => hour.sysUserId === sysUserId && hour.startTime === startTime)
    if (!isPlanned) club.workHours.push({ id: nextId(club.workHours), storeId, sysUserId, startTime })
  }
}
