/*
 * Tests training logs through the same calls that the app makes, and looks into the club's data to
 * choose cases and check results. Before each test a club is set up and a coach signs in, and
 * `post` sends the calls with that login. The tests cover lesson numbers, the tie between a log
 * and a booking, booking times and the content of older logs.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LogAnswer } from '@/api/trainingLogs'
import { book, plan } from '../classes/classes'
import { moment, now } from '../shared/days'
import { type ReachableClub, useClub } from '../../tools/transport'

let club: ReachableClub
let headers: HeadersInit

beforeEach(() => {
  club = useClub()
  // The token comes from the club of this test, so the headers have to be renewed along with it.
  headers = { authorization: club.signIn('coach').token, Loginname: '' }
})
afterEach(() => club.leave())

async function post<Info>(name: string, body: object) {
  const sent = { method: 'POST', headers, body: JSON.stringify(body) }
  // A name may start with '../' to reach calls outside the training path, as the cancellations
  // below do.
  return (await fetch(`/saas-staff-api/staff/training/${name}`, sent)).json() as Promise<{ info: Info }>
}

test('a log is written for one lesson, corrected and found by its number', async () => {
  const { memberCourseId: mCourseId, num } = club.logs[0]
  // The percent sign, ampersand and plus would change if the text were decoded like a form; the
  // answer must bring them back as they are.
  const log = { mCourseId, isEnd: 0, summary: '减脂50%&塑形+', stageList: [], movementList: [] }
  expect(await post('addTrainingLogNo', { ...log, num })).toMatchObject({ code: 500, msg: `第${num}节已有训练日志` })
  // With distinct numbers counted up from 1, one more than the count is free: after 1, 2 and 3
  // comes 4. It must still be within the course's total.
  const free = club.logs.filter((one) => one.memberCourseId === mCourseId).length + 1
  const { info: id } = await post('addTrainingLogNo', { ...log, num: free })
  await post('updateTrainingLogNo', { ...log, num: free, id, isEnd: 1 })
  expect(await post('trainingLogByNum', { id: mCourseId, num: free })).toMatchObject({
    info: { trainingInfo: { id, isEnd: 1, summary: '减脂50%&塑形+', movementsList: [] } },
  })
  expect(await post('updateTrainingLogNo', { ...log, num: free, id: 1 })).toMatchObject({ msg: '训练日志不存在' })
})

test('a summary may go to any log of the course that still waits for a lesson', async () => {
  const former = club.logs.findLast(({ appointmentId, isEnd, num }) => appointmentId && !isEnd && num > 1)!
  const { appointmentId, memberCourseId: mCourseId } = former
  const num = club.logs.filter((one) => one.memberCourseId === mCourseId).length + 1
  const log = { mCourseId, num, isEnd: 0, stageList: [], movementList: [] }
  const { info: id } = await post<number>('addTrainingLogNo', log)
  const summary = { ...log, id, appointmentId, isEnd: 1 }
  expect(await post('updateTrainingLogNo', summary)).toMatchObject({ code: 0 })
  // `former` is the stored log itself, so the change made by the call can be read from it
  // directly.
  expect(former.appointmentId).toBeUndefined()
  // The former log tries to take its booking back. It sends its own number, so that the refusal
  // comes from the finished log and not from a number already in use.
  const closed = { ...summary, id: former.id, num: former.num }
  expect(await post('updateTrainingLogNo', closed)).toMatchObject({ msg: '该预约已有训练日志' })
})

test('a log prepared for a lesson that is cancelled waits for another one, and a cancelled lesson takes none', async () => {
  const { id: mCourseId, memberId, name } = club.holdings.find(({ coachIds, left }) => coachIds && left)!
  const planned = { kind: 1 as const, storeId: 101, sysUserId: 1003, name, peopleNum: 1 }
  // Two lessons of the same course, so that the log can lose the first booking and be tied to the
  // second.
  const [first, second] = [2, 3].map((day) =>
    book(club, plan(club, { ...planned, startTime: moment(day, '05:00') }), memberId, mCourseId),
  )
  const num = club.logs.filter(({ memberCourseId }) => memberCourseId === mCourseId).length + 1
  const log = { mCourseId, num, isEnd: 0, stageList: [], movementList: [] }
  const { info: id } = await post<number>('addTrainingLogNo', { ...log, appointmentId: first.id })
  await post('../appointmentInfoController/cancelAppointment', { storeId: 101, id: first.id })
  // Cancelling unties an unfinished log but does not delete it.
  expect(club.logs.find((one) => one.id === id)).not.toHaveProperty('appointmentId')
  const tie = (appointmentId: number) => post('updateTrainingLogNo', { ...log, id, appointmentId })
  expect(await tie(first.id)).toMatchObject({ msg: '该预约已取消' })
  expect(await tie(second.id)).toMatchObject({ code: 0 })
  // once it is finished, it stays with its lesson
  await post('updateTrainingLogNo', { ...log, id, appointmentId: second.id, isEnd: 1 })
  await post('../appointmentInfoController/cancelAppointment', { storeId: 101, id: second.id })
  // Cancelling leaves the tie of a finished log, unlike the first cancellation above.
  expect(club.logs.find((one) => one.id === id)).toMatchObject({ appointmentId: second.id })
})

test('a class was booked when somebody booked it, and never later than now', async () => {
  const { id: holdingId, memberId, name } = club.holdings.find(({ coachIds }) => coachIds)!
  const planned = { kind: 1 as const, storeId: 101, sysUserId: 1003, name, peopleNum: 1 }
  const { id } = book(club, plan(club, { ...planned, startTime: moment(3, '05:00') }), memberId, holdingId)
  const booked = async (appointmentId: number) =>
    (await post<{ appointTime: string }>(`appointmentDetail/${appointmentId}`, {})).info.appointTime
  // Fifteen characters reach the tens digit of the minutes, so it does not matter if the last
  // digit changes between the call and the check.
  expect(await booked(id)).toMatch(now().slice(0, 15))
  const coming = club.classes.filter(({ kind, startTime }) => kind === 1 && startTime > now())
  for (const { bookings } of coming) for (const one of bookings) expect((await booked(one.id)) <= now()).toBe(true)
})

test('older logs have their movements', async () => {
  const log = club.logs.find(({ appointmentId, isEnd }) => appointmentId && isEnd)!
  const { info } = await post<LogAnswer>('trainingLogByNum', { id: log.memberCourseId, num: log.num })
  expect(info.baseInfo.appointmentId).toBe(log.appointmentId)
  // Each sample lesson has strength movements, so this holds whichever one the log's id picks.
  expect(info.trainingInfo!.movementsList).toContainEqual(expect.objectContaining({ typeName: '力量训练' }))
})
