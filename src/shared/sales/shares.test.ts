/*
 * Checks how passShare hands the salesperson's part of a divided sale to another person, comparing
 * divisions written out as short texts.
 */
import { expect, test } from 'vitest'
import type { Share } from '@/api/applications'
import { passShare } from './shares'

const [A, B, C] = [
  { id: 1, fullName: '甲' },
  { id: 2, fullName: '乙' },
  { id: 3, fullName: '丙' },
]
const share = (person: typeof A, proportion: number, isSale?: true): Share => ({
  sysUserId: person.id,
  fullName: person.fullName,
  check: true,
  price: proportion,
  proportion,
  isSale,
})
const told = (shares: Share[]) =>
  shares.map(({ fullName, proportion, isSale }) => `${fullName} ${proportion}${isSale ? ' sells' : ''}`).join(', ')

// A sells with 60 and B holds 40, so handing over to B adds up to 100 in one share. Without a
// third entry the division has to stay as it was.
test.each<[string, Partial<typeof A>, string?]>([
  ['somebody new takes over the part', C, '丙 60 sells, 乙 40'],
  ['who had a part has both', B, '乙 100 sells'],
  ['nobody leaves the part where it was', {}],
  ['the same one again changes nothing', A],
])('%s', (_, seller, expected) => {
  // The seller's part has to be found through salesId too when no share is marked with isSale.
  for (const isMarked of [true, undefined] as const) {
    const shares = [share(A, 60, isMarked), share(B, 40)]
    expect(told(passShare({ shares, salesId: A.id }, seller))).toBe(expected ?? told(shares))
  }
})

test('who sells without a part gets none', () => {
  const shares = [share(B, 70), share(C, 30)]
  expect(told(passShare({ shares, salesId: A.id }, { id: 4, fullName: '丁' }))).toBe('乙 70, 丙 30')
})
