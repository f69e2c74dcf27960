/*
 * Lets the desk look up an activity ticket and then mark it as used. The tickets are created when
 * `behindLogin` runs and live in its closure, so both calls share them and a used ticket stays
 * used until it runs again. Scanning changes nothing; confirming sets `isUsed`.
 */
import type * as api from '@/api/tickets'
import type { Endpoints } from '../club'
import { needs, ok, refuse } from '../shared/answers'
import { moment, past, weekDay } from '../shared/days'

interface Ticket {
  id: number
  activityId: number
  /** Undefined for people who are not members. */
  name?: string
  isUsed: boolean
  /**
   * Sent on unparsed as `extraContent`. It needn't be valid JSON, as the third ticket shows.
   */
  form: string
}

/**
 * By activity id. Each ticket's `activityId` needs an entry, or scanning it throws. `day` counts
 * from today.
 */
const activities: Record<number, { title: string; price: string; day: number }> = {
  1: { title: '夏日私教体验周', price: '99.00', day: 2 },
  2: { title: '减脂塑形挑战赛', price: '0', day: 5 },
}

/** Tickets for activities, which members show at the desk. */
export const behindLogin: Endpoints = (side, club) => {
  const tickets: Ticket[] = [
    {
      id: 1,
      activityId: 1,
      isUsed: false,
      form: JSON.stringify({ '您的训练目标？（多选）': ['减脂', '塑形'], 紧急联系人: '张先生（家人）' }),
    },
    { id: 2, activityId: 1, isUsed: true, form: '{}' },
    { id: 3, activityId: 2, name: '路过的王小姐', isUsed: false, form: '不是JSON' },
  ]
  // Both ids must match: ticket 3 belongs to activity 2, so asking for it with activity 1 is
  // refused.
  const find = (sent: Record<string, unknown>) =>
    tickets.find(({ id, activityId }) => id === Number(sent.id) && activityId === Number(sent.activityId)) ??
    refuse('票券不存在')

  side.post('/member/memberActivityRecord/scanMemberActivityRecord', async (c) => {
    const sent = await needs<typeof api.scanMemberActivityRecord>(c, 'id', 'activityId', 'memberId')
    // A used ticket is still answered in full, with code 1 and a message. Only confirming refuses
    // it.
    const { activityId, name, isUsed, form } = find(sent)
    const { title, price, day } = activities[activityId]
    const startTime = moment(day, '14:00')
    const member = club.members.find(({ id }) => id === Number(sent.memberId))
    return ok<typeof api.scanMemberActivityRecord>({
      code: isUsed ? 1 : 0,
      msg: isUsed ? '该票券已核销' : '',
      image: '/demo/pictures/class.svg',
      title,
      startTime,
      weekDay: weekDay(startTime),
      address: '滨江区江南大道228号三楼',
      fullName: name ?? member?.fullName,
      nickName: member?.nickName,
      mobile: member?.mobile ?? '13900000000',
      peopleType: name ? 1 : 2,
      payPrice: price,
      createTime: past(-3, '11:20'),
      extraContent: form,
    })
  })

  side.post('/member/memberActivityRecord/confirmMemberActivityRecord', async (c) => {
    const ticket = find(await needs<typeof api.confirmMemberActivityRecord>(c, 'id', 'activityId', 'memberId'))
    // No await stands between this check and the change, so two confirmations at the same moment
    // can't both succeed.
    if (ticket.isUsed) refuse('该票券已核销')
    ticket.isUsed = true
    return ok()
  })
}
