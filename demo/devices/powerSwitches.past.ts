/*
 * Builds the switches and scenes of the demo and then plays the past days through operate, the
 * function that the endpoints use too, instead of writing out a log by hand. Manual operations and
 * the scenes' timers are merged day by day in order of time, up to the present moment.
 */
import type { Club } from '../club'
import { dayText, now } from '../shared/days'
import { type ClubScene, type ClubSwitch, operate, type Power, switchesOf, timersOn } from './powerSwitches'

const groups: [storeId: number, group: string, names: string[]][] = [
  [101, '泳池', ['泳池区灯光', '泳池新风机组', '泳池循环泵', '水上走廊灯带', '恒温水箱']],
  [101, '更衣室', ['更衣室新风', '更衣室灯光与镜前灯', '桑拿房', '吹风机插座']],
  [101, '一楼', ['前台灯带与形象墙', '一楼力量区灯光', '一楼有氧区灯光', '电视与广告屏', '饮水机', '跑步机电源']],
  [101, '二楼', ['二楼团课教室灯光', '二楼团课教室与走廊通往更衣室灯光', '团课音响', '瑜伽教室地暖', '二楼新风']],
  [101, '室外', ['门头招牌', '停车场灯', '入口雨棚灯带', '外立面射灯']],
  [102, '大厅', ['大厅灯光', '前台插座', '门头招牌']],
  [102, '', ['备用回路', '']],
]

/**
 * The numbers are switch ids, which are positions in the table above counted from 1: 1 to 5 are
 * the pool's, 6 to 9 the changing room's. A name inserted there shifts the ids after it, and these
 * lists must follow.
 */
const scenes: [name: string, turnsOn: boolean, switches: number[], days?: string, time?: string][] = [
  ['营业前开灯', true, [10, 11, 12, 13, 7, 21, 1, 16]],
  ['闭馆关灯', false, [1, 2, 4, 6, 7, 8, 9, 10, 11, 12, 13, 15, 16, 17, 18, 19, 20, 23], '1,2,3,4,5,6,7', '22:45'],
  ['团课教室开场', true, [16, 17, 18, 19, 20]],
  ['泳池循环泵与水温', true, [3, 5, 2], '1,2,3,4,5,6,7', '07:00'],
  ['晚间闭馆前泳池区灯光与新风联动关闭', false, [1, 2, 4, 6, 7, 8, 9], '1,2,3,4,5', '22:30'],
]

const DAYS = 20

/** Three weeks in which staff turned the lights on every day, and forgot to turn some of them off. */
export function pastPower({ staff }: Club): Power {
  // Every seventh switch is mute, which makes it ids 7, 14, 21 and 28.
  const switches = groups
    .flatMap(([storeId, group, names]) => names.map((name) => ({ storeId, group, name })))
    .map((one, n): ClubSwitch => ({ id: n + 1, ...one, isOn: false, operatedAt: '', isMute: n % 7 === 6 }))
  const power: Power = {
    switches,
    scenes: scenes.map(([name, turnsOn, switchIds, days, time = ''], n): ClubScene => ({
      id: 15 + n,
      storeId: 101,
      name,
      turnsOn,
      switchIds,
      timer: days ? { days, time } : undefined,
    })),
    log: [],
    ranUntil: now(),
  }
  // Picked by position: the first and the third scene are turned on by hand, so the order of the
  // scenes table matters.
  const [opening, , lesson] = power.scenes.map((scene) => switchesOf(power, scene).map(({ id }) => id))
  for (let day = -DAYS; day <= 0; day++) {
    const date = dayText(day)
    const byHand = [
      ['08:30:11', opening, true],
      ['09:15:02', lesson, true],
      [`18:0${(day + DAYS) % 10}:40`, [6], false],
    ] as const
    const operations = byHand.map(([time, ids, isOn], n) => ({
      time: `${date} ${time}`,
      // Nothing is turned yet. The staff index runs from 0 to 4, so the club needs at least five
      // people.
      run: () => operate(power, 101, [...ids], isOn, staff[(day + DAYS + n) % 5].fullName, `${date} ${time}`),
    }))
    // Today's operations that are still to come are left out. Sorting matters because the timers'
    // operations are appended after the manual ones, whatever their time.
    for (const { run } of [...operations, ...timersOn(power, date)]
      .filter(({ time }) => time <= power.ranUntil)
      .sort((a, b) => a.time.localeCompare(b.time)))
      run()
  }
  return power
}
