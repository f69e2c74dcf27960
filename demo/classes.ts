/*
 * Makes up one store's timetable for the days around today, as rows ready for the app. classesOf
 * walks through the days and hands coaches and members to a builder for each kind of class;
 * private classes also get a story from storiesOf, which says how far they have come. Nothing is
 * drawn at random: the day and the position in a list decide who teaches and who comes. The three
 * lists take their ids from one counter.
 */
import dayjs from 'dayjs'
import type { ScheduledClass } from '@/api/schedule'
import type { GroupBooking, GroupClass } from '@/api/smallGroups'
import type { Club } from './club'
import { anHourAfter, moment } from './days'
import type { Member } from './members'
import { staffIn } from './people'
import type { StaffMember } from './staff'

/** Private classes, group classes and small groups, by the numbers that the app asks for. */
export interface Classes {
  1: ScheduledClass[]
  2: ScheduledClass[]
  3: GroupClass[]
}

/** What has become of a private class; lessons of a course are counted from 1. */
interface Story {
  start: string
  signStatus: 0 | 1 | 2 | 3
  log?: 'open' | 'done'
  places?: number
  /**
   * At most 3, as classesOf passes three learners. Even with 0 a first learner is needed, whose
   * course is shown.
   */
  booked?: number
  /** Every lesson of the course has its log already. */
  hasNoLesson?: boolean
  keepsNoLogs?: boolean
}

/**
 * The order matters, since storiesOf cuts by position: the first five are for past days, those at
 * 6 to 9 for coming ones, and the rest appear only today.
 */
const today: Story[] = [
  { start: '07:00', signStatus: 1, log: 'done' },
  { start: '08:00', signStatus: 2, log: 'open' },
  { start: '09:00', signStatus: 1 },
  { start: '10:00', signStatus: 3 },
  { start: '11:00', signStatus: 1, log: 'open' },
  { start: '13:30', signStatus: 0, places: 3, booked: 2 },
  { start: '14:30', signStatus: 0, hasNoLesson: true },
  { start: '15:30', signStatus: 0, keepsNoLogs: true },
  { start: '16:30', signStatus: 0, booked: 0 },
  { start: '17:30', signStatus: 0 },
  { start: '18:30', signStatus: 0 },
  { start: '19:30', signStatus: 0 },
  { start: '20:30', signStatus: 0 },
]

/** Every fifth day is quiet. */
function storiesOf(day: number) {
  if (day === 0) return today
  // The remainder keeps the sign of the day, so -2 and -7 need the second test, where 3 and 8 pass
  // the first.
  if (day % 5 === 3 || day % 5 === -2) return []
  return day < 0 ? today.slice(0, 5) : today.slice(6, 10)
}

/**
 * Both ends count: 3 to 5 gives '3,4,5'. When to is below from, the result is an empty string.
 */
const lessons = (from: number, to: number) =>
  Array.from({ length: Math.max(to - from + 1, 0) }, (_, n) => from + n).join(',')

const student = ({ id, fullName, faceUrl, headImage, mobile }: Member) => ({
  studentId: id,
  studentName: fullName,
  studentFace: faceUrl,
  studentImg: headImage,
  mobile,
})

function privateClass(id: number, day: number, story: Story, coach: StaffMember, members: Member[]): ScheduledClass {
  const { start, signStatus, log, places = 1, booked = 1, hasNoLesson, keepsNoLogs } = story
  const [member] = members
  const course = member.courses.at(-1)!
  const total = course.total ?? 12
  // With a total of 12 and 5 left, next is 8: lessons 1 to 7 are used and 8 to 10 follow. With
  // hasNoLesson it is 13, past the end, so all 12 are used and none follow.
  const next = hasNoLesson ? total + 1 : total - (course.left ?? 0) + 1
  const startTime = moment(day, start)
  return {
    courseType: 1,
    reserved: booked,
    surplus: places - booked,
    studentInfoVos: members.slice(0, booked).map(student),
    startTime,
    endTime: anHourAfter(startTime),
    signStatus,
    coachName: coach.fullName,
    sysUserId: coach.id,
    memberCourseId: course.id,
    appointmentId: id,
    courseName: course.name,
    courseModel: keepsNoLogs ? 2 : 1,
    ...(log && { logId: id + 500_000, num: next }),
    logIsEnd: log === 'done' ? 1 : 0,
    totalNum: total,
    usedNum: lessons(1, next - 1),
    usedIsEndNum: lessons(next, Math.min(next + 2, total)),
    faceUrl: member.faceUrl,
    headImage: member.headImage,
    memberName: member.fullName,
    mobile: member.mobile,
    shareList: [{ name: coach.fullName }],
  }
}

const groupCourses = ['动感单车', '流瑜伽', '搏击操', '杠铃操']

