import { done, infoOf } from '@/api/request'
import type { Id } from '@/api/types'
import { type NewWorkPlan, sysUserWorkPlanHead, workPlanList } from '@/api/workPlans'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'

/** The hours of a plan's coaches, by their ids, on those of its days that have any. */
async function hoursOf(days: readonly string[], coaches: readonly Id[]) {
  const { result } = await infoOf(sysUserWorkPlanHead({ startTime: days[0], endTime: days.at(-1)! }))
  const planned = days.filter((_, place) => isSame(result?.[place]?.status, 1))
  const lists = await Promise.all(planned.map((targetDay) => done(workPlanList(1, 999, { targetDay }))))
  const rows = lists.flatMap(rowsOf).filter(({ sysUserId }) => coaches.some((id) => isSame(id, sysUserId)))
  return rows.flatMap(({ workPlanIds }) => workPlanIds ?? [])
}

/** Tells later which hours a plan has added. */
export async function hoursBefore({ dateList, sysUserList }: NewWorkPlan) {
  const days = dateList.map(({ planDate }) => planDate)
  return { days, coaches: sysUserList, ids: await hoursOf(days, sysUserList) }
}

export async function hoursSince({ days, coaches, ids }: Awaited<ReturnType<typeof hoursBefore>>) {
  const now = await hoursOf(days, coaches)
  return now.filter((id) => !ids.some((one) => isSame(one, id)))
}
