import { expect, it } from 'vitest'
import { choose, club, gone, openApp, place, pressBack, see, tap, type } from '@tools/screen'

const reload = () => openApp()

it('after a reload the browser leads back through the pages that lay below, to the lowest', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await tap('设置')
  await tap('关于我们')
  await see('当前版本')
  await reload()
  history.back()
  await see('退出登录')
  history.back()
  await see('常用功能')
  expect(place().route).toBe('/pages/index/index')
})

async function typeNumber() {
  await type('请输入手机号', '13812345678')
  await tap('下一步')
  await see('完善信息')
}
async function save() {
  await type('请输入姓名', '赵一')
  await choose('来源渠道', '朋友介绍')
  await tap('完成')
}

it.each(['添加潜客', '完善信息'])(
  'a form of two pages closes as a whole, also after a reload of “%s”',
  async (reloaded) => {
    await openApp({ as: 'sales', at: '/pages/index/index' })
    await tap('添加潜客')
    await see('请输入手机号')
    if (reloaded === '完善信息') await typeNumber()
    await reload()
    if (reloaded === '添加潜客') await typeNumber()
    await save()
    await see('添加成功！')
    await see('常用功能')
    expect(place().route).toBe('/pages/index/index')
  },
)

it('after a reload it does so below another page too, which stays', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await tap('添加潜客')
  await typeNumber()
  await reload()
  const release = club.delay('/saveMember')
  await save()
  const { openTarget } = await import('./pages')
  await openTarget('/pages/setting/AboutUs')
  release()
  await see('添加成功！')
  await gone('添加成功！')
  await see('当前版本')
  await pressBack()
  await see('常用功能')
})
