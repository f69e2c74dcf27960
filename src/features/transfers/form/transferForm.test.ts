import { expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { getDate, getFutureDate } from '@/shared/lib/dates'
import {
  choose,
  club,
  gone,
  leaveAndReturn,
  openApp,
  place,
  pressBack,
  see,
  sees,
  tap,
  type,
  until,
} from '@tools/screen'
import { applicationOf, checksOf, emptyForm, endDayOf, type TransferForm } from './transferApplication'

const FORM = '/pages/memberTransfer/create'
const isOn = (route: string) => until(() => place()?.route === route, `${route} did not open`)
const sent = (name: string) => club.sentTo(`/staff/memberTransfer/${name}`).map(({ body }) => body as object)

/** Picks a member by his number, since his name may also stand on the form. Returns what the picker was opened with. */
async function pickPerson(row: string, mobile: string) {
  await tap(row)
  await see(`手机号：${mobile}`)
  const { query } = place()
  await tap(`手机号：${mobile}`)
  await isOn(FORM)
  return query
}

const [giver, taker, approver] = ['13920000412', '13920000138', '13800001001']

/** Fills in everything but the fee. The giver has a card, the new member has nothing. */
async function fillForm() {
  await pickPerson('请选择转出会员', giver)
  await tap('转出卡/课')
  await tap('年卡')
  await isOn(FORM)
  await pickPerson('请选择或新增受让会员', taker)
  await tap('选择合同')
  await tap('会员权益转让合同')
  await pickPerson('请选择合同审批人', approver)
}

test('from the home screen a card passes to another member once both have signed on their phones and the approver in the app', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('转卡/转课')
  await tap('+ 发起转卡/转课')
  await isOn(FORM)
  await fillForm()
  await tap('线上支付')
  await tap('请选择未绑定的快速开单记录')
  await see('选择开单记录')
  await tap('选择')
  await isOn(FORM)
  await see('已关联快速开单记录')
  await tap('提交并发起签署')
  await tap('确定')
  await see('已发起三方签署')
  await isOn('/pages/memberTransfer/detail')
  await see('三方签署进度（0/3）')
  expect(sees('已发起三方签署')).toBe(true)
  await tap('会员签署码')
  await see('小程序码')
  for (const action of ['原会员签署', '新会员签署']) actAsMember(club, action)
  await tap('关闭')
  await tap('上次签名')
  await tap('确认签名')
  await see('已完成转卡/转课')
  expect(club.orders.at(-1)).toMatchObject({ memberId: 20002, goodsName: '转卡手续费' })
  // the page of the new transfer has replaced the form
  await tap('返回')
  await isOn('/pages/memberTransfer/list')
  const { open } = await import('@/platform/pages')
  await open('/pages/member/memberList/memberDetail', { id: 20002 })
  await tap('资产信息')
  await see('年卡')
})

async function submit() {
  const count = sent('submit').length
  await tap('提交并发起签署')
  await tap('确定')
  await until(() => sent('submit').length > count)
}

test('an application that nobody answers goes out again as it was, and one that was changed or refused has a number of its own', async () => {
  await openApp({ as: 'manager', at: FORM })
  await fillForm()
  const previewed = club.answer('/staff/memberTransfer/preview', { code: 0, info: { expectedEndDay: '2031-05-05' } })
  const answerLate = club.delay('/staff/memberTransfer/preview')
  for (const source of ['线下支付', '0元免费']) await tap(source)
  await vi.advanceTimersByTimeAsync(300)
  const answered = club.fail('/staff/memberTransfer/submit')
  await submit()
  await see('网络异常，请重试')
  answerLate()
  await see('2031-05-05')
  previewed()
  await submit()
  await type('选填，最多200字', '当面说好了')
  await submit()
  answered()
  const allowed = club.answer('/staff/memberTransfer/submit', { code: 500, msg: '门店已打烊' })
  await submit()
  await see('门店已打烊')
  allowed()
  await submit()
  await isOn('/pages/memberTransfer/detail')
  const [first, second, ...others] = sent('submit')
  expect(second).toEqual(first)
  const [changed, refused, last] = others.map((body) => (body as { requestNo: string }).requestNo)
  expect(second).not.toMatchObject({ requestNo: changed })
  expect([refused === changed, last === refused]).toEqual([true, false])
})

