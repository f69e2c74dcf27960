import type { Notice } from '@/api/notices'
import { comingTo } from '../classes/classes'
import { scheduledClass } from '../classes/classRows'
import type { Club } from '../club'
import { findMembers, type Search } from '../members/memberSearch'
import type { Member } from '../members/members'
import type { FollowUp } from '../promotion/followUps'
import { dayText, moment } from '../shared/days'
import { memberOf } from '../shared/people'
import type { Job } from '../shared/staff'
import { type Login, membersOf } from './login'

interface Message {
  /** 1 system, 2 order, 3 course */
  type: 1 | 2 | 3
  title: string
  sendMsg: string
  /** The page that the message opens, with what it needs. */
  payload?: { page: string; [field: string]: unknown }
}

/**
 * A day's messages for the signed-in person. Together they open every page that a message can open, and never an
 * empty list.
 */
export function messagesOf(club: Club, login: Login, day: number): Message[] {
  const { storeId, person } = login
  const date = dayText(day)
  const booked = club.classes.filter((one) => one.storeId === storeId && comingTo(one).length)
  const next = (kind: number) => {
    const all = booked.filter((one) => one.kind === kind)
    return scheduledClass(club, all.find(({ startTime }) => startTime > moment(day)) ?? all[0])
  }
  const [lesson, group] = [next(1), next(2)]
  const { memberCourseId, sysUserId, startTime } = lesson
  const [yesterday, thisMorning] = [moment(day - 1, '09:00'), moment(day, '09:00')]
  const paid = club.orders.filter(({ createTime }) => createTime >= yesterday && createTime < thisMorning)
  const buyer = membersOf(club, login).find(({ id }) => paid.some(({ memberId }) => memberId === id))
  const isOwnToday = ({ sysUserId, memberId, createTime }: FollowUp) =>
    sysUserId === person.id && memberOf(club, memberId).storeId === storeId && createTime >= dayText(0)
  const finds = (search: Search) => findMembers(club, login, search).length > 0
  const isGiven = ({ fsaleId, fSaleTime, fcoachId, fCoachTime }: Member) =>
    (fsaleId === person.id && fSaleTime.startsWith(date)) || (fcoachId === person.id && fCoachTime.startsWith(date))
  const messages: (Message | false | undefined)[] = [
    {
      type: 3,
      title: '私教预约成功',
      sendMsg: `${lesson.memberName} 预约了${lesson.coachName}教练 ${startTime.slice(0, 16)} 的${lesson.courseName}。`,
      payload: { page: 'memberCourseAppointment', memberCourseId, sysUserId, startTime },
    },
    {
      type: 3,
      title: '团课预约提醒',
      sendMsg: `${group.startTime.slice(0, 16)} 的${group.courseName}已有 ${group.reserved} 人预约。`,
      payload: { page: 'memberGroupAppointment', memberGroupId: group.memberCourseId },
    },
    buyer && {
      type: 2,
      title: '订单支付成功',
      sendMsg: `${buyer.fullName} 的订单已支付，点击查看会员档案。`,
      payload: { page: 'memberid', memberId: buyer.id },
    },
    membersOf(club, login).some(isGiven) && {
      type: 1,
      title: '会员分配通知',
      sendMsg: `${date} 有新会员分配给您，请及时联系。`,
      payload: { page: 'distribution', date },
    },
    finds({ memberCardExpStartTime: date, memberCardExpEndTime: moment(day + 6, '23:59') }) && {
      type: 1,
      title: '会员卡即将到期',
      sendMsg: '有会员的会籍卡将在一周内到期，请跟进续费。',
      payload: { page: 'memberCardList', date },
    },
    finds({ minNum: '3', maxNum: '3' }) && {
      type: 1,
      title: '私教课余量提醒',
      sendMsg: '有会员的私教课只剩 3 节，请跟进续课。',
      payload: { page: 'memberCourseList' },
    },
    club.orders.some((line) => line.storeId === storeId && line.shares.some((one) => one.sysUserId === person.id)) && {
      type: 1,
      title: '销售报表',
      sendMsg: '您的销售报表已更新。',
      payload: { page: 'reportform' },
    },
    club.followUps.some(isOwnToday) && {
      type: 1,
      title: '体测待跟进',
      sendMsg: '有会员完成了智能体测，等待您的跟进。',
      payload: { page: 'aiBodyTestFollow', staffId: person.id },
    },
    { type: 1, title: '系统维护', sendMsg: '今晚 23:30 至 24:00 系统升级，期间可能无法收款，请提前安排。' },
  ]
  return messages.filter((one) => !!one)
}

/** The jobs that get each type of notice. */
const readers: Record<Message['type'], Job[]> = { 1: [1, 2, 3, 4, 5], 2: [2, 3, 5], 3: [3, 4, 5] }

/** A day's notices for the signed-in person, the newest first. They come before the classes that they tell of. */
export const noticesOn = (club: Club, login: Login, day: number): (Notice & Pick<Message, 'type'>)[] =>
  messagesOf(club, login, day)
    .filter(({ type }) => login.person.job.some((job) => readers[type].includes(job)))
    .map(({ type, title, sendMsg, payload }, place) => ({
      type,
      title,
      sendMsg,
      sendTime: moment(day, `09:${55 - place * 5}`),
      pageParam: payload && JSON.stringify(payload),
    }))
