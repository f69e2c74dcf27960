import type { Club } from '../club'
import { wrongCall } from '../shared/answers'
import { daysBetween, now } from '../shared/days'

export interface ClubSwitch {
  id: number
  storeId: number
  group: string
  name: string
  isOn: boolean
  /** Empty for one that nobody has touched yet. */
  operatedAt: string
  /** It tells nothing by itself; the club goes by its last command. */
  isMute?: boolean
}
export interface ClubScene {
  id: number
  storeId: number
  name: string
  turnsOn: boolean
  switchIds: number[]
  /** Without it somebody runs it by hand. Days from 1 for Monday. */
  timer?: { days: string; time: string }
}
export interface Power {
  switches: ClubSwitch[]
  scenes: ClubScene[]
  /** The newest first. */
  log: { storeId: number; operateTime: string; content: string }[]
  /** When a timer ran last. */
  ranUntil: string
}

const stateWord = (isOn: boolean) => (isOn ? '开启' : '关闭')

function turn({ log }: Power, switches: ClubSwitch[], isOn: boolean, operateTime: string, content: string) {
  if (!switches.length) return
  for (const one of switches) Object.assign(one, { isOn, operatedAt: operateTime })
  log.unshift({ storeId: switches[0].storeId, operateTime, content })
}

export const switchesOf = ({ switches }: Power, { switchIds }: ClubScene) =>
  switchIds.flatMap((id) => switches.find((one) => one.id === id) ?? [])

/** Somebody of the store turns some of its switches. */
export function operate(power: Power, storeId: number, ids: unknown[], isOn: boolean, who: string, time = now()) {
  const switches = ids.map(
    (id) =>
      power.switches.find((one) => one.id === Number(id) && one.storeId === storeId) ??
      wrongCall(`no switch ${String(id)} in this store`),
  )
  const names = switches.length > 3 ? `【${switches[0].name}】等${switches.length}个设备` : ''
  const what = names || switches.map(({ name }) => `【${name}】`).join('')
  turn(power, switches, isOn, time, `${who}${stateWord(isOn)}${what}`)
}

/** What the timers do on a day. */
export function timersOn(power: Power, day: string) {
  const weekday = new Date(`${day}T12:00:00Z`).getUTCDay() || 7
  return power.scenes.flatMap((scene) => {
    if (!scene.timer?.days.includes(String(weekday))) return []
    const { name, turnsOn } = scene
    const time = `${day} ${scene.timer.time}:00`
    const run = () => {
      const switches = switchesOf(power, scene)
      const content = `定时场景【${name}】执行，${switches.length}个设备已${stateWord(turnsOn)}`
      turn(power, switches, turnsOn, time, content)
    }
    return { time, run }
  })
}

/** The power as it is now: the timers have done what was due since somebody looked last. */
export function powerNow({ power }: Club) {
  const until = now()
  const due = daysBetween(power.ranUntil.slice(0, 10), until.slice(0, 10))
    .flatMap((day) => timersOn(power, day))
    .filter(({ time }) => time > power.ranUntil && time <= until)
    .sort((a, b) => a.time.localeCompare(b.time))
  for (const { run, time } of due) {
    run()
    power.ranUntil = time
  }
  return power
}
