import { testsOf } from '../bodytests/bodyTests'
import type { Club } from '../club'
import { past, moment } from '../shared/days'
import { adviceOn } from './aiAdvice.past'
import { bodyTypes, type FollowUp, normalCourses } from './followUps'

/** Who looks after members without staff of their own, by store. */
const ON_DUTY: Record<number, number> = { 101: 1003, 102: 1009, 103: 1010 }

/** The AI's result as JSON text. Most are complete, but some lack parts or break off. */
function written(advice: ReturnType<typeof adviceOn>, turn: number) {
  const { bodyTestAnalysis, adviceList } = advice
  const { keyConclusions } = bodyTestAnalysis
  if (turn % 5 === 2) return JSON.stringify({ bodyTestAnalysis: { keyConclusions, risks: [] }, adviceList })
  return JSON.stringify(advice).slice(0, turn % 5 === 4 ? 400 : undefined)
}

const experiences = ['1年以内训练经验', '无训练经验', '1至3年训练经验']
const reasons = ['下月调去外地工作，等回来再考虑', '家里有器械，想先自己练三个月', '']

/** A follow-up today for most members with a body test, and one for each older test that a device made. */
export function pastFollowUps(club: Club): FollowUp[] {
  const followUps: FollowUp[] = []
  const counts = new Map<number, number>()
  for (const member of club.members) {
    const sysUserId = member.fcoachId ?? member.fsaleId ?? ON_DUTY[member.storeId]
    const all = testsOf(club, member.id)
    const tests = all.filter(({ type, postureAssessLevel }) => type === 1 && postureAssessLevel)
    const turn = counts.get(sysUserId) ?? 0
    if (tests.length) counts.set(sysUserId, turn + 1)
    tests.slice(0, 4).forEach((test, n) => {
      const { id: bodyTestId, recordTime } = test
      const isToday = n === 0 && (turn % 4 !== 3 || sysUserId === ON_DUTY[101])
      const step = (turn + n) % 3
      const status = isToday && step < 2 ? (step ? 2 : 1) : normalCourses(club, member.id) ? 4 : 3
      const time = `${String(7 + (turn % 3)).padStart(2, '0')}:${String(10 + turn * 3).slice(-2)}`
      followUps.push({
        id: followUps.length + 1,
        memberId: member.id,
        sysUserId,
        bodyTestId,
        trainExp: experiences[turn % 3],
        target: `${bodyTypes[[5, 4, 0, 1][turn % 4]]}身材`,
        aiResult: written(adviceOn(all.slice(all.indexOf(test)), member.height), turn + n),
        createTime: isToday ? past(0, time) : [recordTime, moment(-1, time)].sort()[0],
        status,
        ...(status === 3 && { failReason: reasons[turn % 3] }),
      })
    })
  }
  return followUps
}
