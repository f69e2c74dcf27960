import { expect, test, vi } from 'vitest'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

/** Opens an order form's stand-in. What the pickers return is collected in `answers`, also undefined. */
async function openForm() {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await see('常用功能')
  const pickers = await import('@/shared/sales/pickers')
  const answers: unknown[] = []
  return { ...pickers, answers, hand: (choice: Promise<unknown>) => void choice.then((one) => answers.push(one)) }
}
/** Types into the field of a row, and returns what the field makes of it. */
async function typeFor(row: string, text: string) {
  const find = () => document.querySelector<HTMLInputElement>(`[aria-label="${row}"] input[inputmode]`)
  const field = await until(() => find() ?? undefined)
  field.value = text
  field.dispatchEvent(new Event('input', { bubbles: true }))
  return field.value
}
const sent = (path: string) => club.sentTo(path).map(({ query, body }) => ({ ...query, ...(body as object) }))

test('a form gets the member, the salesperson or nobody, the approver and the child that were tapped', async () => {
  const { hand, answers, ...form } = await openForm()
  const [buyer] = club.members
  hand(form.pickMember({ emitName: 'TransferSelectTargetMember' }))
  await tap('李思远')
  hand(form.pickSalesperson())
  await tap('林可心')
  hand(form.pickSalesperson())
  await tap('取消选择销售')
  hand(form.pickApprover())
  await tap('周敏')
  hand(form.pickFamilyMember(buyer.id))
  await tap(buyer.children[0].name)
  hand(form.pickMember())
  await tap('返回')
  await until(() => answers.length === 6)
  expect(answers).toEqual([
    expect.objectContaining({ id: 20002, fullName: '李思远', mobile: club.members[1].mobile }),
    expect.objectContaining({ id: 1003, fullName: '林可心' }),
    {},
    expect.objectContaining({ sysUserId: 1001, sysUserName: '周敏' }),
    buyer.children[0],
    undefined,
  ])
})

test('a prospect whose form was left does not replace the search for the next customer', async () => {
  const { hand, ...form } = await openForm()
  hand(form.pickMember())
  await tap('新增潜客')
  await type('请输入手机号', '13812345678')
  await tap('下一步')
  await type('请输入姓名', '韩冬雪')
  await choose('来源渠道', '抖音')
  const release = club.delay('/saveMember')
  await tap('完成')
  await until(() => club.sentTo('/saveMember').length)
  await pressBack()
  await gone('完善信息')
  await pressBack()
  await type('请输入会员姓名/手机号', '萧然')
  release()
  await see('添加成功！')
  await vi.advanceTimersByTimeAsync(3000)
  await see('萧然')
  expect(sees('13812345678')).toBe(false)
})

test('a prospect who is added on the way is the one who is found', async () => {
  const { hand, answers, ...form } = await openForm()
  hand(form.pickMember())
  await see('李思远')
  expect(sent('/buyByMember')).toHaveLength(1)
  expect(sent('/buyByMember')[0]).not.toHaveProperty('keyWord')
  await tap('新增潜客')
  await type('请输入手机号', '13812345678')
  await tap('下一步')
  await type('请输入姓名', '减脂50%&塑形+')
  await tap('来源渠道')
  await tap('抖音')
  await tap('完成')
  await see('选择会员')
  await gone('李思远')
  await tap('减脂50%&塑形+')
  await until(() => answers.length)
  expect(answers).toMatchObject([{ fullName: '减脂50%&塑形+', mobile: '13812345678' }])
})

test('a coupon shows what it takes off and from when on, and is handed over by its button alone', async () => {
  const { hand, answers, ...form } = await openForm()
  const coupon = { id: 1, name: '周年券', type: 2, reducePrice: 85, fullPrice: 0, rule: '每单限用一张', endTime: null }
  club.answer('/memberCanUseCouponList', { code: 0, info: [coupon] })
  hand(form.pickCoupon({ goodsType: 24, goodsId: 31, memberId: 20004 }))
  await see('8.5')
  await see('无门槛')
  await tap('使用规则')
  await see('每单限用一张')
  await tap('立即使用')
  await until(() => answers.length)
  expect(answers).toEqual([coupon])
  expect(sent('/memberCanUseCouponList')).toMatchObject([{ goodsType: '24', goodsId: '31', memberId: '20004' }])
  expect(place().route).toBe('/pages/index/index')
})

