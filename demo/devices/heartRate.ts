import type { Club } from '../club'
import { refuse } from '../shared/answers'
import { now } from '../shared/days'

/** The device in a store that receives its armbands' data. */
export interface Hub {
  id: number
  storeId: number
  boxSn: string
}

/** A period in which a hub measures. */
export interface HeartActivity {
  id: number
  storeId: number
  /** Null if the hub has been removed since. */
  hubId: number | null
  /** 0 not started, 1 running, 2 ended. */
  activityStatus: 0 | 1 | 2
  startTime: string
  endTime: string
}

export interface HeartRate {
  hubs: Hub[]
  /** Activities, the newest first. */
  activities: HeartActivity[]
}

export function activityOf({ heartRate }: Club, id: unknown) {
  return heartRate.activities.find((one) => String(one.id) === String(id)) ?? refuse('活动不存在')
}

export function addActivity({ heartRate: { hubs, activities } }: Club, hubId: unknown) {
  const hub = hubs.find(({ id }) => id === hubId) ?? refuse('请选择设备')
  const id = Math.max(0, ...activities.map((one) => one.id)) + 1
  activities.unshift({ id, storeId: hub.storeId, hubId: hub.id, activityStatus: 0, startTime: '', endTime: '' })
}

export function startActivity(activity: HeartActivity) {
  if (activity.activityStatus !== 0) refuse('活动已开始，请刷新后查看')
  Object.assign(activity, { activityStatus: 1, startTime: now() })
}

export function endActivity(activity: HeartActivity) {
  if (activity.activityStatus !== 1) refuse('活动不在进行中，请刷新后查看')
  Object.assign(activity, { activityStatus: 2, endTime: now() })
}
