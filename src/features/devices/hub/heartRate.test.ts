/*
 * Runs the heart-rate page inside the app against the demo club. The tests tap through making,
 * starting and ending an activity, showing its codes and refreshing its screen. They then compare
 * the request bodies and the club's own list of activities, which shows whether a write was
 * carried out once.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, openApp, see, sees, tap, until } from '@tools/screen'

const PAGE = '/pages/mine/heartRate/index'
const sent = (path: string) => club.sentTo(`/member/MemberController/${path}`).map(({ body }) => body)

test('an activity is made on a hub, started once and ended after a question', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await see('未开始')
  await tap('添加设备')
  await tap('保存设备')
  await see('请选择设备')
  await tap('设备ID')
  await tap('HR101-C07')
  await tap('保存设备', { times: 2 })
  await see('保存成功')
  // Neither the save without a device nor the second tap of the last one was sent.
  expect(sent('saveHactivity')).toMatchObject([{ hubId: 1012 }])
  await until(() => !sees('保存设备') && club.heartRate.activities[0].hubId === 1012)

  // Counted before the start, to show that the list is loaded exactly once more after it.
  const asked = sent('hActivityList').length
  await tap('开始')
  await see('设备已开始')
  const { id } = club.heartRate.activities[0]
  await until(() => sent('hActivityList').length === asked + 1)
  await tap('结束')
  await tap('取消')
  await tap('结束')
  await see('停止后将不再获取数据，是否确定')
  // The service refuses the end, so the question stays open and can be confirmed again. The list
  // of requests below has a single one of type 2: cancelling the first question sent nothing.
  club.answer('/member/MemberController/operateActivity', { code: 500, msg: '设备离线' })
  await tap('确定')
  await see('设备离线')
  expect(sees('停止后将不再获取数据，是否确定')).toBe(true)
  expect(sent('operateActivity')).toMatchObject([
    { type: 1, activityId: id },
    { type: 2, activityId: id },
  ])
})

test('a code is never that of the activity opened before', async () => {
  await openApp({ as: 'manager', at: PAGE })
  // An empty code is shown as two dashes.
  club.answer('/member/MemberController/getActivityCode/10114', { code: 0, info: '' })
  await tap('生成连接码')
  await see('请将此码输入至投屏电视')
  await see('--')
  await tap('关闭')
  await gone('请将此码输入至投屏电视')

  // Each card has a button with the same words, so it is picked by its place.
  const open = async (place: number) => {
    const buttons = [...document.querySelectorAll('button')].filter((one) => one.textContent.trim() === '生成臂带码')
    buttons[place].click()
    await see('臂带码')
  }
  const picture = () => document.querySelector<HTMLImageElement>('img[alt="臂带码"]')
  await open(0)
  await until(() => picture()?.src.startsWith('data:image/png;base64,iVBOR'))
  // Holds back the picture of the second activity. Until it arrives, any picture on the screen
  // could only be that of the first, so there must be none.
  const arrive = club.delay('/member/MemberController/genQrCode/10114')
  await tap('关闭')
  await open(1)
  expect(picture()).toBeNull()
  arrive()
  await until(picture)
})

test('an activity that was made and started without an answer is made once and told as started', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await see('未开始')
  const { length } = club.heartRate.activities
  // With 'after' the club carries out the write and only the answer is lost. The page has to find
  // out from the list that it succeeded; sending it again would make a second activity.
  club.fail('/member/MemberController/saveHactivity', 'after')
  await tap('添加设备')
  await tap('设备ID')
  await tap('HR101-C07')
  await tap('保存设备')
  await see('保存成功')
  expect(club.heartRate.activities).toHaveLength(length + 1)

  club.fail('/member/MemberController/operateActivity', 'after')
  // The form must be gone before the card behind it is tapped.
  await gone('保存设备')
  await tap('开始')
  await see('设备已开始')
})

test('a second screen is refreshed too while the first one is, and each is named', async () => {
  await openApp({ as: 'manager', at: PAGE })
  await see('未开始')
  // The answer is held until both cards are tapped, so the second refresh begins while the first
  // is under way. Each message is then looked for with the name on its card.
  const answer = club.delay('/member/MemberController/reflashMemberList')
  // just after a move no tap counts
  await vi.advanceTimersByTimeAsync(400)
  const cards = [...document.querySelectorAll('article')].slice(0, 2)
  for (const card of cards) card.querySelector<HTMLElement>('.refresh')!.click()
  answer()
  for (const card of cards) await see(`${card.querySelector('b')!.textContent}：刷新成功`)
  expect(sent('reflashMemberList')).toHaveLength(2)
})