test('a transfer that was filed without an answer is found, also from a form that was changed since', async () => {
  await openApp({ as: 'manager', at: FORM })
  await fillForm()
  const count = club.transfers.length
  club.fail('/staff/memberTransfer/submit', 'after')
  const reachable = club.fail('/staff/memberTransfer/recordPage')
  await submit()
  await see('网络异常，请重试')
  reachable()
  await type('选填，最多200字', '当面说好了')
  await tap('提交并发起签署')
  await tap('确定')
  await see('上次的申请已提交成功，本次未再提交')
  await tap('知道了')
  await isOn('/pages/memberTransfer/detail')
  expect(place().query).toEqual({ id: String(club.transfers.at(-1)!.id) })

  club.transfers.at(-1)!.status = 40
  await openApp({ at: FORM })
  await fillForm()
  await submit()
  await see('已发起三方签署')
  await isOn('/pages/memberTransfer/detail')
  expect(club.transfers).toHaveLength(count + 2)
  expect(sent('submit')).toHaveLength(2)
})

test('a transfer without an answer is told by its giver before the next giver’s is filed, which he decides', async () => {
  await openApp({ as: 'manager', at: FORM })
  await fillForm()
  const count = club.transfers.length
  const reachable = club.lose('/staff/memberTransfer/submit', '/staff/memberTransfer/recordPage')
  await submit()
  await see('网络异常，请重试')
  reachable()
  await pickPerson('刘子涵', '13920000686')
  await tap('转出卡/课')
  await tap('年卡')
  await isOn(FORM)
  for (const answer of ['暂不提交', '提交']) {
    await tap('提交并发起签署')
    await tap('确定')
    await see('刘子涵转让年卡的申请已提交成功，可在转卡/转课中查看。现在提交杨浩然转让年卡的申请吗？')
    expect(club.transfers).toHaveLength(count + 1)
    await tap(answer)
  }
  await see('已发起三方签署')
  await isOn('/pages/memberTransfer/detail')
  expect(club.transfers.slice(count).map(({ application }) => application.sourceMemberId)).toEqual([20004, 20006])
})

test('whoever leaves the form while it is filed reads on the next page that it was, until he has read it', async () => {
  await openApp({ as: 'manager', at: '/pages/memberTransfer/list' })
  await tap('+ 发起转卡/转课')
  await isOn(FORM)
  await fillForm()
  const answerNow = club.delay('/staff/memberTransfer/submit')
  await submit()
  await tap('返回')
  await isOn('/pages/memberTransfer/list')
  answerNow()
  await see('已发起三方签署，可在转卡/转课中查看')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sees('刘子涵')).toBe(true)
  await tap('知道了')
  await gone('已发起三方签署')
  expect(place().route).toBe('/pages/memberTransfer/list')
})

test('the newest preview counts, and a new giver takes it away', async () => {
  await openApp({ as: 'manager', at: FORM })
  await fillForm()
  await until(() => sent('preview').length > 0)
  const answerLate = club.delay('/staff/memberTransfer/preview')
  const before = club.answer('/staff/memberTransfer/preview', {
    code: 0,
    info: { canSubmit: false, blockReason: '旧的提示', expectedEndDay: '2020-01-01' },
  })
  await tap('线上支付')
  await vi.advanceTimersByTimeAsync(300)
  before()
  await tap('0元免费')
  await vi.advanceTimersByTimeAsync(300)
  answerLate()
  await vi.advanceTimersByTimeAsync(300)
  expect([sees('旧的提示'), sees('2020-01-01')]).toEqual([false, false])

  expect(await pickPerson('刘子涵', taker)).toEqual({ emitName: 'TransferSelectSourceMember', id: '20004' })
  await see('原会员不能与新会员为同一人，已清空新会员')
  await see('请选择要转让的卡/课')
  expect(sees('受让新权益核定')).toBe(false)
})

