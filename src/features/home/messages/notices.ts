import IconCourse from '~icons/ph/barbell-fill'
import IconSystem from '~icons/ph/megaphone-simple-fill'
import IconOrder from '~icons/ph/receipt-fill'

/** The kinds of notices and the server's numbers for them. Only the first kind comes page by page. */
export const noticeKinds = [
  { type: 1, title: '系统通知', route: '/pages/notice/system', icon: IconSystem, tone: 'slate', isPaged: true },
  { type: 2, title: '订单通知', route: '/pages/notice/coupon', icon: IconOrder, tone: 'green', isPaged: false },
  { type: 3, title: '课程通知', route: '/pages/notice/course', icon: IconCourse, tone: 'indigo', isPaged: false },
] as const

export type NoticeKind = (typeof noticeKinds)[number]
