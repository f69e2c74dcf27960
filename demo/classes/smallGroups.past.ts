import type { Club } from '../club'
import { groupsOf } from '../goods/goods'
import { isValid } from '../members/holdings'
import { daysTo, moment, now } from '../shared/days'
import { staffIn } from '../shared/people'
import { type Class, isTaken, type SignStatus } from './classes'
import { lessonDays } from './lessonDays.past'
import { BOOKED_DAYS, enter, plan, PLANNED_DAYS, timetable } from './planned.past'

/** The states of today's groups in each store. The last one, in the evening, waits to be signed. */
const today: SignStatus[] = [0, 2, 3, 0]
/** The states of members who had booked and did not come. */
const missed: SignStatus[] = [0, 3, 4, 5]

/** A group's classes: every second day from today on; in the past, whenever one of its members came. */
function meetings(club: Club, storeId: number, place: number): Class[] {
  const { id, name, start } = groupsOf(storeId)[place]
  const coaches = staffIn(club, storeId, [3])
  const { on, classes } = timetable((day) =>
    plan({
      kind: 3,
      storeId,
      goodsId: id,
      name,
      peopleNum: 8,
      // today all of them are the first coach's, who then sees several states
      sysUserId: coaches[day ? place % coaches.length : 0].id,
      startTime: moment(day, start),
      signStatus: day < 0 ? 1 : day ? 0 : today[place],
    }),
  )
  const holders = club.holdings.filter(({ goodsId, isTrial }) => goodsId === id && !isTrial)
  for (let day = 0; day <= PLANNED_DAYS; day += 2) {
    const meeting = on(day)
    if (day > BOOKED_DAYS) continue
    const coming = holders.filter((held, n) => isValid(held) && (n + day / 2) % 2 === 0 && daysTo(held.endTime) > day)
    for (const { id: holdingId, memberId } of coming) enter(meeting, memberId, meeting.signStatus, holdingId)
  }
  for (const held of holders) {
    const { id: holdingId, memberId, total = 0, left = 0 } = held
    const todays = on(0).bookings.find((booking) => booking.holdingId === holdingId)
    lessonDays(club, held, total - left - Number(isTaken(todays?.signStatus))).forEach((day, n) => {
      enter(on(day), memberId, n % 5 === 4 ? 2 : 1, holdingId).makesUp = n % 4 === 0
      if (n % 2) enter(on(day + 1), memberId, missed[(n >> 1) % missed.length], holdingId)
    })
  }
  // the coach has taken a photo once the class has begun, even if nobody has confirmed it yet; that of the day's first
  // class is there at any hour, since one of the codes to scan signs it
  if (!place || on(0).startTime <= now()) on(0).signedUrl = '/demo/pictures/class.svg'
  return [...classes.values()]
}

export const smallGroups = (club: Club) =>
  club.stores.flatMap(({ id }) => groupsOf(id).flatMap((_, place) => meetings(club, id, place)))
