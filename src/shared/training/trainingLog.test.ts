/*
 * Checks which page the two openers of lesson logs go to, and with what query. A case spreads a
 * few changes over a complete fixture, runs `toEditLog` or `toBookedLog`, and compares the whole
 * list of calls of the mocked `open`, so a surplus or missing page fails as well. That list must
 * be empty when a case starts. The user id stored before each test decides, against the coach's
 * id, whether the log counts as somebody else's.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { BookedRow } from '@/api/bookings'
import type { ScheduledClass } from '@/api/schedule'
import { overlays } from '@/platform/overlays'
import { open } from '@/platform/pages'
import { store } from '@/platform/storage'
import { toBookedLog, toEditLog } from './trainingLog'

// Just `open` is replaced. The rest of the module has to stay real, because `openLog` puts its
// question through `pageInFront()`.
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), open: vi.fn() }))

/**
 * Unchanged, this lesson has no log but free lesson numbers, so it leads to `logEdit`. The signs
 * in the names mean something in a URL or in JSON: they show that `memberInfo` reaches `open` as
 * plain JSON text, not yet percent-encoded.
 */
const lesson: ScheduledClass = {
  courseType: 1,
  studentInfoVos: [{ studentId: 20001, studentName: "张·O'Neil%&+#", studentImg: '/face.svg', mobile: '13920000001' }],
  startTime: '2026-03-05 09:00:00',
  endTime: '2026-03-05 10:00:00',
  signStatus: 2,
  coachName: '林可心',
  sysUserId: 1003,
  memberCourseId: 61,
  appointmentId: 71,
  courseName: '减脂50%&塑形+',
  courseModel: 1,
  totalNum: 12,
  usedNum: '1,2',
  usedIsEndNum: '3,4',
}

const summary = { isSummary: true, appointmentId: 71, mCourseId: 61 }
const course = { mCourseId: 61, countLog: 12, numList: '1,2' }

// The same id as the lesson's `sysUserId`, so `cantEdit` and `isManage` are false until a case
// puts 1006 in its place.
beforeEach(() => store('userId', 1003))

// The cases follow the order of the checks: `courseModel`, then `logIsEnd`, then `logId`, then
// `usedIsEndNum`. An earlier one wins: with `logIsEnd: 1` and `logId: 81` the summary opens with
// `isEnd: 1`, not for editing.
test.each<[string, Partial<ScheduledClass>, route: string, query: object]>([
  [
    'another kind of course',
    { courseModel: 2 },
    'appoint/appointDetail',
    { typeId: 1, id: 61, sysUserId: 1003, appointmentId: 71, startTime: '2026-03-05 09:00:00' },
  ],
  [
    'a finished summary',
    { logIsEnd: 1, logId: 81, num: 3 },
    'trainingPlan/logEditSummary',
    { ...summary, isEnd: 1, logId: 81, num: 3, isManage: false },
  ],
  [
    'a finished summary without a log, of another coach',
    { logIsEnd: true, sysUserId: 1006 },
    'trainingPlan/logEditSummary',
    { ...summary, isEnd: 1, isManage: true },
  ],
  [
    'a log without its summary',
    { logIsEnd: false, logId: 81, num: 3 },
    'trainingPlan/logEditSummary',
    { ...summary, isEnd: 0, editSummary: true, logId: 81, num: 3, signStatus: 2, usedIsEndNum: '3,4', isManage: false },
  ],
  [
    'no log, of another coach',
    { sysUserId: 1006 },
    'trainingPlan/logEdit',
    {
      memberInfo:
        '{"headImage":"/face.svg","nickName":"张·O\'Neil%&+#","mobile":"13920000001","courseName":"减脂50%&塑形+","sysUserName":"林可心"}',
      ...course,
      useNumList: '3,4',
      bandAppointmentId: 71,
      fromIndex: 'fromIndex',
      cantEdit: true,
    },
  ],
  [
    'no log and nobody booked',
    { studentInfoVos: undefined },
    'trainingPlan/logEdit',
    {
      memberInfo: '{"courseName":"减脂50%&塑形+","sysUserName":"林可心"}',
      ...course,
      useNumList: '3,4',
      bandAppointmentId: 71,
      fromIndex: 'fromIndex',
      cantEdit: false,
    },
  ],
])('%s', async (_, changes, route, query) => {
  await toEditLog({ ...lesson, ...changes })
  // `toEqual` takes a key that is undefined for a missing one, so the queries here do not tell the
  // two apart.
  expect(vi.mocked(open).mock.calls).toEqual([[`/pages/home/${route}`, query]])
})

