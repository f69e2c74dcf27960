/*
 * Covers the template editor, the reading of templates and logs, and the page that turns a saved
 * log into a template. The page tests run the simulated app against a club whose folders are
 * inspected afterwards, often after an answer was delayed, failed or lost, to show that one
 * template exists and not two. Drafts are followed in storage under a key made of the folder's id.
 * The tests of readTemplate and takeLog call these functions directly, and takeLog also draws on
 * what lies in storage.
 */
import { expect, test } from 'vitest'
import type { Template } from '@/api/trainingTemplates'
import { store, stored } from '@/platform/storage'
import { choose, club, gone, lookAway, openApp, place, see, sees, tap, type, until } from '@tools/screen'
import { readTemplate } from './editedTemplate'
import { takeLog } from './loggedTemplate'

const editor = '/pages/home/trainingPlan/templateAdd'
/**
 * Folders without a sysUserId are passed over, even if their name fits.
 */
const folderNamed = (name: string) => club.templateFolders.find((folder) => folder.sysUserId && folder.name === name)!
const sent = (path: string) => club.sentTo(path).map(({ body }) => body as Template & { id?: string })

test('a template is corrected and saved over itself, once', async () => {
  const { id: folderId, templates } = folderNamed('减脂塑形')
  const [{ id }] = templates
  const recover = club.answer('/selectTrainingTemplate', { code: 500, msg: '系统繁忙' })
  await openApp({ as: 'coach', at: `${editor}?id=${id}` })
  await see('加载失败，点击重试')
  expect(sees('提交')).toBe(false)
  recover()
  await tap('加载失败，点击重试')

  // A title of nothing but a space counts as missing, and the spaces around the next one are cut
  // off before it is sent.
  await type('请输入模板标题', ' ')
  await tap('提交')
  await see('请先填写模板标题！')
  await type('请输入模板标题', ' 臀腿50%&塑形+ ')
  // A comma separates the values of one set, so a typed one must not be sent as it is. It goes out
  // in full width, and '42.5，,12' still reads as two values, the weight and the 12 repetitions.
  await type('第1组 kg', '42.5,')
  // This field keeps digits only, so 42.5 turns into 425.
  await type('预计消耗', '42.5')
  await see('425')
  // The change is stored but its answer fails. Despite that and the double tap, one request has to
  // do.
  club.fail('/updateTrainingTemplate', 'after')
  await tap('提交', { times: 2 })
  await see('保存成功！')
  await until(() => place().route !== editor)

  const [body, ...more] = sent('/updateTrainingTemplate')
  expect(more).toEqual([])
  expect(body).toMatchObject({
    id: `${id}`,
    trainingGroupId: folderId,
    name: '臀腿50%&塑形+',
    trainingTemplateLog: { name: '臀腿50%&塑形+', targetMuscle: '臀部+腿部', sleepStatus: '4', consume: '425' },
  })
  // The empty objects stand for sets whose content does not matter here, but their number does:
  // the first movement has to have four.
  expect(body.movementList.slice(0, 3)).toMatchObject([
    { typeIndex: 0, subIndex: 0, type: 1, typeName: '热身' },
    { typeIndex: 1, subIndex: 0, type: 2, groupList: [{ unit: 'kg,次', value: '42.5，,12' }, {}, {}, {}] },
    { typeIndex: 1, subIndex: 1, type: 2 },
  ])
})

test('a template keeps what was changed since its form was opened', async () => {
  const [template] = folderNamed('减脂塑形').templates
  await openApp({ as: 'coach', at: `${editor}?id=${template.id}` })
  await see('提交')
  // The stored value changes after the form has loaded the old one. Only the title is edited, so
  // saving must not put the old value back.
  template.log = { ...template.log, consume: 999 }
  await type('请输入模板标题', '臀腿')
  await tap('提交')
  await see('保存成功！')
  expect(template).toMatchObject({ name: '臀腿', log: { name: '臀腿', consume: 999 } })
})

test('a quoted template becomes a new one in the chosen folder', async () => {
  const [system] = club.templateFolders
  const folder = folderNamed('青少年体能')
  await openApp({ as: 'coach', at: `${editor}?showId=${system.templates[0].id}&fileId=${folder.id}` })
  await see('引用为我的模板')
  await tap('提交')
  await see('保存成功！')
  expect(folder.templates.map(({ name }) => name)).toEqual(['第一课：评估与基础动作'])
  // Quoting copies the template and leaves the folder it came from as it was.
  expect(system.templates).toHaveLength(3)
})

