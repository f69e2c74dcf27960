/*
 * Serves a member's profile and takes the changes to it: the record, figures, tags, measurements
 * and lesson pictures. Handlers for one member look him up first, either through memberOf or
 * through the helpers of memberRows. Changes to a member are written on the record found that way,
 * and new tags go into club.tags, from which the tag lists are read.
 */
import type * as api from '@/api/memberProfile'
import dayjs from 'dayjs'
import { lessonsOf } from '../classes/classes'
import type { Endpoints } from '../club'
import { linesOf, spentBy, yuan } from '../sales/orders'
import { needs, needsQuery, ok, refuse } from '../shared/answers'
import { countDays } from '../shared/days'
import { memberOf, sourceName, staffName } from '../shared/people'
import { nextId, pick } from '../shared/rows'
import { lastThere } from './memberLists'
import { memberRows } from './memberRows'
import { type Member, memberStatus } from './members'

/** The fields of a member's record that the app can change. */
const editable = [
  'fullName',
  'sex',
  'idCard',
  'birthday',
  'height',
  'weight',
  'urgentName',
  'urgentMobile',
  'source',
  'remark',
] as const satisfies (keyof Member)[]

/**
 * These are sent along with the editable fields, but an update never copies them, so a changed
 * mobile in a request has no effect.
 */
const fixed = [
  'id',
  'nickName',
  'mobile',
  'province',
  'city',
  'area',
  'faceUrl',
  'headImage',
  'memberTime',
  'registDate',
] as const satisfies (keyof Member)[]

const path = '/member/MemberController'

export const behindLogin: Endpoints = (side, club) => {
  const { listed, posted } = memberRows(side, club)
  // The tags come in the order of club.tags, not in that of the member's ids, and an id without a
  // tag is dropped.
  const tagsOf = ({ tabs }: Member) => club.tags.filter(({ id }) => tabs.includes(id))

  side.get(`${path}/queryMemberInfo`, (c) => {
    const member = memberOf(club, needsQuery<typeof api.queryMemberInfo>(c, 'memberId').memberId)
    // Without a nickname the full name stands in, and an empty birthday is passed on as it is
    // instead of being counted as an age.
    return ok<typeof api.queryMemberInfo>({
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
      age: member.birthday && dayjs().diff(member.birthday, 'year'),
      consumption: yuan(spentBy(club, member.id)).toFixed(2),
    })
  })

  side.get(`${path}/basic/portrait/:memberId/:storeId`, (c) => {
    const member = memberOf(club, c.req.param('memberId'))
    const { id, visits } = member
    const [lines, lessons] = [linesOf(club, id), lessonsOf(club, id)]
    // the gate only remembers two months, but a lesson shows that the member was there
    const seen = [...visits.map(({ time }) => time), ...lessons.map(({ lesson }) => lesson.startTime)]
    // Without any lines the average is 0, because the length stops the division. Otherwise it is
    // rounded before yuan: 10000 spent on 3 lines goes in as 3333.
    return ok<typeof api.memberPortrait>({
      totalPayCount: lines.length,
      avgPrice: lines.length && yuan(Math.round(spentBy(club, id) / lines.length)),
      inStoreDays: countDays(seen),
      totalCourseCount: lessons.length,
      lastPayTime: lines[0]?.createTime,
      lastInStoreTime: lastThere(club, member),
      lastCourseTime: lessons[0]?.lesson.startTime,
      lastOnlineTime: visits.at(-1)?.time,
    })
  })

  side.get(`${path}/queryAllTab`, () => ok<typeof api.queryAllTab>({ result: club.tags }))
  listed('queryMemberTab', (member, pageOf) => ok<typeof api.queryMemberTab>({ result: pageOf(tagsOf(member)).list }))

  // Builds an endpoint that replaces a member's tag ids with what `change` makes of the present
  // and the sent ones.
  const tag = (name: string, change: (tabs: number[], ids: number[]) => number[]) =>
    side.post(`${path}/${name}`, async (c) => {
      const { memberId, tabIds } = await needs<typeof api.addMemberTab>(c, 'memberId', 'tabIds')
      const member = memberOf(club, memberId)
      // The sent ids become numbers because Set and includes do not convert: a '2' would stand
      // beside a 2, or fail to remove it.
      member.tabs = change(member.tabs, tabIds.map(Number))
      return ok()
    })
  // The set keeps an id from being held twice: [1, 3] with [3, 5] sent becomes [1, 3, 5].
  tag('addMemberTab', (tabs, ids) => [...new Set([...tabs, ...ids])])
  tag('delMemberTab', (tabs, ids) => tabs.filter((id) => !ids.includes(id)))

  side.post(`${path}/addStoreTab`, async (c) => {
    const { name } = await needs<typeof api.addStoreTab>(c, 'name', 'storeId')
    // Names stay unique because this comes before the push; only an exactly equal name counts as
    // taken.
    if (club.tags.some((tag) => tag.name === name)) refuse('标签已存在')
    club.tags.push({ id: nextId(club.tags), name })
    return ok()
  })

  side.get(`${path}/memberInfo`, (c) => {
    const { memberId } = needsQuery<typeof api.memberMoreInfo>(c, 'memberId')
    const member = memberOf(club, memberId)
    return ok<typeof api.memberMoreInfo>({ ...pick(member, [...fixed, ...editable]), sourceStr: sourceName(member) })
  })

  side.post(`${path}/updateMemberInfo`, async (c) => {
    const sent = await needs<typeof api.memberMoreInfoEdit>(c, 'id', 'mobile', 'registDate', ...editable)
    const member = memberOf(club, sent.id)
    Object.assign(member, pick(sent, editable))
    return ok()
  })

  side.get(`${path}/memberArchivesList/:id`, (c) => {
    const { id, height, weight } = memberOf(club, c.req.param('id'))
    // The id stays unique as long as places are below 10: place 3 of member 20001 is 200013. A
    // value of 0 is sent as empty text.
    const item = (place: number, aKey: string, aValue: string | number, archivesType = 1, defaultValues = '') => ({
      id: id * 10 + place,
      aKey,
      aValue: aValue ? String(aValue) : '',
      archivesType,
      defaultValues,
    })
    // The last two answers follow from the id, so they stay the same between requests: 20002
    // leaves 1 when divided by 3 and gets '每周一两次', and being even it gets '增肌'.
    return ok<typeof api.memberArchivesList>([
      item(1, '身高', height),
      item(2, '体重', weight),
      item(3, '运动基础', id % 3 ? '每周一两次' : '', 3, '从不运动,每周一两次,每周三次以上'),
      item(4, '训练目标', id % 2 ? '减脂,改善体态' : '增肌', 4, '减脂,增肌,改善体态,康复'),
    ])
  })

  posted('basic/memberGallery', ({ id }, pageOf) => {
    // The pictures run from 1 to 12 and then start again: member 20001 begins with face-10.
    // Numbering happens before paging, so a lesson's picture does not depend on the page size.
    const rows = lessonsOf(club, id).map(({ lesson }, n) => ({
      url: `/demo/pictures/face-${((id + n) % 12) + 1}.svg`,
      createTime: lesson.endTime,
    }))
    return ok<typeof api.memberGallery>(pageOf(rows))
  })
}
