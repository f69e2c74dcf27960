import { at, get, post, type ApiResponse } from './request'
import type { ById, Figure, Id, List, Named, Paged, TimeSpan } from './types'

/** 1 switches on, 2 off. */
export type SwitchAction = 1 | 2

export interface SwitchCounts {
  open?: Figure
  close?: Figure
  total?: Figure
}
export interface Scene extends Named {
  /** 1 runs by a tap, 2 by a weekly timer. */
  type: 1 | 2
  deviceNum?: number
  executeType: SwitchAction
}
/** The days of a timer, 1 for Monday, as "1,3,5"; its hour as "07:30". */
export interface Timer {
  weekStr?: string | null
  timeStr?: string | null
}
export interface SceneDetail extends Scene, Timer {
  deviceType: 1
  deviceList?: Named[]
}
export interface SceneBody extends Pick<SceneDetail, 'name' | 'executeType' | 'deviceType' | 'type'>, Timer {
  /** Null for a new one. */
  id: Id | null
  storeId: Id
  deviceIds: Id[]
}

/** A store's switch is called by its `id`; for a scene that stands for its place in it, and `sourceId` for the switch. */
export interface OperableDevice extends Named {
  sourceId: Id
}
export interface DeviceGroup {
  groupName?: string
  deviceList?: Named[]
}
interface SwitchState {
  /** 1 on, anything else off. */
  status?: number
  lastOperateTime?: string | null
}
export interface PowerSwitch extends Named, SwitchState {
  /** What the switch itself said last. */
  onlineInfo?: SwitchState | null
}
export interface SwitchLogRow {
  operateTime?: string
  content?: string
}

export const getStoreSwitchInfo = (query?: object) =>
  get<ApiResponse<SwitchCounts | null>>(at`/staff/switch/getStoreSwitchInfo`, query)
export const getStoreSwitchScene = (query?: object) =>
  get<ApiResponse<Scene[] | null>>(at`/staff/switch/getStoreSwitchScene`, query)
/** Type 1: every switch of the store, 2: those of a scene. */
export const getOperateDevice = (query: { storeId: Id; operateType: 1 | 2; sceneId?: Id }) =>
  post<ApiResponse<OperableDevice[] | null>>(at`/staff/switch/getOperateDevice`, query)
export const operateSwitchs = (body: { switchIds: Id[]; type: SwitchAction }) =>
  post(at`/staff/switch/operateSwitchs`, body)
export const getGroupDeviceList = (query: { storeId: Id; keyWord: string }) =>
  post<ApiResponse<DeviceGroup[]>>(at`/staff/switch/getGroupDeviceList`, query)
/** Without a status: all of them. */
export const getSwitchlist = (query: { keyWord: string; status?: number }) =>
  post<ApiResponse<PowerSwitch[]>>(at`/staff/switch/getSwitchlist`, query)
export const getSwitchLoglist = (query: Paged & TimeSpan) =>
  post<ApiResponse<List<SwitchLogRow>>>(at`/staff/switch/getSwitchLoglist`, query)
export const addScene = (body: SceneBody) => post(at`/staff/switch/addScene`, body)
export const updateScene = (body: SceneBody) => post(at`/staff/switch/updateScene`, body)
/** The id travels twice. */
export const sceneDetail = (query: ById) =>
  get<ApiResponse<SceneDetail>>(at`/staff/switch/sceneDetail/${query.id}`, query)
export const deleteScene = (body: ById) => post(at`/staff/switch/deleteScene`, body)
