import dayjs from 'dayjs'

export const MOMENT = 'YYYY-MM-DD HH:mm:ss'

// Thousands of texts are asked for when a book is dealt. They end with their day, since the clock may move meanwhile.
const texts = new Map<number, string>()
let [dawn, midnight] = [0, 0]

/** "2026-03-01", so many days from today. */
export function dayText(daysFromToday: number) {
  const time = Date.now()
  if (time < dawn || time >= midnight) {
    const today = dayjs(time).startOf('day')
    ;[dawn, midnight] = [today.valueOf(), today.add(1, 'day').valueOf()]
    texts.clear()
  }
  const text = texts.get(daysFromToday) ?? dayjs(dawn).add(daysFromToday, 'day').format('YYYY-MM-DD')
  texts.set(daysFromToday, text)
  return text
}

/** "2026-03-01 18:20:00", so many days from today; the club's records are always fresh. */
export const moment = (daysFromToday: number, time = '10:00') => `${dayText(daysFromToday)} ${time}:00`

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(MOMENT)

let present = { second: 0, text: '' }
export function now() {
  const second = Math.floor(Date.now() / 1000)
  if (second !== present.second) present = { second, text: dayjs().format(MOMENT) }
  return present.text
}

/** Nothing in the club goes on past midnight. */
export const anHourAfter = (time: string) =>
  `${time.slice(0, 11)}${String(Number(time.slice(11, 13)) + 1).padStart(2, '0')}${time.slice(13)}`

/** The same for what has happened already: today's comes no later than now. */
export const past = (daysFromToday: number, time: string) => [moment(daysFromToday, time), now()].sort()[0]

/** "2026-03-01" and so on, both included. */
export const daysBetween = (first: string, last: string) =>
  Array.from({ length: Math.max(dayjs(last).diff(first, 'day') + 1, 0) }, (_, n) =>
    dayjs(first).add(n, 'day').format('YYYY-MM-DD'),
  )
