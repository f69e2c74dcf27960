import type { GroupBooking, GroupClass } from '@/api/smallGroups'
import { readJson } from '@/shared/lib/readJson'

/** The query for members who have this class's course and are not in the class yet. */
export const holdersQuery = ({ id, groupingLabelId }: GroupClass, bookings?: GroupBooking[] | null) => ({
  id,
  groupingLabelId,
  ids: JSON.stringify((bookings ?? []).map(({ memberGroupingId }) => ({ memberGroupingId }))),
})

/** The `memberGroupingId` of everybody in the class, read from a page's query; none if the text cannot be read. */
export function bookedPlaces(ids = '[]') {
  const list = readJson(ids)
  if (!Array.isArray(list)) return []
  return (list as Pick<GroupBooking, 'memberGroupingId'>[]).map(({ memberGroupingId }) => memberGroupingId)
}
