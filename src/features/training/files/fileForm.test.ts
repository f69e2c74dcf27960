/*
 * Drives the form for a member's training file through the whole app, from the screen's texts down
 * to a simulated back end, `club`. Each test arranges the stored files, opens a page, acts as a
 * person would, and then compares the requests that were sent with what the club holds afterwards.
 * Many tests hold back or spoil answers to fix the order in which photos, lists and saves finish.
 * Such a disturbance has to be set up before the tap that causes the request, and it lasts until
 * the function it returned is called.
 */
import { expect, test, vi } from 'vitest'
import { testsOf } from '@demo/bodytests/bodyTests'
import { choose, club, givePictures, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const ADD = '/staff/training/addTrainingPlan'
const UPDATE = '/staff/training/updateTrainingPlan'
/**
 * Gives a list of bodies, so that a test can check how many requests went out as well as what they
 * held.
 */
const sent = (path: string) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)

/** The course of the member 张·O'Neil%&+#, whom the demo coach teaches. */
const COURSE = 200013
/**
 * Filters anew on each call, because tests replace `club.trainingPlans` and saves change it. The
 * entries are the club's own objects, so assigning to one changes what is stored.
 */
const ofCourse = () => club.trainingPlans.filter(({ memberCourseId }) => memberCourseId === COURSE)
/**
 * `query` is put directly behind the course number, so it has to bring its own `&`, as in
 * `&planId=5`.
 */
const at = (query = '') => `/pages/home/trainingPlan/planEditDetail?memberId=20001&mCourseId=${COURSE}${query}`
const photo = (name: string) => new File(['x'], name, { type: 'image/png' })

test('a new file needs its kind of course, waits for the photos and is added once', async () => {
  club.trainingPlans = []
  await openApp({ as: 'coach', at: `/pages/home/trainingPlan/planEdit?mCourseId=${COURSE}` })
  await see('暂无内容')
  await tap('添加档案')
  await see('请选择体测记录')
  await tap('保存')
  await see('请填写课程类别')
  await type('请选择课程类别', '瑜')
  await tap('瑜伽')

  // Keeps the photo under way, so that both taps on save come while it is still loading. Nothing
  // may be sent before it has arrived.
  const uploaded = club.delay('/staff/StaffController/uploadHead')
  givePictures(photo('front.png'))
  await tap('添加图片')
  await see('上传中...')
  await tap('保存', { times: 2 })
  await see('请稍等...')
  expect(sent(ADD)).toEqual([])
  // The list is held back before the photo is let go, since the save that follows leads back to a
  // list that loads anew. Until that answer comes, the page still offers to add a file, and the
  // tap below must not open a second form.
  const listed = club.delay('/staff/training/planList')
  uploaded()
  await see('保存成功！')
  await until(() => place().route === '/pages/home/trainingPlan/planEdit')
  await tap('添加档案')
  expect(place().route).toBe('/pages/home/trainingPlan/planEdit')
  listed()
  await see('计划名称: 瑜伽')
  await gone('添加档案')
  expect(sent(ADD)).toMatchObject([
    { name: '瑜伽', courseTypeName: '瑜伽', mcourseId: String(COURSE), imgList1: [], imgList3: [] },
  ])
  expect(sent(ADD)[0].imgList2).toHaveLength(1)
  // Fields that were left empty must be missing from the body altogether, not sent as empty texts.
  for (const none of ['target', 'courseTargetName', 'equipmentBodyTestId', 'id', 'memberId'])
    expect(sent(ADD)[0]).not.toHaveProperty(none)
})

test('a file that is left while it is saved goes with the photos that arrive later', async () => {
  const plan = Object.assign(ofCourse()[0], { pictures: [[], [], ['/demo/pictures/face-1.svg']] })
  await openApp({ as: 'coach', at: at(`&planId=${plan.id}`) })
  const uploaded = club.delay('/staff/StaffController/uploadHead')
  givePictures(photo('after.png'))
  await tap('添加图片')
  await tap('保存')
  await see('请稍等...')
  await tap('返回')
  await see('常用功能')
  uploaded()
  await see('编辑成功！')
  // The new photo joins the second list, which was empty, while the picture in the third stays: 0,
  // 1 and 1.
  expect(ofCourse()[0].pictures.map(({ length }) => length)).toEqual([0, 1, 1])
})

