import { expect, test, vi } from 'vitest'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'
import { menuPlace } from './menuPlace'

const at = '/pages/home/trainingPlan/templateList'

async function openFolders(as: string, query = '') {
  await openApp({ as, at: at + query })
  await see('系统模板')
}

test.each([
  // a coach's first folder can neither be renamed nor deleted
  ['coach', '', '更多：减脂塑形', ['添加模板', '移动模板']],
  ['coach', '', '更多：产后恢复', ['添加模板', '移动模板', '修改名字', '删除']],
  ['coach', '', '更多：上肢线条', ['选择上课记录', '编辑', '引用', '删除']],
  ['coach', '', '更多：第二课：髋部与核心', ['选择上课记录', '引用到我的模板']],
  ['manager', '', '更多：体态改善', ['添加模板', '移动模板', '发布为系统模板', '修改名字', '删除']],
  ['manager', '', '更多：新会员前四课', ['修改名字', '删除']],
  ['manager', '', '更多：第二课：髋部与核心', ['选择上课记录', '编辑', '引用到我的模板', '删除']],
  ['manager', '?pageType=log', '更多：第二课：髋部与核心', ['使用模板', '引用到我的模板']],
])('%s%s finds behind %s: %j', async (as, query, button, entries) => {
  await openFolders(as, query)
  await tap(button)
  await see(entries[0])
  const shown = () => [...document.querySelectorAll('.layer button')].map(({ textContent }) => textContent)
  expect(shown()).toEqual(entries)
  await pressBack()
  await until(() => !shown().length)
  expect(place().route).toBe(at)
})

test('a coach makes a folder, renames it and fills it with templates of another one', async () => {
  await openFolders('coach')
  await tap('新增文件夹')
  await type('请输入', '减脂50%&塑形+')
  await tap('保存', { times: 2 })
  await see('添加成功！')
  await see('减脂50%&塑形+（0）')
  expect(club.sentTo('/addTrainingTemplateGroup')).toHaveLength(1)

  await tap('更多：减脂50%&塑形+')
  await tap('修改名字')
  await until(() => document.querySelector<HTMLInputElement>('input[placeholder="请输入"]')?.value === '减脂50%&塑形+')
  await type('请输入', '周末班')
  club.fail('/updateTrainingTemplateGroup', 'after')
  await tap('保存')
  await see('周末班（0）')

  await tap('更多：减脂塑形')
  await tap('移动模板')
  await tap('移动文件夹')
  await see('请先选择模板！')
  await tap('全选')
  await tap('反选')
  await tap('三十分钟循环')
  await tap('选择臀腿力量进阶')
  const recover = club.answer('/moveTrainingTemplate', { code: 500, msg: '请稍后再试' })
  await tap('移动文件夹')
  await tap('周末班')
  await see('请稍后再试')
  recover()
  await until(() => !document.querySelector('[role=listbox]'))
  await tap('移动文件夹')
  await tap('周末班')
  await see('周末班（2）')
  const [, { body }] = club.sentTo('/moveTrainingTemplate')
  const moved = club.templateFolders.find(({ name }) => name === '周末班')!
  expect(body).toEqual(moved.templates.map(({ id }) => ({ id, trainingGroupId: moved.id })))
  expect(moved.templates.map(({ name }) => name)).toEqual(['三十分钟循环训练', '臀腿力量进阶'])
  expect(sees('取消移动')).toBe(false)

  await tap('更多：周末班')
  await tap('删除')
  await see('删除不影响原有数据')
  await tap('确定')
  await see('删除成功！')
  await gone('周末班（2）')
})

test('what was done without an answer is done once, and told as after one', async () => {
  await openFolders('coach')
  const lose = (...paths: string[]) => paths.forEach((path) => club.fail(path, 'after'))
  lose('/addTrainingTemplateGroup', '/moveTrainingTemplate', '/delTrainingTemplate')
  await tap('新增文件夹')
  // a second folder with the same name, on purpose
  await type('请输入', '产后恢复')
  await tap('保存')
  await see('添加成功！')
  await see('产后恢复（0）')

  await tap('更多：减脂塑形')
  await tap('移动模板')
  await tap('上肢线条')
  await tap('移动文件夹')
  await tap('青少年体能')
  await see('青少年体能（1）')
  expect(sees('取消移动')).toBe(false)

  await choose('更多：上肢线条', '删除', '确定')
  await see('删除成功！')
  await gone('上肢线条')
  for (const path of ['/addTrainingTemplateGroup', '/moveTrainingTemplate', '/delTrainingTemplate'])
    expect(club.sentTo(path)).toHaveLength(1)
})

/** The coach's folder that holds the template. */
const folderWith = (template: string) => {
  const { id } = club.staff.find(({ account }) => account === 'coach')!
  const own = club.templateFolders.filter(({ sysUserId }) => sysUserId === id)
  return own.find(({ templates }) => templates.some(({ name }) => name === template))?.name
}

/** From the home screen, where he is again after leaving. */
async function visit(as: string) {
  await openApp({ as, at: '/pages/index/index' })
  return async () => {
    await tap('训练模板')
    await see('系统模板')
  }
}