const received = (id: number, orderInfo: object, more: object = {}) => ({
  id,
  memberName: '李思远',
  payWay: 1,
  remark: '',
  orderInfo: { goodsName: `快速收款${id}`, orderStatus: 2, ...orderInfo },
  ...more,
})

test('received payments add up in cents and keep the order in which they were chosen', async () => {
  const { hand, answers, ...form } = await openForm()
  const rows = [
    received(11, { payPrice: 0.1 }),
    received(12, { payPrice: 99 }, { historicalPaidAmount: 0.2 }),
    received(13, { payPrice: 500 }, { historicalPaidAmount: 0 }),
  ]
  club.answer('/sysUserInvoicing/list', { code: 0, page: { list: rows } })
  hand(form.pickManyReceived([{ id: 13 }, { id: 77 }]))
  await see('¥0.00')
  await tap('快速收款12')
  await tap('快速收款11')
  await see('¥0.30')
  await tap('快速收款13')
  await type('关键字', ' 尾款 ')
  await tap('搜索')
  await see('快速收款11')
  await tap('确定')
  await until(() => answers.length)
  expect(answers).toEqual([[{ id: 77 }, rows[1], rows[0]]])
  expect(sent('/sysUserInvoicing/list').at(-1)).toMatchObject({ keyword: '尾款', page: 1, limit: 10, isBind: true })

  hand(form.pickManyReceived([]))
  await tap('确定')
  await see('请至少选择一笔历史订单')
  await tap('返回')
  hand(form.pickReceived())
  await see('选择开单记录')
  await tap('快速收款12')
  await tap('选择')
  await until(() => answers.length === 3)
  expect(answers.slice(1)).toEqual([undefined, rows[0]])
})

test('only money that has come can be chosen; what was refunded since can still be dropped', async () => {
  const { hand, answers, ...form } = await openForm()
  const states = [
    { orderStatus: 1, payStatus: 1 },
    { orderStatus: 3, payStatus: 2 },
    { orderStatus: '4', payStatus: 2 },
    { orderStatus: 4, payStatus: 2 },
    { orderStatus: 1, payStatus: 3 },
  ]
  const rows = states.map((state, id) => received(id, { payPrice: 10, ...state }, { bindStatus: 0 }))
  club.answer('/sysUserInvoicing/list', { code: 0, page: { list: rows } })
  hand(form.pickManyReceived([{ id: 3 }]))
  for (const id of [0, 1, 2, 4, 3, 3]) await tap(`快速收款${id}`)
  await see('¥10.00')
  expect([...document.querySelectorAll('.pick')].map((button) => button.textContent.trim())).toEqual(['已选'])
  await tap('确定')
  await until(() => answers.length)
  expect(answers).toEqual([[rows[4]]])

  hand(form.pickReceived())
  await see('选择开单记录')
  await until(() => document.querySelectorAll('.pick').length === 1)
})

