import type { Timer } from '@/api/powerSwitches'

/** By their place in the back end's text, which counts from 1. */
export const WEEKDAYS = [...'一二三四五六日'].map((day) => `周${day}`)

/** "1,3" as "周一、周三". */
export const weekdaysIn = ({ weekStr }: Timer) =>
  (weekStr ?? '')
    .split(',')
    .filter(Boolean)
    .map((day) => WEEKDAYS[Number(day) - 1])
    .join('、')
