/*
 * Checks that separate views of the club's data agree with each other, through the records
 * themselves and through requests. Each test gets its own club at a fixed time and leaves it
 * afterwards. Requests go through `ask`, which signs in under a given role and unwraps the info of
 * the answer.
 */
import type { Member, RoleMember } from '@/api/memberLists'
import type { MemberSport } from '@/api/sport'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { goods, kinds } from '../goods/goods'
import { type ReachableClub, useClub } from '../../tools/transport'
import { heldBy } from './holdings'

const today = '2027-03-02'

let club: ReachableClub
beforeEach(() => {
  // The clock is set before the club opens, since its stories are dated from the present. At
  // 14:00, arrivals of 10 to 59 minutes ago fall after the sales at 08:20.
  vi.setSystemTime(`${today}T14:00:00`)
  club = useClub()
})
afterEach(() => club.leave())

async function ask<Info>(path: string, sent?: object, as = 'manager') {
  const headers = { authorization: club.signIn(as).token, Loginname: '', 'content-type': 'application/json' }
  const request = { headers, method: sent ? 'POST' : 'GET', body: JSON.stringify(sent) }
  const response = await fetch(`/saas-staff-api/member/MemberController/${path}`, request)
  return ((await response.json()) as { info: Info }).info
}

test('whoever joined today had his card before he came in', () => {
  const joined = club.members.filter(({ memberTime }) => memberTime.startsWith(today))
  expect(joined.length).toBeGreaterThan(1)
  for (const { id, registDate, memberTime, visits } of joined) {
    const [card] = heldBy(club, id, kinds.card)
    expect([card.goodsId, card.boughtAt]).toEqual([goods.yearCard.id, memberTime])
    const story = [registDate, memberTime, visits[0].time]
    // toSorted leaves `story` as it was; sorting in place would make this comparison hold for any
    // order.
    expect(story.toSorted()).toEqual(story)
  }
})

test('what has expired did so in the past, also for members whose card runs on', async () => {
  const { result } = await ask<{ result: Member[] }>('queryMemberList/1/99?memberType=3,4')
  // Both statuses must occur, so that members with something still valid are covered beside those
  // with nothing left.
  expect(new Set(result.map(({ memberType }) => memberType)).size).toBe(2)
  expect(result.filter(({ expirationTime }) => expirationTime > today)).toEqual([])
})

test('whoever has had a lesson was in the club on that day, or later', async () => {
  const search = { keyword: '', type: 3, params: {}, page: 1, limit: 99 }
  const { list } = await ask<{ list: RoleMember[] }>('detailPage', search, 'sales')
  const days = list.map((row) => [row.lastInStoreDayNum, row.lastClassDayNum])
  expect(days.filter(([, lesson]) => lesson === 0).length).toBeGreaterThan(1)
  // A missing number counts as 999 days, so a lesson without any visit fails, while a member with
  // neither passes.
  expect(days.filter(([visit = 999, lesson = 999]) => visit > lesson)).toEqual([])
})

test('a member has come as often in the list of sports as in his profile', async () => {
  const search = { sortType: 1, isDesc: 1, page: 1, limit: 99 }
  const { list } = await ask<{ list: MemberSport[] }>('selectMemberSportData', search)
  const profiles = list.map(({ id }) => ask<{ inStoreDays: number }>(`basic/portrait/${id}/101`))
  // Promise.all keeps the order of the list, so the counts can be compared place by place.
  const counted = (await Promise.all(profiles)).map(({ inStoreDays }) => inStoreDays)
  expect(list.map(({ inStoreDays }) => inStoreDays)).toEqual(counted)
})
