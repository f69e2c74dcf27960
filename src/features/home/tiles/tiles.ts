/*
 * Lists what the home screen can offer: three arrays of tiles, gathered in `groups` under their
 * titles. The arrays are built once when the module loads, so a tile holds functions instead of
 * answers: `isShown` decides with the `Means` it is given at that moment, and `tap` acts or opens
 * a page. `may` turns permission codes into such a test, and `unlessOwnOnly` guards a tap that
 * leads to figures of the whole store. Filtering the tiles and calling `tap` are left to whoever
 * reads `groups`.
 */
import type { Component } from 'vue'
import IconBarbell from '~icons/ph/barbell-fill'
import IconBooking from '~icons/ph/calendar-plus-fill'
import IconRegister from '~icons/ph/cash-register-fill'
import IconLessons from '~icons/ph/chalkboard-teacher-fill'
import IconDonut from '~icons/ph/chart-donut-fill'
import IconProfit from '~icons/ph/chart-line-up-fill'
import IconFeedback from '~icons/ph/chat-text-fill'
import IconHistory from '~icons/ph/clock-counter-clockwise-fill'
import IconShifts from '~icons/ph/clock-user-fill'
import IconCoins from '~icons/ph/coins-fill'
import IconPayment from '~icons/ph/credit-card-fill'
import IconFolder from '~icons/ph/folder-user-fill'
import IconTraining from '~icons/ph/graduation-cap-fill'
import IconDeposit from '~icons/ph/hand-coins-fill'
import IconHeart from '~icons/ph/heartbeat-fill'
import IconImages from '~icons/ph/images-fill'
import IconLightning from '~icons/ph/lightning-fill'
import IconSales from '~icons/ph/list-magnifying-glass-fill'
import IconMedal from '~icons/ph/medal-fill'
import IconPlayback from '~icons/ph/monitor-play-fill'
import IconBody from '~icons/ph/person-arms-spread-fill'
import IconPower from '~icons/ph/power-fill'
import IconCode from '~icons/ph/qr-code-fill'
import IconRanking from '~icons/ph/ranking-fill'
import IconReceipt from '~icons/ph/receipt-fill'
import IconFace from '~icons/ph/scan-smiley-fill'
import IconCamera from '~icons/ph/security-camera-fill'
import IconSignature from '~icons/ph/signature-fill'
import IconStamp from '~icons/ph/stamp-fill'
import IconSwap from '~icons/ph/swap-fill'
import IconTarget from '~icons/ph/target-fill'
import IconTicket from '~icons/ph/ticket-fill'
import IconProspect from '~icons/ph/user-plus-fill'
import IconWallet from '~icons/ph/wallet-fill'
import { open, pageInFront } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { CHECK_APP_PERMISSION } from '@/shared/session/appPermission'
import { checkPermission, seesOwnDataOnly } from '@/shared/session/rights'
import { holdsAny, MANAGER } from '@/shared/staff/jobs'
import type { StaffRecord } from '../useStaff'

/** What decides which tiles a person sees. */
export interface Means {
  /**
   * `approval` counts for the transfer and approval tiles, while `job` and `userId` decide where
   * the AI record tile leads.
   */
  staff: StaffRecord
  /**
   * The codes that `may` tests against. Tiles that call `checkPermission` with a code alone do not
   * pass this list on.
   */
  permissions: readonly string[]
  /** Contracts can be written in this store, and the person has a job that writes them. */
  btnPermission: boolean
  /** The person has a job that wins members. */
  addPermission: boolean
  /**
   * The booking tile has no page of its own here, so the screen that supplies the means decides
   * what its tap does.
   */
  chooseBooking: () => void
}

/** What a tile is about: money and contracts, people and lessons, results, or the building. */
export type TileTone = 'green' | 'indigo' | 'amber' | 'slate'

export interface Tile {
  text: string
  icon: Component
  tone: TileTone
  /** Without this everybody sees the tile. */
  isShown?: (means: Means) => boolean
  /**
   * Handlers return different things, such as what `open` gives or nothing, so a caller cannot
   * count on a value.
   */
  tap: (means: Means) => unknown
}

/**
 * Builds a test that passes as soon as one of the codes is granted. With 'staffApp:training' and
 * 'staffApp:prainingPlan', a person who has just the second still passes. Without codes `some`
 * gives false, and the tile would stay hidden.
 */
const may =
  (...codes: string[]) =>
  ({ permissions }: Means) =>
    codes.some((code) => checkPermission(code, permissions))

/** Reports over the whole store are not for people who see only their own data. */
const unlessOwnOnly = (go: () => unknown) => () =>
  seesOwnDataOnly() ? pageInFront().toast('暂无权限，请联系管理员') : go()

/**
 * Chooses between two pages at the moment of the tap, so a change of rights since the tiles were
 * drawn still counts.
 */
function openClassData() {
  // This comes before the stored level is looked at: whoever sees only their own data gets their
  // own page, whatever that level is.
  if (seesOwnDataOnly()) return open('/pages/mine/classData/selfClassData')
  // The level may be stored as text, and `Number` makes '2' match like 2. A missing one becomes
  // NaN, which is not in the list, so no page opens.
  if ([2, 3].includes(Number(stored('dataAuthority')))) return open('/pages/mine/classData/classData')
}

