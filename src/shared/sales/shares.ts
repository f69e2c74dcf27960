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

/** A division as it was last made, and who was the salesperson then. */
export interface Division {
  shares: Share[]
  salesId: Id | null
}

/**
 * The division for another salesperson: the part of the one for whom it was made goes to the new one, who may have a
 * part already. It stays as it was made while there is nobody, and is back when the first one is.
 */
export function passShare({ shares, salesId }: Division, seller: Partial<SysUser>): Share[] {
  const { id } = seller
  if (!id || isSame(id, salesId)) return shares
  const isPassed = ({ isSale, sysUserId }: Share) => isSale || [salesId, id].some((one) => isSame(one, sysUserId))
  const passed = shares.filter(isPassed)
  const sum = (field: 'proportion' | 'price') => passed.reduce((total, share) => total + Number(share[field]), 0)
  const part = { check: true, proportion: sum('proportion'), price: sum('price'), isSale: true }
  return shares.flatMap((share) => {
    if (!isPassed(share)) return share
    return share === passed[0] ? { ...seller, sysUserId: id, ...part } : []
  })
}
