export interface MadeUpMember {
  id: number
  name: string
  mobile: string
  note: string
}

/** The last one is called "会员" and the count. */
export const members = (count: number): MadeUpMember[] =>
  Array.from({ length: count }, (_, n) => ({
    id: n + 1,
    name: `会员${n + 1}`,
    mobile: String(13900000000 + n * 137),
    note: n % 3 ? '上次到店：昨天' : '还没有来过',
  }))