test('a sale is split into whole percents that make a hundred, and who was named leads the list', async () => {
  const { hand, answers, ...form } = await openForm()
  const former = { sysUserId: 900, fullName: '老同事', proportion: 100, price: 0, check: true }
  hand(form.pickShares([former], { price: 10, saleId: 1006 }))
  await see('老同事')
  await type('请输入会员姓名/手机号', '01006')
  await gone('林可心')
  await tap('吴昊')
  await tap('保存')
  await see('请填写第2个销售的分摊比例')
  expect(document.activeElement?.closest('[role=group]')?.getAttribute('aria-label')).toBe('吴昊')
  expect(await typeFor('吴昊', '150')).toBe('100')
  await tap('保存')
  await see('分摊占比应等于100%')
  await typeFor('吴昊', '3.3')
  await see('￥3.3')
  await typeFor('老同事', '67')
  await tap('保存')
  await until(() => answers.length)
  expect(answers).toEqual([
    [
      { ...former, proportion: 67, price: 6.7 },
      expect.objectContaining({ sysUserId: 1006, fullName: '吴昊', proportion: 33, price: 3.3, check: true }),
    ],
  ])

  // these shares were set before the amount of the payment was known
  const seller = { ...former, sysUserId: 1002, fullName: '陈晓雨' }
  hand(form.pickShares([seller], { price: 6400, saleId: 1002 }))
  await see('￥6400')
  await tap('保存')
  await until(() => answers.length === 2)
  expect(answers[1]).toMatchObject([{ sysUserId: 1002, proportion: 100, price: 6400, isSale: true }])
})

test('coaches are chosen from those of the course, in its order', async () => {
  const { hand, answers, ...form } = await openForm()
  const coach = (id: number, fullName: string) => ({
    id,
    fullName,
    nickName: '',
    mobile: `1380000000${id}`,
    headImage: '',
  })
  const coaches = [{ ...coach(1, ''), nickName: '可心' }, coach(2, '吴昊'), coach(3, '马莉')]
  hand(form.pickCoaches(coaches, [3, 9]))
  await see('已选教练')
  await type('请输入会员姓名/手机号', '可心')
  await gone('吴昊')
  await see('手机号：13800000001')
  await tap('全选')
  await see('吴昊')
  await tap('吴昊')
  await tap('保存')
  await until(() => answers.length)
  expect(answers).toEqual([[1, 3]])
  hand(form.pickCoaches(null))
  await tap('保存')
  await see('请选择上课教练!')
})

test('gift rules come back as they were handed over, with typed days and the member who brought the buyer', async () => {
  const { hand, answers, ...form } = await openForm()
  hand(form.pickGiftRules([]))
  await tap('保存')
  await see('请先选择规则！')
  await tap('店长特批')
  await tap('老带新')
  await tap('生日月赠送')
  await tap('周年庆赠送')
  await see('周期赠送规则只能选一个')
  await tap('保存')
  await see('请选择第2个规则的转介绍会员')
  await tap('请选择')
  await see('李思远')
  expect(place().query).toEqual({ emitName: 'SELECT_GIFT_RULE_MEMBER' })
  await tap('李思远')
  await typeFor('店长特批', '45')
  await see('当前规则最多赠送30天')
  await tap('保存')
  await until(() => answers.length)
  const rules = answers[0] as Parameters<typeof form.pickGiftRules>[0]
  expect(rules).toMatchObject([
    { giftDayRuleId: 2, giftDayRuleType: 3, giftDayRuleDays: '30' },
    {
      giftDayRuleId: 3,
      giftDayRuleType: 4,
      giftDayRuleDays: 7,
      referralMemberInfo: `李思远-${club.members[1].mobile}`,
    },
    { giftDayRuleId: 4, giftDayRuleType: 1 },
  ])
  hand(form.pickGiftRules(rules))
  await see(`李思远-${club.members[1].mobile}`)
  await tap('保存')
  await until(() => answers.length === 2)
  expect(answers[1]).toEqual(rules)
})

const coaches = ['可心', '吴昊', '马莉', '罗杰'].map((fullName, id) => ({ id, fullName, mobile: '', headImage: '' }))
const oldShare = { sysUserId: 900, fullName: '老同事', proportion: 100, price: 10, check: true }
const fixedDays = { ruleType: 2, giftDayRuleType: 2, ruleTypeName: '固定天数', fixedDays: 7, maxEditDays: 0 }
const oldRule = { ...fixedDays, id: 9, giftDayRuleId: 9, ruleName: '旧规则', giftDaysText: '', giftDayRuleDays: 7 }

