import type { Club, StaffSide } from '../club'
import { needs, paged } from '../shared/answers'
import { memberOf } from '../shared/people'
import type { Member } from './members'

interface Asked {
  memberId: number
  storeId: number
  page: number
  limit: number
}
/** The page that was asked for. */
type PageOf = <Row>(rows: Row[]) => { list: Row[]; totalCount: number }

const path = '/member/MemberController'

/** The two ways in which a profile asks for a member's rows. */
export const memberRows = (side: StaffSide, club: Club) => ({
  /** By GET, page and limit in the path. */
  listed: (name: string, answer: (member: Member, pageOf: PageOf, sent: Record<string, unknown>) => Response) =>
    side.get(`${path}/${name}/:page/:limit`, async (c) => {
      const sent = await needs(c, 'memberId')
      const { page, limit } = c.req.param()
      return answer(memberOf(club, sent.memberId), (rows) => paged(rows, page, limit), sent)
    }),

  posted: (name: string, answer: (member: Member, pageOf: PageOf) => Response, needed: (keyof Asked)[] = ['storeId']) =>
    side.post(`${path}/${name}`, async (c) => {
      const { memberId, page, limit } = await needs<Asked>(c, 'memberId', 'page', 'limit', ...needed)
      return answer(memberOf(club, memberId), (rows) => paged(rows, page, limit))
    }),
})
