import { setTimeout as pause } from 'node:timers/promises'
import type { Tab, Time } from './tab'

/** The app takes no tap for 350 ms after a page has come or gone, and a slowed processor is late to end that. */
export const QUIET = 600

/** Each screen's way from the home screen, and the words that tell that it stands. */
export interface Screen {
  what: string
  /** Times as long as the bare page at most, 1.5 if not told. */
  most?: number
  words: string[]
  /** Loaded anew. The splash waits 1.5 s by design, so the login and the home screen are opened by their own addresses. */
  load?: string
  /** A text to tap, or an address to turn to. */
  tap?: string
  turn?: string
  /** The next one is reached from it, not from the home screen. */
  stays?: true
}

export const LOG = '/pages/home/trainingPlan/logEdit?logId=1&num=1&mCourseId=1&countLog=12'
export const PAYMENTS = '/pages/home/payment/index'
export const TRANSFERS = '/pages/memberTransfer/list'
export const CAMERA = '/pages/home/monitor/videoPlayback?cameraId=7001'
export const HOME = '/pages/index/index'

export const screens = {
  login: { what: 'Ready at the login', most: 1.25, load: '/pages/login/login', words: ['欢迎您使用', '注册'] },
  home: { what: 'Ready at the home screen', most: 1.25, load: HOME, words: ['周敏', '绩效考核', '意见反馈'] },
  first: { what: 'Opening a page', tap: '意见反馈', words: ['会员10'] },
  again: { what: 'Opening it again', tap: '意见反馈', words: ['会员10'] },
  visitors: { what: 'Opening a member list', tap: '在场会员', words: ['会员10'] },
  profile: {
    what: "Opening a member's profile",
    turn: '/pages/member/memberList/memberDetail?id=20001',
    words: ['张雅宁', '天前'],
  },
  contract: {
    what: 'Opening a contract to sign',
    turn: '/pages/Contract/index',
    words: ['会员服务合同', '张雅宁', '人民法院管辖'],
  },
  sales: {
    what: 'Opening the sales report',
    turn: '/pages/home/saleDetail/saleDetail',
    words: ['林可心', '合计汇总（'],
  },
  stores: {
    what: 'Opening the store report',
    turn: '/pages/mine/storeReport/storeReport',
    words: ['当月净业绩', 'Tessaro 城西店', '完成率'],
  },
  scores: {
    what: 'Opening a KPI form',
    turn: '/pages/home/kpiManage/kpiDetail?id=7018&type=admin&status=1',
    words: ['考评人评分', '器械归位'],
  },
  offers: { what: 'Opening the catalogue', turn: '/pages/openOrder/index', words: ['年卡', '立即开单'] },
  order: {
    what: 'Opening the card form',
    // the number is added when the club has told one
    turn: '/pages/openOrder/Membership/open?memberContractId=',
    words: ['购买会员', '合同审批人员', '生成签订码'],
  },
  billing: {
    what: 'Opening quick billing',
    turn: '/pages/openOrder/quickBilling/quickBilling',
    words: ['收款备注', '生成收款码'],
  },
  transfers: { what: 'Opening the transfers', turn: TRANSFERS, words: ['签署中 1/3', '会员15'] },
  payments: { what: 'Opening the payable orders', turn: PAYMENTS, words: ['80,000.00', '接待会员2'] },
  log: { what: 'Opening a training log', turn: LOG, words: ['杠铃深蹲1', '杠铃深蹲40', '编辑'] },
  camera: { what: 'Opening a camera', turn: CAMERA, words: ['通道在线', '实时截图'] },
  dashboard: {
    what: 'Opening the business analysis',
    turn: '/pages/home/performanceAnalysis/index',
    words: ['当月累计交易金额', '私教包月', '吴昊'],
    stays: true,
  },
  members: {
    what: 'Changing to its member tab',
    tap: '会员分析',
    words: ['累计人数', '26-35岁', '1001-5000元'],
  },
  list: { what: 'Opening a list of 1,000 rows', tap: '素材库', words: ['会员1000'] },
} satisfies Record<string, Screen>
export type Name = keyof typeof screens

/** Opens the screens one after the other, in the app or in the bare pages. */
export async function goThrough(tab: Tab, side: 'app' | 'skeleton', token: string, names: Name[]) {
  const times: Partial<Record<Name, Time>> = {}
  const addressOf = (name: Name, route: string) => (side === 'app' ? `#${route}` : `#${name}`)
  for (const name of names) {
    const { load, tap, turn, words, stays }: Screen = screens[name]
    if (load) {
      const keep = `localStorage.setItem("token", ${JSON.stringify(token)})`
      await tab.run(name === 'login' ? 'localStorage.removeItem("token")' : keep)
      times[name] = await tab.load((side === 'app' ? '' : 'skeleton/index.html') + addressOf(name, load), ...words)
      if (name === 'home') await (side === 'app' ? tab.settled() : pause(QUIET))
    } else {
      times[name] = await (tap ? tab.tap(tap, ...words) : tab.turnTo(addressOf(name, turn!), ...words))
      if (!stays) await tab.run('history.back()')
      await pause(QUIET)
    }
  }
  return times
}