// On this way the member's name comes from `memberName` of the lesson itself, not from its first
// student. That is why the second case expects no `nickName`, although the fixture has a student
// with a name.
test.each<[Partial<ScheduledClass>, string]>([
  // a course that was sold by others than its coach
  [
    { memberName: '陈思远', shareList: [{ name: '陈晓雨' }, { name: '吴昊' }] },
    '{"nickName":"陈思远","courseName":"减脂50%&塑形+","sysUserName":"林可心"}',
  ],
  [{ coachName: undefined }, '{"courseName":"减脂50%&塑形+"}'],
])('a course without a free lesson asks first: %o', async (changes, memberInfo) => {
  // First no, then yes, without clearing the mock in between: the single call expected at the end
  // proves that a no opens nothing.
  for (const yes of [false, true]) {
    // Not awaited yet, since it settles only once the question is answered; an `await` here would
    // hang.
    const way = toEditLog({ ...lesson, usedIsEndNum: '', ...changes })
    // The question is there at once, because `toEditLog` and `openLog` run without a pause up to
    // `ask`. In the second round it is first in the list again, so the answered one has to be gone
    // by then.
    expect(overlays.questions[0].text).toBe('暂无可用日志，是否前往填写')
    overlays.questions[0].answer(yes)
    await way
  }
  expect(vi.mocked(open).mock.calls).toEqual([
    ['/pages/home/trainingPlan/logEdit', { memberInfo, ...course, bandLog: true, appointmentId: 71 }],
  ])
})

const row: BookedRow = {
  appointmentId: 72,
  mCourseId: 61,
  startTime: lesson.startTime,
  signStatus: 0,
  studentName: '古丽·阿布都&',
  studentPhone: '13920000002',
  studentImg: '/face.svg',
  appointmentType: 1,
  payPrice: 300,
  totalNum: 12,
  usedNum: '1,2',
  usedIsEndNum: '3,4',
}
/**
 * `coachId` is a text here while the stored user id is a number, so the expected false also
 * depends on `isSame` treating both as equal.
 */
const detail = { courseStartTime: lesson.startTime, coachId: '1003', courseName: '双人私教', courseCoach: '林可心' }

// The row has `usedIsEndNum: '3,4'`, yet the summary's query lacks it: `toBookedLog` hands no
// `summaryNumbers` to `openLog`, unlike `toEditLog`.
test.each<[string, Partial<BookedRow>, route: string, query: object]>([
  [
    'a summary still to be written offers no lesson numbers',
    { logId: 81, num: 3 },
    'logEditSummary',
    {
      isSummary: true,
      appointmentId: 72,
      mCourseId: 61,
      isEnd: 0,
      editSummary: true,
      logId: 81,
      num: 3,
      signStatus: 0,
    },
  ],
  [
    'a new log is for the member of the row',
    {},
    'logEdit',
    {
      memberInfo:
        '{"headImage":"/face.svg","nickName":"古丽·阿布都&","mobile":"13920000002","courseName":"双人私教","sysUserName":"林可心"}',
      ...course,
      useNumList: '3,4',
      bandAppointmentId: 72,
      fromIndex: 'fromIndex',
    },
  ],
])('from a class detail: %s', async (_, changes, route, query) => {
  // Both keys carry the same answer, whether the log is another coach's; the page decides which
  // name it gets.
  const right = route === 'logEdit' ? 'cantEdit' : 'isManage'
  await toBookedLog({ ...row, ...changes }, detail)
  // A class without a coach's id matches no user, so it is treated like another coach's.
  await toBookedLog({ ...row, ...changes }, { ...detail, coachId: undefined })
  expect(vi.mocked(open).mock.calls).toEqual([
    [`/pages/home/trainingPlan/${route}`, { ...query, [right]: false }],
    [`/pages/home/trainingPlan/${route}`, { ...query, [right]: true }],
  ])
})
