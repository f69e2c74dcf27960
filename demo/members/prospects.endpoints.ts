import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { now } from '../shared/days'
import { isCalled, memberOf, sourceName, staffIn, staffName } from '../shared/people'
import { nextId } from '../shared/rows'
import type { Job, StaffMember } from '../shared/staff'
import { hasCourse, lacksStaff, type Member, memberStatus } from './members'
import { sources } from './members.past'

type Asked = { page: number; limit: number; storeId: number }

const named = ({ id, fullName, nickName, mobile }: StaffMember) => ({ id, fullName, nickName, mobile })

/** What a person's record may take from the app; everything else in it is the club's own. */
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

const nobody = {
  nickName: '',
  birthday: '',
  idCard: '',
  height: 0,
  weight: 0,
  urgentName: '',
  urgentMobile: '',
  province: '',
  city: '',
  area: '',
  remark: '',
  faceUrl: '',
  headImage: '',
}

interface NewProspect {
  fullName: string
  mobile: string
  storeId: number
  sex: 0 | 1
  source: number
  birthday?: string
  remark?: string
  salesId?: number
  coachId?: number
}

export const behindLogin: Endpoints = (side, club) => {
  function refuseIfKnown({ storeId }: Login, mobile: string) {
    if (club.members.some((member) => member.mobile === mobile && member.storeId === storeId))
      refuse('该手机号已是本店会员')
  }

  side.post('/common/sourceList', async (c) => {
    const { limit } = await needs<{ brandId: number; limit: number; enable: number }>(c, 'brandId', 'limit', 'enable')
    return ok(null, { page: paged(sources, 1, limit) })
  })

  side.post('/staff/pcApi/sysUserList', async (c) => {
    const sent = await needs<Asked & { positionType?: Job[]; keyword?: string; keyWord?: string }>(
      c,
      'page',
      'limit',
      'storeId',
    )
    checkStore(c.var.login, sent.storeId)
    const rows = staffIn(club, c.var.login.storeId, sent.positionType ?? [1, 2, 3, 4, 5])
      .filter((person) => isCalled(person, sent.keyword ?? sent.keyWord ?? ''))
      .map((person) => ({ ...named(person), headImage: person.headImg }))
    return ok(null, { page: paged(rows, sent.page, sent.limit) })
  })

  side.get('/member/MemberController/selectMemberExits', async (c) => {
    const { mobile } = await needs<{ mobile: string }>(c, 'mobile')
    refuseIfKnown(c.var.login, mobile)
    return ok()
  })

  side.get('/member/MemberController/selectMemberStoreInfo', async (c) => {
    const { mobile } = await needs<{ mobile: string }>(c, 'mobile')
    const known = club.members.find((member) => member.mobile === mobile)
    if (!known) return ok()
    const { fullName, nickName, sex, birthday, source } = known
    return ok({ fullName, nickName, sex, birthday: birthday && `${birthday} 00:00:00`, source })
  })

  side.post('/staff/order/saveMember', async (c) => {
    const sent = await needs<NewProspect>(c, 'fullName', 'mobile', 'storeId', 'sex', 'source')
    checkStore(c.var.login, sent.storeId)
    if (!sent.salesId && !sent.coachId) wrongCall('neither salesId nor coachId')
    const { fullName, mobile, sex, source, birthday = '', remark = '', salesId, coachId } = sent
    refuseIfKnown(c.var.login, mobile)
    const today = now()
    club.members.unshift({
      ...nobody,
      id: nextId(club.members),
      storeId: c.var.login.storeId,
      fullName,
      mobile,
      sex,
      source,
      birthday,
      remark,
      registDate: today,
      memberTime: '',
      fsaleId: salesId,
      fSaleTime: salesId ? today : '',
      fcoachId: coachId,
      fCoachTime: coachId ? today : '',
      tabs: [],
      children: [],
      visits: [],
    })
    return ok()
  })

  side.get('/member/MemberController/memberInfo', async (c) => {
    const { memberId } = await needs(c, 'memberId')
    const member = memberOf(club, memberId)
    const shown = [...fixed, ...editable].map((field) => [field, member[field]])
    return ok({ ...Object.fromEntries(shown), sourceStr: sourceName(member) })
  })

  side.post('/member/MemberController/updateMemberInfo', async (c) => {
    const sent = await needs<Member>(c, 'id', 'mobile', 'registDate', ...editable)
    const member = memberOf(club, sent.id)
    Object.assign(member, Object.fromEntries(editable.map((field) => [field, sent[field]])))
    return ok()
  })

  side.get('/member/MemberController/memberArchivesList/:id', (c) => {
    const { id, height, weight } = memberOf(club, c.req.param('id'))
    const item = (place: number, aKey: string, aValue: string | number, archivesType = 1, defaultValues = '') => ({
      id: id * 10 + place,
      aKey,
      aValue: aValue ? String(aValue) : '',
      archivesType,
      defaultValues,
    })
    return ok([
      item(1, '身高', height),
      item(2, '体重', weight),
      item(3, '运动基础', id % 3 ? '每周一两次' : '', 3, '从不运动,每周一两次,每周三次以上'),
      item(4, '训练目标', id % 2 ? '减脂,改善体态' : '增肌', 4, '减脂,增肌,改善体态,康复'),
    ])
  })

  side.post('/member/MemberController/assignMembersList', async (c) => {
    const sent = await needs<Asked & { keyWord: string | null; dataAuthority: number; positionType: number[] }>(
      c,
      'page',
      'limit',
      'storeId',
      'dataAuthority',
      'positionType',
    )
    checkStore(c.var.login, sent.storeId)
    if (sent.keyWord === undefined) wrongCall('missing: keyWord, which is null before a search')
    const rows = club.members
      .filter((member) => member.storeId === Number(sent.storeId) && lacksStaff(member))
      .filter((member) => isCalled(member, sent.keyWord ?? ''))
      .map((member) => {
        const { id, fullName, nickName, mobile, faceUrl, headImage, sex, registDate, fsaleId, fcoachId } = member
        return {
          memberId: id,
          fullName,
          nickName,
          mobile,
          faceUrl,
          headImage,
          sex,
          registDate,
          fsaleName: staffName(club, fsaleId),
          fcoachName: staffName(club, fcoachId),
          mType: memberStatus(club, member),
          isBuyPrivateCourse: hasCourse(club, member),
        }
      })
    return ok(null, { page: paged(rows, sent.page, sent.limit) })
  })

  side.post('/member/MemberController/sysUserList', async (c) => {
    const sent = await needs<Asked & { keyword: string; type: string }>(
      c,
      'page',
      'limit',
      'storeId',
      'keyword',
      'type',
    )
    checkStore(c.var.login, sent.storeId)
    if (sent.type !== '1' && sent.type !== '2') wrongCall('type is neither "1" nor "2"')
    const rows = staffIn(club, c.var.login.storeId, [sent.type === '1' ? 2 : 3])
      .filter((person) => isCalled(person, sent.keyword))
      .map((person) => ({ ...named(person), faceUrl: person.headImg }))
    return ok(null, { page: paged(rows, sent.page, sent.limit) })
  })

  const assign = (path: string, follow: (member: Member, staffId: number) => void) =>
    side.post(path, async (c) => {
      const sent = await needs<{ storeId: number; sysUserId: number; memberIds: string[] }>(
        c,
        'storeId',
        'sysUserId',
        'memberIds',
      )
      checkStore(c.var.login, sent.storeId)
      if (!sent.memberIds.length || sent.memberIds.some((id) => typeof id !== 'string'))
        wrongCall('memberIds is no list of texts')
      for (const member of sent.memberIds.map((id) => memberOf(club, id))) follow(member, Number(sent.sysUserId))
      return ok()
    })
  assign('/member/MemberController/distributionFsale', (member, fsaleId) =>
    Object.assign(member, { fsaleId, fSaleTime: now() }),
  )
  assign('/member/MemberController/distributionFcoach', (member, fcoachId) =>
    Object.assign(member, { fcoachId, fCoachTime: now() }),
  )
}
