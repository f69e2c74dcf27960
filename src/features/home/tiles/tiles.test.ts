/*
 * Checks the home screen's tiles without drawing them: who sees which, in what order, and which
 * page a tap opens. `meansOf` builds what a tile gets to know about a person, `names` and
 * `besides` list the tiles shown, and `tap` runs one. `open` is a mock, so routes are read from
 * its calls. Part of what decides a tap lies in storage, such as the data scope, so tests set it
 * there beforehand.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { overlays } from '@/platform/overlays'
import { open } from '@/platform/pages'
import { store } from '@/platform/storage'
import { groups, type Means } from './tiles'

// The rest of the module stays real; `open` alone is replaced, so a tap records its route and goes
// nowhere.
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), open: vi.fn() }))

interface Person {
  job?: number[]
  /**
   * May come as a number or as text, as the cases below use both.
   */
  approval?: number | string
  /** Contracts can be written in this store, and the person has a job that writes them. */
  btnPermission?: boolean
  /**
   * Not enough alone: 添加潜客 also needs its permission code.
   */
  addPermission?: boolean
}

/**
 * The codes go both into storage and into the result, so the two agree whichever one a tile reads.
 * `more` is spread last, so a flag given by the test replaces the `false` before it.
 */
function meansOf(permissions: string[], { job = [], approval, ...more }: Person = {}): Means {
  store('permissions', permissions)
  const staff = { userId: 1007, approval, job, storeList: [], jobList: [], jobId: '', jobName: '' } as Means['staff']
  return { staff, permissions, btnPermission: false, addPermission: false, chooseBooking: () => {}, ...more }
}

/**
 * A tile without `isShown` is for everybody, which is what `?? true` stands for.
 */
const shownTo = (means: Means) => groups.flatMap(({ tiles }) => tiles).filter((tile) => tile.isShown?.(means) ?? true)

const names = (means: Means) => shownTo(means).map((tile) => tile.text)
/**
 * Looks among the shown tiles alone, so tapping a hidden one throws instead of passing unnoticed.
 */
const tap = (text: string, means: Means) =>
  shownTo(means)
    .find((tile) => tile.text === text)!
    .tap(means)

const forEverybody = ['快速开单', '素材库', 'AI体测记录', '意见反馈']
const besides = (means: Means) => names(means).filter((name) => !forEverybody.includes(name))

// The mock and the toast outlive a test. Without this, `lastCall` or a refusal from an earlier
// case would be taken for the present one.
beforeEach(() => {
  vi.mocked(open).mockClear()
  overlays.toast.value = undefined
})

test('nobody goes without these', async () => {
  const means = meansOf([])
  expect(names(means)).toEqual(forEverybody)
  for (const name of forEverybody) await tap(name, means)
  expect(vi.mocked(open).mock.calls).toEqual([
    ['/pages/openOrder/quickBilling/quickBilling'],
    ['/pages/home/Material/file'],
    ['/pages/home/AiRecord/record', { sysUserId: 1007 }],
    ['/pages/home/Feedback/Feedback'],
  ])
})

// Each code is held alone, with no job and no flags. The pages are written in the order of the
// tiles, since names and routes are compared as ordered lists.
test.each([
  ['staffApp:memberTransfer', { '转卡/转课': '/pages/memberTransfer/list' }],
  ['smcard:turnCard', { '转卡/转课': '/pages/memberTransfer/list' }],
  ['mcourse:turnCourse', { '转卡/转课': '/pages/memberTransfer/list' }],
  ['mgrouping:turnCourse', { '转卡/转课': '/pages/memberTransfer/list' }],
  ['staff:mtMainBtn', { 团购核销: '/pages/home/meiTuan/list' }],
  ['staffApp:advancePaymentDeposit', { 定金预收: '/pages/mine/deposit/list' }],
  [
    'staffApp:sysUserInvoicingLog',
    { 开单历史: '/pages/openOrder/openOrderHistory', 订单补款: '/pages/openOrder/supplement/supplement' },
  ],
  [
    'staffApp:prainingPlan',
    { 会员档案: '/pages/home/trainingPlan/planList', 训练模板: '/pages/home/trainingPlan/templateList' },
  ],
  ['staffApp:training', { 训练模板: '/pages/home/trainingPlan/templateList' }],
  ['staffApp:saleDetail', { 销售明细: '/pages/home/saleDetail/saleDetail' }],
  ['staffApp:storeReport', { 业绩报表: '/pages/mine/storeReport/storeReport' }],
  ['staffApp:motionData', { 运动数据: '/pages/home/motion/list' }],
  ['staffApp:classData', { 上课数据: '/pages/mine/classData/classData' }],
  ['staffApp:dataAnalysis', { 数据分析: '/pages/home/performanceAnalysis/index' }],
  ['staffApp:salaryReport', { 薪酬报表: '/pages/mine/SalaryReport/SalaryReport' }],
  ['staffApp:profitReport', { 利润报表: '/pages/home/profitReport/profitReport' }],
  ['staffApp:mySalary', { 我的薪酬: '/pages/home/MySalaryReport/index' }],
  ['staff:sysUserPoints', { 积分管理: '/pages/home/points/index' }],
  ['staffApp:paymentRead', { 付款单: '/pages/home/payment/index' }],
  ['staffApp:promotionCode', { 推广码: '/pages/mine/QRCode/QRCode' }],
  ['staffApp:privateTeachingScheduling', { 私教排班: '/pages/mine/StaffScheduling/index' }],
  [
    'staffApp:contractCenter',
    { '转卡/转课': '/pages/memberTransfer/list', 合同中心: '/pages/openOrder/ApplicationRecord' },
  ],
  ['staff:PerformanceCheck', { 绩效考核: '/pages/home/kpiManage/kpiManage' }],
  ['staff:sysUserTrain', { 培训管理: '/pages/home/TrainingData/list' }],
  ['staffApp:camera', { 智慧监控: '/pages/home/monitor/list', 远端回放: '/pages/home/monitor/videoChannelList' }],
  ['staffApp:switchControl', { 电源控制: '/pages/home/powerControl/index' }],
])('%s shows %o', async (code, pages: Record<string, string>) => {
  // Scope 1 makes some of these tiles refuse or open another page, as the table of scopes below
  // shows, so the plain routes are tested with 2.
  store('dataAuthority', 2)
  const means = meansOf([code])
  expect(besides(means)).toEqual(Object.keys(pages))
  for (const name of Object.keys(pages)) await tap(name, means)
  expect(vi.mocked(open).mock.calls.map(([route]) => route)).toEqual(Object.values(pages))
})

