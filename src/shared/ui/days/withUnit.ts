import type { PickerOption } from 'vant'

const units: Record<string, string> = { year: '年', month: '月', day: '日', hour: '时', minute: '分' }

/** Adds the unit to an option of a wheel: "8月". */
export const withUnit = (wheel: string, option: PickerOption) => ({
  ...option,
  text: `${Number(option.value)}${units[wheel]}`,
})
