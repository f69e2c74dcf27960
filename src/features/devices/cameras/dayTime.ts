import { twoDigits } from '@/shared/lib/dates'

export const SECONDS_OF_DAY = 86_400

/** A second of the day as "09:30:05" or "09:30"; the end of the day is "24:00". */
export function clockOf(seconds: number, withSeconds = true) {
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => twoDigits(Math.floor(part)))
  return parts.slice(0, withSeconds ? 3 : 2).join(':')
}

/** Rounds to a whole second of the day. Its last one is 23:59:59. */
export const withinDay = (seconds: number) => Math.min(SECONDS_OF_DAY - 1, Math.max(0, Math.round(seconds)))
