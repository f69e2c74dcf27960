import type { AnyQuery, NoQuery, PageRow } from '@/platform/pages'
import { toCome } from '@/shared/ui/toCome'

export interface DevicesRoutes {
  '/pages/home/powerControl/index': NoQuery
  '/pages/home/powerControl/operationLog': AnyQuery
  '/pages/home/powerControl/AllEquipment': AnyQuery
  '/pages/home/powerControl/equipmentList': AnyQuery
  '/pages/home/powerControl/addScene': AnyQuery
  '/pages/home/powerControl/selectEquipment': AnyQuery

  '/pages/home/monitor/videoChannelList': { groupId?: string }

  '/pages/home/monitor/videoPlayback': AnyQuery

  '/pages/home/monitor/monitorPlay': AnyQuery
  '/pages/home/monitor/list': NoQuery
  '/pages/home/monitor/index': AnyQuery

  '/pages/home/face/face': AnyQuery
  '/pages/home/face/faceNew': { faceUrl?: string; familyId?: string }

  '/pages/mine/heartRate/index': NoQuery
  '/pages/home/monitor/monitor': AnyQuery
  '/pages/home/monitor/function': AnyQuery
}
declare module '@/platform/pages' {
  interface Routes extends DevicesRoutes {}
}

export const devicesPages: Record<keyof DevicesRoutes, PageRow> = {
  '/pages/home/powerControl/index': { title: '电源控制', load: toCome, pullDown: true },
  '/pages/home/powerControl/operationLog': { title: '操作日志', load: toCome },
  '/pages/home/powerControl/AllEquipment': { title: '全部设备', load: toCome },
  '/pages/home/powerControl/equipmentList': { title: '设备列表', load: toCome },
  '/pages/home/powerControl/addScene': { title: '添加场景', load: toCome },
  '/pages/home/powerControl/selectEquipment': { title: '选择设备', load: toCome },

  '/pages/home/monitor/videoChannelList': { title: '远端回放', load: toCome },

  '/pages/home/monitor/videoPlayback': { title: '远端回放', load: toCome },

  '/pages/home/monitor/monitorPlay': { title: '监控播放', load: toCome },
  '/pages/home/monitor/list': { title: '智慧监控', load: toCome },
  '/pages/home/monitor/index': { title: '智慧监控', load: toCome },

  '/pages/home/face/face': { title: '录入人脸', load: toCome },
  '/pages/home/face/faceNew': { title: '录入人脸', load: toCome },

  '/pages/mine/heartRate/index': { title: '心率设备', load: () => import('./hub/HeartRatePage.vue'), pullDown: true },
  '/pages/home/monitor/monitor': { title: '智慧监控', load: toCome, nativeBar: '智慧监控' },
  '/pages/home/monitor/function': { title: '事件管理', load: toCome },
}
