import type { Timer } from '@/api/powerSwitches'

/** The back end numbers the days from 1 in this order. */
export const WEEKDAYS = [...'一二三四五六日'].map((day) => `周${day}`)

/** "1,3" as "周一、周三". */
export const weekdaysIn = ({ weekStr }: Timer) =>
  (weekStr ?? '')
    .split(',')
    .filter(Boolean)
    .map((day) => WEEKDAYS[Number(day) - 1])
    .join('、')