const rowsOf = (section: string) => [
  ...document.querySelectorAll<HTMLElement>(`[aria-label^=${section}] .card :is(.tick, .offer)`),
]
const rows = () => [...rowsOf('已选'), ...rowsOf('可选')]
const namesOf = (some: HTMLElement[]) =>
  some.map((row) => row.getAttribute('aria-label') ?? row.querySelector('b')!.textContent)
const isRefusingTaps = () => document.querySelector('.is-refusing-taps') !== null

test.each<[string, (form: Awaited<ReturnType<typeof openForm>>) => Promise<unknown>]>([
  ['业绩分摊', (form) => form.pickShares([oldShare], { price: 10, saleId: 1003 })],
  ['赠送规则', (form) => form.pickGiftRules([oldRule])],
])('on the page %s quick taps choose the rows that were seen, which move together a second later', async (_, open) => {
  const form = await openForm()
  form.hand(open(form))
  await until(() => rows().length > 3 && !isRefusingTaps())
  // what was handed over has its place at once
  expect(rowsOf('已选')).toHaveLength(1)
  const seen = namesOf(rows())
  for (const place of [3, 2, 0]) {
    rows()[place].click()
    await vi.advanceTimersByTimeAsync(900)
    expect(namesOf(rows())).toEqual(seen)
  }
  await vi.advanceTimersByTimeAsync(150)
  expect(new Set(namesOf(rowsOf('已选')))).toEqual(new Set([seen[2], seen[3]]))
  // where they move, a tap still counts
  expect(isRefusingTaps()).toBe(false)
})

test('a second tap takes a gift rule back until it stands among the chosen ones, and then chooses it once more', async () => {
  const { hand, answers, ...form } = await openForm()
  hand(form.pickGiftRules([]))
  for (const name of ['续费赠送', '续费赠送', '店长特批', '续费赠送', '店长特批']) {
    await tap(name)
    await vi.advanceTimersByTimeAsync(300)
  }
  await until(() => rowsOf('已选').length)
  expect(rowsOf('已选')).toHaveLength(1)
  await tap('类型：固定天数')
  await tap('保存')
  await until(() => answers.length)
  expect(answers[0]).toMatchObject([{ ruleName: '续费赠送' }, { ruleName: '续费赠送' }])
})

test('coaches stay where they are while they are chosen, and change sections with a search', async () => {
  const { hand, answers, ...form } = await openForm()
  hand(form.pickCoaches(coaches, []))
  await see('吴昊')
  expect(sees('已选教练')).toBe(false)
  for (const name of ['吴昊', '马莉', '吴昊', '罗杰']) {
    await tap(name)
    await vi.advanceTimersByTimeAsync(1500)
    expect(namesOf(rowsOf('可选'))).toEqual(['可心', '吴昊', '马莉', '罗杰'])
  }
  await type('请输入会员姓名/手机号', '可心')
  await see('已选教练')
  expect([rowsOf('已选'), rowsOf('可选')].map(namesOf)).toEqual([['马莉', '罗杰'], ['可心']])
  await tap('全选')
  await see('吴昊')
  await tap('保存')
  await until(() => answers.length)
  expect(answers).toEqual([[0, 1, 2, 3]])
})

test.each(['selectCoach', 'selectShare', 'selectOrder?multi=1'])(
  'what a form left for %s in a broken storage counts as nothing',
  async (picker) => {
    for (const key of ['OpenOrder-CourseCoach', 'SelectShareUserData', 'OpenOrderSelectedHistory'])
      localStorage.setItem(key, picker === 'selectCoach' ? '7' : '[null]')
    await openApp({ as: 'sales', at: `/pages/openOrder/Select/${picker}` })
    await tap(picker.startsWith('selectOrder') ? '确定' : '保存')
    await see({ selectCoach: '请选择上课教练!', selectShare: '分摊占比应等于100%' }[picker] ?? '请至少选择一笔历史订单')
  },
)
