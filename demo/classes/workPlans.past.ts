import type { Club } from '../club'
import { moment } from '../shared/days'
import { staffIn } from '../shared/people'
import type { Class } from './classes'
import { PLANNED_DAYS } from './planned.past'
import { visitingCoaches, type WorkHour } from './workPlans'

const shifts = [
  '09 10 11 14 15 16 17 18',
  '13 14 15 16 18 19 20 21',
  '07 08 09 10 13 14 17 18 19',
  '17 18 19 20 21',
  '08 09 10 11',
].map((hours) => hours.split(' '))

/** The hours that a lesson touches: one that begins at half past touches two. */
const touched = ({ startTime, endTime }: Class) =>
  [startTime, ...(startTime.endsWith(':00:00') ? [] : [endTime])].map((time) => `${time.slice(0, 13)}:00:00`)

/**
 * Coaches' hours from two weeks ago until a month ahead. One day a week is free; visitors come every second day.
 * Whoever teaches outside a shift works then, too.
 */
export function pastWorkPlans(club: Club): WorkHour[] {
  const hours: WorkHour[] = []
  const planned = new Set<string>()
  function add(storeId: number, sysUserId: number, startTime: string) {
    const key = `${storeId} ${sysUserId} ${startTime}`
    if (!planned.has(key)) hours.push({ id: 50_001 + hours.length, storeId, sysUserId, startTime })
    planned.add(key)
  }
  for (const { id: storeId } of club.stores) {
    const own = staffIn(club, storeId, [3])
    const coaches = [...own, ...(storeId === club.stores[0].id ? visitingCoaches : [])]
    for (let day = -14; day <= PLANNED_DAYS; day++) {
      if ((day + 14) % 7 === 5) continue
      const working = day % 2 ? own : coaches
      working.forEach(({ id: sysUserId }, n) => {
        for (const hour of shifts[(n + Math.abs(day)) % shifts.length])
          add(storeId, sysUserId, moment(day, `${hour}:00`))
      })
    }
  }
  const [first, last] = [moment(-14, '00:00'), moment(PLANNED_DAYS, '23:59')]
  for (const one of club.classes)
    if (one.kind !== 2 && one.startTime >= first && one.startTime <= last)
      for (const time of touched(one)) add(one.storeId, one.sysUserId, time)
  return hours
}
