/*
 * Drives the list of a store's cameras in the running app, with `club` answering its requests. The
 * tests follow the search and the areas into playback, a reload that fails, and a change of store
 * during a visit. They also watch how often the list is requested and what its cache holds.
 */
import { expect, test } from 'vitest'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const LIST = '/pages/home/monitor/videoChannelList'
const BOUND = '/staff/equipmentVideo/bound-cameras'
const watching = () => until(() => place().route === '/pages/home/monitor/videoPlayback')
const SEARCH = '搜索通道名称、设备编号或区域'

test('a camera is found by its area and a word, and opened with its area', async () => {
  await openApp({ as: 'manager', at: `${LIST}?groupId=505` })
  await see('泳池（2）')
  // Matches nothing in the area given by `groupId`, but one camera across all areas; the spaces
  // around the word do not matter.
  await type(SEARCH, ' c2-0430 ')
  await see('未找到匹配的监控通道')
  await tap('全部区域')
  await see('全部区域（1）')
  await tap('清空')
  await see('共 20 路已绑定通道')
  await tap('泳池')
  await tap('泳池浅水区')
  await watching()
  expect(place()).toMatchObject({ query: { cameraId: '7020', groupId: '505' } })
  await pressBack()
  await see('泳池（2）')
  // One request serves the whole visit, including the return from playback.
  expect(club.sentTo(BOUND).map(({ body }) => body)).toEqual([{ storeId: 101 }])
})

test('a failed reload covers the cameras until they come again', async () => {
  await openApp({ as: 'manager', at: LIST })
  await see('前台与入口闸机')
  const mend = club.answer(BOUND, { code: 500, msg: '录像服务维护中' })
  await tap('刷新')
  await see('录像服务维护中')
  expect(sees('前台与入口闸机')).toBe(false)
  mend()
  await tap('点击重试')
  await see('前台与入口闸机')
})

test('another store shows no camera of the one before', async () => {
  await openApp({ as: 'manager', at: LIST })
  await see('前台与入口闸机')
  await type(SEARCH, '前台')
  await tap('前台与入口闸机')
  await watching()
  const { store } = await import('@/platform/storage')
  const { getBoundCamerasCache } = await import('@/api/boundCameras')
  store('storeId', 102)
  for (const login of club.logins.values()) login.storeId = 102
  const arrive = club.delay(BOUND)
  await pressBack()
  await gone('前台与入口闸机')
  await see('正在加载监控通道…')
  expect(getBoundCamerasCache(102)).toBeUndefined()
  // Leaves before the held answer arrives, which must then not fill the cache.
  await pressBack()
  await gone('正在加载监控通道…')
  arrive()
  await see('首页')
  expect(getBoundCamerasCache(102)).toBeUndefined()
})
