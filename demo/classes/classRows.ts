/*
 * Turns classes and their bookings into the rows that the schedule, the class details and the
 * small group lists show. scheduledClass and classDetail handle private and group classes,
 * groupClass the small groups. Members, holdings and staff are looked up in the club by id for
 * each row, and missing holdings fall back to zeros, empty strings or absent fields. privateFacts
 * adds the course's totals and logs to private lessons in both the schedule and the details.
 */
import type { BookedRow, ClassDetail } from '@/api/bookings'
import type { ScheduledClass } from '@/api/schedule'
import type { GroupBooking, GroupClass } from '@/api/smallGroups'
import type { Club } from '../club'
import type { Holding } from '../members/holdings'
import { yuan } from '../sales/orders'
import { daysTo, weekDay } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { bookedBy, type Booking, type Class, comingTo, isTaken } from './classes'
import { placePrice } from './lessonPrice'

/**
 * Times have the date in their first ten characters, so '2027-05-12 05:00:00' gives '05:00'.
 */
const clock = (time: string) => time.slice(11, 16)

/** The sign state of a small group's coach, whose codes 2 and 3 mean the opposite of those for members. */
export const coachIsSigned = ({ signStatus }: Class) => [0, 1, 3, 2][signStatus]

/** Which lessons of a private course have logs, and which logs belong to no lesson yet. */
function privateFacts({ holdings, logs, staff }: Club, { id, holdingId }: Booking) {
  const { total = 0, coachIds = [] } = holdings.find((held) => held.id === holdingId) ?? {}
  const own = logs.filter(({ memberCourseId }) => memberCourseId === holdingId)
  // A log belongs to a booking through appointmentId. Once cancel has removed that id from an
  // unfinished log, the log is no longer found here and is listed in usedIsEndNum instead.
  const log = own.find(({ appointmentId }) => appointmentId === id)
  // Logs without a num add nothing, not even an empty place: 1, none and 3 give '1,3'.
  const numbers = (some: typeof own) => some.flatMap(({ num }) => num || []).join(',')
  return {
    totalNum: total,
    usedNum: numbers(own),
    usedIsEndNum: numbers(own.filter(({ appointmentId }) => !appointmentId)),
    ...(log && { logId: log.id, num: log.num, logIsEnd: log.isEnd }),
    shareList: staff.filter((person) => coachIds.includes(person.id)).map(({ fullName }) => ({ name: fullName })),
  }
}

/** A private or group class as a row of the schedule. */
export function scheduledClass(club: Club, lesson: Class): ScheduledClass {
  const { id, kind, bookings, peopleNum, sysUserId } = lesson
  const isPrivate = kind === 1
  const coming = comingTo(lesson)
  // once everybody has cancelled, the schedule still shows whose lesson it was
  const shown = isPrivate && !coming.length ? bookings : coming
  // The first booking shown stands for the whole private lesson and gives its state and ids. If
  // there is none, these fall back to 0.
  const [first] = shown
  const students = shown.map(({ memberId }) => {
    const { fullName, faceUrl, headImage, mobile } = memberOf(club, memberId)
    return { studentId: memberId, studentName: fullName, studentFace: faceUrl, studentImg: headImage, mobile }
  })
  // The students are mapped from the same list as first, so this is the person of that booking and
  // exists whenever first does.
  const [student] = students
  // With 8 places and 3 bookings, one of them cancelled, reserved is 2 and surplus 6. The spread
  // at the end must stay last, because it replaces the empty totalNum, usedNum and usedIsEndNum
  // for private lessons.
  return {
    courseType: kind,
    reserved: coming.length,
    surplus: peopleNum - coming.length,
    studentInfoVos: students,
    startTime: lesson.startTime,
    endTime: lesson.endTime,
    signStatus: isPrivate ? (first?.signStatus ?? 0) : lesson.signStatus,
    coachName: staffName(club, sysUserId),
    sysUserId,
    memberCourseId: isPrivate ? (first?.holdingId ?? 0) : id,
    appointmentId: isPrivate ? (first?.id ?? 0) : id,
    courseName: lesson.name,
    courseModel: isPrivate && peopleNum > 1 ? 2 : 1,
    totalNum: 0,
    usedNum: '',
    usedIsEndNum: '',
    ...(isPrivate &&
      first && {
        ...privateFacts(club, first),
        faceUrl: student.studentFace,
        headImage: student.studentImg,
        memberName: student.studentName,
        mobile: student.mobile,
      }),
  }
}

const sources = { member: 1, staff: 2, office: 3 }

function bookedRow(club: Club, lesson: Class, booking: Booking): BookedRow {
  const { kind, startTime } = lesson
  const { id, memberId, holdingId, signStatus, signTime } = booking
  const { fullName, mobile, faceUrl, headImage } = memberOf(club, memberId)
  const held = club.holdings.find((one) => one.id === holdingId)
  // A private course without a total shows its remaining days, one with a total its remaining
  // lessons. If the holding is not found, days is undefined.
  return {
    appointmentId: id,
    mCourseId: holdingId ?? 0,
    startTime,
    signStatus,
    signInTime: signTime,
    studentName: fullName,
    studentPhone: mobile,
    studentFace: faceUrl,
    studentImg: headImage,
    appointmentType: sources[bookedBy(booking)],
    payPrice: yuan(placePrice(club, lesson, booking)),
    ...(kind === 1 && {
      ...(held?.total === undefined ? { days: held && daysTo(held.endTime) + 1 } : { courseCount: held.left }),
      ...privateFacts(club, booking),
      memberName: fullName,
      mobile,
      courseName: held?.name,
    }),
  }
}