test('a corrected move waits for its forerunner', async () => {
  const open = await visit('coach')
  await open()
  const answered = club.delay('/moveTrainingTemplate')
  const move = (from: string, to: string) => choose(`更多：${from}`, '移动模板', '选择上肢线条', '移动文件夹', to)
  await move('减脂塑形', '青少年体能')
  await until(() => club.sentTo('/moveTrainingTemplate').length)
  await tap('返回')
  await open()
  await move('青少年体能', '产后恢复')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(club.sentTo('/moveTrainingTemplate')).toHaveLength(1)
  answered()
  await until(() => folderWith('上肢线条') === '产后恢复')
  expect(club.sentTo('/moveTrainingTemplate')).toHaveLength(2)
})

test('a template deleted while another one is on its way is deleted too, and each is named', async () => {
  await openFolders('coach')
  const answered = club.delay('/delTrainingTemplate')
  await choose('更多：上肢线条', '删除', '确定')
  await choose('更多：臀腿力量进阶', '删除', '确定')
  await until(() => club.sentTo('/delTrainingTemplate').length)
  expect(document.querySelectorAll('section .ring')).toHaveLength(2)
  answered()
  await see('上肢线条：删除成功！')
  await see('臀腿力量进阶：删除成功！')
  await until(() => !document.querySelector('.ring'))
  expect([folderWith('上肢线条'), folderWith('臀腿力量进阶')]).toEqual([undefined, undefined])
})

test.each(['told after he left', 'never told'])('a folder published again is sent again: %s', async (end) => {
  const open = await visit('manager')
  await open()
  const publish = () => choose('更多：体态改善', '发布为系统模板')
  const system = () => club.templateFolders.filter(({ sysUserId, name }) => !sysUserId && name === '体态改善')
  club.templateFolders = club.templateFolders.filter((folder) => !system().includes(folder))
  if (end === 'never told') {
    const answered = club.lose('/publishSystemTemplateGroup', '/trainingTemplateGroupList')
    await publish()
    await see('网络异常，请重试')
    answered()
  } else {
    const answered = club.delay('/publishSystemTemplateGroup')
    await publish()
    await until(() => system().length)
    await tap('返回')
    await see('常用功能')
    answered()
    await see('体态改善：已发布为系统模板')
    await open()
  }
  const own = club.templateFolders.find(({ sysUserId, name }) => sysUserId && name === '体态改善')!
  own.templates[0].log = { consume: 999 }
  await publish()
  if (end !== 'never told') await tap('确定')
  await until(() => system()[0].templates[0].log.consume === 999)
  await see('已发布为系统模板')
})

test('whoever left is told that a folder was not published, as its name is taken', async () => {
  const open = await visit('manager')
  await open()
  const answered = club.delay('/publishSystemTemplateGroup')
  await choose('更多：体态改善', '发布为系统模板')
  await until(() => club.sentTo('/publishSystemTemplateGroup').length)
  await tap('返回')
  await see('常用功能')
  answered()
  await see('体态改善：尚未发布，已有同名系统模板文件夹')
})

test('a system template is quoted into the first own folder, or into its own where there is none', async () => {
  await openFolders('coach')
  const { id } = club.templateFolders[0].templates[1]
  await tap('第二课：髋部与核心')
  await tap('去引用')
  const own = club.templateFolders.find(({ name }) => name === '减脂塑形')!
  await until(() => place().route.endsWith('/templateAdd'))
  expect(place().query).toEqual({ showId: `${id}`, fileId: `${own.id}` })

  await openFolders('group')
  expect(sees('个人')).toBe(false)
  await tap('第二课：髋部与核心')
  await tap('去引用')
  await until(() => place().route.endsWith('/templateAdd'))
  expect(place().query).toEqual({ showId: `${id}` })
})

test('a log takes the template that was tapped', async () => {
  await openFolders('manager', '?pageType=log')
  const { useCentral } = await import('@/shared/session/central')
  await tap('第二课：髋部与核心')
  await until(() => place().route !== at)
  expect(useCentral().logTemplateData).toMatchObject({ name: '第二课：髋部与核心' })
})

test('publishing under a taken name asks first', async () => {
  await openFolders('manager')
  for (const answer of ['取消', '确定']) {
    await tap('更多：体态改善')
    await tap('发布为系统模板')
    await see('是否覆盖更新')
    await tap(answer)
  }
  await see('已发布为系统模板')
  const sent = club.sentTo('/publishSystemTemplateGroup').map(({ body }) => (body as { overwrite: boolean }).overwrite)
  expect(sent).toEqual([false, false, true])
  const system = club.templateFolders.filter(({ sysUserId }) => !sysUserId)
  expect(system.map(({ templates }) => templates.length)).toEqual([3, 2])
})

test('a menu opens above what stands near the end of the screen', () => {
  const size = { width: 144, height: 200 }
  const control = { left: 340, right: 360 }
  expect(menuPlace({ ...control, top: 100, bottom: 120 }, size, 600)).toMatchObject({
    isAbove: false,
    style: { top: '134px', left: '224px', '--point': '126px' },
  })
  expect(menuPlace({ ...control, top: 500, bottom: 520 }, size, 600)).toMatchObject({
    isAbove: true,
    style: { top: '286px' },
  })
})
