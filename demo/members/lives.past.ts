import type { goods } from '../goods/goods'

/** Something that a member has bought or was given. `from` and `to` are counted in days from today. */
export interface Taken {
  is: keyof typeof goods
  from: number
  to: number
  /** The visits or lessons that are left, and their total. Undefined for what runs for a time. */
  left?: number
  of?: number
  /** The member has given it back. */
  status?: 4
  giftStatus?: number
}

export interface Life {
  has: Taken[]
  /** The member comes every `every` days, and last came on the day `last`. */
  visits?: [every: number, last: number]
  isInClub?: boolean
  /** Whoever of them has a coach also pays for him by the month. */
  isCoachedMonthly?: boolean
}

const smallGroups: Taken[] = [
  { is: 'smallGroup', from: -80, to: -20, left: 5, of: 12 },
  { is: 'smallGroup', from: -30, to: 45, left: 8, of: 12 },
]

/** The members' stories. Together they fill every list of the app. */
const lives: Life[] = [
  // trains with a coach, is here now
  {
    has: [
      { is: 'yearCard', from: -445, to: -80 },
      { is: 'yearCard', from: -80, to: 285 },
      { is: 'course', from: -60, to: 120, left: 23, of: 36 },
      ...smallGroups,
      { is: 'trialGift', from: -60, to: 300, giftStatus: 1 },
    ],
    visits: [2, -1],
    isInClub: true,
    isCoachedMonthly: true,
  },
  // looked in once
  { has: [] },
  // is trying the club
  { has: [{ is: 'trialCard', from: -3, to: 4, left: 2, of: 3 }], visits: [2, -1] },
  // joined today, is here now
  { has: [{ is: 'yearCard', from: 0, to: 365 }], isInClub: true },
  // left a month ago
  {
    has: [
      { is: 'yearCard', from: -765, to: -400 },
      { is: 'yearCard', from: -400, to: -35 },
      { is: 'pairGift', from: -390, to: -25, giftStatus: 4 },
    ],
    visits: [9, -40],
  },
  // everything ends next week
  {
    has: [
      { is: 'yearCard', from: -720, to: -355 },
      { is: 'yearCard', from: -355, to: 10 },
      { is: 'course', from: -90, to: 9, left: 3, of: 15 },
      ...smallGroups,
      { is: 'trialGift', from: -300, to: 65, giftStatus: 3 },
    ],
    visits: [4, -1],
  },
  // came back once and rarely comes
  {
    has: [
      { is: 'yearCard', from: -500, to: -135 },
      { is: 'yearCard', from: -130, to: 235 },
    ],
    visits: [25, -24],
    isCoachedMonthly: true,
  },
  // has three cards, and three courses of which one is over and one was given back
  {
    has: [
      { is: 'yearCard', from: -800, to: -435 },
      { is: 'yearCard', from: -430, to: -65 },
      { is: 'yearCard', from: -60, to: 305 },
      { is: 'course', from: -300, to: -60, left: 3, of: 12 },
      { is: 'course', from: -240, to: -90, left: 9, of: 12, status: 4 },
      { is: 'courseForThree', from: -55, to: 200, left: 20, of: 24 },
      ...smallGroups,
      { is: 'pairGift', from: -50, to: 315, giftStatus: 0 },
    ],
    visits: [5, -4],
    isCoachedMonthly: true,
  },
  // a trial lesson taken, one to go, is here now
  {
    has: [
      { is: 'tenVisits', from: -12, to: 18, left: 7, of: 10 },
      { is: 'trialCourse', from: -10, to: 20, left: 1, of: 2 },
    ],
    visits: [4, -3],
    isInClub: true,
  },
  // has had two trial lessons, and no more since
  {
    has: [
      { is: 'yearCard', from: -45, to: 320 },
      { is: 'trialCourse', from: -40, to: -10, left: 0, of: 2 },
    ],
    visits: [3, -1],
  },
  // has used up a course
  {
    has: [
      { is: 'yearCard', from: -565, to: -200 },
      { is: 'yearCard', from: -200, to: 165 },
      { is: 'course', from: -190, to: -7, left: 0, of: 24 },
      ...smallGroups,
    ],
    visits: [6, -5],
  },
  // comes every day
  {
    has: [
      { is: 'yearCard', from: -695, to: -330 },
      { is: 'yearCard', from: -330, to: 35 },
      { is: 'course', from: -330, to: -150, left: 0, of: 12 },
      { is: 'course', from: -140, to: 40, left: 0, of: 24 },
      { is: 'course', from: -30, to: 150, left: 21, of: 36 },
      ...smallGroups,
      { is: 'trialGift', from: -320, to: 45, giftStatus: 2 },
      { is: 'pairGift', from: -20, to: 345, giftStatus: 1 },
    ],
    visits: [1, -1],
    isInClub: true,
    isCoachedMonthly: true,
  },
  // was given a trial lesson today
  { has: [{ is: 'trialCourse', from: 0, to: 28, left: 1, of: 1 }] },
  // left long ago, lessons unused
  {
    has: [
      { is: 'yearCard', from: -735, to: -335 },
      { is: 'course', from: -690, to: -400, left: 5, of: 12 },
      { is: 'smallGroup', from: -680, to: -600, left: 5, of: 12 },
    ],
  },
]

/** Several people lead one life; each of them began a few days before the next, and is nearer to what ends soon. */
export function lifeOf(place: number): Life {
  const { has, ...life } = lives[place % lives.length]
  const turn = Math.floor(place / lives.length)
  const own = has.map((one) => ({
    ...one,
    from: one.from < -20 ? one.from - 3 * turn : one.from,
    to: one.to > 4 && one.to <= 10 ? Math.max(one.to - 4 * turn, 1) : one.to,
  }))
  return { ...life, has: own }
}