/** A private or group class, with everybody who has booked it. */
export function classDetail(club: Club, lesson: Class, bookings = lesson.bookings): ClassDetail {
  // A caller may pass a narrower list of bookings for the rows. The course type and the counts
  // still come from all the lesson's bookings.
  const { id, kind, name, startTime, sysUserId, storeId, peopleNum, signStatus } = lesson
  const [held] = club.holdings.filter((one) => one.id === lesson.bookings[0]?.holdingId)
  // The room depends on the length of the name, so a class keeps its room: '流瑜伽' has 3 characters
  // and gets the first, '动感单车' has 4 and gets the second.
  return {
    courseStartTime: startTime,
    courseCoach: staffName(club, sysUserId),
    coachId: sysUserId,
    courseShop: storeName(club, storeId),
    courseCourseClassPlanList: bookings.map((booking) => bookedRow(club, lesson, booking)),
    ...(kind === 1
      ? { courseName: name, courseType: held && held.total === undefined ? 2 : 1 }
      : {
          classPlanId: id,
          classPlanName: name,
          classRoom: ['一号操课室', '二号操课室', '单车房'][name.length % 3],
          isSigned: isTaken(signStatus) ? 1 : 0,
          signCount: lesson.bookings.filter((one) => isTaken(one.signStatus)).length,
          appCount: comingTo(lesson).length,
          peopleNums: peopleNum,
        }),
  }
}

/** How many leaves a member may still take. For every third holding leaves are not counted. */
function leavesOf({ classes }: Club, held?: Holding) {
  // The remainder is the number of leaves granted: holding 7 has one, holding 8 two, and holding 9
  // gets 0, which marks leaves as not counted. A missing holding is treated like 9.
  const most = (held?.id ?? 0) % 3
  const asked = classes.flatMap(({ bookings }) =>
    bookings.filter(({ holdingId, signStatus }) => holdingId === held?.id && signStatus === 5),
  )
  // Holding 8 with one leave taken has 1 left. The lower bound keeps the number from going
  // negative when more leaves were taken than granted.
  return { leaveRestrictions: most ? 1 : 2, residueAskLeaveNum: Math.max(0, most - asked.length) }
}

export function mayLeave(club: Club, { holdingId }: Booking) {
  const leaves = leavesOf(
    club,
    club.holdings.find(({ id }) => id === holdingId),
  )
  return leaves.leaveRestrictions === 1 && leaves.residueAskLeaveNum > 0
}

/** Where bookings were made. Small groups have another order of codes. */
const groupSources = { member: 1, office: 2, staff: 3 }

function groupBooking(club: Club, booking: Booking): GroupBooking {
  const { id, memberId, holdingId, signStatus, signTime } = booking
  const member = memberOf(club, memberId)
  const held = club.holdings.find((one) => one.id === holdingId)
  // An adult's holding has no childId, which matches none of the children, so the child's fields
  // are left out.
  const child = member.children.find((one) => one.id === held?.childId)
  return {
    id,
    memberGroupingId: holdingId ?? 0,
    memberGroupingName: held?.name ?? '',
    memberFullName: member.fullName,
    memberNickName: member.nickName,
    memberMobile: member.mobile,
    memberFaceUrl: member.faceUrl,
    memberHeadImage: member.headImage,
    ...(child && { isTrumpet: 1, isTrumpetName: child.name, isTrumpetFaceUrl: child.faceUrl }),
    signStatus,
    signTime: signTime ?? '',
    source: groupSources[bookedBy(booking)],
    num: held?.left ?? 0,
    ...leavesOf(club, held),
  }
}

/** A small group's class. */
export function groupClass(club: Club, lesson: Class): GroupClass {
  const { id, name, goodsId = 0, startTime, endTime, peopleNum, sysUserId, storeId, bookings } = lesson
  // A coach who is no longer among the staff leaves empty names and no picture instead of failing.
  const coach = club.staff.find((person) => person.id === sysUserId)
  // weekDayString ends in '|05:00|06:00' for a class from five to six. signNumList holds the ids
  // of bookings, not a count, and the list of bookings includes cancelled ones.
  return {
    id,
    groupingName: name,
    groupingLabelId: goodsId,
    startTime,
    endTime,
    weekDayString: [weekDay(startTime), clock(startTime), clock(endTime)].join('|'),
    peopleNum,
    sysUserFullName: coach?.fullName ?? '',
    sysUserNickName: coach?.nickName ?? '',
    sysUserHeadImage: coach?.headImg ?? '',
    storeName: storeName(club, storeId),
    coachIsSigned: coachIsSigned(lesson),
    signedUrl: lesson.signedUrl ?? (isTaken(lesson.signStatus) ? '/demo/pictures/class.svg' : undefined),
    signNumList: bookings.filter(({ signStatus }) => isTaken(signStatus)).map(({ id }) => id),
    mapMemberGroupingAppointmentList: bookings.map((booking) => groupBooking(club, booking)),
  }
}
