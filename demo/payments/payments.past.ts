/*
 * Builds the payable orders that the club starts with. Rows written by hand and generated ones
 * share one short form, in yuan and in days from today, and pastPayables expands both into full
 * orders in cents. The position in the joined list gives id, order number, subject and applicant,
 * so a row put in between shifts those of all rows after it.
 */
import type { Club } from '../club'
import { dayText, moment, past } from '../shared/days'
import type { MadePayment, Payable, Payables } from './payments'

const subjects = ['泰萨罗体育管理有限公司', '泰萨罗（滨江）健身有限公司']

type Row = [
  daysAgo: number,
  summary: string,
  payee: string,
  /** In yuan. */
  total: number,
  more?: Partial<Omit<Payable, 'payments' | 'deductions'>> & {
    /** In how many days the order is due. */
    due?: number
    /**
     * Newest first, since the numbers count down to 1 at the last entry. A field given here
     * replaces its default even if it is undefined, which is how the carried-over sum comes to
     * have no time.
     */
    paid?: (Partial<MadePayment> & { yuan: number })[]
    /**
     * A reason in withdrawn marks the deduction as taken back.
     */
    deducted?: { yuan: number; subject: string; remark: string; withdrawn?: string }[]
  },
]

// prettier-ignore
const told: Row[] = [
  [0, '滨江店本季场地租金', '滨江置业', 86_000, { due: 6, isScheduled: true, plan: '场地租金', remark: '按季支付，发票已到' }],
  [0, '跑步机皮带与润滑油', '力健器材', 12_480.5, { due: 3, isScheduled: true }],
  [1, '更衣室淋浴改造第二期', '远景装饰工程', 238_600, { isRenovation: true, due: 12, plan: '湖畔店改造', paid: [{ yuan: 100_000, channel: '银行转账', remark: '首付款' }], stores: [{ storeId: 102, percent: 100 }] }],
  [1, '空调清洗', '清风机电', 3_200, { due: -1 }],
  [2, '瑜伽垫与弹力带春季补货余款', '动静体育用品', 5_688.88, { isApproved: false }],
  [2, '操房音响维修', '声海科技', 1_450, { due: -1, paid: [{ yuan: 450, channel: '微信', remark: '' }] }],
  [3, '三店保险年费', '安诚保险', 45_000, { due: 20, isScheduled: true, stores: [{ storeId: 101, percent: 50 }, { storeId: 102, percent: 30 }, { storeId: 103, percent: 20 }] }],
  [4, '泳池水处理', '净源水务', 9_800, { paid: [{ yuan: 9_800, channel: '银行转账', remark: '' }] }],
  [5, '前台制服', '锦衣服饰', 4_260, { status: 2 }],
  [6, '饮水机租用', '甘泉饮水', 0, { status: 3 }],
  [7, '城西店开业装修尾款', '远景装饰工程', 1_280_000, { isRenovation: true, due: 30, deducted: [{ yuan: 30_000, subject: '质保金', remark: '两年后退还' }, { yuan: 5_000, subject: '工期延误', remark: '', withdrawn: '甲方原因' }], paid: [{ yuan: 600_000, channel: '银行转账', remark: '' }, { yuan: 200_000, channel: '银行转账', remark: '重复登记', withdrawn: '重复登记' }] }],
  [8, '集团品牌授权年费', '泰萨罗控股集团有限公司（上海自由贸易试验区临港新片区）', 360_000],
  [9, '会员大会场地', '云海酒店', 20_000, { due: -6, paid: [{ yuan: 20_600, channel: '支付宝', remark: '多付了服务费' }] }],
  [10, '全年快递费', '迅达速运', 30_000, { paid: Array.from({ length: 45 }, (_, n) => ({ yuan: 500 + n, channel: n % 3 ? '支付宝' : '现金', remark: n % 5 ? '' : `第${45 - n}笔` })) }],
  [12, '旧系统结转', '力健器材', 66_000, { paid: [{ yuan: 40_000, isSum: true, time: undefined, channel: undefined, remark: '' }] }],
  [14, '器械保养', '力健器材', 7_777, { deducted: [{ yuan: 7_777, subject: '折让', remark: '以旧换新' }] }],
]

const suppliers = ['力健器材', '清风机电', '动静体育用品', '甘泉饮水', '锦衣服饰']
const goods = ['毛巾清洗', '灯具更换', '消毒用品', '宣传印刷', '网络服务', '地胶修补']

/** Enough orders to fill several pages, and more small ones of one supplier than can be paid together. */
const many = (): Row[] => [
  ...Array.from({ length: 34 }, (_, n): Row => {
    // Every fourth order is paid in full by a single payment.
    const isPaid = n % 4 === 3
    const total = 600 + n * 137
    const daysAgo = 16 + n
    // Where n is a multiple of 3 there is no agreed day. Otherwise it lies in the past from n = 11
    // on: n = 20 was due 10 days ago.
    return [
      daysAgo,
      `${goods[n % goods.length]}（${Number(dayText(-daysAgo).slice(5, 7))}月）`,
      suppliers[n % suppliers.length],
      total,
      {
        due: n % 3 ? 10 - n : undefined,
        isScheduled: n % 7 === 0,
        paid: isPaid ? [{ yuan: total, channel: '银行转账', remark: '' }] : [],
      },
    ]
  }),
  ...Array.from({ length: 210 }, (_, n): Row => [60 + n, `日常保洁第${210 - n}次`, '洁净保洁', 80]),
]

/**
 * Rounding mends what floating point leaves behind: 4.35 * 100 is 434.99999999999994 and becomes
 * 435. The text must be a whole number, because BigInt reads it later and throws on a fraction.
 */
const cents = (yuan: number) => String(Math.round(yuan * 100))

export function pastPayables({ staff }: Club): Payables {
  const orders = [...told, ...many()].map(([daysAgo, summary, payee, total, more = {}], n): Payable => {
    // These three are in the short form and need converting, so they are taken out before rest
    // overrides the defaults.
    const { due, paid = [], deducted = [], ...rest } = more
    // The 260 rows get ids from 9001 on and fit the three digits at the end of orderNo. The
    // version starts at 1 and is one higher for each payment already made.
    return {
      id: 9001 + n,
      orderNo: `FK${dayText(-daysAgo).replaceAll('-', '')}${String(n + 1).padStart(3, '0')}`,
      isRenovation: false,
      summary,
      subject: subjects[n % 2],
      payee,
      applicant: staff[n % 3].fullName,
      submitTime: past(-daysAgo, '09:30'),
      agreedDay: due === undefined ? undefined : dayText(due),
      total: cents(total),
      status: 1,
      isApproved: true,
      isScheduled: false,
      remark: '',
      stores: [{ storeId: 101, percent: 100 }],
      version: 1 + paid.length,
      ...rest,
      deductions: deducted.map(({ yuan, ...entry }, index) => ({ id: index + 1, amount: cents(yuan), ...entry })),
      payments: paid.map(({ yuan, ...entry }, index) => ({
        id: paid.length - index,
        amount: cents(yuan),
        time: moment(-daysAgo, '16:20'),
        remark: '',
        ...entry,
      })),
    }
  })
  // No request has been handled yet, so the first use of any requestId counts as new.
  return { orders, outcomes: new Map() }
}
