import type { InStore, OfMember, Paged } from '@/api/types'
import type { Context } from 'hono'
import type { Club, StaffSide } from '../club'
import { needs, needsQuery, paged } from '../shared/answers'
import { memberOf } from '../shared/people'
import type { Member } from './members'

/** Picks the page that was asked for. */
type PageOf = <Row>(rows: Row[]) => { list: Row[]; totalCount: number }

const path = '/member/MemberController'

/** The two kinds of endpoints for rows in a member's profile. */
export const memberRows = (side: StaffSide, club: Club) => ({
  /** A GET request, with page and limit in its path. */
  listed: (name: string, answer: (member: Member, pageOf: PageOf, c: Context) => Response) =>
    side.get(`${path}/${name}/:page/:limit`, (c) => {
      const { memberId } = needsQuery<OfMember>(c, 'memberId')
      const { page, limit } = c.req.param()
      return answer(memberOf(club, memberId), (rows) => paged(rows, page, limit), c)
    }),

  posted: (
    name: string,
    answer: (member: Member, pageOf: PageOf) => Response,
    needed: (keyof InStore)[] = ['storeId'],
  ) =>
    side.post(`${path}/${name}`, async (c) => {
      const { memberId, page, limit } = await needs<InStore & Paged>(c, 'memberId', 'page', 'limit', ...needed)
      return answer(memberOf(club, memberId), (rows) => paged(rows, page, limit))
    }),
})
