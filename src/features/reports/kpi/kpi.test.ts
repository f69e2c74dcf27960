/*
 * Plays the KPI forms from both sides against the simulated back end `club`, then checks the
 * helpers of `kpiForm` directly. A form goes from self-scoring to the evaluator's scores and on to
 * a signature that confirms or refuses it. Many tests cut or delay an answer on the way, to check
 * that a step that has arrived is not sent twice and that a later one does not overtake it.
 * Assertions read the requests in `club` and the form object that `club` itself changes.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'
import { isAboveMost, readForm, stepOf, sumOf } from './kpiForm'

const LIST = '/pages/home/kpiManage/kpiManage'
const COACH = 1003
const LESSONS = '私教课签到节数'

/** The coach's form of this month, shortened to two rows. */
function shortForm(status: 0 | 1 | 3 = 0) {
  // This is the object inside `club`, not a copy: what is set here is what the pages load, and
  // what they send can be read from it afterwards.
  const form = club.kpiForms.find(({ sysUserId }) => sysUserId === COACH)!
  // The table's head counts as a row, so three are kept, and the scored ones are `rows[1]` and
  // `rows[2]`.
  form.rows = form.rows.slice(0, 3)
  form.status = status
  return form
}

test('a form goes its whole way between the one who is measured and the one who measures', async () => {
  const form = shortForm()
  await openApp({ as: 'coach', at: LIST })
  await see('绩效考核')
  await tap(`考核月份：${form.month}`)
  await type(`${LESSONS} 自评分`, '11')
  await tap('提交绩效')
  await see('自评分不能大于最大分值')
  await type(`${LESSONS} 自评分`, '7.5')
  // Both this button and the confirmation are tapped twice, as by an impatient finger; the check
  // of the requests below allows only one.
  await tap('提交绩效', { times: 2 })
  await see('当前评分：7.50')
  await tap('确定', { times: 2 })
  await see('提交成功')
  await until(() => sees('待评分'))
  // `toMatchObject` compares the length of an array too, so a second request would fail here. The
  // row left blank is sent with score 0 and message null, as `itemsOf` builds it.
  expect(club.sentTo('/performanceForm/selfScoring').map(({ body }) => body)).toMatchObject([
    {
      detailId: `${form.id}`,
      scoreItemList: [
        { id: form.rows[1].id, score: '7.5', message: null },
        { id: form.rows[2].id, score: 0, message: null },
      ],
    },
  ])

  await openApp({ as: 'manager', at: LIST })
  await tap('员工绩效')
  await type('请输入姓名/手机号', '林可心')
  await tap('待评分')
  await type(`${LESSONS} 考评人评分`, '8')
  await type(`${LESSONS} 评语`, '继续')
  await tap('提交评分')
  await see('当前评分：8.00')
  await tap('确定')
  await until(() => form.status === 3)
  // The evaluator's scores are written beside the coach's own 7.5, which has to survive them.
  expect(form.rows[1]).toMatchObject({ companyScore: '8', companyEvaMsg: '继续', userScore: '7.5' })
})

test('Enter leads on to the next row, but not the one that only chooses a character', async () => {
  shortForm()
  await openApp({ as: 'coach', at: LIST })
  await tap('考核月份')
  await see(`${LESSONS} 完成情况简述`)
  const [first, second] = document.querySelectorAll('textarea')
  first.focus()
  // Browsers report key code 229 while an input method is handling the key. `key` is Enter in both
  // presses, so only the code tells choosing a character from moving on.
  const press = (keyCode: number) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', keyCode, bubbles: true }))
  press(229)
  expect(document.activeElement).toBe(first)
  press(13)
  expect(document.activeElement).toBe(second)
})

