import type { Club } from '../club'
import { heldBy, type Holding } from '../members/holdings'
import { daysTo } from '../shared/days'

/**
 * The days of the lessons that were taken before today, counted from today, the newest first. They are spread
 * evenly since the course was bought. In the last two months the member also came on each of these days.
 */
export function lessonDays(club: Club, course: Holding, count: number) {
  const member = club.members.find(({ id }) => id === course.memberId)
  const next = heldBy(club, course.memberId, course.goodsType).find(
    ({ boughtAt, total }) => total && boughtAt > course.boughtAt,
  )
  const last = Math.min(-1, daysTo(course.endTime) - 5, next ? daysTo(next.boughtAt) - 1 : -1)
  const pace = (last - daysTo(course.boughtAt)) / count
  const came = member?.visits.filter(({ type }) => type === 1).map(({ time }) => daysTo(time)) ?? []
  return Array.from({ length: count }, (_, n) => {
    const day = Math.round(last - n * pace)
    return came.findLast((one) => one <= day) ?? day
  })
}
