import type { Club, StaffSide } from '../club'
import { needs, ok, paged } from '../shared/answers'
import { memberOf } from '../shared/people'
import type { Member } from './members'

interface Asked {
  memberId: number
  storeId: number
  page: number
  limit: number
}

const path = '/member/MemberController'

/** The two ways in which a profile asks for a member's rows. */
export const memberRows = (side: StaffSide, club: Club) => ({
  /** By GET, page and limit in the path; the rows stand in `info.result`. */
  listed: (name: string, rows: (member: Member, sent: Record<string, unknown>) => object[]) =>
    side.get(`${path}/${name}/:page/:limit`, async (c) => {
      const sent = await needs(c, 'memberId')
      const { list } = paged(rows(memberOf(club, sent.memberId), sent), c.req.param('page'), c.req.param('limit'))
      return ok({ result: list })
    }),

  /** By POST; they stand in `info.list` or, for the small groups, in `page.list`. */
  posted: (name: string, rows: (member: Member) => object[], needed: (keyof Asked)[] = ['storeId']) =>
    side.post(`${path}/${name}`, async (c) => {
      const { memberId, page, limit } = await needs<Asked>(c, 'memberId', 'page', 'limit', ...needed)
      const found = paged(rows(memberOf(club, memberId)), page, limit)
      return name.startsWith('basic/') ? ok(found) : ok(null, { page: found })
    }),
})
