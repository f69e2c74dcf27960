/*
 * Makes up a member's questionnaires from the member's own record, without storing them.
 */
import type { Questionnaire } from '@/api/memberHistory'
import type { Club } from '../club'
import { staffName } from '../shared/people'
import type { Member } from './members'

/**
 * id % 3 decides how many are taken, from none to both: member 1004 gives 2, numbered 10040 and
 * 10041, and the second carries no staff names.
 */
const titles = ['新会员健康问卷', '训练满意度调查']

/** A member's questionnaires. Only the first one was filled in together with staff. */
export const questionnairesOf = (club: Club, { id, registDate, remark, fsaleId, fcoachId }: Member) =>
  titles.slice(0, id % 3).map((questionnaireTitle, n): Questionnaire => ({
    id: id * 10 + n,
    questionnaireTitle,
    submitTime: registDate,
    channel: 1 + n,
    staffName: n ? '' : staffName(club, fsaleId),
    bindSaleName: n ? '' : staffName(club, fsaleId),
    bindCoachName: n ? '' : staffName(club, fcoachId),
    answers: [
      { qid: 1, title: '您平时做哪些运动？', options: [{ name: '跑步' }, { name: '其他', text: '游泳' }] },
      { qid: 2, title: '是否有旧伤或不适？', text: remark },
      { qid: 3, title: '每周可以训练几次？', options: [{ name: '两到三次' }] },
    ],
  }))