test('a template whose answer is lost is there once, as it was last filled in', async () => {
  const folder = folderNamed('青少年体能')
  await openApp({ as: 'coach', at: `${editor}?fileId=${folder.id}` })
  await type('请输入模板标题', '跳跃')
  club.fail('/addTrainingTemplate', 'after')
  // Together with the failure above, this holds the request open until the search for the new
  // template has been made to fail too.
  const release = club.delay('/addTrainingTemplate')
  await tap('提交')
  await until(() => sent('/addTrainingTemplate').length)
  // looking for the new template fails as well
  const mend = club.fail('/trainingTemplateGroupList')
  release()
  await see('网络异常，请重试')
  mend()
  await type('请输入模板标题', '跳跃基础')
  await tap('提交')
  await see('保存成功！')
  // The first submission was stored as 跳跃, so the second has to rename that template and not add
  // another.
  expect(folder.templates.map(({ name }) => name)).toEqual(['跳跃基础'])
})

// Each row gives a way of leaving the form unsaved; afterwards the app is opened afresh at the
// same address.
test.each([
  ['that is kept on leaving', () => choose('返回', '保留').then(() => see('常用功能'))],
  ['whose app ends in the background', lookAway],
])('a new template %s is there the next time', async (_, leave) => {
  const { id } = folderNamed('青少年体能')
  const at = `${editor}?getStorageData=true&fileId=${id}`
  await openApp({ as: 'coach', at })
  await type('请输入模板标题', '跳跃基础')
  await leave()

  await openApp({ at })
  await until(() => document.querySelector<HTMLInputElement>('[placeholder=请输入模板标题]')?.value === '跳跃基础')
  // The draft leaves storage as soon as the form has taken it over, before anything is saved.
  expect(stored(`logTemplate-draft-${id}`)).toBeUndefined()
  await tap('提交')
  await see('保存成功！')
  // nothing is asked, since everything has been saved
  await tap('返回')
  await until(() => place().route !== editor)
  expect(folderNamed('青少年体能').templates).toHaveLength(1)
})

test('a new template that is being sent when he leaves is kept until it is saved', async () => {
  const { id, templates } = folderNamed('青少年体能')
  await openApp({ as: 'coach', at: `${editor}?fileId=${id}` })
  await type('请输入模板标题', '跳跃基础')
  const release = club.delay('/addTrainingTemplate')
  await tap('提交')
  await tap('返回')
  await see('正在提交，离开后仍会继续，要离开吗？')
  await tap('离开')
  await until(() => place().route !== editor)
  // While the request is under way the draft stays as a fallback, and it goes only when the
  // template has been saved.
  expect(stored(`logTemplate-draft-${id}`)).toMatchObject({ targetForm: { name: '跳跃基础' } })
  release()
  await see('保存成功！')
  expect([templates.length, stored(`logTemplate-draft-${id}`)]).toEqual([1, undefined])
})

test('a new template without a folder is not sent', async () => {
  await openApp({ as: 'coach', at: editor })
  await type('请输入模板标题', '跳跃基础')
  await tap('提交')
  await see('缺少所属文件夹，请返回重新选择')
  expect(sent('/addTrainingTemplate')).toEqual([])
})

// A sleepStatus of '1' is not on offer and becomes undefined, an eatStatus of 6 becomes the text
// '6', and a field the form does not know passes through unchanged.
test('codes that a template does not offer are dropped', () => {
  const log = { sleepStatus: '1', eatStatus: 6, coachNote: 'stays', stageList: [], movementList: [] }
  const info = { name: '旧模板', trainingGroupId: 3, trainingTemplateLogList: [log] }
  const { targetForm } = readTemplate({ code: 0, info })
  expect(targetForm).toMatchObject({ sleepStatus: undefined, eatStatus: '6', coachNote: 'stays', name: '旧模板' })
  expect(targetForm).not.toHaveProperty('movementList')
})

const movement = (type: unknown, typeName = '') => ({
  type,
  typeName,
  positionId: 1,
  movementsId: 2,
  movementsName: '臀桥',
  describe: '',
  groupList: [{ unit: '次', value: '15' }],
})
const stagesOf = (...types: [type: number, name: string][]) => types.map(([type, name]) => ({ type, name }))
const usual = ['热身', '力量训练', '有氧运动', '冷身']

