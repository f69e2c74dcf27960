/*
 * Plays scans from the scan button to the page that opens. `scan` types the code's text instead of
 * using a camera, and the server's answers are set up beforehand. One table holds codes that lead
 * to a page, with its exact query, and the other holds failures that must leave the coach on the
 * first page. The last test covers unknown codes and repeated taps.
 */
import { expect, test, vi } from 'vitest'
import { stored } from '@/platform/storage'
import { club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'

const ticket = 'staffAdmin:verify?id=5&activityId=6&memberId=7'
/**
 * Ends with `&` so that each case can add the id under either of its names.
 */
const group = 'https://club.example/?teamPrivate:verify&signNumber=2&'
/**
 * The percent sign, `?` and `&` would break a query, so this address arrives whole only if it is
 * encoded in the code and decoded afterwards.
 */
const photo = 'https://files.club.example/减脂50%.jpg?size=2&x=1'
const CHECK_TICKET = '/scanMemberActivityRecord'
const CHECK_GROUP = '/isSignMemberGrouping'

/**
 * The permission question comes before the scanner, so the first confirmation answers that and the
 * second hands over the text.
 */
async function scan(text: string) {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await tap('扫一扫')
  await see("需要申请您的相机/相册权限用于'扫一扫'识别功能")
  await tap('确定')
  await type('输入或粘贴码的内容', text)
  await tap('确定')
}

// The first row contains two marks, and the ticket wins because its mark stands earlier in the
// list. The training row keeps `a%2Bb+c=` as it is, since that query is passed on without
// decoding.
test.each<[string, string, string, object, [path: string, info: object]?]>([
  [
    'a good ticket, whatever else it says',
    `${ticket}&teamPrivate:verify`,
    '/pages/activity/detail',
    { id: '5', activityId: '6', memberId: '7' },
    [CHECK_TICKET, { code: 0 }],
  ],
  [
    'a used ticket',
    ticket,
    '/pages/activity/verifyStatus',
    { status: '2', msg: '已核销' },
    [CHECK_TICKET, { code: 500, msg: '已核销' }],
  ],
  [
    'a small group that is known by its other id',
    `${group}groupClassId=9`,
    '/pages/teamPrivateSign/comfirmSign',
    { id: '9', signNumber: '2' },
    [CHECK_GROUP, { isAuthority: true, coachIsSigned: 0 }],
  ],
  [
    'a small group whose coach has signed in',
    `${group}id=8`,
    '/pages/teamPrivateSign/comfirmStatus',
    { tips: '课程已完成签到' },
    [CHECK_GROUP, { isAuthority: true, coachIsSigned: 1 }],
  ],
  [
    'a small group of a store without the right',
    `${group}id=8`,
    '/pages/teamPrivateSign/comfirmStatus',
    { tips: '请联系门店开通签到权限' },
    [CHECK_GROUP, { isAuthority: false }],
  ],
  [
    'a staff training',
    'https://club.example/t?training:activities&trainId=3&trainQrCode=a%2Bb+c=',
    '/pages/home/TrainingData/sign',
    { 'training:activities': '', trainId: '3', trainQrCode: 'a%2Bb+c=' },
  ],
  ['a gift pack', 'GiftPackGoods:Open?code=1&memberId=2', '/pages/giftPack/activate', { code: '1', memberId: '2' }],
  [
    'a group class',
    `https://club.example/#/pages/Admin/courseSign/courseSign?groupClassId=4&temSignImgUrl=${encodeURIComponent(photo)}`,
    '/pages/global/groupSign/groupSign',
    { groupClassId: '4', temSignImgUrl: photo },
  ],
])('scanned: %s', async (_, text, route, query, answer) => {
  // The outer code 0 means that the request itself succeeded. The used ticket's 500 is inside
  // `info`, so it opens a status page, while a 500 outside is a refusal and gives a toast.
  if (answer) club.answer(answer[0], { code: 0, info: answer[1] })
  await scan(text)
  await until(() => place().route === route)
  expect(place().query).toEqual(query)
})

test.each<[string, string, string, () => void]>([
  [
    'is refused',
    `${group}id=8`,
    '签到失败:课程已取消',
    () => club.answer(CHECK_GROUP, { code: 500, msg: '课程已取消' }),
  ],
  ['is not answered', `${group}id=8`, '网络异常，请重试', () => club.fail(CHECK_GROUP)],
  ['is answered by some other network', `${group}id=8`, '网络异常，请重试', () => club.answer(CHECK_GROUP, {})],
  ['meets a broken server', `${group}id=8`, '网络繁忙，请稍后重试!', () => club.answer(CHECK_GROUP, {}, 500)],
  ['ends the login', `${group}id=8`, '账号已停用', () => club.answer(CHECK_GROUP, { code: 401, msg: '账号已停用' })],
  ['is a refused ticket', ticket, '票券不存在', () => club.answer(CHECK_TICKET, { code: 500, msg: '票券不存在' })],
])('a code that %s says so and opens nothing', async (_, text, words, trouble) => {
  // Has to come before the scan, which sends the request.
  trouble()
  await scan(text)
  await see(words)
  expect(place().route).toBe('/pages/index/index')
})

test("somebody else's code does nothing, and a double tap opens one scanner", async () => {
  await scan('https://example.com/?id=1')
  await gone('输入或粘贴码的内容')
  await vi.advanceTimersByTimeAsync(500)
  // The permission was stored although the code was unknown, so the next taps reach the scanner
  // without being asked again.
  expect([place().route, stored('POWER_LIST')]).toEqual(['/pages/index/index', { CAMERA: 1 }])

  await tap('扫一扫', { times: 2 })
  await see('输入或粘贴码的内容')
  await tap('关闭')
  await vi.advanceTimersByTimeAsync(500)
  // A second scanner from the double tap would still show its field after the first was closed.
  expect(sees('输入或粘贴码的内容')).toBe(false)
})