test('a result is confirmed with a signature that the person sees, and both pages close', async () => {
  const form = shortForm(3)
  club.staff.find(({ id }) => id === COACH)!.lastSignUrl = '/demo/last.png'
  await openApp({ as: 'coach', at: LIST })
  await tap(`考核月份：${form.month}`)
  await tap('确认签名')
  await tap('提交')
  await see('请先签名')

  // Holds back the answer that brings the last signature, so that 重写 comes first. When the answer
  // arrives late it must not put the signature back, and submitting still asks for one.
  const release = club.delay('/staff/StaffController/sysUserInfo')
  await tap('上次签名')
  await tap('重写')
  release()
  await tap('提交')
  await see('请先签名')

  await tap('上次签名')
  // The picture has to be on the page before submitting; otherwise the form would still count as
  // unsigned.
  await until(() => document.querySelector('img[alt="上次签名"]'))
  await tap('提交', { times: 2 })
  await see('提交后不可修改')
  await tap('确定', { times: 2 })
  await see('操作成功！')
  // The signature page was opened from the form, which was opened from the list, so arriving at
  // the list means that both have closed.
  await until(() => place().route === LIST)
  expect(club.sentTo('/performanceForm/selfEnter')).toHaveLength(1)
  expect(form).toMatchObject({ status: 4, msg: '确认无误，确认签名', signUrl: '/demo/last.png' })

  // The form has just been confirmed and stands at 4, so it is set back to 3 before refusing is
  // tried.
  shortForm(3)
  await openApp({ as: 'coach', at: `/pages/home/kpiManage/kpiConfirm?type=reject&id=${form.id}` })
  // Neither a reason nor a signature has been given, and the reason is what is asked for.
  await tap('提交')
  await see('请填写原因')
})

// The number is picked out of what was typed: full-width digits and minus become plain ones, words
// around it are dropped, and 。 between digits is a decimal point but at the end is ignored.
test.each([
  ['8。5', '8.5'],
  ['８', '8'],
  ['5分', '5'],
  ['-2', '-2'],
  ['扣－２。', '-2'],
])('of “%s” the score %s is filed', async (typed, score) => {
  const form = shortForm()
  await openApp({ as: 'coach', at: `/pages/home/kpiManage/kpiDetail?id=${form.id}&type=self&status=0` })
  await type(`${LESSONS} 自评分`, typed)
  await tap('提交绩效')
  // The other row has no score and counts as 0, so the total is this one score, such as 8.50 for
  // 8。5.
  await see(`当前评分：${Number(score).toFixed(2)}`)
  await tap('确定')
  await see('提交成功')
  expect(form.rows[1]).toMatchObject({ userScore: score })
})

test('a lost form cannot be filed, nor one with a row that nobody can read', async () => {
  const form = shortForm()
  const restore = club.fail(`/performanceForm/performanceDetail/${form.id}`)
  await openApp({ as: 'coach', at: `/pages/home/kpiManage/kpiDetail?id=${form.id}&type=self&status=0` })
  await see('加载失败，点击重试')
  expect(sees('提交绩效')).toBe(false)
  restore()
  await tap('加载失败，点击重试')
  await see('提交绩效')

  // The second row's JSON breaks off. The head can still be read and is shown, but `isWhole` is
  // false and the button to submit must stay away.
  club.answer(`/performanceForm/performanceDetail/${form.id}`, {
    code: 0,
    info: {
      detailList: [
        { id: 1, json: '{"tempData":[{"content":"考核项目"}]}' },
        { id: 2, json: '{"userScore":5' },
      ],
    },
  })
  await openApp({ as: 'coach', at: `/pages/home/kpiManage/kpiDetail?id=${form.id}&type=self&status=0` })
  await see('考核项目')
  expect(sees('提交绩效')).toBe(false)
})

test('who evaluates nobody is led back to his own forms', async () => {
  // While this answer is held back the tab for the staff's forms can still be opened; once it
  // arrives the tab vanishes and the own list takes its place.
  const release = club.delay('/performanceForm/isEva')
  await openApp({ as: 'coach', at: LIST })
  await tap('员工绩效')
  await see('暂无内容')
  release()
  await gone('员工绩效')
  await see('待自评')
  expect(sees('待处理')).toBe(true)
})

