import type * as api from '@/api/notices'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { noticesOf } from './notices'

export const behindLogin: Endpoints = (side, club) => {
  side.post('/noticeMessageSysuser/list', async (c) => {
    const { type, page, limit } = await needs<typeof api.listByNoticeType>(c, 'type')
    if (type !== 1 && type !== 2 && type !== 3) wrongCall('no such type of notices')
    return ok<typeof api.listByNoticeType>(null, { page: paged(noticesOf(club, c.var.login, type), page, limit) })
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
