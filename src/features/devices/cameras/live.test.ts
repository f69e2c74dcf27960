import { expect, test } from 'vitest'
import { club, openApp, see, tap, until } from '@tools/screen'

test('a stream that does not come leaves its cover, to be tried again', async () => {
  await openApp({ as: 'manager', at: '/pages/home/monitor/list' })
  await tap('一楼大厅')
  await see('暂无封面')
  // the test's browser cannot play the stream, so the video goes away again
  await tap('播放')
  await until(() => document.querySelector('article video'))
  await until(() => !document.querySelector('article video'))
  expect(document.querySelectorAll('article [aria-label="播放"]')).toHaveLength(2)
  expect(club.sentTo('/staff/equipment/cameraList')[0].body).toMatchObject({ groupId: '501', page: 1, limit: 10 })
})