test('what a form asks for and adds up', () => {
  const steps = [
    ['self', '0', 'userScore'],
    ['self', '3', 'sign'],
    ['self', '4', undefined],
    ['admin', '5', 'companyScore'],
    ['admin', '3', undefined],
    ['isSelf', undefined, undefined],
  ] as const
  for (const [type, status, step] of steps) {
    const found = stepOf({ type, status })
    // A step is recognised by the score it fills in, the other results are compared as they are.
    // The second argument of `expect` names the case that fails.
    expect(typeof found === 'object' ? found.score : found, `${type} ${status}`).toBe(step)
  }

  const bare = { id: 1, json: '{}' }
  // Both rows parse, but a head without cells leaves nothing to show the scores under.
  expect(readForm([bare, bare]).isWhole, 'a form without columns').toBe(false)
  const cells = (...texts: string[]) => texts.map((content) => ({ content }))
  const row = (userScore: unknown, ...texts: string[]) => ({
    id: 1,
    json: JSON.stringify({ tempData: cells(...texts), userScore }),
  })
  // Builds a head with 分值 in its second column. A row without a maximum gets only one cell, so
  // nothing stands below 分值.
  const scored = (...scores: [score: unknown, most?: string][]) =>
    readForm([row(null, '项目', '分值'), ...scores.map(([score, most]) => row(score, '早会', ...(most ? [most] : [])))])
  // A score equal to its maximum is allowed: 8 of 8 and 7.5 of 8 give 15.50 and are not above. A
  // word counts as 0. A missing maximum counts as 0 too, so a score of 1 is already above it.
  const sums = [
    [scored([8, '8'], ['7.5', '8']), '15.50', false],
    [scored([0, '5'], [null, '5']), '0.00', false],
    [scored([0.1, '5'], [0.2, '5'], ['good', '5']), '0.30', false],
    [scored([1]), '1.00', true],
    [scored([9, '8']), '9.00', true],
  ] as const
  for (const [form, sum, isAbove] of sums) {
    expect(sumOf(form, 'userScore')).toBe(sum)
    expect(isAboveMost(form, 'userScore'), sum).toBe(isAbove)
  }
})

test.each([
  ['coach', 0, 'self', 'selfScoring', '提交绩效', '提交成功'],
  ['manager', 1, 'admin', 'evaScoring', '提交评分', '提交成功'],
] as const)(
  'a %s whose scores arrived without an answer hears so and sends them once',
  async (as, status, side, path, button, success) => {
    const form = shortForm(status)
    // The lists are cut off together with the answer, and only they could tell whether the scores
    // arrived. The first try thus ends in a network error; after `mend()` the second finds the
    // form moved on and reports success without sending again.
    const mend = club.lose(`/performanceForm/${path}`, 'selfPerformancePage', 'evaPerformancePage')
    await openApp({ as, at: `/pages/home/kpiManage/kpiDetail?id=${form.id}&type=${side}&status=${status}` })
    await tap(button)
    await tap('确定')
    await see('网络异常，请重试')
    mend()
    await tap(button)
    await tap('确定')
    await see(success)
    expect(club.sentTo(`/performanceForm/${path}`)).toHaveLength(1)
  },
)

test('a signature that arrived without an answer ends the form', async () => {
  const form = shortForm(3)
  club.staff.find(({ id }) => id === COACH)!.lastSignUrl = '/demo/last.png'
  // Only the answer to the signature fails here, after it has been filed. The lists still work, so
  // the first try already ends in success.
  club.fail('/performanceForm/selfEnter', 'after')
  await openApp({ as: 'coach', at: `/pages/home/kpiManage/kpiConfirm?type=confirm&id=${form.id}` })
  await tap('上次签名')
  await until(() => document.querySelector('img[alt="上次签名"]'))
  await tap('提交')
  await tap('确定')
  await see('操作成功！')
  expect(form.status).toBe(4)
})

