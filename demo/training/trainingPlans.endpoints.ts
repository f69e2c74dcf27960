/*
 * Answers the staff calls for training files: courses listed with their files, one member's files,
 * a single file, and adding or changing one. planOf and courseOf turn a sent id into a stored row
 * and refuse the call when there is none, so later steps can count on the row. Adding and changing
 * meet in kept, which checks the form and hands it to keepPlan; the two routes differ in what they
 * check before that.
 */
import type * as api from '@/api/trainingPlans'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { isCalled, memberOf } from '../shared/people'
import { enrolment, enrolments, keepPlan, planRecord } from './trainingPlans'

export const behindLogin: Endpoints = (side, club) => {
  const planOf = (id: unknown) => club.trainingPlans.find((plan) => plan.id === Number(id)) ?? refuse('会员档案不存在')
  const courseOf = (id: unknown) => club.holdings.find((held) => held.id === Number(id)) ?? refuse('会员课程不存在')

  side.post('/staff/training/planList', async (c) => {
    const { mCourseId, keyWord = '', finishStatus, sysUserId, page, limit } = await needs<typeof api.planList>(c)
    // A course id asks for this one course, without search or paging. So page cannot be named as
    // required in needs and is checked by hand below.
    if (mCourseId !== undefined) return ok<typeof api.planList>(paged([enrolment(club, courseOf(mCourseId))]))
    if (page === undefined) wrongCall('missing: page')
    const found = enrolments(club, c.var.login.storeId, finishStatus)
      .filter(({ memberId }) => isCalled(memberOf(club, memberId), keyWord))
      .filter(({ coachIds }) => sysUserId === undefined || coachIds?.includes(Number(sysUserId)))
    // The page is cut before enrolment runs, because enrolment searches lessons, orders and logs
    // anew for each course.
    const { list, totalCount } = paged(found, page, limit)
    return ok<typeof api.planList>({ list: list.map((course) => enrolment(club, course)), totalCount })
  })

  side.post('/staff/training/memberPlantList', async (c) => {
    const { memberId, page, limit } = await needs<typeof api.memberPlantList>(c, 'memberId', 'page', 'limit')
    const own = club.trainingPlans.filter((plan) => plan.memberId === Number(memberId)).reverse()
    return ok<typeof api.memberPlantList>(
      paged(
        own.map(({ id, name, createTime }) => ({ id, name, createTime })),
        page,
        limit,
      ),
    )
  })
  side.get('/staff/training/planDetail/:id', (c) =>
    ok<typeof api.planDetail>(planRecord(club, planOf(c.req.param('id')))),
  )

  async function kept(sent: api.PlanForm, id?: number) {
    // The member comes from the course and not from the form, so a file cannot name someone who
    // does not hold its course.
    const { id: memberCourseId, memberId } = courseOf(sent.mcourseId)
    const pictures = [sent.imgList1, sent.imgList2, sent.imgList3]
    // A list that was left out fails here too, since undefined is no array; an empty list passes.
    if (!pictures.every(Array.isArray)) wrongCall('the pictures are lists of addresses')
    return keepPlan(club, {
      id,
      memberId,
      memberCourseId,
      name: sent.name,
      target: sent.target,
      pictures: pictures as [string[], string[], string[]],
      bodyTestId: sent.equipmentBodyTestId === undefined ? undefined : Number(sent.equipmentBodyTestId),
    })
  }
  side.post('/staff/training/addTrainingPlan', async (c) => {
    const sent = await needs<typeof api.addTrainingPlan>(c, 'name', 'mcourseId')
    // A second file for the same course is refused here, because keepPlan compares file ids and
    // not courses.
    if (club.trainingPlans.some((plan) => plan.memberCourseId === Number(sent.mcourseId))) refuse('该课程已有会员档案')
    return ok<typeof api.addTrainingPlan>((await kept(sent)).id)
  })
  side.post('/staff/training/updateTrainingPlan', async (c) => {
    const sent = await needs<typeof api.updateTrainingPlan>(c, 'id', 'name', 'mcourseId')
    // planOf has to run first: keepPlan would add a new file under an id that it does not find.
    await kept(sent, planOf(sent.id).id)
    return ok()
  })
}
