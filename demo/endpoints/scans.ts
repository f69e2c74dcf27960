import { needs, ok, refuse } from '../answers'
import { classesOf } from '../classes'
import type { Club, Endpoints } from '../club'

/** What members and posters show to be scanned in the first store, one for each way that it can end. */
export function codesOf(club: Club): [what: string, text: string][] {
  const [{ 2: groupClasses, 3: here }, { 3: elsewhere }] = club.stores.map(({ id }) => classesOf(club, id))
  const sign = (id?: number | string) => `https://club.example/sign?teamPrivate:verify&signNumber=1&id=${id}`
  return [
    ['活动票券', 'staffAdmin:verify?id=1&activityId=1&memberId=1'],
    ['已核销的票券', 'staffAdmin:verify?id=2&activityId=1&memberId=1'],
    ['小团体课签到', sign(here.find(({ coachIsSigned }) => !coachIsSigned)?.id)],
    ['小团体课，教练已签到', sign(here.find(({ coachIsSigned }) => coachIsSigned)?.id)],
    ['小团体课，其他门店', sign(elsewhere[0].id)],
    ['小团体课，已取消', sign(1)],
    ['培训签到', 'https://club.example/train?training:activities&trainId=1&trainQrCode=train-1'],
    ['礼包', 'https://club.example/gift?GiftPackGoods:Open&code=gift-1&memberId=1'],
    [
      '团课签到',
      `https://club.example/pages/Admin/courseSign/courseSign?groupClassId=${groupClasses[0].memberCourseId}&temSignImgUrl=/demo/pictures/face-1.svg`,
    ],
  ]
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/member/memberActivityRecord/scanMemberActivityRecord', async (c) => {
    const { id } = await needs(c, 'id', 'activityId', 'memberId')
    return ok(id === '1' ? { code: 0, msg: '' } : { code: 500, msg: '该票券已核销' })
  })

  side.post('/grouping/groupingInfo/isSignMemberGrouping', async (c) => {
    const { groupingPlanId } = await needs(c, 'groupingPlanId')
    for (const store of club.stores) {
      const plan = classesOf(club, store.id)[3].find(({ id }) => String(id) === groupingPlanId)
      if (plan) return ok({ isAuthority: store.id === c.var.login.storeId, coachIsSigned: plan.coachIsSigned })
    }
    return refuse('课程不存在或已取消')
  })
}
