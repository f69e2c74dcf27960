/*
 * Holds the skeleton's home screen tiles as plain data: three titled groups of 10, 10 and 14, in a
 * fixed order. Each icon is imported on its own through a `~icons/` path, which the build turns
 * into a Vue component, so only the icons named here are bundled. The table decides nothing
 * itself: a tile merely carries the right it depends on, and whoever reads `groups` has to apply
 * it.
 */
import type { Component } from 'vue'
import IconBarbell from '~icons/ph/barbell-fill'
import IconBooking from '~icons/ph/calendar-plus-fill'
import IconRegister from '~icons/ph/cash-register-fill'
import IconDonut from '~icons/ph/chart-donut-fill'
import IconProfit from '~icons/ph/chart-line-up-fill'
import IconLessons from '~icons/ph/chalkboard-teacher-fill'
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

/**
 * Five tiles have no `code` and so name no right at all, such as '快速开单' and '意见反馈'. A reader must
 * treat a missing `code` as "no right needed", not as a right that was refused.
 */
interface Tile {
  /**
   * The bench finds what it taps by comparing the whole trimmed text of buttons and spans, so the
   * wording must match exactly. `goThrough` taps '意见反馈' and '素材库' on both sides and waits for
   * '绩效考核' on the home screen; changing one of these here alone would leave the skeleton's run
   * without its target.
   */
  text: string
  /**
   * The component itself, not its name, so an icon that does not exist fails in the build instead
   * of leaving a gap on the screen.
   */
  icon: Component
  /** The right that shows it. */
  code?: string
}

/**
 * Texts are unique across the groups, but codes are not: '开单历史' and '订单补款' share one, as do '智慧监控'
 * and '远端回放'. Use the text, not the code, wherever a tile needs a key.
 */
export const groups: { title: string; tiles: Tile[] }[] = [
  {
    title: '常用功能',
    tiles: [
      { text: '快速开单', icon: IconLightning },
      { text: '交易开单', icon: IconRegister, code: 'staffApp:transactionInvoicing' },
      { text: '转卡/转课', icon: IconSwap },
      { text: '团购核销', icon: IconTicket, code: 'staff:mtMainBtn' },
      { text: '定金预收', icon: IconDeposit, code: 'staffApp:advancePaymentDeposit' },
      { text: '开单历史', icon: IconHistory, code: 'staffApp:sysUserInvoicingLog' },
      { text: '订单补款', icon: IconReceipt, code: 'staffApp:sysUserInvoicingLog' },
      { text: '会员档案', icon: IconFolder, code: 'staffApp:prainingPlan' },
      { text: '训练模板', icon: IconBarbell, code: 'staffApp:training' },
      { text: '课程预约', icon: IconBooking, code: 'staffApp:privateEducationAppointment' },
    ],
  },
  {
    title: '数据中心',
    tiles: [
      { text: '销售明细', icon: IconSales, code: 'staffApp:saleDetail' },
      { text: '业绩报表', icon: IconTarget, code: 'staffApp:storeReport' },
      { text: '运动数据', icon: IconHeart, code: 'staffApp:motionData' },
      { text: '上课数据', icon: IconLessons, code: 'staffApp:classData' },
      { text: '数据分析', icon: IconDonut, code: 'staffApp:dataAnalysis' },
      { text: '薪酬报表', icon: IconCoins, code: 'staffApp:salaryReport' },
      { text: '利润报表', icon: IconProfit, code: 'staffApp:profitReport' },
      { text: '我的薪酬', icon: IconWallet, code: 'staffApp:mySalary' },
      { text: '积分管理', icon: IconMedal, code: 'staff:sysUserPoints' },
      { text: '付款单', icon: IconPayment, code: 'staffApp:paymentRead' },
    ],
  },
  {
    title: '服务中心',
    tiles: [
      { text: '添加潜客', icon: IconProspect, code: 'staffApp:addPotentialCustomers' },
      { text: '推广码', icon: IconCode, code: 'staffApp:promotionCode' },
      { text: '私教排班', icon: IconShifts, code: 'staffApp:privateTeachingScheduling' },
      { text: '合同中心', icon: IconSignature, code: 'staffApp:contractCenter' },
      { text: '审批中心', icon: IconStamp, code: 'staffApp:approvalCenter' },
      { text: '绩效考核', icon: IconRanking, code: 'staff:PerformanceCheck' },
      { text: '素材库', icon: IconImages },
      { text: '培训管理', icon: IconTraining, code: 'staff:sysUserTrain' },
      { text: '智慧监控', icon: IconCamera, code: 'staffApp:camera' },
      { text: '远端回放', icon: IconPlayback, code: 'staffApp:camera' },
      { text: '电源控制', icon: IconPower, code: 'staffApp:switchControl' },
      { text: 'AI体测记录', icon: IconBody },
      { text: '录入人脸', icon: IconFace, code: 'staff:sysUserUploadFace' },
      { text: '意见反馈', icon: IconFeedback },
    ],
  },
]
