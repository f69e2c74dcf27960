import { expect, test } from 'vitest'
import { sign } from '@demo/contracts/contracts'
import { actAsMember } from '@demo/shared/memberPhone'
import { choose, club, gone, openApp, pressBack, see, tap, type } from '@tools/screen'

async function collect(price: string, remark: string) {
  await tap('快速开单')
  await type('0.00', price)
  await type('填写会员名称，方便开单时认领', remark)
  await tap('生成收款码')
  await see('等待会员付款，付款后自动跳转')
  actAsMember(club, '支付')
  await see('立即开单')
}

test('a deposit taken at the counter begins a sale, and is topped up until nothing is owed', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await collect('1000', '李思远 定金')
  await tap('立即开单')
  await type('请输入会籍卡名称', '年卡')
  await see('两年卡')
  await tap('立即开单')
  await choose('购买会员', '李思远')
  await type('成交金额', '2980')
  await tap('线上支付')
  await tap('选择已收款订单')
  await tap('李思远 定金')
  await tap('确定')
  await see('还差 ¥1980.00')
  await choose('成交方式', '新购')
  await choose('选择合同', '会员服务合同')
  await choose('合同审批人员', '周敏')
  await tap('销售签名')
  await tap('上次签名')
  await tap('确认签名')
  await tap('生成签订码')
  await tap('确定')
  await see('合同签订码')
  actAsMember(club, '签署')
  sign(club, club.contracts.at(-1)!, 'manager', '/demo/signatures/周敏')
  await pressBack()

  await collect('1000.5', '李思远 尾款')
  await pressBack()
  await tap('订单补款')
  await see('李思远')
  await tap('去补款')
  await choose('选择合同', '会员服务合同')
  await choose('支付类型', '银行转账')
  await type('支付金额', '979.5')
  await tap('支付时间*')
  await tap('确定')
  await tap('确定')
  await choose('成交方式', '续费')
  await tap('立即补款')
  await tap('确定')
  await see('1000.5')
  await tap('去补款')
  await choose('选择合同', '会员服务合同')
  await choose('支付类型', '请选择订单')
  await tap('选择')
  await tap('立即补款')
  await tap('确定')
  await gone('李思远')
  expect(club.orders.at(-1)).toMatchObject({
    memberId: 20002,
    price: 298_000,
    payments: [{ price: 100_000 }, { price: 97_950 }, { price: 100_050 }],
  })
}, 60_000)
