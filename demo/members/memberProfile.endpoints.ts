import dayjs from 'dayjs'
import { lessonsOf } from '../classes/classes'
import type { Endpoints } from '../club'
import { linesOf, spentBy, yuan } from '../sales/orders'
import { needs, ok, refuse } from '../shared/answers'
import { memberOf, sourceName, staffName } from '../shared/people'
import { nextId } from '../shared/rows'
import { memberRows } from './memberRows'
import { type Member, memberStatus } from './members'

const path = '/member/MemberController'

export const behindLogin: Endpoints = (side, club) => {
  const tagsOf = ({ tabs }: Member) => club.tags.filter(({ id }) => tabs.includes(id))

  side.get(`${path}/queryMemberInfo`, async (c) => {
    const member = memberOf(club, (await needs(c, 'memberId')).memberId)
    return ok({
      faceUrl: member.faceUrl,
      headImg: member.headImage,
      fullName: member.fullName,
      username: member.nickName || member.fullName,
      sex: member.sex,
      memberType: memberStatus(club, member),
      tabInfos: tagsOf(member),
      sourceStr: sourceName(member),
      phone: member.mobile,
      fsaleName: staffName(club, member.fsaleId),
      fcoachName: staffName(club, member.fcoachId),
      age: member.birthday && dayjs().year() - Number(member.birthday.slice(0, 4)),
      consumption: yuan(spentBy(club, member.id)).toFixed(2),
    })
  })

  side.get(`${path}/basic/portrait/:memberId/:storeId`, (c) => {
    const { id, visits } = memberOf(club, c.req.param('memberId'))
    const [lines, lessons] = [linesOf(club, id), lessonsOf(club, id)]
    // the gate forgets, but who had a lesson was there
    const seen = [...visits.map(({ time }) => time), ...lessons.map(({ lesson }) => lesson.startTime)]
    return ok({
      totalPayCount: lines.length,
      avgPrice: lines.length && yuan(Math.round(spentBy(club, id) / lines.length)),
      inStoreDays: new Set(seen.map((time) => time.slice(0, 10))).size,
      totalCourseCount: lessons.length,
      lastPayTime: lines[0]?.createTime,
      lastInStoreTime: visits.at(-1)?.time,
      lastCourseTime: lessons[0]?.lesson.startTime,
      lastOnlineTime: visits.at(-1)?.time,
    })
  })

  side.get(`${path}/queryAllTab`, () => ok({ result: club.tags }))
  memberRows(side, club).listed('queryMemberTab', tagsOf)

  const tag = (name: string, change: (tabs: number[], ids: number[]) => number[]) =>
    side.post(`${path}/${name}`, async (c) => {
      const { memberId, tabIds } = await needs<{ memberId: number; tabIds: number[] }>(c, 'memberId', 'tabIds')
      const member = memberOf(club, memberId)
      member.tabs = change(member.tabs, tabIds)
      return ok()
    })
  tag('addMemberTab', (tabs, ids) => [...new Set([...tabs, ...ids])])
  tag('delMemberTab', (tabs, ids) => tabs.filter((id) => !ids.includes(id)))

  side.post(`${path}/addStoreTab`, async (c) => {
    const { name } = await needs<{ name: string; storeId: number }>(c, 'name', 'storeId')
    if (club.tags.some((tag) => tag.name === name)) refuse('标签已存在')
    club.tags.push({ id: nextId(club.tags), name })
    return ok()
  })
}
