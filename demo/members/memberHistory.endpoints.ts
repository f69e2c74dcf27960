import { testsOf } from '../bodytests/bodyTests'
import { bookingsOf, lessonsOf } from '../classes/classes'
import type { Endpoints } from '../club'
import { kinds } from '../goods/goods'
import { needs, ok } from '../shared/answers'
import { memberOf, nickName, staffName } from '../shared/people'
import { storeName } from '../shared/stores'
import { heldBy } from './holdings'
import { memberRows } from './memberRows'
import { questionnairesOf } from './questionnaires'

/** What a member has done in the club and told it. */
export const behindLogin: Endpoints = (side, club) => {
  const { listed, posted } = memberRows(side, club)

  listed('queryClassRecord', ({ id }, { courseType }) =>
    bookingsOf(club, id, Number(courseType) === 1 ? 1 : 2).map(({ signStatus, lesson }) => ({
      startTime: lesson.startTime,
      endTime: lesson.endTime,
      courseName: lesson.name,
      coachName: staffName(club, lesson.sysUserId),
      shopName: storeName(club, lesson.storeId),
      signStatus,
    })),
  )
  posted('memberGroupingAppointmentByMemberList', ({ id }) =>
    bookingsOf(club, id, 3).map(({ signStatus, makesUp, lesson }) => ({
      classTime: `${lesson.startTime.slice(0, 16)}~${lesson.endTime.slice(11, 16)}`,
      type: makesUp ? 2 : 1,
      memberGroupingName: lesson.name,
      signStatus,
      sysUserNickName: nickName(club, lesson.sysUserId),
      storeName: storeName(club, lesson.storeId),
    })),
  )
  listed('admissionRecord', ({ id, visits, storeId }) => {
    const cards = heldBy(club, id, kinds.card)
    return [...visits].reverse().map(({ type, time }) => ({
      type,
      // the gate writes the clock with dashes
      time: time.replaceAll(':', '-'),
      cardName: cards.findLast(({ boughtAt }) => boughtAt <= time)?.name,
      shopName: storeName(club, storeId),
    }))
  })

  posted('basic/memberBodyTestPage', ({ id }) => testsOf(club, id), [])
  posted('basic/memberGallery', ({ id }) =>
    lessonsOf(club, id).map(({ lesson }, n) => ({
      url: `/demo/pictures/face-${((id + n) % 12) + 1}.svg`,
      createTime: lesson.endTime,
    })),
  )
  side.get('/staff/questionnaire/memberAnswers', async (c) =>
    ok(questionnairesOf(club, memberOf(club, (await needs(c, 'memberId')).memberId))),
  )
}
