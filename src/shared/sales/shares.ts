import type { Share } from '@/api/applications'
import type { Figure, Id, SysUser } from '@/api/types'
import { isSame } from '@/shared/lib/isSame'

/** In yuan, not in cents: long results keep six decimals. */
export function sharePrice(orderPrice: Figure | undefined, percent: Figure) {
  const price = ((Number(orderPrice) || 0) * (Number(percent) || 0)) / 100
  return String(price).length > 8 ? Number(price.toFixed(6)) : price
}

/** What each share comes to for another price: a sale may be split before anybody knows what is paid. */
export const sharesOf = (orderPrice: Figure | undefined, shares: readonly Share[]) =>
  shares.map((share): Share => ({ ...share, price: sharePrice(orderPrice, share.proportion) }))

/** The split of an order that nobody has split yet. */
export const wholeShare = (seller: { id: Id; fullName: string }, price: Figure | undefined): Share => ({
  check: true,
  proportion: 100,
  price: price || 0,
  sysUserId: seller.id,
  fullName: seller.fullName,
  isSale: true,
})

/**
 * The split once another person sells: the salesperson's part goes to the new one, on top of a part that he has already.
 * While nobody sells, it stays with the old one, marked for whoever comes next.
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