/**
 * The camera permission is settled before the page opens. If it is not granted, the person stays
 * on the home screen.
 */
async function openFaceEnrolment() {
  const tips = '需要申请您的相机/麦克风权限用于身份认证'
  if (await CHECK_APP_PERMISSION({ value: 'CAMERA', tips })) await open('/pages/home/face/faceNew')
}

/**
 * One of these is enough for the transfer tile, so adding a code here widens the circle of people
 * who see it.
 */
const transferCodes = [
  'staffApp:memberTransfer',
  'staffApp:transactionInvoicing',
  'staffApp:contractCenter',
  'staffApp:approvalCenter',
  'smcard:turnCard',
  'mcourse:turnCourse',
  'mgrouping:turnCourse',
]
/**
 * Three separate ways in: a code from the list, a job that writes contracts in this store, or
 * `approval` 1. Somebody with no code at all and `approval` 1 therefore sees the tile.
 */
const canMemberTransfer = (means: Means) =>
  may(...transferCodes)(means) || means.btnPermission || isSame(means.staff.approval, 1)

const everyday: Tile[] = [
  {
    text: '快速开单',
    icon: IconLightning,
    tone: 'green',
    // There is no `isShown` here, so this group has a tile even for a person without any rights.
    tap: () => open('/pages/openOrder/quickBilling/quickBilling'),
  },
  {
    text: '交易开单',
    icon: IconRegister,
    tone: 'green',
    // Both are needed: the code alone does not help in a store where contracts cannot be written
    // or with a job that does not write them.
    isShown: (means) => means.btnPermission && may('staffApp:transactionInvoicing')(means),
    tap: () => open('/pages/openOrder/index'),
  },
  {
    text: '转卡/转课',
    icon: IconSwap,
    tone: 'green',
    isShown: canMemberTransfer,
    tap: () => open('/pages/memberTransfer/list'),
  },
  {
    text: '团购核销',
    icon: IconTicket,
    tone: 'green',
    // The code is checked without `means.permissions`, so another list in the means does not
    // change this answer.
    isShown: () => checkPermission('staff:mtMainBtn'),
    tap: () => open('/pages/home/meiTuan/list'),
  },
  {
    text: '定金预收',
    icon: IconDeposit,
    tone: 'green',
    isShown: may('staffApp:advancePaymentDeposit'),
    tap: () => open('/pages/mine/deposit/list'),
  },
  {
    text: '开单历史',
    icon: IconHistory,
    tone: 'green',
    isShown: may('staffApp:sysUserInvoicingLog'),
    tap: () => open('/pages/openOrder/openOrderHistory'),
  },
  {
    text: '订单补款',
    icon: IconReceipt,
    tone: 'green',
    isShown: may('staffApp:sysUserInvoicingLog'),
    // Depends on the same code as the invoicing history, so the two tiles come and go together.
    tap: () => open('/pages/openOrder/supplement/supplement'),
  },
  {
    text: '会员档案',
    icon: IconFolder,
    tone: 'indigo',
    isShown: may('staffApp:prainingPlan'),
    tap: () => open('/pages/home/trainingPlan/planList'),
  },
  {
    text: '训练模板',
    icon: IconBarbell,
    tone: 'indigo',
    isShown: may('staffApp:training', 'staffApp:prainingPlan'),
    // Whoever sees the member files tile also sees this one, as its code is among the two accepted
    // here. The reverse does not hold: 'staffApp:training' alone shows just the templates.
    tap: () => open('/pages/home/trainingPlan/templateList'),
  },
  {
    text: '课程预约',
    icon: IconBooking,
    tone: 'indigo',
    isShown: may('staffApp:privateEducationAppointment'),
    tap: (means) => means.chooseBooking(),
  },
]

/**
 * Each of these tiles has a test, so the group can end up empty for a person without rights.
 * Passing the test is not always the last word: the two taps wrapped in `unlessOwnOnly` may still
 * answer with a message.
 */
