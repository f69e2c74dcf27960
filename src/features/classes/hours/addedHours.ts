import { aloud, type Ask, done, infoOf } from '@/api/request'
import type { Id } from '@/api/types'
import { type NewWorkPlan, sysUserWorkPlanHead, sysUserWorkPlanInfo, workPlanList } from '@/api/workPlans'
import { clockTime } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import { hours } from './newPlan'

/** The moments at which a coach's hours of a day begin. */
export async function hoursOfDay(sysUserId: Id, targetDay: string) {
  const info = await infoOf(sysUserWorkPlanInfo({ targetDay, sysUserId: Number(sysUserId) }))
  return info?.workTime ?? []
}

/** The planned hours of these coaches on these days; coaches without any on a day are left out. */
async function plansOf(days: readonly string[], coaches: readonly Id[], ask: Ask) {
  const { result } = await infoOf(sysUserWorkPlanHead({ startTime: days[0], endTime: days.at(-1)! }))
  const planned = days.filter((_, place) => isSame(result?.[place]?.status, 1))
  const lists = await ask(() => Promise.all(planned.map((targetDay) => done(workPlanList(1, 999, { targetDay })))))
  return lists
    .flatMap((list, n) => rowsOf(list).map((row) => ({ ...row, day: planned[n] })))
    .filter(({ sysUserId }) => coaches.some((id) => isSame(id, sysUserId)))
    .map(({ day, sysUserId, workPlanIds }) => ({ day, sysUserId, ids: workPlanIds ?? [] }))
}

/** What is planned before new hours are sent. With it `hoursSince` can tell which hours are new. */
export async function hoursBefore({ dateList, sysUserList }: NewWorkPlan) {
  const days = dateList.map(({ planDate }) => planDate)
  const [{ SysUserWorkPlanTimeList: ranges }] = dateList
  const isMeant = (clock: string) =>
    ranges.some(({ startDay, endDay }) => clock >= clockTime(startDay) && clock < clockTime(endDay))
  const plans = await plansOf(days, sysUserList, aloud)
  return { days, coaches: sysUserList, clocks: hours.filter(isMeant), ids: plans.flatMap(({ ids }) => ids) }
}

/** The ids of the hours that were added since `hoursBefore`; undefined if they are not those that were sent. */
export async function hoursSince(
  { days, coaches, clocks, ids: before }: Awaited<ReturnType<typeof hoursBefore>>,
  ask: Ask,
) {
  const plans = await plansOf(days, coaches, ask)
  const added = plans.map((plan) => ({ ...plan, ids: plan.ids.filter((id) => !before.some((one) => isSame(one, id))) }))
  const first = added.find(({ ids }) => ids.length)
  if (!first) return undefined
  const there = (await ask(() => hoursOfDay(first.sysUserId, first.day))).map(clockTime)
  return clocks.every((clock) => there.includes(clock)) ? added.flatMap(({ ids }) => ids) : undefined
}
