/*
 * Lets staff enter a new member: it offers the sources to choose from, looks a mobile number up,
 * and saves. The saved member goes into club.members, the same list that both lookups search, so a
 * second attempt in the same store is refused.
 */
import type * as api from '@/api/prospects'
import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, needsQuery, ok, paged, refuse, wrongCall } from '../shared/answers'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'
import { sources } from './members'

/**
 * Fills the fields that saveMember does not ask for. It is spread first, so whatever is set after
 * it wins.
 */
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

export const behindLogin: Endpoints = (side, club) => {
  // A mobile number is taken per store: the same number in another store passes.
  function refuseIfKnown({ storeId }: Login, mobile: string) {
    if (club.members.some((member) => member.mobile === mobile && member.storeId === storeId))
      refuse('该手机号已是本店会员')
  }

  side.post('/common/sourceList', async (c) => {
    const { limit } = await needs<typeof api.sourceList>(c, 'brandId', 'limit', 'enable')
    return ok<typeof api.sourceList>(null, { page: paged(sources, 1, limit) })
  })

  side.get('/member/MemberController/selectMemberExits', (c) => {
    const { mobile } = needsQuery<typeof api.checkMemberInStore>(c, 'mobile')
    refuseIfKnown(c.var.login, mobile)
    return ok()
  })

  side.get('/member/MemberController/selectMemberStoreInfo', (c) => {
    const { mobile } = needsQuery<typeof api.selectMemberStoreInfo>(c, 'mobile')
    // Unlike refuseIfKnown, this looks through the members of every store.
    const known = club.members.find((member) => member.mobile === mobile)
    if (!known) return ok<typeof api.selectMemberStoreInfo>(null)
    // The birthday gets a time of day, 1990-05-01 becoming 1990-05-01 00:00:00; an empty one stays
    // empty.
    const { fullName, nickName, sex, birthday, source } = known
    return ok<typeof api.selectMemberStoreInfo>({
      fullName,
      nickName,
      sex,
      birthday: birthday && `${birthday} 00:00:00`,
      source,
    })
  })

  side.post('/staff/order/saveMember', async (c) => {
    const sent = await needs<typeof api.saveMember>(c, 'fullName', 'mobile', 'storeId', 'sex', 'source')
    checkStore(c.var.login, sent.storeId)
    if (!sent.salesId && !sent.coachId) wrongCall('neither salesId nor coachId')
    const { fullName, mobile, sex, source, birthday = '', remark = '' } = sent
    // A missing or empty id becomes undefined, so '1003' and nothing give [1003, undefined], and
    // the time that belongs to the missing one stays empty.
    const [salesId, coachId] = [sent.salesId, sent.coachId].map((id) => (id ? Number(id) : undefined))
    // Nothing is awaited between this check and the unshift, so no other request can add the same
    // number in between.
    refuseIfKnown(c.var.login, mobile)
    const today = now()
    club.members.unshift({
      ...nobody,
      id: nextId(club.members),
      storeId: c.var.login.storeId,
      fullName,
      mobile,
      sex,
      source: Number(source),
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
}
