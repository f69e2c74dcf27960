import { staff } from './shared/staff.ts'

/** Every phone gets this code, since no SMS is sent. */
export const smsCode = '246810'

export interface DemoAccount {
  account: string
  password: string
  job: string
  note: string
}

const notes: [account: string, job: string, note: string][] = [
  ['manager', '店长', '三家门店，审批人，数据范围 3（换店后为 2 和 1）'],
  ['sales', '会籍', '两家门店，数据范围 2（换店后为 1）'],
  ['coach', '私人教练', '两家门店，数据范围 1'],
  ['group', '团操教练', '两家门店，数据范围 1'],
  ['staff', '普通员工', '一家门店，数据范围 1'],
]

/** An account for each job. Everybody else in `staff.ts` can sign in as well. */
export const accounts: DemoAccount[] = staff().flatMap(({ account, password }) =>
  notes.filter(([name]) => name === account).map(([, job, note]) => ({ account, password, job, note })),
)
