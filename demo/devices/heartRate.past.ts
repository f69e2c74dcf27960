/*
 * Makes up the hubs and the activities of every store, with times relative to today. Ids are built
 * from the store's id and a position: store 101 has hubs 1010 to 1012 and activities 10100 to
 * 10115.
 */
import type { Club } from '../club'
import { anHourAfter, minutesAgo, moment } from '../shared/days'
import type { HeartActivity, HeartRate } from './heartRate'

/** Three hubs in each store, one of them new. There was an activity every evening; one is running, one to come. */
export function pastHeartRate({ stores }: Club): HeartRate {
  const hubs = stores.flatMap(({ id: storeId }) =>
    ['A', 'B', 'C'].map((box, n) => ({ id: storeId * 10 + n, storeId, boxSn: `HR${storeId}-${box}07` })),
  )
  const activities = stores.flatMap(({ id: storeId }) => {
    const own = hubs.filter((hub) => hub.storeId === storeId)
    const placed = (n: number) => ({ id: storeId * 100 + n, storeId })
    const ended = Array.from({ length: 14 }, (_, n): HeartActivity => {
      const startTime = moment(n - 14, n % 2 ? '18:30' : '19:40')
      // The oldest activity has lost its hub. The others take turns on the first two hubs, so the
      // third stays unused.
      const hubId = n ? own[n % 2].id : null
      return { ...placed(n), hubId, activityStatus: 2, startTime, endTime: anHourAfter(startTime) }
    })
    const running = {
      ...placed(14),
      hubId: own[0].id,
      activityStatus: 1 as const,
      startTime: minutesAgo(25),
      endTime: '',
    }
    const planned = { ...placed(15), hubId: own[1].id, activityStatus: 0 as const, startTime: '', endTime: '' }
    // Built from oldest to newest, then turned round, because activities are kept with the newest
    // first.
    return [...ended, running, planned].reverse()
  })
  return { hubs, activities }
}
