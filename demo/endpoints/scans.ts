/*
 * Provides texts to be scanned and answers the checks that follow a scan. `codesOf` picks fitting
 * classes from the club and writes their ids into the codes, next to fixed codes for tickets,
 * training and gifts. The two routes then judge a scanned ticket or small group class, so the ids
 * in the texts have to agree with what the routes expect.
 */
import { needs, ok, refuse } from '../answers'
import { coachIsSigned } from '../classRows'
import type { Club, Endpoints } from '../club'
import { dayText } from '../days'

/** What members and posters show to be scanned in the first store, one for each way that it can end. */
export function codesOf({ stores, classes }: Club): [what: string, text: string][] {
  // Takes the stores in their order: the first is the one that scans, the second provides a class
  // of another store.
  const [here, elsewhere] = stores.map((store) => store.id)
  // The first class of this kind and store that starts after `dayText(0)` and whose sign status is
  // as asked. `Boolean` lets a missing status count as not signed.
  const find = (kind: number, storeId: number, isSigned = false) =>
    classes.find(
      (one) =>
        one.kind === kind &&
        one.storeId === storeId &&
        one.startTime > dayText(0) &&
        Boolean(one.signStatus) === isSigned,
    )?.id
  const sign = (id?: number) => `https://club.example/sign?teamPrivate:verify&signNumber=1&id=${id}`
  // Encoded so that the path stays a single query value, its slashes becoming %2F.
  const picture = encodeURIComponent('/demo/pictures/face-1.svg')
  return [
    ['活动票券', 'staffAdmin:verify?id=1&activityId=1&memberId=1'],
    ['已核销的票券', 'staffAdmin:verify?id=2&activityId=1&memberId=1'],
    ['小团体课签到', sign(find(3, here))],
    ['小团体课，教练已签到', sign(find(3, here, true))],
    ['小团体课，其他门店', sign(find(3, elsewhere))],
    ['小团体课，已取消', sign(1)],
    ['培训签到', 'https://club.example/train?training:activities&trainId=1&trainQrCode=train-1'],
    ['礼包', 'https://club.example/gift?GiftPackGoods:Open&code=gift-1&memberId=1'],
    [
      '团课签到',
      `https://club.example/pages/Admin/courseSign/courseSign?groupClassId=${find(2, here)}&temSignImgUrl=${picture}`,
    ],
  ]
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/member/memberActivityRecord/scanMemberActivityRecord', async (c) => {
    const { id } = await needs(c, 'id', 'activityId', 'memberId')
    // A used ticket is still answered through `ok`; the result is in the inner `code`. Id 1 passes
    // and any other counts as used, which fits the first two texts of `codesOf`.
    return ok(id === '1' ? { code: 0, msg: '' } : { code: 500, msg: '该票券已核销' })
  })

  side.post('/grouping/groupingInfo/isSignMemberGrouping', async (c) => {
    const { groupingPlanId } = await needs(c, 'groupingPlanId')
    // The id is compared as text, so one sent as a number would find no class.
    const plan = club.classes.find(({ id, kind }) => kind === 3 && String(id) === groupingPlanId)
    if (!plan) refuse('课程不存在或已取消')
    // A class of another store is not refused: `isAuthority` is false and the app gets its answer
    // all the same.
    return ok({ isAuthority: plan.storeId === c.var.login.storeId, coachIsSigned: coachIsSigned(plan) })
  })
}
