import type * as api from '@/api/notices'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { dayText, now } from '../shared/days'
import type { Login } from './login'
import { noticesOn } from './notices'

export const behindLogin: Endpoints = (side, club) => {
  /** By person, store and day. What was told stays as it was, whatever becomes of the class or the member. */
  const told = new Map<string, ReturnType<typeof noticesOn>>()
  function toldOn(login: Login, day: number) {
    const key = [login.person.id, login.storeId, dayText(day)].join()
    const notices = told.get(key) ?? noticesOn(club, login, day)
    told.set(key, notices)
    return notices
  }

  side.post('/noticeMessageSysuser/list', async (c) => {
    const { type, page, limit } = await needs<typeof api.listByNoticeType>(c, 'type')
    if (type !== 1 && type !== 2 && type !== 3) wrongCall('no such type of notices')
    const found = [0, -1, -2, -3]
      .flatMap((day) => toldOn(c.var.login, day))
      .filter((notice) => notice.type === type && notice.sendTime <= now())
    return ok<typeof api.listByNoticeType>(null, { page: paged(found, page, limit) })
  })

  side.get('/staff/StaffController/noticePreference', (c) =>
    ok<typeof api.preferenceGet>(null, c.var.login.person.notices),
  )

  side.post('/staff/StaffController/saveNoticePreference', async (c) => {
    const { sysNotice, courseNotice, orderNotice } = await needs<typeof api.preferenceSave>(
      c,
      'sysNotice',
      'courseNotice',
      'orderNotice',
    )
    c.var.login.person.notices = { sysNotice, courseNotice, orderNotice }
    return ok()
  })
}