test('after a signature without an answer the form below no longer offers to sign', async () => {
  const form = shortForm(3)
  club.staff.find(({ id }) => id === COACH)!.lastSignUrl = '/demo/last.png'
  await openApp({ as: 'coach', at: LIST })
  await tap(`考核月份：${form.month}`)
  await tap('拒绝签名')
  await type('请填写拒绝理由', '分数有误')
  await tap('上次签名')
  await until(() => document.querySelector('img[alt="上次签名"]'))
  const mend = club.lose('/performanceForm/selfEnter', 'selfPerformancePage')
  // A refusal goes out without the question that comes before a confirmation, so no 确定 is tapped.
  await tap('提交')
  await see('网络异常，请重试')
  mend()
  await tap('返回')
  await see(LESSONS)
  // The form below was loaded before the signature, so it has to learn the new state after the
  // return to take its buttons away.
  for (const button of ['拒绝签名', '确认签名']) await gone(button)
})

test('scores that are given anew after a refusal are sent, though nobody answered for the ones before', async () => {
  const form = shortForm(1)
  const at = `/pages/home/kpiManage/kpiDetail?id=${form.id}&type=admin&status=`
  const mend = club.lose('/performanceForm/evaScoring', 'evaPerformancePage')
  await openApp({ as: 'manager', at: `${at}1` })
  await tap('提交评分')
  await tap('确定')
  await see('网络异常，请重试')
  mend()
  // The first scores did arrive, although the page could not know it.
  expect(form.status).toBe(3)
  // Stands in for the coach's refusal. State 5 differs from the 1 before the first scores, but to
  // an evaluator it means that the form is open again. Were it taken as a sign of arrival, the new
  // 6 would never be sent.
  form.status = 5
  await openApp({ at: `${at}5` })
  await type(`${LESSONS} 考评人评分`, '6')
  await tap('提交评分')
  await tap('确定')
  await see('提交成功')
  expect(form).toMatchObject({ status: 3, rows: [{}, { companyScore: '6' }, {}] })
})

/** A coach refuses his result by a drawn signature, and is back on the form before its picture has arrived. */
async function refuseSlowly() {
  // Hands over a fixed picture at once, so the upload does not depend on a canvas that can really
  // draw.
  vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation((take) => take(new Blob(['drawn'])))
  const form = shortForm(3)
  club.staff.find(({ id }) => id === COACH)!.lastSignUrl = '/demo/last.png'
  await openApp({ as: 'coach', at: LIST })
  await tap(`考核月份：${form.month}`)
  await tap('拒绝签名')
  await type('请填写拒绝理由', '分数有误')
  const pad = await see('签名')
  // The keys keep their order, which makes one stroke: down at 20, move to 60, up at 60.
  for (const [step, at] of Object.entries({ pointerdown: 20, pointermove: 60, pointerup: 60 }))
    pad.dispatchEvent(new PointerEvent(step, { pointerId: 1, clientX: at, clientY: at }))
  const arrive = club.delay('/uploadHead')
  await tap('提交')
  // The upload must have started before going back; otherwise there would be no signature on its
  // way.
  await until(() => club.sentTo('/uploadHead').length)
  await pressBack()
  await see('确认签名')
  await vi.advanceTimersByTimeAsync(1000)
  return { form, arrive }
}

test('what is signed while an earlier signature is still on its way comes after it', async () => {
  const { form, arrive } = await refuseSlowly()
  await tap('确认签名')
  await tap('上次签名')
  await until(() => document.querySelector('img[alt="上次签名"]'))
  await tap('提交')
  await tap('确定')
  await vi.advanceTimersByTimeAsync(1000)
  // The refusal still waits for its picture, and the confirmation waits for the refusal, so
  // nothing has been filed yet.
  expect(club.sentTo('/performanceForm/selfEnter')).toEqual([])
  arrive()
  await see('上一次提交已成功，提交后不可修改')
  // The refusal was signed first and stands: state 5 with its reason, not the 4 of a confirmation.
  expect(form).toMatchObject({ status: 5, msg: '分数有误' })
})

test('a form no longer offers to sign once a slow signature has arrived', async () => {
  const { form, arrive } = await refuseSlowly()
  arrive()
  // The person has left the signature page, so the message names the month and the refusal it is
  // about.
  await see(`${form.month} 绩效拒绝：操作成功！`)
  await gone('确认签名')
})
