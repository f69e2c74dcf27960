/*
 * Drives the movement picker and the form for a coach's own movements through the real screens,
 * with `club` answering the requests. Most of the picker's tests start with `openPicker`, act by
 * visible text and then check what the picker hands back. Others check what was sent or what
 * `club` holds afterwards. Failures, late answers and lost answers are set up on `club` before the
 * step that meets them.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'

const PICKER = '/pages/home/trainingPlan/logSelectAction'
const CATALOGUE = '/movementsCatalog'

/** Opens the picker as an editor does. What it returns is collected in `answers`, also undefined. */
async function openPicker(...ids: string[]) {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await see('常用功能')
  const { pick } = await import('@/platform/pick')
  const answers: unknown[] = []
  const open = async (...ids: string[]) => {
    // Not awaited: the answer comes only when the picker closes, and waiting here would block the
    // test before it could tap anything.
    void pick('LogSelectAction-Back', PICKER, { ids: ids.join() }).then((answer) => answers.push(answer))
    await see('新增动作')
  }
  await open(...ids)
  // `count` is the total since the app was opened, so the second picker's answer needs
  // `answered(2)`. An answer of undefined is collected but never satisfies this wait.
  const answered = (count = 1) => until(() => answers.length === count && answers[count - 1])
  return { open, answers, answered }
}
const idOf = (name: string) => club.movements.find((movement) => movement.name === name)!.id
const isTicked = (name: string) => document.querySelector<HTMLInputElement>(`input[aria-label="${name}"]`)!.checked

test('a coach adds movements to those of a stage and takes others away', async () => {
  // A choice is written as position and movement, such as `5-` and the id for the legs. The same
  // movement under another part is thus a separate choice.
  const [deadlift, bridge, press] = [idOf('罗马尼亚硬拉'), idOf('臀桥'), idOf('杠铃推举')]
  const { answered } = await openPicker(`5-${deadlift}`, `3-${press}`)
  await see('完成（已选 2）')
  await tap('肩部')
  // This one was chosen on opening, so the tap takes it away and leaves one choice.
  await tap('杠铃推举')
  await tap('臀部')
  // this movement also belongs to the legs, where it was chosen
  await see('杠铃 1')
  expect(isTicked('罗马尼亚硬拉')).toBe(false)
  // The spaces around the text must not count, or 臀桥 would not be found.
  await type('输入动作名称', ' 桥 ')
  await gone('杠铃 1')
  await tap('自重')
  await tap('臀桥')
  await type('输入动作名称', '没有的')
  await see('没有找到相关动作')
  await tap('清空')
  await see('自重 1')
  await tap('完成（已选 2）')
  // `ids` holds the whole choice, while `list` describes only what was added. The deadlift was
  // there on opening, so it comes back as an id alone. The count went from 2 to 1 without the
  // press and to 2 again with the bridge.
  expect(await answered()).toEqual({
    ids: [`5-${deadlift}`, `6-${bridge}`],
    list: [
      {
        keyId: `6-${bridge}`,
        positionId: 6,
        positionName: '臀部',
        equipmentId: 8,
        equipmentName: '自重',
        movementsId: bridge,
        movementsName: '臀桥',
        unit: '次',
        value: '15',
        groupNum: 3,
      },
    ],
  })
})

test('the catalogue is asked for once in five minutes and login', async () => {
  const { open, answered } = await openPicker()
  await tap('康复')
  await see('暂无动作')
  await tap('完成')
  expect(await answered()).toEqual({ ids: [], list: [] })
  await open('7-1')
  await tap('核心')
  // Tapping the part that is already shown must leave its movements in place.
  await tap('核心')
  await tap('自重')
  await see('上拉加载更多动作...')
  expect([sees('站姿侧屈'), sees('熊式支撑')]).toEqual([true, false])
  await tap('完成（已选 1）')
  expect(await answered(2)).toEqual({ ids: ['7-1'], list: [] })
  expect(club.sentTo(CATALOGUE)).toHaveLength(1)
  // A catalogue is kept only while its age is below 300,000 ms, so at exactly that age it is asked
  // for again. The two openings before this shared one request.
  await vi.advanceTimersByTimeAsync(300_000)
  await open()
  await see('杠铃平板卧推')
  expect(club.sentTo(CATALOGUE)).toHaveLength(2)
})

test('without the catalogue each part of the body is asked for when it is opened', async () => {
  // An answer without a `positions` array counts as no catalogue, which leads to `/positionList`
  // instead.
  club.answer(CATALOGUE, { code: 0, info: {} })
  const mend = club.fail('/positionList')
  await openPicker('1-1')
  await see('加载失败，点击重试')
  // The count comes from the ids passed in, so it is there although no movement could be loaded.
  await see('完成（已选 1）')
  mend()
  await tap('加载失败，点击重试')
  await see('杠铃平板卧推')
  const release = club.delay('/movementsList/2')
  await tap('背部')
  await see('加载中...')
  await tap('肩部')
  await see('杠铃推举')
  release()
  // Gives the late answer for the back time to arrive while the shoulders are shown; it must not
  // replace them.
  await vi.advanceTimersByTimeAsync(100)
  expect(sees('杠铃划船')).toBe(false)
  await tap('背部')
  await see('杠铃划船')
  // Four parts were shown but three requests sent: the list for the back, position 2, was kept
  // from the first time.
  expect(club.sentTo('/movementsList').map(({ body }) => (body as { positionId: number }).positionId)).toEqual([
    1, 2, 3,
  ])
})

