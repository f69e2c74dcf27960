import type { Share } from '@/api/applications'
import type { Figure, Id, SysUser } from '@/api/types'
import { isSame } from '@/shared/lib/isSame'

/** A person's part of a price, in yuan. Long results are rounded to six decimals. */
export function sharePrice(orderPrice: Figure | undefined, percent: Figure) {
  const price = ((Number(orderPrice) || 0) * (Number(percent) || 0)) / 100
  return String(price).length > 8 ? Number(price.toFixed(6)) : price
}

/** The same shares of another price: a sale may be divided before its price is known. */
export const sharesOf = (orderPrice: Figure | undefined, shares: readonly Share[]) =>
  shares.map((share): Share => ({ ...share, price: sharePrice(orderPrice, share.proportion) }))

/** The division of a sale that belongs to one salesperson alone. */
export const wholeShare = (seller: { id: Id; fullName: string }, price: Figure | undefined): Share => ({
  check: true,
  proportion: 100,
  price: price || 0,
  sysUserId: seller.id,
  fullName: seller.fullName,
  isSale: true,
})

/**
 * The division after a change of salesperson: the old one's part goes to the new one, who may have a part already.
 * While there is no salesperson, the part stays with the old one, and is marked for the next.
 */
export function passShare(shares: readonly Share[], salesId: Id | null | undefined, seller: Partial<SysUser>): Share[] {
  const isOld = ({ isSale, sysUserId }: Share) => isSale || isSame(sysUserId, salesId)
  const { id } = seller
  if (!id) return shares.map((share) => (isOld(share) ? { ...share, isSale: true } : share))
  const isPassed = (share: Share) => isOld(share) || isSame(share.sysUserId, id)
  const passed = shares.filter(isPassed)
  const sum = (field: 'proportion' | 'price') => passed.reduce((total, share) => total + Number(share[field]), 0)
  const part = { check: true, proportion: sum('proportion'), price: sum('price'), isSale: true }
  return shares.flatMap((share) => {
    if (!isPassed(share)) return share
    return share === passed[0] ? { ...seller, sysUserId: id, ...part } : []
  })
}
