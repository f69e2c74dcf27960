/*
 * Leads from a push payload to an open page. `JS_NavTo` goes on only while a token is stored, lets
 * `readPayload` make a record of the payload and hands that to `NoticeNavTo`, which picks an entry
 * of `ways` by the record's `page`. The entry then builds the query from the record's other keys.
 */
import type { Id } from '@/api/types'
import { open } from '@/platform/pages'
import type { PushPayload } from '@/platform/push'
import { stored } from '@/platform/storage'
import { dateSetDay, getDate, getDateAll } from '@/shared/lib/dates'
import { readJson } from '@/shared/lib/readJson'

type Keys = Record<string, Id>

/** What each kind of message opens, by the name in its payload. */
const ways: Record<string, (payload: Keys) => Promise<unknown>> = {
  memberCourseAppointment: ({ memberCourseId, sysUserId, startTime }) =>
    open('/pages/home/appoint/appointDetail', {
      typeId: 1,
      id: memberCourseId,
      sysUserId,
      startTime: startTime && getDateAll(startTime),
    }),
  memberGroupAppointment: ({ memberGroupId }) =>
    open('/pages/home/appoint/appointDetail', { typeId: 2, id: memberGroupId }),
  distribution: ({ date }) =>
    open('/pages/member/memberList/memberList', { distributionStartTime: date, distributionEndTime: date }),
  memberCardList: ({ date }) => {
    const start = date || getDate()
    // Both ends count, so 6 days on makes a week: 2024-03-01 to 2024-03-07.
    return open('/pages/member/memberList/memberList', {
      memberCardExpStartTime: start,
      memberCardExpEndTime: dateSetDay(start, 6),
    })
  },
  memberCourseList: () => open('/pages/member/memberList/memberList', { minNum: 3, maxNum: 3 }),
  reportform: () =>
    open('/pages/home/saleDetail/sysSaleDetail', {
      source: 'pushList',
      sysUserId: stored('userId') ?? '',
      sysUserName: stored('userName'),
      startTime: '2010-01-01',
      endTime: getDate(),
    }),
  memberid: ({ memberId }) => open('/pages/member/memberList/memberDetail', { id: memberId }),
  aiBodyTestFollow: ({ staffId }) => open('/pages/home/AiRecord/record', { sysUserId: staffId ?? '' }),
}

export async function NoticeNavTo(payload: PushPayload = {}) {
  const { page = '' } = payload
  // Own keys only: a name such as `toString` is inherited by the table and would otherwise be
  // called. An unreadable payload came in as undefined and is an empty record by now, so it opens
  // nothing.
  if (Object.hasOwn(ways, page)) await ways[page](payload as Keys)
}

/** The record of a message, which may come as JSON text; undefined if that cannot be read. */
export function readPayload(payload: PushPayload | string | null = {}): PushPayload | undefined {
  const record = typeof payload === 'string' ? (readJson(payload) as PushPayload | null | undefined) : payload
  // Null gets past the parameter's default, and the JSON text `null` reads as null too. Both
  // become an empty record, while undefined stays the sign of unreadable text.
  return record === null ? {} : record
}

/** Opens the page of a message or notice, if somebody is signed in. */
export async function JS_NavTo(payload: PushPayload | string) {
  if (stored('token')) await NoticeNavTo(readPayload(payload))
}
