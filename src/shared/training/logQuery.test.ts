/*
 * Checks that readLogQuery gives back what logQuery wrote, once an address has turned every value
 * into text.
 */
import { expect, test } from 'vitest'
import { type LogOpening, logQuery, readLogQuery } from './logQuery'

/**
 * The ids are texts because the reader leaves them so, while `countLog` comes back from '12' as a
 * number.
 */
const course = { mCourseId: '61', memberInfo: { nickName: '减脂50%&塑形+' }, countLog: 12, numList: '1,2' }
const inAddress = (query: object) => {
  const told = Object.entries(query).filter(([, value]) => value !== undefined)
  return Object.fromEntries(told.map(([key, value]) => [key, String(value)]))
}

test.each<[string, LogOpening]>([
  ['for a log that stands', { ...course, logId: '81', num: '3', isEnd: '1', appointmentId: '71', cantEdit: true }],
  [
    'for a booking that takes a log',
    { ...course, bandAppointmentId: '71', useNumList: '3,4', fromIndex: 'fromIndex', cantEdit: false },
  ],
  ['for a booking without one', { ...course, bandLog: true, appointmentId: '71', isSummary: true, templateId: '5' }],
  ['for the next lesson', { ...course, getStorageData: true }],
])('the editor reads what it is opened with %s', (_, opening) => {
  // The reader sets `cantEdit` to false when it is absent; an opening's own value takes precedence
  // here.
  expect(readLogQuery(inAddress(logQuery(opening)))).toEqual({ cantEdit: false, ...opening })
})

// The 'false' of `bandLog` is a non-empty text, so the reader compares with 'true' and returns a
// plain opening despite the booking.
test('an older address names the member in an encoded text, and no course', () => {
  const memberInfo = encodeURIComponent(JSON.stringify(course.memberInfo))
  expect(readLogQuery({ memberInfo, appointmentId: '71', bandLog: 'false' })).toEqual({
    mCourseId: '',
    memberInfo: course.memberInfo,
    appointmentId: '71',
    cantEdit: false,
  })
})
