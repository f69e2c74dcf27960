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

/** A venue so full that its list has thirty pages, in the back end's words. */
export const visitors = members(300).map(({ id, name, mobile }) => ({
  id,
  fullName: name,
  mobile,
  headImage: `/demo/pictures/face-${(id % 12) + 1}.svg`,
  sex: id % 2,
  memberType: 1 + (id % 3),
  isBuyPrivateCourse: id % 2 === 0,
  lastInStoreTime: '2027-03-01 18:20:00',
  fSaleName: '陈晓雨',
  fCoachName: '林可心',
  fSaleTime: '2026-11-20 10:05:00',
  fCoachTime: '2026-11-21 16:40:00',
}))
export type Visitor = (typeof visitors)[number]

/** Cards on their way to another member, in their last hour: what is left of it changes each second. */
export const waitingTransfers = () =>
  members(60).map(({ id, name, mobile }) => ({
    id,
    status: 10,
    transferMode: 1,
    signedCount: 1,
    goodsType: 1,
    goodsName: '年卡',
    remainQuotaText: '285天',
    sourceMemberName: name,
    sourceMobile: mobile,
    targetMemberName: '郭静雯',
    targetMobile: '13920002193',
    sourceSignStatus: 1,
    targetSignStatus: 0,
    managerSignStatus: 0,
    managerName: '周敏',
    operatorName: '陈晓雨',
    feeSource: 1,
    feeAmount: 200,
    payWayName: '微信收款码',
    submitTime: '2027-03-01 18:20:00',
    expireTime: String(Date.now() + 3_500_000),
  }))
export type WaitingTransfer = ReturnType<typeof waitingTransfers>[number]

/** Sixty departments of a store in six groups, with a thousand people in them. */
export const staffTree = () => {
  const department = (id: number, label: string, rest: object) => ({
    id,
    label,
    children: [],
    sysUserList: [],
    ...rest,
  })
  const people = members(1000).map(({ id, name: fullName }) => ({ id, fullName }))
  const teams = Array.from({ length: 54 }, (_, n) =>
    department(2000 + n, `小组${n + 1}`, { sysUserList: people.filter(({ id }) => id % 54 === n) }),
  )
  const groups = Array.from({ length: 6 }, (_, n) =>
    department(3000 + n, `部门${n + 1}`, { children: teams.slice(n * 9, n * 9 + 9) }),
  )
  return { info: department(4000, '旗舰店', { children: groups }) }
}

/** A brand that owes for a thousand small things; all of them come at once where they can be paid together. */
const orders = members(1000).map(({ id, name }) => ({
  id,
  orderNo: `FK20270301${id}`,
  paymentType: 1 + (id % 2),
  summary: `接待${name}`,
  payeeName: '洁净保洁',
  subjectName: '旗舰店',
  submitTime: '2027-03-01 18:20:00',
  agreedPayDate: '2027-03-20',
  overdue: id % 5 === 0,
  totalAmount: '120.00',
  paidAmount: '40.00',
  deductionAmount: '0.00',
  remainingAmount: '80.00',
  orderStatus: 1,
  approvalStatus: 1,
  pendingPayStatus: 1 + (id % 2),
  version: 1,
  canPay: true,
}))
export type OwedOrder = (typeof orders)[number]
export const payableOrders = ({ page, unsettledOnly }: { page: number; unsettledOnly?: boolean }) => ({
  summary: {
    activeRemainingAmount: '80000.00',
    overdueRemainingAmount: '16000.00',
    paidAmount: '40000.00',
    deductionAmount: '0.00',
  },
  page: { list: unsettledOnly ? orders : orders.slice((page - 1) * 20, page * 20), totalCount: orders.length },
})
