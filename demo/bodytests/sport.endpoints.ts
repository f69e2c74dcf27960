/*
 * Answers the requests about what members do in the club: a sorted list with totals for many
 * members, and for one member the single entries of a period or the number of entries on each day.
 * The entries come from sportOf, the newest first, and are put into their final shape by the
 * helpers beside it.
 */
import type * as api from '@/api/sport'
import type { OfMember, TimeSpan } from '@/api/types'
import { membersOf } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { isCalled, memberOf } from '../shared/people'
import { daysWith, sportOf, sportRecord, sportTotals } from './sport'

const sortKeys: Record<number, 'lastSportTime' | 'inStoreDays' | 'classTimes'> = {
  1: 'lastSportTime',
  2: 'inStoreDays',
  3: 'classTimes',
}

export const behindLogin: Endpoints = (side, club) => {
  const path = '/member/MemberController'

  side.post(`${path}/selectMemberSportData`, async (c) => {
    const { keyWord, sortType, isDesc, page, limit } = await needs<typeof api.selectMemberSportData>(
      c,
      'sortType',
      'isDesc',
      'page',
      'limit',
    )
    // A missing keyWord asks for all members, so an empty one is refused instead of being taken
    // for the same.
    if (keyWord === '') wrongCall('an empty keyWord finds nobody')
    const key = sortKeys[sortType] ?? wrongCall('no such sortType')
    const members = membersOf(club, c.var.login).filter((member) => !keyWord || isCalled(member, keyWord))
    const sport = sportOf(club, members)
    const rows = members.map((member) => sportTotals(member, sport.get(member.id)!))
    // Members without any sport have no lastSportTime. The empty text puts them first here, and so
    // last when the rows are reversed.
    rows.sort((a, b) => ((a[key] ?? '') > (b[key] ?? '') ? 1 : (a[key] ?? '') < (b[key] ?? '') ? -1 : 0))
    return ok<typeof api.selectMemberSportData>(paged(isDesc ? rows.reverse() : rows, page, limit))
  })

  function sportIn({ memberId, startTime, endTime }: TimeSpan & OfMember) {
    // Times are compared as text, and a bare day sorts before every time on that day. Without the
    // time of day the whole last day would be lost.
    if (!endTime.endsWith(' 23:59:59')) wrongCall('endTime has no time of day')
    const member = memberOf(club, memberId)
    const all = sportOf(club, [member]).get(member.id)!
    return all.filter((one) => one.startTime >= startTime && one.startTime <= endTime)
  }

  side.post(`${path}/selectMemberSportDataByMonth`, async (c) => {
    const sent = await needs<typeof api.selectMemberSportDataByMonth>(
      c,
      'memberId',
      'startTime',
      'endTime',
      'page',
      'limit',
    )
    return ok<typeof api.selectMemberSportDataByMonth>({
      info: paged(sportIn(sent).map(sportRecord), sent.page, sent.limit),
    })
  })

  side.post(`${path}/selectMemberComeStoreData`, async (c) => {
    const all = sportIn(await needs<typeof api.selectMemberComeStoreData>(c, 'memberId', 'startTime', 'endTime'))
    return ok<typeof api.selectMemberComeStoreData>({
      info: {
        classList: daysWith(all, ({ isPrivate }) => !!isPrivate),
        instoreList: daysWith(all, ({ kind }) => kind === 'visit'),
      },
      runList: daysWith(all, ({ kind }) => kind === 'run'),
    })
  })
}
