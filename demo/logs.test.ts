/*
 * Runs the training log endpoints through fetch against a club that is set up before each test and
 * left after it. The tests pick their logs from club.logs, sign in as a coach and compare the
 * answers with that state.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { TrainingLog } from '@/api/trainingLogs'
import { type ReachableClub, useClub } from './transport'

let club: ReachableClub
let headers: HeadersInit

beforeEach(() => {
  club = useClub()
  headers = { authorization: club.signIn('coach').token, Loginname: '' }
})
afterEach(() => club.leave())

/**
 * The reply is only cast to this type, not checked, so refusals with a code and msg come through
 * here too.
 */
async function post<Info>(name: string, body: object) {
  const sent = { method: 'POST', headers, body: JSON.stringify(body) }
  return (await fetch(`/saas-staff-api/staff/training/${name}`, sent)).json() as Promise<{ info: Info }>
}

test('a log is written for one lesson, corrected and found by its number', async () => {
  const { memberCourseId: mCourseId, num } = club.logs[0]
  const log = { mCourseId, isEnd: 0, summary: '减脂50%&塑形+', stageList: [], movementList: [] }
  expect(await post('addTrainingLogNo', { ...log, num })).toMatchObject({ code: 500, msg: `第${num}节已有训练日志` })
  // One more than the number of the course's logs. This is free only while their numbers run from
  // 1 without gaps.
  const free = club.logs.filter((one) => one.memberCourseId === mCourseId).length + 1
  const { info: id } = await post('addTrainingLogNo', { ...log, num: free })
  await post('updateTrainingLogNo', { ...log, num: free, id, isEnd: 1 })
  expect(await post('trainingLogByNum', { id: mCourseId, num: free })).toMatchObject({
    info: { trainingInfo: { id, isEnd: 1, summary: '减脂50%&塑形+', movementsList: [] } },
  })
  expect(await post('updateTrainingLogNo', { ...log, num: free, id: 1 })).toMatchObject({ msg: '训练日志不存在' })
})

test('older logs have their movements', async () => {
  // Only a finished log with a booking will do, since the test compares the appointmentId and
  // expects movements.
  const log = club.logs.find(({ appointmentId, isEnd }) => appointmentId && isEnd)!
  const { info } = await post<TrainingLog>('trainingLogByNum', { id: log.memberCourseId, num: log.num })
  expect(info.baseInfo.appointmentId).toBe(log.appointmentId)
  expect(info.trainingInfo!.movementsList).toContainEqual(expect.objectContaining({ typeName: '力量训练' }))
})
