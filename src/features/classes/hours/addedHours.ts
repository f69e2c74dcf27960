import { infoOf, quietly, type Voice } from '@/api/request'
import type { Id } from '@/api/types'
import { type NewWorkPlan, oneSysUserWorkPlanHead, sysUserWorkPlanInfo, workPlanList } from '@/api/workPlans'
import { NoAnswer } from '@/platform/http'
import { clockTime, getFutureDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import { hours } from './newPlan'

// An answer without a plan is none: it would seem to say that all hours are gone, or that there were none before.

/** For `changes` of a write: planning and removing the same coach's hours wait for each other. */
export const changedHours = (coaches: readonly Id[]) => coaches.map((id) => `hours/${id}`)

/** The moments at which a coach's hours of a day begin. */
export async function hoursOfDay(sysUserId: Id, targetDay: string) {
  const info = await infoOf(sysUserWorkPlanInfo({ targetDay, sysUserId: Number(sysUserId) }))
  if (!info) throw new NoAnswer()
  return info.workTime ?? []
}

/** The coaches with hours on a day. */
export async function coachesOn(targetDay: string) {
  const info = await infoOf(workPlanList(1, 999, { targetDay }))
  if (!info?.records) throw new NoAnswer()
  return info.records
}

/** The planned hours of these coaches on these days; coaches without any on a day are left out. */
async function plansOf(days: readonly string[], coaches: readonly Id[], voice: Voice) {
  // up to the day after, as for a whole week: the last one may not count
  const span = { startTime: days[0], endTime: getFutureDate(days.at(-1)!, 1) }
  const infos = await Promise.all(coaches.map((sysUserId) => infoOf(oneSysUserWorkPlanHead({ sysUserId, ...span }))))
  const marks = infos.map((info) => info?.result ?? [])
  if (marks.some(({ length }) => length < days.length)) throw new NoAnswer()
  const planned = days.filter((_, place) => marks.some((ofCoach) => ofCoach[place].status))
  const lists = await voice(() => Promise.all(planned.map(coachesOn)))
  return lists
    .flatMap((rows, n) => rows.map((row) => ({ ...row, day: planned[n] })))
    .filter(({ sysUserId }) => coaches.some((id) => isSame(id, sysUserId)))
    .map(({ day, sysUserId, workPlanIds }) => ({ day, sysUserId, ids: workPlanIds ?? [] }))
}

const LONGEST_READ = 5000

/**
 * What is planned before new hours are sent. With it `hoursSince` can tell which hours are new. Where that cannot be read
 * soon, they are sent all the same, and none ever count as new.
 */
export async function hoursBefore({ dateList, sysUserList }: NewWorkPlan) {
  const days = dateList.map(({ planDate }) => planDate)
  const [{ SysUserWorkPlanTimeList: ranges }] = dateList
  const isMeant = (clock: string) =>
    ranges.some(({ startDay, endDay }) => clock >= clockTime(startDay) && clock < clockTime(endDay))
  const read = quietly((voice) => plansOf(days, sysUserList, voice)).catch(logMistake)
  const plans = await Promise.race([read, pause(LONGEST_READ)])
  return { days, coaches: sysUserList, clocks: hours.filter(isMeant), ids: plans?.flatMap(({ ids }) => ids) }
}

/** The ids of the hours that were added since `hoursBefore`; undefined if they are not those that were sent. */
export async function hoursSince(
  { days, coaches, clocks, ids: before }: Awaited<ReturnType<typeof hoursBefore>>,
  voice: Voice,
) {
  if (!before) return undefined
  const plans = await plansOf(days, coaches, voice)
  const added = plans.map((plan) => ({ ...plan, ids: plan.ids.filter((id) => !before.some((one) => isSame(one, id))) }))
  const first = added.find(({ ids }) => ids.length)
  if (!first) return undefined
  const there = (await voice(() => hoursOfDay(first.sysUserId, first.day))).map(clockTime)
  if (!clocks.every((clock) => there.includes(clock))) return undefined
  // where somebody else has planned more for the same coach, nobody knows whose hours are whose
  return added.flatMap(({ ids }) => (ids.length > clocks.length ? [] : ids))
}
