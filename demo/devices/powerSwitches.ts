import type { Club } from '../club'
import { wrongCall } from '../shared/answers'
import { daysBetween, now } from '../shared/days'

export interface ClubSwitch {
  id: number
  storeId: number
  group: string
  name: string
  isOn: boolean
  /** Empty if nobody has turned the switch yet. */
  operatedAt: string
  /** The switch reports nothing itself, so its last command counts. */
  isMute?: boolean
}
export interface ClubScene {
  id: number
  storeId: number
  name: string
  turnsOn: boolean
  switchIds: number[]
  /** The days, 1 being Monday, and the time. Undefined for a scene that is run by hand. */
  timer?: { days: string; time: string }
}
export interface Power {
  switches: ClubSwitch[]
  scenes: ClubScene[]
  /** The log, the newest entry first. */
  log: { storeId: number; operateTime: string; content: string }[]
  /** Up to when the timers have been run. */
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

/** Turns some of a store's switches, and writes it into the log. */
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

/** What the timers do on a given day. */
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

/** The switches as they are now: first runs all timers that were due since the last look. */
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
