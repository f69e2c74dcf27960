import dayjs from 'dayjs'

export const MOMENT = 'YYYY-MM-DD HH:mm:ss'

// Dealing a book asks for thousands of texts. They are written once, and end with their day: the clock may move.
const texts = new Map<number, string>()
const DAY = 86_400_000
let today = { begins: 0, ends: 0, date: 0 }

/** Today's date as that of Greenwich, where all days are of one length. */
function dateOfToday() {
  const time = Date.now()
  if (time < today.begins || time >= today.ends) {
    const start = dayjs(time).startOf('day')
    const date = Date.UTC(start.year(), start.month(), start.date())
    today = { begins: start.valueOf(), ends: start.add(1, 'day').valueOf(), date }
    texts.clear()
  }
  return today.date
}

/** "2026-03-01", so many days from today. */
export function dayText(daysFromToday: number) {
  const date = dateOfToday() + daysFromToday * DAY
  const text = texts.get(daysFromToday) ?? new Date(date).toISOString().slice(0, 10)
  texts.set(daysFromToday, text)
  return text
}

/** How many days from today that is. */
export const daysTo = (time: string) => (Date.parse(time.slice(0, 10)) - dateOfToday()) / DAY

/** "2026-03-01 18:20:00", so many days from today; the club's records are always fresh. */
export const moment = (daysFromToday: number, time = '10:00') => `${dayText(daysFromToday)} ${time}:00`

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(MOMENT)

let present = { second: 0, text: '' }
export function now() {
  const second = Math.floor(Date.now() / 1000)
  if (second !== present.second) present = { second, text: dayjs().format(MOMENT) }
  return present.text
}

export const weekDay = (time: string) => `周${'日一二三四五六'[new Date(time).getDay()]}`

/** What the clocks show so many hours east of Greenwich, from -12 to 14: a phone does not tell where it is. */
export const clockAt = (zone: number) =>
  new Date(Date.now() + zone * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

/** Nothing in the club goes on past midnight. */
export const anHourAfter = (time: string) =>
  `${time.slice(0, 11)}${String(Number(time.slice(11, 13)) + 1).padStart(2, '0')}${time.slice(13)}`

/** A moment of the past: if it is to be today, no later than now. */
export const past = (daysFromToday: number, time: string) => [moment(daysFromToday, time), now()].sort()[0]

/** "2026-03-01" and so on, both included. */
export const daysBetween = (first: string, last: string) =>
  Array.from({ length: Math.max(dayjs(last).diff(first, 'day') + 1, 0) }, (_, n) =>
    dayjs(first).add(n, 'day').format('YYYY-MM-DD'),
  )
