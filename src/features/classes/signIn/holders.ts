import type { GroupBooking, GroupClass } from '@/api/smallGroups'
import { readJson } from '@/shared/lib/readJson'

/** Whoever has the course of this class and is not in it yet. */
export const holdersQuery = ({ id, groupingLabelId }: GroupClass, bookings: GroupBooking[] = []) => ({
  id,
  groupingLabelId,
  ids: JSON.stringify(bookings.map(({ memberGroupingId }) => ({ memberGroupingId }))),
})

/** The places on which somebody is in the class; a text that cannot be read names none. */
export function bookedPlaces(ids = '[]') {
  const list = readJson(ids)
  if (!Array.isArray(list)) return []
  return (list as Pick<GroupBooking, 'memberGroupingId'>[]).map(({ memberGroupingId }) => memberGroupingId)
}
