import type { GoodsBuyer, RoleListQuery, SoldGoods } from '@/api/memberLists'
import { checkStore, type Login } from '../account/login'
import type { Club } from '../club'
import type { Holding } from '../members/holdings'
import { incomeOf } from '../reports/performance'
import type { SoldLine } from '../sales/orders'
import { wrongCall } from '../shared/answers'
import { daysTo } from '../shared/days'
import { memberOf } from '../shared/people'
import { groupsBy } from '../shared/rows'
import type { Span } from './analysis'
import { cards, courses } from './analysisGoods'

/** The list kinds that are no lists of members: what a salesperson (job 2) or a coach (job 3) has sold. */
export const soldKinds: Record<number, number> = { 2: 14, 3: 17 }

const SOON = 3

/** The end of the month. The oldest months of coaching have left no record of their own, and ended with their month. */
const monthsEnd = (time: string) => {
  const [year, month] = time.split('-').map(Number)
  return new Date(Date.UTC(year, month, 0)).toISOString()
}

function bought(line: SoldLine, held: Holding | undefined) {
  const hasBegun = !held || held.startTime !== undefined
  return {
    left: held?.left ?? 0,
    residue: hasBegun ? daysTo(held?.endTime ?? monthsEnd(line.createTime)) : undefined,
  }
}

/** The cards and courses in which these people have a share, with what the buyers hold. */
export function soldBetween(
  club: Club,
  { storeIds, sysUserIds, span }: { storeIds: number[]; sysUserIds?: number[]; span: Span },
  job: number,
) {
  const goodsTypes = job === 2 ? cards : courses
  return storeIds
    .flatMap((storeId) => incomeOf(club, { ...span, storeId, sysUserIds, kinds: goodsTypes }))
    .map(({ line }) => {
      const held = club.holdings.find((one) => one.orderDetailId === line.id)
      return { line, held, isTimed: held?.total === undefined }
    })
}

/** Sold goods by name, each with everybody who has bought them. */
export function soldGoods(club: Club, login: Login, job: number, asked: RoleListQuery) {
  const { sysUserId, storeId2, startTime = '', endTime = '', ctype, courseType } = asked
  const isCard = job === 2
  if (storeId2) checkStore(login, storeId2)
  if (!/ 00:00:00$/.test(startTime) || !/ 23:59:59$/.test(endTime)) wrongCall('the period has no times of day')
  if (![1, 2].includes((isCard ? ctype : courseType) ?? 0)) wrongCall('no kind of goods')
  const isTimed = isCard ? ctype === 1 : courseType === 2

  const whose = { storeIds: [login.storeId], sysUserIds: [Number(sysUserId)], span: { startTime, endTime } }
  const sold = soldBetween(club, whose, job).filter((one) => one.isTimed === isTimed)

  const totalOf = (some: typeof sold) => {
    const total = some.reduce((sum, { held }) => sum + (held?.total ?? 0), 0)
    return isCard ? { totalNumTimes: total } : { totalTimes: total }
  }

  return groupsBy(sold, ({ line }) => line.goodsName).map(([name, lines]): SoldGoods => {
    const buyers = groupsBy(lines, ({ line }) => line.memberId).map(([memberId, own]): GoodsBuyer => {
      const { fullName, nickName } = memberOf(club, memberId)
      const all = own.map(({ line, held }) => bought(line, held))
      return {
        ...totalOf(own),
        memberInfo: { fullName, nickName },
        num: own.length,
        residue: all[0].residue,
        numTimes: all.reduce((sum, { left }) => sum + left, 0),
      }
    })
    return {
      ...totalOf(lines),
      ...(isCard ? { cardName: name } : { courseName: name }),
      count: buyers.length,
      num: lines.length,
      endday: buyers.filter(({ residue }) => residue && residue > 0 && residue <= SOON).length,
      list: { list: buyers },
    }
  })
}