test('a card that opens at once opens on the new day if the form lay open overnight, and ends as before', async () => {
  await openApp({ as: 'manager', at: FORM })
  await fillForm()
  const last = () => sent('preview').at(-1) as { startDay: string; endDay: string }
  await until(() => sent('preview').length > 0)
  await vi.advanceTimersByTimeAsync(300)
  const [today, { endDay }] = [getDate(), last()]
  const answer = club.delay('/staff/memberTransfer/preview')
  vi.setSystemTime(`${getFutureDate(today, 1)} 07:00`)
  leaveAndReturn()
  await until(() => last().startDay === getDate())
  expect(last().endDay).toBe(endDay)
  answer()

  await choose('预计开始日期', '2030年', '确定')
  await see('2030-')
  vi.setSystemTime(`${getFutureDate(today, 2)} 07:00`)
  leaveAndReturn()
  await vi.advanceTimersByTimeAsync(300)
  expect(last().startDay).toContain('2030-')
})

test('who has only a nickname is read by it, and a fee ends with its cents', async () => {
  Object.assign(club.staff[0], { fullName: '', nickName: '敏姐' })
  await openApp({ as: 'manager', at: FORM })
  await see('敏姐')
  await pickPerson('请选择合同审批人', approver)
  await gone('请选择合同审批人')
  await tap('线下支付')
  await type('请输入手续费金额', '12.345')
  await see('12.34')
  expect(sees('12.345')).toBe(false)
})

test('what may not be passed on says why and stays, and each kind has its own answer', async () => {
  await openApp({ as: 'manager', at: '/pages/memberTransfer/selectGoods?memberId=20003&memberName=王雨桐' })
  await tap('三日体验卡')
  await see('不可转原因：体验卡不支持转让')
  const again = club.fail('/staff/memberTransfer/availableGoods')
  await tap('私教课')
  await see('加载失败，点击重试')
  again()
  await tap('加载失败，点击重试')
  await see('该会员暂无私教课记录')
  await tap('私教小团体')
  await see('该会员暂无私教小团体记录')
  expect(sent('availableGoods').map((body) => (body as { goodsType: number }).goodsType)).toEqual([1, 2, 2, 24])
})

test('a card whose status is `null` has not been opened yet', async () => {
  const card = { sourceGoodsId: 7, goodsType: 1, goodsName: '年卡', status: null }
  club.answer('/staff/memberTransfer/availableGoods', { code: 0, info: [card] })
  await openApp({ as: 'manager', at: FORM })
  await pickPerson('请选择转出会员', giver)
  await tap('转出卡/课')
  await see('当前状态：待开卡/课')
  await tap('年卡')
  await see('原有效期：待开卡/课')
})

test('an application made again has its rules back whole, and asks for money received before anew', async () => {
  const ended = club.transfers.find(({ status, application }) => status === 50 && application.feeSource === 1)!
  ended.application.giftDayRuleList = [
    { giftDayRuleId: 1, giftDayRuleDays: 15 },
    { giftDayRuleId: 4, giftDayRuleDays: 3 },
  ]
  const answered = club.fail('/staff/memberTransfer/detail')
  await openApp({ as: 'manager', at: `${FORM}?reapplyId=${ended.id}` })
  await see('加载失败，点击重试')
  answered()
  await tap('加载失败，点击重试')
  await see('重新发起转卡/转课')
  await see('已选2项（共赠15天）')
  await tap('提交并发起签署')
  await see('请选择要关联的快速开单历史收款单')
  await tap('线下支付')
  await gone('关联收款单')
  await tap('提交并发起签署')
  await see('请选择线下支付方式')

  // a form is left while it loads and then opened again: the first one's failure must not show in the second
  const { open, relaunch } = await import('@/platform/pages')
  await relaunch('/pages/index/index')
  const mend = club.answer('/staff/memberTransfer/detail', { code: 500, msg: '系统繁忙' })
  const answer = club.delay('/staff/memberTransfer/detail')
  await open(FORM, { reapplyId: ended.id })
  await see('加载原单信息...')
  mend()
  await pressBack()
  await open(FORM, { reapplyId: ended.id })
  await see('已选2项（共赠15天）')
  answer()
  await vi.advanceTimersByTimeAsync(100)
  expect(sees('系统繁忙')).toBe(false)
})

