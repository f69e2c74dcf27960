import { needs, ok, refuse } from '../answers'
import type { Endpoints } from '../club'

/** What members and posters show to be scanned, one for each way that it can end. */
export const codes: [what: string, text: string][] = [
  ['活动票券', 'staffAdmin:verify?id=1&activityId=1&memberId=1'],
  ['已核销的票券', 'staffAdmin:verify?id=2&activityId=1&memberId=1'],
  ['小团体课签到', 'https://club.example/sign?teamPrivate:verify&signNumber=1&id=1'],
  ['小团体课，教练已签到', 'https://club.example/sign?teamPrivate:verify&signNumber=1&id=2'],
  ['小团体课，门店无签到权限', 'https://club.example/sign?teamPrivate:verify&signNumber=1&id=3'],
  ['小团体课，课程已取消', 'https://club.example/sign?teamPrivate:verify&signNumber=1&id=4'],
  ['培训签到', 'https://club.example/train?training:activities&trainId=1&trainQrCode=train-1'],
  ['礼包', 'https://club.example/gift?GiftPackGoods:Open&code=gift-1&memberId=1'],
  [
    '团课签到',
    'https://club.example/pages/Admin/courseSign/courseSign?groupClassId=1&temSignImgUrl=/demo/pictures/face-1.svg',
  ],
]

export const scansEndpoints: Endpoints = (side) => {
  side.post('/member/memberActivityRecord/scanMemberActivityRecord', async (c) => {
    const { id } = await needs(c, 'id', 'activityId', 'memberId')
    return ok(id === '1' ? { code: 0, msg: '' } : { code: 500, msg: '该票券已核销' })
  })

  side.post('/grouping/groupingInfo/isSignMemberGrouping', async (c) => {
    const { groupingPlanId } = await needs(c, 'groupingPlanId')
    if (!['1', '2', '3'].includes(String(groupingPlanId))) refuse('课程不存在或已取消')
    return ok({ isAuthority: groupingPlanId !== '3', coachIsSigned: groupingPlanId === '2' ? 1 : 0 })
  })
}
