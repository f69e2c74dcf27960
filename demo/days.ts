import dayjs from 'dayjs'

export const MOMENT = 'YYYY-MM-DD HH:mm:ss'

/** "2026-03-01 18:20:00", so many days from today; the club's records are always fresh. */
export const moment = (daysFromToday: number, time = '10:00') =>
  `${dayjs().add(daysFromToday, 'day').format('YYYY-MM-DD')} ${time}:00`

export const minutesAgo = (minutes: number) => dayjs().subtract(minutes, 'minute').format(MOMENT)

export const hoursLater = (time: string, hours = 1) => dayjs(time).add(hours, 'hour').format(MOMENT)

export const now = () => dayjs().format(MOMENT)

/** The same for what has happened already: today's comes no later than now. */
export const past = (daysFromToday: number, time: string) => [moment(daysFromToday, time), now()].sort()[0]

/** "2026-03-01" and so on, both included. */
export const daysBetween = (first: string, last: string) =>
  Array.from({ length: Math.max(dayjs(last).diff(first, 'day') + 1, 0) }, (_, n) =>
    dayjs(first).add(n, 'day').format('YYYY-MM-DD'),
  )
