import type { Enrolment, TrainingPlan as PlanAnswer } from '@/api/trainingPlans'
import { testsOf } from '../bodytests/bodyTests'
import { lessonsOf } from '../classes/classes'
import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { type Holding, holdingStatus } from '../members/holdings'
import { daysTo, now } from '../shared/days'
import { memberOf, staffName } from '../shared/people'
import { nextId } from '../shared/rows'

/** The training file of a member, for one of his courses. */
export interface TrainingPlan {
  id: number
  memberId: number
  /** The id of the member's course. */
  memberCourseId: number
  /** The kind of course, and its aim, as texts. */
  name: string
  target?: string
  createTime: string
  /** The addresses of three sets of pictures. The app shows the second and the third. */
  pictures: [string[], string[], string[]]
  bodyTestId?: number
}

/** Adds a training file, or replaces the one with the same id. */
export function keepPlan(
  { trainingPlans }: Club,
  { id = nextId(trainingPlans), ...told }: Omit<TrainingPlan, 'id' | 'createTime'> & { id?: number },
) {
  const place = trainingPlans.findIndex((one) => one.id === id)
  const plan = { createTime: trainingPlans[place]?.createTime ?? now(), ...told, id }
  trainingPlans.splice(place < 0 ? trainingPlans.length : place, 1, plan)
  return plan
}

const isOf =
  ({ id }: Holding) =>
  ({ memberCourseId }: { memberCourseId: number }) =>
    memberCourseId === id

const isOver = (course: Holding) => ![0, 1, 2].includes(holdingStatus(course))

/** The private courses of a store's members, the newest first. */
export const enrolments = ({ holdings }: Club, storeId: number, finishStatus?: number) =>
  holdings
    .filter((held) => held.goodsType === kinds.course && held.storeId === storeId)
    .filter((held) => finishStatus === undefined || isOver(held) === (finishStatus === 1))
    .sort((a, b) => b.boughtAt.localeCompare(a.boughtAt))

/** A member's course with its training file, as lists show it. */
export function enrolment(club: Club, course: Holding): Enrolment {
  const { id, memberId, total, left, startTime, endTime, boughtAt, coachIds, orderDetailId } = course
  const member = memberOf(club, memberId)
  const plan = club.trainingPlans.findLast(isOf(course))
  const lessons = lessonsOf(club, memberId).filter(({ holdingId }) => holdingId === id)
  const sold = club.orders.find((line) => line.id === orderDetailId)
  return {
    mCourseId: id,
    planId: plan?.id ?? '',
    planName: plan?.name ?? '',
    memberId,
    memberName: member.fullName,
    mobile: member.mobile,
    faceUrl: member.faceUrl,
    headImage: member.headImage,
    courseName: course.name,
    courseType: total ? 1 : 2,
    totalNum: total ?? 0,
    totalTimeLimit: total ? 0 : daysTo(endTime) - daysTo(startTime ?? boughtAt),
    classNum: lessons.length,
    count: club.logs.filter(isOf(course)).length,
    surplusNum: left,
    // the course only has its days once the first lesson has been taken
    startDay: startTime,
    endDay: startTime && endTime,
    lastClassTime: lessons[0]?.lesson.startTime ?? '',
    createTime: boughtAt,
    courseStatus: holdingStatus(course),
    shareList: sold?.shares.map(({ sysUserId }) => ({ id: sysUserId, name: staffName(club, sysUserId) })),
    fcoachId: coachIds?.[0],
    fsaleId: member.fsaleId,
  }
}

const listed = (addresses: string[]) => addresses.map((url) => ({ url }))

export function planRecord(club: Club, plan: TrainingPlan): PlanAnswer {
  const [first, second, third] = plan.pictures.map(listed)
  return {
    planName: plan.name,
    target: plan.target ?? '',
    trainingLogNum: club.logs.filter((log) => log.memberCourseId === plan.memberCourseId).length,
    trainingLogList: [],
    mCourseId: plan.memberCourseId,
    memberId: plan.memberId,
    imageList1: first,
    imageList2: second,
    imageList3: third,
    equipmentBodyTest: testsOf(club, plan.memberId).find(({ id }) => id === plan.bodyTestId),
  }
}
