/**
 * Puts together the permission codes of each role from shared lists when the module loads. The
 * codes in `everyone` reach each role, either directly or through `selling` or `coaching`, and
 * `leading` is added on top for those who run a team. `manager` joins both job lists, so its codes
 * go through a `Set`: the five of `everyone` and two others would otherwise stand there twice.
 */
const everyone = [
  'staffApp:mySalary',
  'staff:PerformanceCheck',
  'staff:sysUserTrain',
  'staff:sysUserPoints',
  'staffApp:promotionCode',
]

const selling = [
  ...everyone,
  'staffApp:transactionInvoicing',
  'staffApp:sysUserInvoicingLog',
  'staffApp:advancePaymentDeposit',
  'staffApp:addPotentialCustomers',
  'staffApp:contractCenter',
  'staffApp:memberTransfer',
  'staffApp:giftCardGive',
  'staffApp:saleDetail',
  'staff:mtMainBtn',
  'smcard:turnCard',
]

const coaching = [
  ...everyone,
  'staffApp:prainingPlan',
  'staffApp:training',
  'staffApp:privateEducationAppointment',
  'staffApp:privateTeachingScheduling',
  'staffApp:addPotentialCustomers',
  'staffApp:motionData',
  'staffApp:classData',
  'staffApp:saleDetail',
  'mcourse:turnCourse',
  'mgrouping:turnCourse',
]

/**
 * Lacks the codes of `everyone`, so it only works as an addition to a list that has them.
 */
const leading = ['staffApp:storeReport', 'staffApp:dataAnalysis', 'staffApp:assignMembership', 'staffApp:assignCoaches']

/** Permission codes by role. The app shows a tile, button or page only to people who have its code. */
export const rights = {
  frontDesk: [...everyone, 'staff:sysUserUploadFace', 'staffApp:switchControl'],
  groupCoach: [...everyone, 'staffApp:classData', 'staffApp:motionData', 'staffApp:training'],
  sales: selling,
  salesLead: [...selling, ...leading],
  coach: coaching,
  deputy: [...everyone, 'staffApp:storeReport', 'staffApp:profitReport', 'staffApp:classData', 'staffApp:paymentRead'],
  manager: [
    ...new Set([
      ...selling,
      ...coaching,
      ...leading,
      'staffApp:approvalCenter',
      'staffApp:salaryReport',
      'staffApp:profitReport',
      'staffApp:paymentRead',
      'staffApp:paymentPay',
      'staffApp:camera',
      'staffApp:switchControl',
      'staff:sysUserUploadFace',
    ]),
  ],
} satisfies Record<string, string[]>

/**
 * `satisfies` checks the lists but keeps the literal keys, so this is a union of the seven role
 * names and a post with an unknown role does not compile.
 */
export type Rights = keyof typeof rights
