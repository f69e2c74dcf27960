import { expect, test } from 'vitest'
import { club, gone, openApp, place, see, tap, type, until } from '../../../../tools/screen'

/** The order form below; what it is given lands in `answers`, undefined too. */
async function openForm() {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await see('常用功能')
  const pickers = await import('@/shared/sales/pickers')
  const answers: unknown[] = []
  return { ...pickers, answers, hand: (choice: Promise<unknown>) => void choice.then((one) => answers.push(one)) }
}
const sent = (path: string) => club.sentTo(path).map(({ query, body }) => ({ ...query, ...(body as object) }))

test('a form gets the member, the salesperson or nobody, the approver and the child that were tapped', async () => {
  const { hand, answers, ...form } = await openForm()
  const [buyer] = club.members
  hand(form.pickMember('TransferSelectTargetMember'))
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
  ...{ id, memberName: '李思远', payWay: 1, remark: '' },
  ...{ orderInfo: { goodsName: `快速收款${id}`, orderStatus: 2, ...orderInfo }, ...more },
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
