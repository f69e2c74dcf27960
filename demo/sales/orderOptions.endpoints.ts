import { checkStore } from '../account/login'
import type { Endpoints } from '../club'
import { cards } from '../goods/catalogue'
import { usableCoupons } from '../goods/coupons'
import { giftRules } from '../goods/giftRules'
import { kinds } from '../goods/goods'
import { needs, ok, paged } from '../shared/answers'
import { isCalled, memberOf, staffIn } from '../shared/people'
import { yuan } from './orders'

/** What the fields of an order form are filled with. The staff are asked for like anywhere else. */
export const behindLogin: Endpoints = (side, club) => {
  side.get('/staff/order/buyByMember', async (c) => {
    const { keyWord = '' } = await needs<{ keyWord?: string }>(c)
    const { storeId } = c.var.login
    return ok(
      club.members
        .filter((member) => member.storeId === storeId && isCalled(member, keyWord))
        .map(({ id, fullName, nickName, mobile, headImage, sex, idCard }) => {
          return { id, fullName, nickName, mobile, headImage, sex, idCard }
        }),
    )
  })

  side.post('/grouping/groupingInfo/groupingMemberTrumpetList', async (c) => {
    const { memberId, keyWord = '' } = await needs<{ memberId: number; keyWord?: string }>(c, 'memberId')
    return ok(null, { page: { list: memberOf(club, memberId).children.filter(({ name }) => name.includes(keyWord)) } })
  })

  side.post('/staff/order/list', async (c) => {
    const sent = await needs<Record<'storeId' | 'page' | 'limit', number>>(c, 'storeId', 'page', 'limit')
    checkStore(c.var.login, sent.storeId)
    const rows = staffIn(club, c.var.login.storeId, [1, 2, 3, 4, 5])
      .filter(({ approval }) => approval === 1)
      .map(({ id, fullName, nickName, mobile, headImg }) => {
        return { sysUserId: id, sysUserName: fullName, nickName, mobile, headImg }
      })
    return ok(null, { page: paged(rows, sent.page, sent.limit) })
  })

  side.post('/common/memberCanUseCouponList', async (c) => {
    const sent = await needs<{ goodsType: string; goodsId: number; memberId: number }>(
      c,
      'goodsType',
      'goodsId',
      'memberId',
    )
    const [goodsType, goodsId] = [Number(sent.goodsType), Number(sent.goodsId)]
    // of all else the count decides what it costs
    const most = goodsType === kinds.card ? cards.find(({ id }) => id === goodsId)?.price : undefined
    const coupons = usableCoupons(club, memberOf(club, sent.memberId), goodsType)
    return ok(coupons.filter(({ fullPrice }) => most === undefined || fullPrice <= yuan(most)))
  })

  side.get('/staff/order/giftDayRuleList', async (c) => {
    checkStore(c.var.login, (await needs(c, 'storeId')).storeId)
    return ok(giftRules)
  })
}
