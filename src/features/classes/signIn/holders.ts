import type { GroupBooking, GroupClass } from '@/api/smallGroups'

/** Whoever has the course of this class and is not in it yet. */
export const holdersQuery = ({ id, groupingLabelId }: GroupClass, bookings: GroupBooking[] = []) => ({
  id,
  groupingLabelId,
  ids: JSON.stringify(bookings.map(({ memberGroupingId }) => ({ memberGroupingId }))),
})

/** The places on which somebody is in the class; a text that cannot be read names none. */
export function bookedPlaces(ids = '[]') {
  try {
    const list = JSON.parse(ids) as Pick<GroupBooking, 'memberGroupingId'>[]
    return list.map(({ memberGroupingId }) => memberGroupingId)
  } catch {
    return []
  }
}