test('the same card and the same way of opening, chosen again, leave the days that were agreed', async () => {
  const ended = club.transfers.find(({ status, application }) => status === 50 && application.feeSource === 1)!
  ended.application.giftDayRuleList = [{ giftDayRuleId: 1, giftDayRuleDays: 15 }]
  await openApp({ as: 'manager', at: `${FORM}?reapplyId=${ended.id}` })
  await see('已选1项（共赠15天）')
  await choose('预计开始日期', '2030年', '确定')
  await see('2030-')
  await choose('转出卡/课', '已选择')
  await isOn(FORM)
  await tap('开卡方式')
  // the form's row has the same name as the option
  const lit = await until(() => document.querySelector<HTMLElement>('[role=option][aria-selected=true]'))
  // a sheet that has just opened takes no taps yet
  await vi.advanceTimersByTimeAsync(500)
  lit.click()
  await vi.advanceTimersByTimeAsync(300)
  const startDay = expect.stringContaining('2030-') as string
  expect(sent('preview').at(-1)).toMatchObject({ startDay, giftDayRuleList: [{ giftDayRuleDays: 15 }] })
})

const filled = (more: Partial<TransferForm>): TransferForm => ({
  ...emptyForm(),
  source: { id: 1, fullName: '', mobile: '' },
  target: { id: 2, fullName: '', mobile: '139' },
  goods: { sourceGoodsId: 7, goodsType: 1, ctype: 1, remainQuota: 30, goodsName: '年卡' },
  startDay: '2024-01-01',
  ...more,
})
const rule = (ruleType: number, giftDayRuleDays: number | string) => {
  const whole = { id: 5, ruleName: '赠送', ruleType, ruleTypeName: '', fixedDays: 0, maxEditDays: 0, giftDaysText: '' }
  return { ...whole, giftDayRuleId: 5, giftDayRuleType: ruleType, giftDayRuleDays }
}

test('a card ends after its days and those that are given to it, and a form without days keeps none of another', () => {
  const ends: [Partial<TransferForm>, string][] = [
    [{}, '2024-01-31'],
    [{ giftRules: [rule(2, '7'), rule(1, 90)] }, '2024-02-07'],
    [{ openType: 3 }, ''],
    [{ goods: { sourceGoodsId: 7, goodsType: 1, ctype: 2, remainQuota: 30, goodsName: '次卡' } }, ''],
  ]
  for (const [more, day] of ends) expect(endDayOf(filled(more))).toBe(day)
})

test('what is sent holds only what counts for these goods and this fee', () => {
  const bodyOf = (more: Partial<TransferForm>) => JSON.parse(JSON.stringify(applicationOf(filled(more)))) as object
  const parties = { transferMode: 1, sourceGoodsId: 7, sourceMemberId: 1, targetMemberId: 2, targetMobile: '139' }
  expect(bodyOf({ endDay: '2024-01-31', giftRules: [rule(3, '7')], payWayId: 11, remark: '  ' })).toEqual({
    ...parties,
    goodsType: 1,
    openType: 1,
    startDay: '2024-01-01',
    endDay: '2024-01-31',
    feeSource: 0,
    feeAmount: 0,
    giftDayRuleList: [{ giftDayRuleId: 5, giftDayRuleDays: 7, ruleName: '赠送' }],
  })
  const group = { sourceGoodsId: 7, goodsType: 24, needTrumpet: true, goodsName: '小班' }
  expect(
    bodyOf({ goods: group, child: { id: 9, name: '' }, feeSource: 2, feeAmount: '12.5', payWayId: 11, openType: 3 }),
  ).toEqual({ ...parties, goodsType: 24, targetTrumpetId: 9, feeSource: 2, feeAmount: 12.5, payWayId: 11 })

  const problemOf = (more: Partial<TransferForm>) => checksOf(filled(more)).find(([isWrong]) => isWrong)?.[1]
  expect([
    problemOf({ source: undefined, goods: undefined }),
    problemOf({ goods: { ...group, canTransfer: false, blockReason: '已冻结' } }),
    problemOf({ goods: group }),
    problemOf({ feeSource: 2, payWayId: 11, feeAmount: '0' }),
    problemOf({ templateId: 3 }),
  ]).toEqual([
    '请选择原会员',
    '已冻结',
    '该私教小团体要求绑定亲子账号，请选择新会员名下亲子小号',
    '线下支付请输入大于0的手续费金额',
    '请选择合同审批人',
  ])
})