// 转卡/转课 appears on one condition, the others need a code and a fact about the person. So
// `transactionInvoicing` alone and `btnPermission` alone both give just the transfer, and together
// they add 交易开单. In the same way an approval of 0 keeps 审批中心 away although the code is held.
test.each<[permissions: string[], person: Person, tiles: string[]]>([
  [['staffApp:transactionInvoicing'], {}, ['转卡/转课']],
  [['staffApp:transactionInvoicing'], { btnPermission: true }, ['交易开单', '转卡/转课']],
  [[], { btnPermission: true }, ['转卡/转课']],
  [[], { approval: '1' }, ['转卡/转课']],
  [['staffApp:approvalCenter'], { approval: 0 }, ['转卡/转课']],
  [['staffApp:approvalCenter'], { approval: 1 }, ['转卡/转课', '审批中心']],
  [['staffApp:addPotentialCustomers'], {}, []],
  [['staffApp:addPotentialCustomers'], { addPermission: true }, ['添加潜客']],
  [[], { addPermission: true }, []],
])('%j held by %j', (permissions, person, tiles) => {
  expect(besides(meansOf(permissions, person))).toEqual(tiles)
})

const refusal = '暂无权限，请联系管理员'
// The scope counts the same as text and as number. With 1, two reports refuse with a toast while
// 上课数据 goes to the person's own figures; with no scope yet, that tile opens nothing and says
// nothing.
test.each<[scope: number | string | undefined, tile: string, page: string | undefined, says?: string]>([
  ['1', '业绩报表', undefined, refusal],
  [1, '利润报表', undefined, refusal],
  [3, '利润报表', '/pages/home/profitReport/profitReport'],
  [1, '上课数据', '/pages/mine/classData/selfClassData'],
  ['3', '上课数据', '/pages/mine/classData/classData'],
  [undefined, '上课数据', undefined],
])('with the data scope %s the tile %s opens %s', async (scope, tile, page, says) => {
  const means = meansOf(['staffApp:storeReport', 'staffApp:profitReport', 'staffApp:classData'])
  // the scope counts as it is when the tile is tapped
  store('dataAuthority', scope)
  await tap(tile, means)
  // `lastCall` is undefined when `open` was never called, which matches the rows that name no
  // page.
  expect([vi.mocked(open).mock.lastCall?.[0], overlays.toast.value?.text]).toEqual([page, says])
})

test('a manager follows up the whole store, and contracts open on those under way', async () => {
  // Jobs 2 and 5 lead the AI tile to the page of the staff, while a person without jobs gets the
  // record page with his own id.
  const means = meansOf(['staffApp:contractCenter'], { job: [2, 5] })
  await tap('AI体测记录', means)
  await tap('合同中心', means)
  expect(vi.mocked(open).mock.calls).toEqual([
    ['/pages/home/AiRecord/staff'],
    ['/pages/openOrder/ApplicationRecord', { approvalStatus: 1 }],
  ])
})

test('the list of his own follow-ups is his own before the club has said who he is', async () => {
  const means = meansOf([])
  store('userId', 1007)
  // `meansOf` fills in an id, so it is taken out again here; the 1007 in the query can then come
  // only from storage.
  await tap('AI体测记录', { ...means, staff: { ...means.staff, userId: undefined } })
  expect(open).toHaveBeenCalledWith('/pages/home/AiRecord/record', { sysUserId: 1007 })
})
