/*
 * Makes the deposits that the demo starts with: offers for each store, with days counted from
 * today, and payments by up to 24 members for offers of the first store.
 */
import type { Club } from '../club'
import { dayText, moment, now } from '../shared/days'
import type { DepositPaid, Deposits } from './deposits'

type Row = [name: string, price: number | undefined, begins: number, ends: number]

// prettier-ignore
const told: Row[] = [
  ['暑期年卡预售定金', 20_000, -30, 40],
  ['私教课程定金', undefined, -60, 200],
  ['旗舰店六周年家庭健身卡抢先预订', 50_000, 5, 60],
  ['春季减脂营定金', 9_900, -90, -10],
  ['减脂塑形体验周定金', 990, -3, 30],
]

export function pastDeposits({ members, staff, stores }: Club): Deposits {
  const rows = [...told, ...Array.from({ length: 8 }, (_, n): Row => [`周末课包定金 ${n + 1} 期`, 3_000, -100 + n, -2])]
  // The first store gets all 13 rows, the others the first two. Ids are 20 apart per store, so
  // they don't collide while there are at most 20 rows.
  const offers = stores.flatMap(({ id: storeId }, store) =>
    rows.slice(0, store ? 2 : undefined).map(([name, price, begins, ends], n) => ({
      id: 701 + store * 20 + n,
      storeId,
      name,
      price,
      begins: dayText(begins),
      ends: moment(ends, '23:59'),
    })),
  )
  const sellers = staff.filter(({ posts }) => posts.some(({ storeId }) => storeId === stores[0].id))
  const paid = members.slice(0, 24).map(({ id }, n): DepositPaid => {
    // Every fourth payment belongs to the offer that has ended, so it is dated further back: n = 3
    // gives 13 days ago, before the end 10 days ago.
    const isOver = n % 4 === 3
    const offer = offers[isOver ? 3 : n % 2]
    return {
      offerId: offer.id,
      memberId: id,
      sysUserId: sellers[n % sellers.length].id,
      price: offer.price ?? 80_000,
      time: n < 3 ? now() : moment(isOver ? -n - 10 : -n, '15:00'),
      state: n % 5 === 4 ? 'refunded' : n % 3 === 2 ? 'used' : 'bought',
    }
  })
  return { offers, paid }
}
