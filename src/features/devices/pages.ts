import type { NoQuery, PageRow } from '@/platform/pages'

export interface DevicesRoutes {
  '/pages/home/powerControl/index': NoQuery
  '/pages/home/powerControl/operationLog': NoQuery
  /** `type` is 1 for switches that are on, 0 for those that are off, and empty for all. */
  '/pages/home/powerControl/equipmentList': { type?: string }
  '/pages/home/powerControl/addScene': { pageType?: string; id?: string; type?: string }
  /** `ids` are the devices that are ticked already, joined by commas. */
  '/pages/home/powerControl/selectEquipment': { ids?: string }

  '/pages/home/monitor/videoChannelList': { groupId?: string }
  '/pages/home/monitor/videoPlayback': { cameraId?: string; groupId?: string }
  '/pages/home/monitor/list': NoQuery
  '/pages/home/monitor/monitor': { id: string }

  '/pages/home/face/faceNew': { faceUrl?: string; familyId?: string }

  // By address only: no other page leads here.
  /** All devices by group, to look at only. */
  '/pages/home/powerControl/AllEquipment': NoQuery
  /** An empty player: the app has none for the cameras' own cloud. */
  '/pages/home/monitor/monitorPlay': NoQuery
  /** Sample figures of what cameras may count one day; sample events lie behind them. */
  '/pages/home/monitor/index': NoQuery
  '/pages/home/monitor/function': NoQuery
  /** Shows the same page as `/pages/home/face/faceNew`. */
  '/pages/home/face/face': { faceUrl?: string; familyId?: string }
  /** Runs activities in which members wear heart-rate armbands. */
  '/pages/mine/heartRate/index': NoQuery
}
declare module '@/platform/pages' {
  interface Routes extends DevicesRoutes {}
}

export const devicesPages: Record<keyof DevicesRoutes, PageRow> = {
  '/pages/home/powerControl/index': { title: '电源控制', load: () => import('./power/PowerPage.vue'), pullDown: true },
  '/pages/home/powerControl/operationLog': {
    title: '操作日志',
    load: () => import('./power/SwitchLogPage.vue'),
    pullDown: true,
  },
  '/pages/home/powerControl/equipmentList': {
    title: '设备列表',
    load: () => import('./power/SwitchListPage.vue'),
    pullDown: true,
  },
  '/pages/home/powerControl/addScene': { title: '添加场景', load: () => import('./power/ScenePage.vue') },
  '/pages/home/powerControl/selectEquipment': { title: '选择设备', load: () => import('./power/DevicePickerPage.vue') },

  '/pages/home/monitor/videoChannelList': { title: '远端回放', load: () => import('./cameras/ChannelListPage.vue') },
  '/pages/home/monitor/videoPlayback': {
    title: '远端回放',
    load: () => import('./playback/VideoPlaybackPage.vue'),
  },
  '/pages/home/monitor/list': { title: '智慧监控', load: () => import('./cameras/AreasPage.vue') },
  '/pages/home/monitor/monitor': {
    title: '智慧监控',
    load: () => import('./cameras/LiveCamerasPage.vue'),
    nativeBar: '智慧监控',
  },

  '/pages/home/face/faceNew': { title: '录入人脸', load: () => import('./face/FacePage.vue') },

  // by address only
  '/pages/home/powerControl/AllEquipment': { title: '全部设备', load: () => import('./power/AllDevicesPage.vue') },
  '/pages/home/monitor/monitorPlay': {
    title: '监控播放',
    load: () => import('./cameras/MonitorPlayPage.vue'),
    isWide: true,
  },
  '/pages/home/monitor/index': { title: '智慧监控', load: () => import('./cameras/DashboardPage.vue') },
  '/pages/home/monitor/function': { title: '事件管理', load: () => import('./cameras/EventsPage.vue'), pullDown: true },
  '/pages/home/face/face': { title: '录入人脸', load: () => import('./face/FacePage.vue') },
  '/pages/mine/heartRate/index': { title: '心率设备', load: () => import('./hub/HeartRatePage.vue'), pullDown: true },
}
