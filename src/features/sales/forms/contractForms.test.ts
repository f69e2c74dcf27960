import { expect, test } from 'vitest'
import { club, openApp, see, tap, type, until } from '../../../../tools/screen'

interface Application {
  memberContractId?: number
  memberContract: Record<string, unknown>
  memberBuyCardQo: string
  memberBuyCourseQo: string
  memberBuyGroupingQo: string
}
const filed = (path: string) => club.sentTo(path).map(({ body }) => body as Application)

const sell = async (tab: string, name: string) => {
  await openApp({ as: 'sales', at: '/pages/openOrder/index' })
  await tap(tab)
  await type(`请输入${tab}名称`, name)
  await until(() => club.requests.some(({ body }) => (body as { keyword?: string })?.keyword === name))
  await see(name)
  await tap('立即开单')
  await see('购买会员')
}
const choose = async (row: string, ...choices: string[]) => {
  await tap(row)
  for (const choice of choices) await tap(choice)
}
/** Paid offline, with everything that all forms want besides. */
async function fill(deal = '2980', paid = deal) {
  await choose('购买会员', '李思远')
  await type('成交金额', deal)
  await choose('线下支付类型', '现金')
  await type('支付金额', paid)
  await choose('成交方式', '新购')
  await choose('选择合同', '会员服务合同')
  await choose('合同审批人员', '周敏')
  await see('生成签订码')
}
async function sign() {
  await tap('销售签名')
  await tap('上次签名')
  await tap('确认签名')
  await see('生成签订码')
}

test('a card is sold: filled, signed and filed once, however often the button is tapped', async () => {
  await sell('会籍卡', '年卡')
  await tap('生成签订码')
  await see('请先签名')
  await tap('销售签名')
  await see('请选择会员')
  await fill()
  await sign()
  await tap('生成签订码', { times: 2 })
  await tap('确定', { times: 2 })
  await see('合同签订码')
  const [body, ...more] = filed('/staffAddCardContract')
  expect(more).toEqual([])
  expect(body).not.toHaveProperty('memberContractId')
  expect(body).not.toHaveProperty('giftDayRuleList')
  expect(body).toMatchObject({
    ...{ sex: 1, sysUserInvoicingLogId: null, salesManUrl: expect.stringContaining('/signatures/') as string },
    memberContract: {
      ...{ templateId: 501, category: 1, ctype: 1, memberId: 20002, storeId: 101, managerId: 1001, salesId: 1002 },
      ...{ updateBy: '陈晓雨', contractPrice: '2980', totalPrice: '2980', goodsName: '年卡', sourceName: '年卡' },
      ...{ sourseId: 12, openWay: 1, remark: '' },
    },
  })
  expect(JSON.parse(body.memberBuyCardQo)).toMatchObject({
    ...{ goodsType: 1, category: 1, payedMoney: '2980', dealMoney: '2980', dealTypeId: 1, isShareSalary: 0 },
    ...{ cardInfo: { cardId: 12, stores: 'Tessaro 滨江店、Tessaro 湖畔店、Tessaro 城西店' }, giveDay: '' },
  })
})
