/*
 * Answers two requests about body tests: a member's tests, the newest first and a page at a time,
 * with the member looked up through memberOf, and a single test by its id, which is refused when
 * there is none.
 */
import type * as api from '@/api/bodyTests'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse } from '../shared/answers'
import { memberOf } from '../shared/people'
import { testsOf } from './bodyTests'

export const behindLogin: Endpoints = (side, club) => {
  side.post('/staff/training/memberBodyTestPage', async (c) => {
    const { memberId, page, limit } = await needs<typeof api.memberBodyTestPage>(c, 'memberId', 'page', 'limit')
    return ok<typeof api.memberBodyTestPage>(paged(testsOf(club, memberOf(club, memberId).id), page, limit))
  })
  side.get('/staff/training/memberBodyTestDetail/:id', (c) => {
    const id = Number(c.req.param('id'))
    return ok<typeof api.memberBodyTestDetail>(
      club.bodyTests.find((test) => test.id === id) ?? refuse('体测记录不存在'),
    )
  })
}
