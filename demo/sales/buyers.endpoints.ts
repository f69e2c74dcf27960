/*
 * Answers the lookups for choosing a buyer: members, the children of one member, and enterprise
 * buyers. Each request reads from `club` and changes nothing; the store comes from the login, not
 * from the request.
 */
import type * as api from '@/api/buyers'
import type { Endpoints } from '../club'
import { enterpriseBuyers } from '../goods/cardProducts'
import { needs, needsQuery, ok } from '../shared/answers'
import { isCalled, memberOf } from '../shared/people'

/** The members who can be chosen as buyers. */
export const behindLogin: Endpoints = (side, club) => {
  side.get('/staff/order/buyByMember', (c) => {
    // A missing keyword becomes empty text, which is falsy, so the filter then falls back to the
    // store of the login.
    const { keyWord = '' } = needsQuery<typeof api.buyByMember>(c)
    const { storeId } = c.var.login
    return ok<typeof api.buyByMember>(
      club.members
        // whoever is looked for is found in all stores
        .filter((member) => (keyWord || member.storeId === storeId) && isCalled(member, keyWord))
        .map(({ id, fullName, nickName, mobile, headImage, sex, idCard }): api.Buyer => {
          return { id, fullName, nickName, mobile, headImage, sex, idCard }
        }),
    )
  })

  side.post('/grouping/groupingInfo/groupingMemberTrumpetList', async (c) => {
    // Every name includes the empty text, so without a keyword all children of the member are
    // listed.
    const { memberId, keyWord = '' } = await needs<typeof api.buyByFamily>(c, 'memberId')
    return ok<typeof api.buyByFamily>(null, {
      page: { list: memberOf(club, memberId).children.filter(({ name }) => name.includes(keyWord)) },
    })
  })

  side.post('/staff/order/enterpriseBuyerList', (c) =>
    ok<typeof api.enterpriseBuyerList>(enterpriseBuyers(club, c.var.login.storeId)),
  )
}
