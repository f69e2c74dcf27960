/*
 * Drives the playback page inside the whole app, from the choice of camera, day and time to the
 * play session at the demo club. Tests that depend on the hour set the clock before they open the
 * page. Besides the words on the screen they check which requests were sent, above all that no
 * session is asked for when there is nothing to play.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, leaveAndReturn, openApp, see, sees, tap, type, until } from '@tools/screen'

const PAGE = '/pages/home/monitor/videoPlayback'
/**
 * Without a query of its own a test opens camera 7001; an empty one leaves the choice to the page.
 */
const openPage = (query = '?cameraId=7001') => openApp({ as: 'manager', at: PAGE + query })
const sent = (path: string) => club.sentTo(`/staff/equipmentVideo/${path}`).map(({ body }) => body)

// by this hour the camera has recorded something this morning and last night
const MORNING = '2026-03-18T11:00:00+08:00'

test('from yesterday’s recordings one is chosen and played, and released when the app goes away', async () => {
  vi.setSystemTime(MORNING)
  await openPage()
  // The clock runs on while the page loads, so the last digit of the second is left out.
  await see('实时截图 · 11:00:0')
  await tap('录像回放')
  await see('已查询到 3 个录像片段')
  // nine o'clock is the first choice: it lies within a recording, so it does not move
  await see('2026-03-18 09:00:00')
  await see('10:02:30 - 11:00:0')
  await tap('前一天')
  await see('23:50:00 - 24:00:00')
  await see('约 23 分钟')
  await tap('23:10:05 - 23:10:45')
  await see('约 40 秒')
  await tap('开始录像回放')
  await see('播放中')
  // The start is sent as the chosen day and the start of the clip with the offset +08:00.
  expect(sent('play-sessions')[0]).toMatchObject({ mode: 'playback', startTime: '2026-03-17T23:10:05+08:00' })
  expect(sees('跳至下一段')).toBe(true)
  leaveAndReturn()
  await see('切入后台已自动释放视频连接，返回后可重新开始播放。')
  // Nobody tapped stop: leaving the app alone has ended the session at the club.
  expect(club.cameras.sessions.map(({ state }) => state)).toEqual(['stopped'])
  await see('开始录像回放')
})

test('a hurried finger starts once and stops once', async () => {
  await openPage()
  await see('通道在线，可实时观看与回放')
  await tap('开始实时观看', { times: 3 })
  await see('播放中')
  await tap('停止播放')
  // taps on the button do nothing until the service has answered, and a little longer
  for (let i = 0; i < 20; i++) {
    await vi.advanceTimersByTimeAsync(10)
    // Clicks directly, past the waiting of `tap`. Once the stop is done, a late click on this
    // button could start a new session; the two requests below show that none did.
    document.querySelector<HTMLElement>('.van-button')!.click()
  }
  await see('播放已停止并释放，可切换通道或重新选时。')
  expect(club.sentTo('/play-sessions').map(({ method }) => method)).toEqual(['POST', 'DELETE'])
})

test('a time without a recording is told, and the next one is a tap away', async () => {
  vi.setSystemTime(MORNING)
  await openPage()
  await tap('录像回放')
  await see('共 3 段')
  await tap('精确选时')
  // A full-width colon is accepted, a single digit is filled up and missing seconds count as zero,
  // which gives 01:05:00.
  await type('HH:mm:ss', '1：5')
  await tap('确定')
  await see('01:05:00')
  await see('当前所选时间点无录像，请滑动时间尺、点击下方录像片段或跳至下一段。')
  await tap('开始录像回放')
  await see('当前所选时间没有录像')
  await tap('跳至下一段')
  await see('06:28:15')
  await tap('精确选时')
  // There is no hour 25. The dialog closes all the same and the time chosen before stays.
  await type('HH:mm:ss', '25:00:00')
  await tap('确定')
  await gone('精确选择起点时间')
  await see('06:28:15')
  expect(sent('play-sessions')).toEqual([])
})

test('a day is found in the month, whose marks say where recordings are', async () => {
  vi.setSystemTime(MORNING)
  await openPage()
  await tap('录像回放')
  await see('共 3 段')
  await tap('2026-03-18 · 今天')
  await tap('上月')
  await see('2026 年 02 月')
  // The second request is the one for February. Its month is sent as the number 2, counted from 1.
  await until(() => sent('calendar').length === 2)
  await see('按当前通道显示 · 北京时间')
  await tap('2026-02-20')
  // A new day begins at nine o'clock again, and its recordings are asked for separately.
  await see('2026-02-20 09:00:00')
  await until(() => sent('recordings').length === 2)
  expect(sent('calendar').at(-1)).toEqual({ cameraId: '7001', year: 2026, month: 2 })
  expect(sent('recordings').at(-1)).toEqual({ cameraId: '7001', date: '2026-02-20' })
})

test('another camera is found by area and word; what cannot be watched says why', async () => {
  await openPage('')
  // without a camera in the address, the store's first one is shown
  await tap('前台与入口闸机')
  await tap('力量区(12)')
  await type('搜索通道名称、编号或区域', '后门')
  await gone('深蹲架')
  await tap('力量区后门')
  await see('录像机暂时无法连接该通道')
  await tap('开始实时观看')
  await tap('上一路')
  await see('该通道已停用')
  // Neither the unreachable camera nor the disabled one leads to a session, and only one snapshot
  // was asked for although three cameras were shown.
  expect(sent('play-sessions')).toEqual([])
  expect(sent('camera-snapshot')).toHaveLength(1)
})

// The answer must be about the camera that was asked for, here 7001. The words of a refusal are
// shown as they come, while those of another failure are replaced by a general sentence.
test.each([
  [
    'an answer about another camera',
    { code: 0, info: { cameraId: 7002, status: 'ready' } },
    '连接视频服务失败，请稍后重试。',
  ],
  ['a refusal', { code: 403, msg: '无权查看该通道', videoOutcome: 'rejected' }, '无权查看该通道'],
  ['any other failure', { code: 500, msg: 'NullPointer' }, '连接视频服务失败，请稍后重试。'],
])('%s is no camera to watch, until it is asked for again', async (_what, body, words) => {
  const mend = club.answer('/camera-detail', body)
  await openPage()
  await see(words)
  mend()
  await tap('检测通道')
  await see('通道在线，可实时观看与回放')
})

test('a camera that the store does not list is shown all the same, and so is an area without a name', async () => {
  // The list holds no cameras, yet the one from the address counts as a channel. The area without
  // a name gets a substitute and the count 0, and the missing store number becomes two dashes.
  club.answer('/bound-cameras', { code: 0, info: { cameras: null, groups: [{ id: 501, name: null }] } })
  await openPage()
  await see('当前门店 #--')
  await tap('前台与入口闸机')
  await see('切换监控通道（1路）')
  await see('未命名区域(0)')
})

test('cameras that did not come are asked for again, and the first one is shown', async () => {
  const mend = club.fail('/bound-cameras')
  await openPage('')
  await see('未选择通道')
  mend()
  // With no camera chosen there is none to check, so this button loads the store's list again and
  // its first camera is taken.
  await tap('检测通道')
  await see('前台与入口闸机')
  await see('通道在线，可实时观看与回放')
})
