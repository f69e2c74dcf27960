/*
 * Finds folders of pictures, saves pictures in bulk or singly, and opens the feedback page. Saving
 * to the album is replaced by a stub, so the tests count what would be saved, while the simulated
 * club decides which pictures can be fetched.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'

const saveToAlbum = vi.hoisted(() => vi.fn())
vi.mock('@/platform/files', async (original) => ({ ...(await original<object>()), saveToAlbum }))
beforeEach(() => saveToAlbum.mockResolvedValue(undefined))

test('folders are found by their names', async () => {
  await openApp({ as: 'staff', at: '/pages/index/index' })
  await tap('素材库')
  await type('请输入文件夹名称', '早安')
  await gone('节日问候')
  await see('朋友圈早安图')
  expect(club.sentTo('/materialFolderPage').at(-1)!.body).toMatchObject({ keyWord: '早安', page: 1 })
})

test('pictures are saved in one go, and only those that failed are saved again', async () => {
  // Signs such as %, & and + have a meaning in addresses, so the name must be encoded on its way
  // to the folder's page.
  const name = '减脂50%&塑形+ “夏季”海报'
  club.answer('/materialFolderPage', { code: 0, info: { list: [{ id: 2, name, picCount: 6 }] } })
  await openApp({ as: 'staff', at: '/pages/index/index' })
  await tap('素材库')
  await tap(name)
  // The first tap only starts the choosing; the next one on the same word saves.
  await tap('保存')
  await tap('全选')
  await see('反选')
  await tap('保存')
  await see('保存成功！')
  expect(saveToAlbum).toHaveBeenCalledTimes(6)
  const isBack = club.answer('/demo/material/203.bmp', 'gone', 404)
  await tap('保存')
  await see('已保存5张，1张失败')
  // Only the failed picture is still chosen, so the next try concerns it alone.
  await see('全选')
  await tap('保存')
  await see('保存失败！')
  isBack()
  saveToAlbum.mockClear()
  await tap('保存')
  await see('保存成功！')
  expect(saveToAlbum.mock.calls).toMatchObject([[{ name: '203.bmp' }]])
  await tap('取消')
  expect(sees('全选')).toBe(false)
})

test('a picture is shown alone, and one without an address opens nothing', async () => {
  await openApp({ as: 'staff', at: '/pages/home/Material/detail?id=1&name=开业活动' })
  // Outside choosing, the tap opens nothing; after 保存 the same tap chooses the picture, whose
  // saving then fails.
  await tap('暂无封面')
  await tap('保存')
  await tap('暂无封面')
  await tap('保存')
  await see('保存失败！')
  expect(saveToAlbum).not.toHaveBeenCalled()
  await tap('取消')
  await tap('海报 1')
  await until(() => place().route === '/pages/home/Material/img')
  expect(place().query).toEqual({ url: '/demo/material/100.bmp', tags: '海报 1' })
  await tap('保存')
  await see('保存成功！')
})

test('the feedback service learns who is here, without a login, and shows nobody whoever came before', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await tap('意见反馈')
  // Gives false until a request has been posted, which keeps `until` waiting.
  const [sent] = await until(() => {
    const posts = club.sentTo('/demo/feedback').filter(({ method }) => method === 'POST')
    return posts.length > 0 && posts
  })
  expect(sent.body).toMatchObject({ openid: '13800001003', nickname: '林可心 - 私教部', productId: 1001 })
  expect(sent.headers).not.toHaveProperty('authorization')
  expect(await (await fetch('/demo/feedback/products/1001')).text()).not.toContain('林可心')
})