test('a newer choice stands, though the one before it waited for a photo, and so does all else of that', async () => {
  const plan = Object.assign(ofCourse()[0], { name: '拉伸', target: '减脂', pictures: [[], [], []] })
  await openApp({ as: 'coach', at: `/pages/home/trainingPlan/planEdit?mCourseId=${COURSE}` })
  await tap(plan.name)
  const uploaded = club.delay('/staff/StaffController/uploadHead')
  givePictures(photo('after.png'))
  await tap('添加图片')
  await choose('拉伸', '游泳')
  await choose('减脂', '增肌')
  await tap('保存')
  await see('请稍等...')
  await tap('返回')
  await tap(plan.name)
  await choose('拉伸', '瑜伽')
  await tap('保存')
  // Even after ten seconds of test time neither save has gone out: the first waits for its photo,
  // and the second must not overtake it.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sent(UPDATE)).toEqual([])
  uploaded()
  await until(() => sent(UPDATE).length === 2)
  await see('编辑成功！')
  // The second save wins with 瑜伽, but the aim 增肌 and the photo, which were entered in the first,
  // must survive it.
  expect(ofCourse()).toMatchObject([{ name: '瑜伽', target: '增肌', pictures: [[], [expect.any(String)], []] }])
})

test('a choice that was typed over and left stands there again, as it is saved', async () => {
  club.trainingPlans = []
  await openApp({ as: 'coach', at: at() })
  await choose('请选择课程类别', '瑜伽')
  // Typing over the choice without tapping a suggestion chooses nothing, so going back brings 瑜伽
  // up again.
  await type('请选择课程类别', '拳')
  await see('拳击')
  await pressBack()
  await see('瑜伽')
  await tap('保存')
  await see('保存成功！')
  expect(sent(ADD)).toMatchObject([{ name: '瑜伽' }])
})

test('a file whose adding nobody answered is not added a second time', async () => {
  club.trainingPlans = []
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/planList' })
  await type('搜索会员姓名、昵称或手机号', "O'Neil")
  await see('查看档案')
  const { open } = await import('@/platform/pages')
  await open('/pages/home/trainingPlan/planEditDetail', { memberId: '20001', mCourseId: String(COURSE) })
  await type('请选择课程类别', '拳')
  await tap('拳击')
  // The club stores the file, but the answer fails. The form cannot tell this from an adding that
  // never arrived.
  club.fail(ADD, 'after')
  // looking for the new file fails as well
  const answered = club.fail('/staff/training/planDetail')
  await tap('保存')
  await see('网络异常，请重试')
  answered()
  await choose('请选择课程目标', '减脂')
  await tap('保存')
  await see('保存成功！')
  // The second save finds the file that the first one added and changes it: one adding, one
  // update, and a single file with both choices.
  expect([sent(ADD).length, sent(UPDATE).length, ofCourse()]).toMatchObject([1, 1, [{ name: '拳击', target: '减脂' }]])
  await see('课程类别：拳击')
})

test('a refused adding still makes the lists load anew, and the form stays', async () => {
  await openApp({ as: 'coach', at: '/pages/home/trainingPlan/planList' })
  await see('查看档案')
  const { open } = await import('@/platform/pages')
  await open('/pages/home/trainingPlan/planEditDetail', { memberId: '20001', mCourseId: String(COURSE) })
  await type('请选择课程类别', '拉')
  await tap('拉伸')
  await tap('保存')
  await see('该课程已有会员档案')
  expect(sees('请选择课程目标')).toBe(true)
  // One request came from opening the list, the other from the refused adding. The list stays open
  // beneath the form and reloads there.
  await until(() => club.sentTo('/staff/training/planList').length === 2)
})

