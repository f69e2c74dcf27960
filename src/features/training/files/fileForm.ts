import type { Named } from '@/api/types'

const numbered = (...names: string[]): Named[] => names.map((name, place) => ({ id: String(place + 1), name }))

// The back end stores these names. The codes are only used within the form.
export const courseTypeList = numbered(
  ...['常规私教', '运动康复', '拉伸', '拳击', '普拉提', '瑜伽', '游泳', '青少年体适能'],
)
export const courseTargetList = numbered('增肌', '减脂', '塑型', '体适能', '运动康复')

export const codeOf = (list: Named[], name?: string) => String(list.find((one) => one.name === name)?.id ?? '')
export const nameOf = (list: Named[], code: string) => list.find(({ id }) => id === code)?.name