// In the row with gaps, the stages 2, 4 and 7 become 1, 2 and 3, so movements of type 4 and 7 end
// up with 2 and 3. In the first row the usual four stages come before the two that only movements
// name. In the last one, movements without a usable type go to the first stage and null is left
// out.
test.each([
  [
    'a stage that only a movement names',
    undefined,
    [movement(5, '拉伸'), movement(6)],
    [...usual, '拉伸', '训练阶段6'],
    [5, 6],
  ],
  ['gaps', stagesOf([2, 'A'], [4, 'B'], [7, 'C']), [movement(4), movement(7)], ['A', 'B', 'C'], [2, 3]],
  ['a movement of no stage', stagesOf([1, 'A'], [2, 'B']), [movement(''), null, movement('x')], ['A', 'B'], [1, 1]],
])('the stages of a log are numbered anew: %s', (_, stageList, movementList, names, types) => {
  const log = takeLog({ stageList: JSON.stringify(stageList), movementList: JSON.stringify(movementList) })
  expect(log.stageList).toEqual(names.map((name, n) => ({ type: n + 1, name })))
  expect(log.movementList.map(({ type }) => type)).toEqual(types)
  expect(log.movementList[0]).toMatchObject({ typeName: names[types[0] - 1], groupList: [{ unit: '次', value: '15' }] })
})

test('a log whose address is broken is taken from storage, once', () => {
  const kept = { trainingTemplateLog: { consume: 300 }, stageList: stagesOf([1, 'A']), movementList: [movement(1)] }
  store('TEMP_ADD_TEMPLATE_PAYLOAD', kept)
  // The first text is JSON that breaks off, the second a percent escape that cannot be decoded.
  const broken = { trainingTemplateLog: '{"consume":', movementList: '%E4%', stageList: '' }
  expect(takeLog(broken)).toMatchObject({
    trainingTemplateLog: { consume: 300 },
    stageList: [{ name: 'A' }],
    movementList: [{}],
  })
  // The first call has used up the stored log, so the same address now yields the usual stages and
  // no movements.
  expect(takeLog(broken)).toMatchObject({ stageList: usual.map((name) => ({ name })), movementList: [] })
})

test('a saved log becomes a template and is tied to it', async () => {
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/templateList' })
  const { open } = await import('@/platform/pages')
  const [{ id: savePlanId }] = club.logs
  await see('我的模板')
  await open('/pages/home/trainingPlan/logEdit')
  await open('/pages/home/trainingPlan/addTemplateList', {
    trainingTemplateLog: JSON.stringify({ consume: 300, targetMuscle: '臀部' }),
    movementList: JSON.stringify([movement(2)]),
    savePlanId,
  })
  await type('输入模板标题', '课后留存')
  // Without a chosen folder the page asks for one, and a new folder still has to be tapped before
  // saving works.
  await tap('保存')
  await see('请选择文件夹！')

  await tap('新增文件夹')
  await type('请输入', '周末班')
  await tap('保存')
  await gone('添加成功！')
  await tap('周末班')
  await tap('保存', { times: 2 })
  await see('添加模板成功！')
  await until(() => place().route.endsWith('/templateList'))
  await see('周末班（1）')

  const [template] = folderNamed('周末班').templates
  expect(template).toMatchObject({
    name: '课后留存',
    log: { consume: 300, name: '课后留存' },
    movementList: [{ type: 2 }],
  })
  // The log is tied to the template by the id that the club gave it on saving.
  expect(sent('/bindingTrainingTemplate')).toMatchObject([{ id: `${savePlanId}`, trainingTemplateId: template.id }])
})

// In one case the answer comes after the page was left; in the other it is lost, and so is the
// list that could show whether the template exists.
test.each(['told after he left', 'never told'])(
  'the next log gets a template of its own under the same title: %s',
  async (end) => {
    await openApp({ as: 'coach', at: '/pages/home/trainingPlan/templateList' })
    const { open } = await import('@/platform/pages')
    await see('我的模板')
    await open('/pages/home/trainingPlan/logEdit')
    // Both logs use the same title and folder and differ only in consume, so a matching title must
    // not be taken as proof that the second log has been saved.
    const keep = async (savePlanId: number, consume: number) => {
      await open('/pages/home/trainingPlan/addTemplateList', {
        trainingTemplateLog: JSON.stringify({ consume }),
        savePlanId,
      })
      await type('输入模板标题', '课后留存')
      await tap('青少年体能')
      await tap('保存')
    }
    const answered =
      end === 'never told'
        ? club.lose('/addTrainingTemplate', '/trainingTemplateGroupList')
        : club.delay('/addTrainingTemplate')
    await keep(club.logs[0].id, 300)
    if (end === 'never told') await see('网络异常，请重试')
    else await until(() => sent('/addTrainingTemplate').length)
    await tap('返回')
    await see('填写训练日志')
    answered()
    // The message names the title, since the page on which it was typed has been left.
    if (end !== 'never told') await see('课后留存：添加模板成功！')
    await keep(club.logs[1].id, 500)
    await until(() => place().route.endsWith('/templateList'))
    // Two templates with 300 and 500 show that the second log neither replaced the first nor was
    // mistaken for it.
    expect(folderNamed('青少年体能').templates).toMatchObject([{ log: { consume: 300 } }, { log: { consume: 500 } }])
  },
)