/**
 * n picks the time, the name and the status together, so it must stay within 0 to 3.
 */
function groupClass(id: number, day: number, n: number, coach: StaffMember, members: Member[]): ScheduledClass {
  const startTime = moment(day, ['10:00', '12:15', '18:30', '19:45'][n])
  return {
    courseType: 2,
    reserved: members.length,
    surplus: 20 - members.length,
    studentInfoVos: members.map(student),
    startTime,
    endTime: anHourAfter(startTime),
    signStatus: n,
    coachName: coach.fullName,
    sysUserId: coach.id,
    memberCourseId: id,
    appointmentId: id,
    courseName: groupCourses[n],
    courseModel: 1,
    totalNum: 0,
    usedNum: '',
    usedIsEndNum: '',
  }
}

/**
 * The position also picks the time and the label; the second group is the one whose bookings carry
 * the isTrumpet fields.
 */
const smallGroups = ['产后恢复小班', '少儿体能小班', '减脂50%&塑形+小班', '普拉提小班']
const SMALL_GROUP_PLACES = 4

function smallGroup(
  id: number,
  day: number,
  n: number,
  coach: StaffMember,
  members: Member[],
  storeName: string,
): GroupClass {
  const startTime = moment(day, ['09:30', '16:00', '18:00', '20:00'][n])
  const endTime = anHourAfter(startTime)
  const weekday = `周${'日一二三四五六'[dayjs(startTime).day()]}`
  // Ten ids are set aside for each group, so place must stay below 10 to keep booking ids unique.
  const booking = (member: Member, place: number): GroupBooking => ({
    id: id * 10 + place,
    memberGroupingId: member.id * 10,
    memberGroupingName: smallGroups[n],
    memberFullName: member.fullName,
    memberNickName: member.nickName,
    memberMobile: member.mobile,
    memberFaceUrl: member.faceUrl,
    memberHeadImage: member.headImage,
    ...(n === 1 && {
      isTrumpet: 1,
      isTrumpetName: `${member.fullName[0]}小宝`,
      isTrumpetFaceUrl: `/demo/pictures/face-${place + 5}.svg`,
    }),
    signStatus: n,
    signTime: n === 1 ? startTime : '',
    source: 1,
    num: 8,
    leaveRestrictions: 2,
    residueAskLeaveNum: 2,
  })
  return {
    id,
    groupingName: smallGroups[n],
    groupingLabelId: n + 1,
    startTime,
    endTime,
    weekDayString: [weekday, startTime.slice(11, 16), endTime.slice(11, 16)].join('|'),
    peopleNum: SMALL_GROUP_PLACES,
    sysUserFullName: coach.fullName,
    sysUserNickName: coach.nickName,
    sysUserHeadImage: coach.headImg,
    storeName,
    coachIsSigned: n,
    mapMemberGroupingAppointmentList: members.map(booking),
  }
}

const FIRST_DAY = -14
const LAST_DAY = 30

/** One store's classes, in the order of their times. */
export function classesOf(club: Club, storeId: number): Classes {
  const classes: Classes = { 1: [], 2: [], 3: [] }
  const { name } = club.stores.find(({ id }) => id === storeId)!
  // Both lists need somebody in them, because a coach is picked by a remainder of their length.
  const [coaches, groupCoaches] = [staffIn(club, storeId, [3]), staffIn(club, storeId, [4])]
  const own = club.members.filter((member) => member.storeId === storeId)
  const learners = own.filter(({ courses }) => courses.length)
  // Goes round the list from first, with nobody twice: from 5 members, first 4 and count 3 give
  // those at 4, 0 and 1.
  const some = (from: Member[], first: number, count: number) =>
    Array.from({ length: Math.min(count, from.length) }, (_, n) => from[(first + n) % from.length])

  // Each store has a range of 10,000 ids, far more than the classes of its 45 days use.
  let id = storeId * 10_000
  for (let day = FIRST_DAY; day <= LAST_DAY; day++) {
    const stories = storiesOf(day)
    stories.forEach((story, n) => {
      // Math.abs keeps the index from going negative on past days.
      const place = Math.abs(day) + n
      classes[1].push(privateClass(id++, day, story, coaches[place % coaches.length], some(learners, place, 3)))
    })
    if (!stories.length) continue
    groupCourses.forEach((_, n) => {
      classes[2].push(groupClass(id++, day, n, groupCoaches[n % groupCoaches.length], some(own, n, n * 5)))
    })
    // Small groups meet on even days only; -1 % 2 is -1, which is skipped like 1.
    if (day % 2) continue
    smallGroups.forEach((_, n) => {
      classes[3].push(smallGroup(id++, day, n, coaches[n % coaches.length], some(own, n * 2, n + 2), name))
    })
  }
  return classes
}
