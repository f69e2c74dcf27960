/*
 * Walks one coach through the whole life of a class's log in the running app: from the booking to
 * the form, the template, the summary and the share page. Screens are driven by their visible
 * texts, and the outcome is read from `club`. The steps build on each other, so the log written
 * first is the one that is later closed and shared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { book, plan } from '@demo/classes/classes'
import { choose, club, givePictures, openApp, place, see, tap, type, until } from '@tools/screen'

beforeEach(() => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
})
const isOn = (name: string) => until(() => place().route.endsWith(`/${name}`))

const COURSE = 200013
/** One of today's lessons without a log. Logs without a booking are removed, since it could take one of them. */
function freeClass() {
  club.logs = club.logs.filter((log) => log.memberCourseId !== COURSE || log.appointmentId)
  const { name, memberId, id } = club.holdings.find((held) => held.id === COURSE)!
  const startTime = `${new Date().toISOString().slice(0, 10)} 12:05:00`
  const lesson = plan(club, { kind: 1, storeId: 101, sysUserId: 1003, name, peopleNum: 1, startTime })
  return { lesson, booking: book(club, lesson, memberId, id) }
}

test('a coach writes the log of a class, keeps it as a template, closes the class and shares it', async () => {
  const { lesson, booking } = freeClass()
  await openApp({ as: 'coach', at: '/pages/index/index' })
  const { open } = await import('@/platform/pages')
  const { startTime, sysUserId } = lesson
  const openClass = () => open('/pages/home/appoint/appointDetail', { typeId: 1, id: COURSE, sysUserId, startTime })
  await see('常用功能')
  await openClass()
  await see('预约详情')
  await tap('训练日志')
  await tap('是')

  await tap('选择训练模板')
  await tap('臀腿力量进阶')
  await see('杠铃深蹲')
  await tap('+ 添加动作')
  await tap('杠铃平板卧推')
  await tap('肩部')
  await tap('杠铃推举')
  await tap('完成（已选')
  await see('热身(3)')
  await choose('请选择节数', '第20节')
  // `finish` gives up silently while a log is loading, so a tap before this would be lost and the
  // question about the template would not come.
  await until(() => !document.querySelector('[aria-busy=true]'))
  await tap('完成')
  await tap('确认')

  await isOn('addTemplateList')
  await type('输入模板标题', '减脂50%&塑形+')
  await tap('青少年体能')
  await tap('保存')
  // two pages back: the log has closed too
  await isOn('appointDetail')
  const log = club.logs.find(({ appointmentId }) => appointmentId === booking.id)!
  // `isEnd` is still 0 here, as the summary has not been written; submitting that turns it into 1.
  expect(log).toMatchObject({ num: 20, isEnd: 0, content: { trainingTemplateName: '减脂50%&塑形+' } })

  await tap('课后总结')
  await see('壶铃摆动')
  await choose('请选择完成度', '90%')
  await choose('请选择课堂氛围', '非常好')
  await choose('请选择运动强度', '70%')
  await type('本次课总体完成情况怎么样？', '很好')
  givePictures(new File(['a class'], 'class.jpg', { type: 'image/jpeg' }))
  await tap('添加图片')
  await tap('提交并生成分享图')
  await isOn('logShare')
  await tap('样式二')
  await see('壶铃摆动')
  expect(log.id).toBe(Number((place().query as { logId: string }).logId))
  // Looked up again by id, so this holds whether saving changes the stored log or replaces it.
  expect(club.logs.find(({ id }) => id === log.id)).toMatchObject({ isEnd: 1, content: { summary: '很好' } })
})
