import type { Club } from '../club'
import { moment } from '../shared/days'
import { staffIn } from '../shared/people'
import { PLANNED_DAYS } from './planned.past'
import { visitingCoaches, type WorkHour } from './workPlans'

const shifts = [
  '09 10 11 14 15 16 17 18',
  '13 14 15 16 18 19 20 21',
  '07 08 09 10 13 14 17 18 19',
  '17 18 19 20 21',
  '08 09 10 11',
].map((hours) => hours.split(' '))

/** Coaches' hours from two weeks ago until a month ahead. One day a week is free; visitors come every second day. */
export function pastWorkPlans(club: Club): WorkHour[] {
  const hours: WorkHour[] = []
  for (const { id: storeId } of club.stores) {
    const own = staffIn(club, storeId, [3])
    const coaches = [...own, ...(storeId === club.stores[0].id ? visitingCoaches : [])]
    for (let day = -14; day <= PLANNED_DAYS; day++) {
      if ((day + 14) % 7 === 5) continue
      const working = day % 2 ? own : coaches
      working.forEach(({ id: sysUserId }, n) => {
        for (const hour of shifts[(n + Math.abs(day)) % shifts.length])
          hours.push({ id: 50_001 + hours.length, storeId, sysUserId, startTime: moment(day, `${hour}:00`) })
      })
    }
  }
  return hours
}
