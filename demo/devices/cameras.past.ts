/*
 * Builds the areas and cameras that the demo starts with from a table that has one row per area.
 * Ids come from positions in that table, so a row or camera put in the middle shifts the ids of
 * all that follow it.
 */
import type { Area, Camera, Cameras } from './cameras'

type AreaRow = [storeId: number, name: string, cameras: (string | [name: string, more: Partial<Camera>])[]]

const rows: AreaRow[] = [
  [101, '一楼大厅', ['前台与入口闸机', ['会员休息区', { cover: '' }]]],
  [
    101,
    '力量区',
    [
      ...['力量区东侧', '力量区西侧', '深蹲架', '卧推区', '哑铃区', '绳索训练架', '史密斯机', '壶铃区', '硬拉平台'],
      ['拉伸区', { status: 'unbound' }],
      ['私教评估室门口', { status: 'disabled' }],
      ['力量区后门', { status: 'unavailable' }],
    ],
  ],
  [101, '有氧区', [['跑步机区', { isTriggered: true }], '单车房']],
  [101, '二楼', ['二楼团课教室与走廊通往更衣室方向', ['二楼楼梯口', { hasCalendar: false }]]],
  [101, '泳池', ['泳池深水区', '泳池浅水区']],
  [101, '室外', []],
  [102, '大厅', ['湖畔店前台', '湖畔店入口']],
  [102, '训练区', ['湖畔店训练区']],
]

/** The cameras of all stores but the youngest, which has none. */
export function pastCameras(): Cameras {
  const areas = rows.map(([storeId, name, { length }], n): Area => ({
    id: 501 + n,
    storeId,
    name,
    cover: length ? '/demo/pictures/lobby.svg' : '',
  }))
  // The row's position gives 501 + n here as it does for the areas, which ties each camera to its
  // area. Flattening turns a bare name into [name] and leaves [name, more] as it is; without more,
  // the defaults below stand.
  const cameras = rows
    .flatMap(([, , cameras], n) => cameras.map((row) => [501 + n, ...[row].flat()] as const))
    .map(([areaId, name, more], n): Camera => ({
      id: 7001 + n,
      areaId,
      name: name as string,
      sn: `C2-0${413 + n}`,
      cover: '/demo/pictures/lobby.svg',
      status: 'ready',
      hasCalendar: true,
      isTriggered: false,
      ...(more as Partial<Camera>),
    }))
  return { areas, cameras, sessions: [] }
}