const figures: Tile[] = [
  {
    text: '销售明细',
    icon: IconSales,
    tone: 'amber',
    isShown: may('staffApp:saleDetail'),
    tap: () => open('/pages/home/saleDetail/saleDetail'),
  },
  {
    text: '业绩报表',
    icon: IconTarget,
    tone: 'amber',
    isShown: may('staffApp:storeReport'),
    tap: unlessOwnOnly(() => open('/pages/mine/storeReport/storeReport')),
  },
  {
    text: '运动数据',
    icon: IconHeart,
    tone: 'indigo',
    isShown: may('staffApp:motionData'),
    tap: () => open('/pages/home/motion/list'),
  },
  { text: '上课数据', icon: IconLessons, tone: 'indigo', isShown: may('staffApp:classData'), tap: openClassData },
  {
    text: '数据分析',
    icon: IconDonut,
    tone: 'amber',
    isShown: may('staffApp:dataAnalysis'),
    tap: () => open('/pages/home/performanceAnalysis/index'),
  },
  {
    text: '薪酬报表',
    icon: IconCoins,
    tone: 'amber',
    isShown: may('staffApp:salaryReport'),
    tap: () => open('/pages/mine/SalaryReport/SalaryReport'),
  },
  {
    text: '利润报表',
    icon: IconProfit,
    tone: 'amber',
    isShown: may('staffApp:profitReport'),
    tap: unlessOwnOnly(() => open('/pages/home/profitReport/profitReport')),
  },
  {
    text: '我的薪酬',
    icon: IconWallet,
    tone: 'amber',
    // Like the voucher tile, this asks `checkPermission` without handing over the list from the
    // means.
    isShown: () => checkPermission('staffApp:mySalary'),
    tap: () => open('/pages/home/MySalaryReport/index'),
  },
  {
    text: '积分管理',
    icon: IconMedal,
    tone: 'amber',
    isShown: may('staff:sysUserPoints'),
    tap: () => open('/pages/home/points/index'),
  },
  {
    text: '付款单',
    icon: IconPayment,
    tone: 'green',
    isShown: may('staffApp:paymentRead'),
    tap: () => open('/pages/home/payment/index'),
  },
]

/**
 * Three tiles here have no test and are there for everybody: the material library, the AI body
 * records and the feedback.
 */
const services: Tile[] = [
  {
    text: '添加潜客',
    icon: IconProspect,
    tone: 'indigo',
    // `addPermission` speaks for the job and the code for the right. Either one alone leaves the
    // tile hidden.
    isShown: (means) => means.addPermission && may('staffApp:addPotentialCustomers')(means),
    tap: () => open('/pages/member/addMember/addMember'),
  },
  {
    text: '推广码',
    icon: IconCode,
    tone: 'indigo',
    isShown: may('staffApp:promotionCode'),
    tap: () => open('/pages/mine/QRCode/QRCode'),
  },
  {
    text: '私教排班',
    icon: IconShifts,
    tone: 'indigo',
    isShown: may('staffApp:privateTeachingScheduling'),
    tap: () => open('/pages/mine/StaffScheduling/index'),
  },
  {
    text: '合同中心',
    icon: IconSignature,
    tone: 'green',
    isShown: may('staffApp:contractCenter'),
    tap: () => open('/pages/openOrder/ApplicationRecord', { approvalStatus: 1 }),
  },
  {
    text: '审批中心',
    icon: IconStamp,
    tone: 'green',
    // Here `approval` 1 and the code must come together, while for the transfer tile either is
    // enough. With `approval` 1 but no code, a person sees the transfer tile and not this one.
    isShown: (means) => isSame(means.staff.approval, 1) && may('staffApp:approvalCenter')(means),
    tap: () => open('/pages/openOrder/ApprovalCenter/ApprovalCenter'),
  },
  {
    text: '绩效考核',
    icon: IconRanking,
    tone: 'amber',
    isShown: may('staff:PerformanceCheck'),
    tap: () => open('/pages/home/kpiManage/kpiManage'),
  },
  { text: '素材库', icon: IconImages, tone: 'slate', tap: () => open('/pages/home/Material/file') },
  {
    text: '培训管理',
    icon: IconTraining,
    tone: 'slate',
    isShown: may('staff:sysUserTrain'),
    tap: () => open('/pages/home/TrainingData/list'),
  },
  {
    text: '智慧监控',
    icon: IconCamera,
    tone: 'slate',
    isShown: may('staffApp:camera'),
    tap: () => open('/pages/home/monitor/list'),
  },
  {
    text: '远端回放',
    icon: IconPlayback,
    tone: 'slate',
    isShown: may('staffApp:camera'),
    // Shares its code with the live monitor tile, so a person gets both or neither.
    tap: () => open('/pages/home/monitor/videoChannelList'),
  },
  {
    text: '电源控制',
    icon: IconPower,
    tone: 'slate',
    isShown: may('staffApp:switchControl'),
    tap: () => open('/pages/home/powerControl/index'),
  },
  {
    text: 'AI体测记录',
    icon: IconBody,
    tone: 'indigo',
    // Managers come to the staff page first, others go straight to their own records. Until the
    // profile has loaded, `staff.userId` is undefined, and the stored id takes its place.
    tap: ({ staff }) =>
      holdsAny(staff.job, MANAGER)
        ? open('/pages/home/AiRecord/staff')
        : open('/pages/home/AiRecord/record', { sysUserId: staff.userId ?? stored('userId') }),
  },
  { text: '录入人脸', icon: IconFace, tone: 'indigo', isShown: may('staff:sysUserUploadFace'), tap: openFaceEnrolment },
  { text: '意见反馈', icon: IconFeedback, tone: 'slate', tap: () => open('/pages/home/Feedback/Feedback') },
]

/**
 * The groups and their tiles are plain constants shared by all readers, so a reader should filter
 * into a new array and leave these unchanged.
 */
export const groups = [
  { title: '常用功能', tiles: everyday },
  { title: '数据中心', tiles: figures },
  { title: '服务中心', tiles: services },
]