test('a coach keeps movements of his own', async () => {
  await openPicker()
  await tap('自定义')
  await tap('新增动作')
  await type('请输入', '')
  await tap('保存')
  // The unit is checked before the name, which is empty as well at this point.
  await see('请填写第1项动作单位')
  await type('请输入', '12.5')
  await tap('保存')
  await see('请输入动作名称')
  await type('输入动作名称', '减脂50%&塑形+')
  await type('请选择动作分类', '没有')
  await see('暂无选项')
  // Text typed into the category field is only a search; without a chosen option the category is
  // still missing.
  await tap('保存')
  await see('请选择动作分类')
  await type('请选择动作分类', '壶')
  await gone('杠铃')
  await tap('壶铃')
  // The form starts with one unit, so two taps fill it up to three and the third is refused.
  await tap('添加动作单位', { times: 3 })
  await see('一个动作最多添加3个单位')
  await tap('分')
  await tap('kg')
  // The second tap comes while the first save may be under way and must not add the movement
  // twice.
  await tap('保存', { times: 2 })
  await see('新增成功')
  const sent = club.sentTo('/addTrainingMovements')
  expect(sent).toHaveLength(1)
  expect(sent[0].body).toMatchObject({
    name: '减脂50%&塑形+',
    positionList: [0],
    equipmentList: [4],
    groupNum: 1,
    value: '12.5,1,1',
  })
  await tap('减脂50%&塑形+')
  await see('完成（已选 1）')
  await tap('编辑减脂50%&塑形+')
  await see('编辑动作')
  await type('输入动', '')
  // With 'after', the change is carried out but its answer is lost; the coach must still be told
  // that it succeeded.
  club.fail('/updateTrainingMovements', 'after')
  await tap('保存')
  await see('编辑成功')
  // A cleared number of sets is sent as an empty string, not as the 1 that a new movement starts
  // with.
  expect(club.sentTo('/updateTrainingMovements')[0].body).toMatchObject({ groupNum: '', equipmentList: [4] })
  await tap('编辑减脂50%&塑形+')
  await tap('删除动作')
  await tap('确定')
  await see('删除成功')
  await until(() => place().route === PICKER)
  await gone('减脂50%&塑形+')
  // Deleting the movement must also take it out of the choice, where it was the only one.
  expect(sees('已选')).toBe(false)
})

test('a movement that a coach corrects after choosing it goes along as it is now', async () => {
  const { answered } = await openPicker()
  await tap('自定义')
  await tap('自重')
  await tap('悬吊带划船')
  await tap('编辑悬吊带划船')
  await see('编辑动作')
  await type('输入动作名称', '悬吊划船')
  await type('请输入', '20')
  await tap('保存')
  await tap('完成（已选 1）')
  // The picker must describe the movement as it is after the edit, not as it was when ticked. The
  // id is found by the new name, so this also needs the change to have reached `club`.
  expect(await answered()).toMatchObject({
    ids: [`0-${idOf('悬吊划船')}`],
    list: [{ movementsName: '悬吊划船', equipmentName: '自重', value: '20' }],
  })
})

test('a movement is added and removed once when the answers are lost', async () => {
  for (const path of ['/addTrainingMovements', '/delTrainingMovements']) club.fail(path, 'after')
  await openPicker()
  await tap('自定义')
  await tap('新增动作')
  await see('默认组数')
  await type('输入动作名称', '跳箱')
  await choose('请选择动作分类', '自重')
  await tap('保存')
  await see('新增成功')
  await choose('自重', '编辑跳箱', '删除动作', '确定')
  await see('删除成功')
  await gone('跳箱')
  // One request each shows that a lost answer does not lead to a second write.
  const sent = ['/addTrainingMovements', '/delTrainingMovements'].map((path) => club.sentTo(path).length)
  expect([club.movements.some(({ name }) => name === '跳箱'), ...sent]).toEqual([false, 1, 1])
})

test('a movement keeps what was changed since its form was opened', async () => {
  const movement = club.movements.find(({ name }) => name === '悬吊带划船')!
  await openApp({ as: 'coach', at: `/pages/home/trainingPlan/templateAddAction?id=${movement.id}` })
  await see('默认组数')
  // Changed behind the open form, which still holds the old number. Saving must send on only what
  // the coach has edited, so the 7 survives.
  movement.groupNum = 7
  await type('输入动作名称', '悬吊划船')
  await tap('保存')
  await see('编辑成功')
  expect(club.movements.find(({ id }) => id === movement.id)).toMatchObject({ name: '悬吊划船', groupNum: 7 })
})

test('a movement that did not come is asked for again and never saved empty', async () => {
  const mend = club.fail('/trainingMovementsInfo')
  const id = idOf('悬吊带划船')
  await openApp({ as: 'coach', at: `/pages/home/trainingPlan/templateAddAction?id=${id}` })
  await see('加载失败，点击重试')
  mend()
  // Nothing has been loaded yet, so this tap must do nothing; otherwise an empty form would
  // overwrite the movement.
  await tap('保存')
  await tap('加载失败，点击重试')
  await see('悬吊带划船')
  expect(club.sentTo('/updateTrainingMovements')).toHaveLength(0)
})
