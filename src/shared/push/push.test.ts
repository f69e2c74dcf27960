/*
 * Hands push messages to the opened app and checks which page is then on top. Each test starts
 * with `openHome`, which sets the clock, waits until the home screen has settled and gives access
 * to `deliverPush`. Where a page should open, the test waits for its route; where none should, it
 * lets a second pass and expects the home page still.
 */
import { expect, test, vi } from 'vitest'
import type { PushMessage, PushPayload } from '@/platform/push'
import { store, stored } from '@/platform/storage'
import { club, openApp, place, see, until } from '@tools/screen'

/**
 * Payloads without a date count from this day. In a leap year, 6 days after 27 February is 4
 * March, which the card case expects.
 */
const TODAY = new Date('2024-02-27T09:00:00')
const members = '/pages/member/memberList/memberList'

async function openHome() {
  vi.setSystemTime(TODAY)
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await see('快速开单')
  // the home screen's last question: asked without a login it would lead away by itself
  await until(() => club.sentTo('/common/getEntrance').length > 0)
  return import('@/platform/push')
}

// Each row holds a name, the payload, the route and the query. The query is compared as text, so
// `typeId: 1` is expected as '1'. The group class comes as JSON text, so that `readPayload` is
// covered as well.
test.each<[string, PushPayload | string, string, object]>([
  [
    'a private class',
    { page: 'memberCourseAppointment', memberCourseId: 7, sysUserId: 1003, startTime: '2024-03-01T18:05' },
    '/pages/home/appoint/appointDetail',
    { typeId: '1', id: '7', sysUserId: '1003', startTime: '2024-03-01 18:05:00' },
  ],
  [
    'a group class',
    '{"page":"memberGroupAppointment","memberGroupId":8}',
    '/pages/home/appoint/appointDetail',
    { typeId: '2', id: '8' },
  ],
  [
    'new members',
    { page: 'distribution', date: '2024-03-01' },
    members,
    { distributionStartTime: '2024-03-01', distributionEndTime: '2024-03-01' },
  ],
  [
    'cards that end in the week from a day on',
    { page: 'memberCardList', date: '2024-03-01' },
    members,
    { memberCardExpStartTime: '2024-03-01', memberCardExpEndTime: '2024-03-07' },
  ],
  [
    'cards that end in the week from today on',
    { page: 'memberCardList' },
    members,
    { memberCardExpStartTime: '2024-02-27', memberCardExpEndTime: '2024-03-04' },
  ],
  ['three lessons left', { page: 'memberCourseList' }, members, { minNum: '3', maxNum: '3' }],
  [
    'a sales report',
    { page: 'reportform' },
    '/pages/home/saleDetail/sysSaleDetail',
    { source: 'pushList', sysUserId: '1003', sysUserName: '林可心', startTime: '2010-01-01', endTime: '2024-02-27' },
  ],
  ['a member', { page: 'memberid', memberId: 20001 }, '/pages/member/memberList/memberDetail', { id: '20001' }],
  ['body tests', { page: 'aiBodyTestFollow' }, '/pages/home/AiRecord/record', { sysUserId: '' }],
])('a message about %s opens its page at once', async (_, payload, route, query) => {
  const { deliverPush } = await openHome()
  deliverPush({ payload })
  await until(() => place().route === route)
  expect(place().query).toEqual(query)
})

test('of messages that come at once each opens its page, the last on top', async () => {
  const { deliverPush } = await openHome()
  deliverPush({ payload: { page: 'memberCourseList' } })
  deliverPush({ payload: { page: 'memberid', memberId: 20001 } })
  await until(() => place().route === '/pages/member/memberList/memberDetail')
  // Going back shows the first message's page beneath, so the second one was opened on top of it
  // and did not replace it.
  history.back()
  await until(() => place().route === members)
})

test.each<[string, PushMessage, boolean?]>([
  ['names no page', {}],
  ['names a page that we do not have', { payload: { page: 'toString' } }],
  ['cannot be read', { payload: '{"page":' }],
  ['reaches somebody signed out', { payload: { page: 'memberCourseList' } }, true],
])('a message that %s opens nothing', async (_, message, isSignedOut) => {
  const { deliverPush } = await openHome()
  // The token goes only after the home screen has opened; `JS_NavTo` reads it anew for each
  // message.
  if (isSignedOut) store('token', undefined)
  deliverPush(message)
  await vi.advanceTimersByTimeAsync(1000)
  expect(place().route).toBe('/pages/index/index')
})

test('on iOS a message becomes a notification, and its page opens when that is tapped by somebody signed in', async () => {
  // `listenToPush` chooses its listeners by the platform at the moment it runs, so the user agent
  // is stubbed before the app opens.
  vi.stubGlobal('navigator', { ...navigator, userAgent: 'TessaroStaff/ios' })
  const shown: { title: string; body?: string; onclick?: () => void }[] = []
  class Notification {
    static requestPermission = () => Promise.resolve('granted')
    constructor(title: string, { body }: { body?: string }) {
      // The instance itself is kept, so an `onclick` that is set on it later can be called from
      // `shown`.
      shown.push(Object.assign(this, { title, body }))
    }
  }
  vi.stubGlobal('Notification', Notification)
  const { deliverPush } = await openHome()
  const message = { title: '会员', type: 'receive', payload: '{"page":"memberCourseList","content":"只剩 3 节"}' }
  // Only the last of the three is shown: `showNotification` passes over one with `aps`, and over
  // one whose type is not 'receive'.
  deliverPush({ ...message, aps: {} })
  deliverPush({ ...message, type: 'click' })
  deliverPush(message)
  await vi.advanceTimersByTimeAsync(1000)
  expect(shown).toMatchObject([{ title: '会员', body: '只剩 3 节' }])
  expect(place().route).toBe('/pages/index/index')

  // The token counts at the time of the tap, not of the arrival: the same notification opens
  // nothing while it is gone, and its page once it is back.
  const token = stored('token')
  store('token', undefined)
  shown[0].onclick!()
  await vi.advanceTimersByTimeAsync(1000)
  expect(place().route).toBe('/pages/index/index')
  store('token', token)
  shown[0].onclick!()
  await until(() => place().route === members)
})
