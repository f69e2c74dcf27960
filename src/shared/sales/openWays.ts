/** Codes for when a card or course begins. */
export const AT_ONCE = 1
const ON_A_DAY = 2
export const AT_THE_FIRST_VISIT = 3
export const openWayList = [
  { value: AT_ONCE, text: '立即生效' },
  { value: ON_A_DAY, text: '指定日期生效' },
  { value: AT_THE_FIRST_VISIT, text: '到店生效' },
]