test('a changed file stays with its own course and keeps what the form does not show', async () => {
  const plan = Object.assign(ofCourse()[0], { name: '拳击', target: '塑形', bodyTestId: undefined })
  plan.pictures[0] = ['/demo/pictures/face-1.svg']
  const [latest] = testsOf(club, 20001)
  // The address names course 200083 on purpose, while the file belongs to 200013. The body below
  // must carry the file's own course.
  await openApp({ as: 'coach', at: at(`&planId=${plan.id}`).replace(String(COURSE), '200083') })
  await see('拳击')
  await see(latest.recordTime)
  // The change is stored though its answer fails, so the save has to end in success without a
  // second update.
  club.fail(UPDATE, 'after')
  await tap('保存', { times: 2 })
  await see('编辑成功！')
  expect(sent(UPDATE)).toMatchObject([
    {
      id: String(plan.id),
      name: '拳击',
      imgList1: plan.pictures[0],
      equipmentBodyTestId: latest.id,
      mcourseId: COURSE,
      mCourseId: COURSE,
      memberId: 20001,
    },
  ])
  expect(sent(UPDATE)[0]).not.toHaveProperty('target')
})

test('what was changed back after a lost answer is saved as it was', async () => {
  const [{ id }] = ofCourse().map((plan) => Object.assign(plan, { name: '拳击', target: '减脂' }))
  await openApp({ as: 'coach', at: at(`&planId=${id}`) })
  // Both the update and the look at the stored file go unanswered, so the form cannot know that 瑜伽
  // has been stored.
  const answered = club.lose(UPDATE, '/staff/training/planDetail')
  await choose('拳击', '瑜伽')
  await tap('保存')
  await see('网络异常，请重试')
  answered()
  expect(ofCourse()).toMatchObject([{ name: '瑜伽' }])
  // This is what the form was loaded with, yet it must be sent, because the club holds 瑜伽 by now.
  await choose('瑜伽', '拳击')
  await tap('保存')
  await see('编辑成功！')
  expect(ofCourse()).toMatchObject([{ name: '拳击' }])
})

test('a file that did not come is not written over, and who may only read finds nothing to change', async () => {
  const [{ id, name }] = ofCourse()
  // An answer without a file must lead to a retry, not to an empty form that could be saved over
  // the stored one.
  const answered = club.answer('/staff/training/planDetail', { code: 0 })
  await openApp({ as: 'manager', at: at(`&planId=${id}&cantEdit=true`) })
  await see('加载失败，点击重试')
  expect(sees('保存')).toBe(false)
  answered()
  await tap('加载失败，点击重试')
  await see(name)
  expect(['保存', '添加图片', '删除图片', '请选择体测记录'].map(sees)).toEqual([false, false, false, false])
})

test('a file waits for the latest body test that it is saved with', async () => {
  const [{ id }] = ofCourse().map((plan) => Object.assign(plan, { bodyTestId: undefined }))
  const answered = club.delay('/staff/training/memberBodyTestPage')
  await openApp({ as: 'coach', at: at(`&planId=${id}`) })
  await tap('保存')
  await see('请稍等...')
  answered()
  await see('编辑成功！')
  expect(sent(UPDATE)).toMatchObject([{ equipmentBodyTestId: testsOf(club, 20001)[0].id }])
})

test('a body test that was chosen by hand is linked, not the latest that comes late', async () => {
  const [{ id }] = ofCourse().map((plan) => Object.assign(plan, { bodyTestId: undefined }))
  const [latest, older] = testsOf(club, 20001)
  const answered = club.delay('/staff/training/memberBodyTestPage')
  await openApp({ as: 'coach', at: at(`&planId=${id}`) })
  await tap('请选择体测记录')
  await tap(older.recordTime)
  await tap('保存')
  await see('编辑会员档案')
  // The latest test arrives after the older one was chosen, and must not take its place.
  answered()
  await tap('保存')
  await see('编辑成功！')
  expect(sees(latest.recordTime)).toBe(false)
  expect(sent(UPDATE)).toMatchObject([{ equipmentBodyTestId: older.id }])
})
