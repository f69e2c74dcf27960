/*
 * Serves the ranking of a quarter and a person's own entries in it. Both routes check the quarter,
 * compute all rows afresh from the club's points, and page them last, so places in the ranking run
 * on from page to page.
 */
import type * as api from '@/api/points'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { pointsOf, ranking } from './points'

/**
 * Takes the season as text or number, but the year only as a number, since `pointsOf` compares
 * strictly. The pair is spread into the arguments that follow the club.
 */
function quarter({ year, season }: api.Season): [number, number] {
  if (typeof year !== 'number') wrongCall('the year is a number')
  if (!['1', '2', '3', '4'].includes(String(season))) wrongCall('a year has four seasons')
  return [year, Number(season)]
}

export const behindLogin: Endpoints = (side, club) => {
  const path = '/staff/StaffController/points'

  side.post(`${path}/seasonRankingList`, async (c) => {
    const asked = await needs<typeof api.seasonRankingList>(c, 'year', 'season', 'page', 'limit')
    return ok<typeof api.seasonRankingList>(paged(ranking(club, ...quarter(asked)), asked.page, asked.limit))
  })
  side.post(`${path}/sysUserPointsDetail`, async (c) => {
    const asked = await needs<typeof api.sysUserPointsDetail>(c, 'year', 'season', 'page', 'limit', 'sysUserId')
    if (Number(asked.sysUserId) !== c.var.login.person.id) wrongCall('only one’s own points')
    const own = pointsOf(club, ...quarter(asked)).filter(({ sysUserId }) => sysUserId === c.var.login.person.id)
    // Copies the fields one by one to leave out `sysUserId`.
    const rows = own.map(({ id, contents, sourceType, num, createTime }): api.PointsEntry => ({
      id,
      contents,
      sourceType,
      num,
      createTime,
    }))
    return ok<typeof api.sysUserPointsDetail>(paged(rows, asked.page, asked.limit))
  })
}
