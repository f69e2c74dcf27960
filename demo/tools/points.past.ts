import type { Club } from '../club'
import { moment, now } from '../shared/days'
import { colleagues, type Points } from './points'
import { POINTS } from './staffTraining'
import { pastTrainings } from './staffTraining.past'

/** The id of a coach who gets points two dozen times a day. */
const EAGER = 1006

// prettier-ignore
const occasions = [
  ['新课程发布会签到', 1, 10], ['会员五星好评', 2, 2], ['急救知识培训', 1, 20], ['周末替班', 2, 5],
  ['服务礼仪培训（第二期）', 1, 10], ['器械安全检查', 2, 3], ['', undefined, 1], ['迟到扣分', 2, -2],
] as const

/** Points of a little more than a year, so that every quarter has some, and those for the trainings. */
export const pastPoints = (club: Club): Points[] => {
  const people = [...club.staff, ...colleagues]
  const points: Points[] = []
  for (let daysAgo = 400; daysAgo >= 0; daysAgo--) {
    people.forEach(({ id }, place) => {
      const times = id === EAGER ? 24 : (daysAgo + place * 5) % (7 + (place % 6)) === 0 ? 1 : 0
      for (let n = 0; n < times; n++) {
        const [contents, sourceType, num] = occasions[(daysAgo + place + n) % occasions.length]
        const createTime = moment(-daysAgo, `${String(8 + (n % 12)).padStart(2, '0')}:${n < 12 ? '05' : '40'}`)
        if (createTime > now()) continue
        points.push({
          id: points.length + 1,
          sysUserId: id,
          contents,
          sourceType,
          num: id === EAGER ? 1 : num,
          createTime,
        })
      }
    })
  }
  for (const { title: contents, joined } of pastTrainings(club))
    for (const { sysUserId, signTime: createTime } of joined)
      if (sysUserId) points.push({ id: points.length + 1, sysUserId, contents, sourceType: 1, num: POINTS, createTime })
  return points
}
