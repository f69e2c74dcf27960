/*
 * Lists labelled texts to scan, built from the given club. Class links get their ids by searching
 * the club's classes, while the ticket codes and some other links carry fixed ids. The voucher
 * codes come last and are copied from the club's own list.
 */
import type { Club } from '../club'
import { dayText } from '../shared/days'

/** The codes that can be scanned in the first store, with one for each way in which a scan can end. */
export function codesOf({ stores, classes, members, vouchers }: Club): [what: string, text: string][] {
  const [here, elsewhere] = stores.map((store) => store.id)
  // Gives the id of the first class in list order that fits. Without the third argument only
  // classes not yet signed match, and a missing `signStatus` counts as unsigned just like 0.
  const find = (kind: number, storeId: number, isSigned = false) =>
    classes.find(
      (one) =>
        one.kind === kind &&
        one.storeId === storeId &&
        one.startTime > dayText(0) &&
        Boolean(one.signStatus) === isSigned,
    )?.id
  const sign = (id?: number) =>
    `https://club.example/#/pages/Admin/teamPrivateSign/scanToPage?teamPrivate:verify&signNumber=3&id=${id}`
  // Encoded because it travels inside a query string; its slashes become `%2F`.
  const picture = encodeURIComponent('/demo/pictures/class.svg')
  return [
    ['活动票券', 'staffAdmin:verify?id=1&activityId=1&memberId=20001'],
    ['活动票券，非会员', 'staffAdmin:verify?id=3&activityId=2&memberId=9'],
    ['已核销的票券', 'staffAdmin:verify?id=2&activityId=1&memberId=20002'],
    ['小团体课签到', sign(find(3, here))],
    ['小团体课，教练已签到', sign(find(3, here, true))],
    ['小团体课，其他门店', sign(find(3, elsewhere))],
    ['小团体课，已取消', sign(1)],
    [
      '培训签到',
      'https://club.example/#/pages/Admin/teamPrivateSign/scanToPage?training:activities&trainId=1&trainQrCode=train-1',
    ],
    ['礼包', `https://club.example/gift?GiftPackGoods:Open&code=gift-1&memberId=${members[0].id}`],
    [
      '团课签到',
      `https://club.example/#/pages/Admin/courseSign/courseSign?groupClassId=${find(2, here)}&temSignImgUrl=${picture}`,
    ],
    ...vouchers.codes.map(({ what, scanned }): [string, string] => [`团购券，${what}`, scanned]),
  ]
}
