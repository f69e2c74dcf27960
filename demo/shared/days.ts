import dayjs from 'dayjs'

export const MOMENT = 'YYYY-MM-DD HH:mm:ss'

// Making a book needs thousands of these texts, so they are kept until the day ends: tests move the clock.
const texts = new Map<number, string>()
const DAY = 86_400_000
let today = { begins: 0, ends: 0, date: 0 }

/** Today's date as a moment in Greenwich, where every day has 24 hours. */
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

/** The day that is so many days from today, as "2026-03-01". */
export function dayText(daysFromToday: number) {
  const date = dateOfToday() + daysFromToday * DAY
  const text = texts.get(daysFromToday) ?? new Date(date).toISOString().slice(0, 10)
  texts.set(daysFromToday, text)
  return text
}

/** The number of days from today until then. */
export const daysTo = (time: string) => (Date.parse(time.slice(0, 10)) - dateOfToday()) / DAY

/** A moment so many days from today, as "2026-03-01 18:20:00". So the club's records are never old. */
export const moment = (daysFromToday: number, time = '10:00') => `${dayText(daysFromToday)} ${time}:00`

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(MOMENT)

let present = { second: 0, text: '' }
export function now() {
  const second = Math.floor(Date.now() / 1000)
  if (second !== present.second) present = { second, text: dayjs().format(MOMENT) }
  return present.text
}

export const weekDay = (time: string) => `周${'日一二三四五六'[new Date(time).getDay()]}`

/** The time in a zone, in hours east of Greenwich from -12 to 14. */
export const clockAt = (zone: number) =>
  new Date(Date.now() + zone * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

/** One hour later on the same day, since nothing in the club goes on past midnight. */
export const anHourAfter = (time: string) =>
  `${time.slice(0, 11)}${String(Number(time.slice(11, 13)) + 1).padStart(2, '0')}${time.slice(13)}`

/** A moment in the past. If it is today, it is not later than now. */
export const past = (daysFromToday: number, time: string) => [moment(daysFromToday, time), now()].sort()[0]

/** All days from the first to the last, as "2026-03-01". */
export const daysBetween = (first: string, last: string) =>
  Array.from({ length: Math.max(dayjs(last).diff(first, 'day') + 1, 0) }, (_, n) =>
    dayjs(first).add(n, 'day').format('YYYY-MM-DD'),
  )

/** On how many days these moments are. */
export const countDays = (times: string[]) => new Set(times.map((time) => time.slice(0, 10))).size
