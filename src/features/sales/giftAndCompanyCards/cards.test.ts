import { expect, test, vi } from 'vitest'
import { actAsMember } from '@demo/shared/memberPhone'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const FORM = '/pages/openOrder/Card/open'
const body = (path: string) => club.sentTo(`/staff/order/${path}`).map((sent) => sent.body as Record<string, unknown>)

async function fillSale() {
  await choose('线下支付类型', '刷卡')
  await type('请输入全款金额', '1398')
  await choose('成交方式', '新购')
  await choose('销售人员', '陈晓雨')
  await choose('合同审批人', '周敏')
  await choose('选择合同', '会员服务合同')
}

async function sign() {
  await tap('销售签名')
  await tap('上次签名')
  await tap('确认签名')
  await see('销售已签名，可以生成签订码')
}

async function signAndFile() {
  await sign()
  await tap('生成签订码', { times: 2 })
  await tap('确定')
  await see('请让会员打开微信扫码签订')
}

test('a gift card is signed, filed once and shown by its code; its form stays below, locked', async () => {
  await openApp({ as: 'sales', at: `${FORM}?id=41&category=22&grant=0` })
  await see('双人同行礼品卡')
  await tap('生成签订码')
  await see('请补全会员、数量、期限和合同')
  await tap('购买会员')
  await see('李思远')
  expect(place().query).toEqual({})
  await tap('李思远')
  await fillSale()
  await tap('生成签订码')
  await see('请先完成销售签名')

  await sign()
  await type('订单备注', '八周年')
  await see('开单信息已变更，请重新销售签名')
  await type('订单备注', '')
  await see('销售已签名，可以生成签订码')

  await tap('生成签订码', { times: 2 })
  await tap('确定')
  await see('请让会员打开微信扫码签订')
  expect(body('staffAddGiftContract')).toMatchObject([{ num: 1, dealPrice: '1398', payWayId: 12, category: 22 }])
  actAsMember(club, '签署')

  await pressBack()
  await see('查看签订码')
  await see('查看合同')
  expect(sees('生成签订码')).toBe(false)
})

test('a colleague who was chosen by mistake changes neither the division of a sale nor its signature for good', async () => {
  await openApp({ as: 'sales', at: `${FORM}?id=41&category=22&grant=0` })
  await choose('购买会员', '李思远')
  await fillSale()
  await choose('业绩分摊')
  await see('可选教练')
  const { emit } = await import('@/platform/events')
  const part = { price: 0, check: true }
  emit('OpenOrderSelectShare', [
    { ...part, sysUserId: 1002, fullName: '陈晓雨', proportion: 70, isSale: true },
    { ...part, sysUserId: 1011, fullName: '罗杰', proportion: 30 },
  ])
  await pressBack()
  await see('2人')
  await sign()
  await choose('销售人员', '罗杰')
  await see('1人')
  await see('开单信息已变更，请重新销售签名')
  await choose('销售人员', '陈晓雨')
  await see('2人')
  await see('销售已签名，可以生成签订码')
})

test('a company orders for each goods how many it wants, paid by what was received before', async () => {
  const [waiting] = club.received.filter((record) => !record.missing && !record.total && !record.memberContractId)
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  const { store } = await import('@/platform/storage')
  const { open } = await import('@/platform/pages')
  store('CardOpenBindData', { id: waiting.id, historicalPaidAmount: 500, payWayName: '微信二维码' } as never)
  await open(FORM, { id: 61, category: 23, grant: 0 })
  await see('已收齐')
  await see('不限次数')
  await tap('购买企业')
  await tap('云栖数字科技有限公司')
  await type('请输入节数', '4')
  await type('发放课时有效期', '90')
  await type('请输入购买张数', '30')
  await choose('成交方式', '企业合作')
  await choose('销售人员', '陈晓雨')
  await choose('合同审批人', '周敏')
  await choose('选择合同', '会员服务合同')
  await tap('销售签名')
  await see('请补全会员、数量、期限和合同')
  await tap('结束日期')
  await see('确定')
  expect(sees('2001年')).toBe(false)
  await tap('确定')
  await signAndFile()
  expect(body('staffAddEnterpriseContract')).toMatchObject([
    {
      enterpriseId: 1010,
      num: 30,
      dealPrice: '500.00',
      payWayId: null,
      sysUserInvoicingLogIds: [waiting.id],
      goodsList: [{ effectiveDays: null }, { numberSales: 4, effectiveDays: 90 }],
    },
  ])
  expect(waiting.memberContractId).toBeDefined()
})

test('a sale whose answer was lost stands there once', async () => {
  await openApp({ as: 'sales', at: `${FORM}?id=41&category=22&grant=0` })
  await choose('购买会员', '李思远')
  await fillSale()
  await sign()
  const recover = club.fail('/staff/order/staffAddGiftContract', 'after')
  const filed = club.contracts.length
  await tap('生成签订码')
  const release = club.delay('/staff/order/staffAddGiftContract')
  await tap('确定')
  await until(() => club.contracts.length > filed)
  const recoverList = club.fail('/staff/order/sysUserForContracts')
  release()
  await see('生成失败，请重试')
  recover()
  recoverList()
  await type('订单备注', '八周年')
  await sign()
  await tap('生成签订码')
  await tap('确定')
  await see('上次的申请已提交成功，本次未再提交')
  await tap('知道了')
  await see('请让会员打开微信扫码签订')
  expect([club.contracts.length - filed, place().query]).toMatchObject([
    1,
    { memberContractId: String(club.contracts.at(-1)!.id), memberName: '李思远' },
  ])
  await pressBack()
  await see('查看签订码')
  expect(sees('八周年')).toBe(false)
})

test('a second gift card for the same member is sold from the form that was filled in for it', async () => {
  const filed = club.contracts.length
  const fileSale = async () => {
    await choose('购买会员', '李思远')
    await fillSale()
    await sign()
    await choose('生成签订码', '确定')
  }
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  const { open } = await import('@/platform/pages')
  await open(FORM, { id: 41, category: 22, grant: 0 })
  const recover = club.lose('/staff/order/staffAddGiftContract', '/staff/order/sysUserForContracts')
  await fileSale()
  await see('生成失败，请重试')
  recover()
  await pressBack()
  await open(FORM, { id: 41, category: 22, grant: 0 })
  await fileSale()
  await see('李思远的申请已提交成功，可在合同中心查看。本次未提交，现在再提交一份吗？')
  await tap('提交')
  await see('请让会员打开微信扫码签订')
  expect([club.contracts.length - filed, place().query]).toMatchObject([
    2,
    { memberContractId: String(club.contracts.at(-1)!.id) },
  ])
})

const GRANT = `${FORM}?id=42&category=22&grant=1`
async function fillGrant() {
  await choose('赠送会员', '李思远')
  await choose('选择合同', '会员服务合同')
}

test('a present whose giving failed is kept, survives a restart, and is given once', async () => {
  const recover = club.fail('/staff/order/giveGiftCard')
  await openApp({ as: 'sales', at: GRANT })
  await fillGrant()
  await tap('确认赠送')
  await see('赠送未完成，请重试')
  await see('放弃未发放的草稿，重新填写')
  recover()
  await openApp({ at: GRANT })
  await see('李思远')
  await tap('确认赠送', { times: 2 })
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
  await gone('填写赠送信息')
  expect(place().route).toBe('/pages/index/index')
  expect([body('prepareGiftGrant').length, body('giveGiftCard').length]).toEqual([1, 2])
  expect(body('prepareGiftGrant')).toMatchObject([{ signUrl: null, dealPrice: '0.00', payWayId: null }])
})

/** Opens the form for presents from another page, to which one can go back. */
async function openGrant() {
  const { open } = await import('@/platform/pages')
  await open(FORM, { id: 42, category: 22, grant: 1 })
}
const presents = () => club.orders.filter(({ goodsName, price }) => goodsName === '健身体验礼品卡' && !price)

test.each(['is lost', 'comes'])(
  'a present whose form was left while it gave is given once, where the answer %s',
  async (how) => {
    await openApp({ as: 'sales', at: '/pages/setting/setting' })
    await openGrant()
    await fillGrant()
    const recover = how === 'is lost' ? club.fail('/staff/order/giveGiftCard', 'after') : () => {}
    const release = club.delay('/staff/order/prepareGiftGrant')
    await tap('确认赠送')
    await pressBack()
    await gone('填写赠送信息')
    await openGrant()
    await fillGrant()
    if (how === 'comes') await tap('确认赠送')
    release()
    if (how === 'is lost') {
      await see('李思远：赠送未完成，可重新打开赠送页面继续')
      recover()
      await tap('确认赠送')
    } else await tap('知道了')
    await until(() => place().route === '/pages/index/index')
    expect([body('prepareGiftGrant').length, presents().length]).toEqual([1, 1])
  },
)

test('whoever left the form reads that the present was given, and the next one begins anew', async () => {
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  await openGrant()
  await fillGrant()
  const release = club.delay('/staff/order/giveGiftCard')
  await tap('确认赠送')
  await until(() => presents().length)
  await pressBack()
  await gone('填写赠送信息')
  release()
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
  await see('李思远')
  await tap('知道了')
  await openGrant()
  await choose('赠送会员', '高明轩')
  expect(place().route).toBe(FORM)
})

/** A present is given, but its answer hangs when its form is left. */
async function giveAndLeave() {
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  await openGrant()
  await fillGrant()
  const release = club.delay('/staff/order/giveGiftCard')
  await tap('确认赠送')
  await until(() => presents().length)
  await pressBack()
  await gone('填写赠送信息')
  return release
}

test('a form that was opened again while its present was given cannot give it twice', async () => {
  const release = await giveAndLeave()
  await openGrant()
  await see('放弃未发放的草稿，重新填写')
  release()
  await tap('知道了')
  await see('已赠送')
  expect([sees('确认赠送'), sees('放弃未发放的草稿，重新填写')]).toEqual([false, false])
})

test('whoever has read that his present was given does not read it again when the first answer comes', async () => {
  const release = await giveAndLeave()
  await openGrant()
  await tap('放弃未发放的草稿，重新填写')
  await until(() => place().route === '/pages/index/index')
  release()
  await vi.advanceTimersByTimeAsync(1000)
  expect(sees('赠送成功')).toBe(false)
})

test('a tab that was made to wait for another one’s present says that it was given', async () => {
  await openApp({ as: 'sales', at: GRANT })
  await fillGrant()
  club.delay('/staff/order/giveGiftCard')
  await tap('确认赠送')
  await until(() => presents().length)
  const ofFirstTab = Object.entries(localStorage).filter(([key]) => /^(staffGiftGrant:|unreadWrites)/.test(key))
  ofFirstTab.forEach(([key]) => localStorage.removeItem(key))
  await openApp({ at: GRANT })
  await fillGrant()
  ofFirstTab.forEach(([key, text]) => localStorage.setItem(key, text as string))
  await tap('确认赠送')
  await see('上次提交仍在处理中')
  // now it has its answer: the present is settled, and what somebody waits for stays noted
  const writes = JSON.parse(localStorage.getItem('unreadWrites')!) as object[]
  ofFirstTab.forEach(([key]) => localStorage.removeItem(key))
  localStorage.setItem('unreadWrites', JSON.stringify(writes.map((one) => ({ ...one, isRunning: false }))))
  await tap('确认赠送')
  await see('上次给李思远的赠送已成功，本次未再赠送')
  expect(presents()).toHaveLength(1)
})

test('a draft that was given up while its first request hung stays away', async () => {
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  await openGrant()
  await fillGrant()
  const restore = club.answer('/staff/order/giveGiftCard', { code: 500, msg: '赠送单不存在或已取消' })
  const release = club.delay('/staff/order/giveGiftCard')
  await tap('确认赠送')
  await until(() => body('giveGiftCard').length)
  await pressBack()
  await gone('填写赠送信息')
  await openGrant()
  await tap('放弃未发放的草稿，重新填写')
  await gone('放弃未发放的草稿，重新填写')
  release()
  await vi.advanceTimersByTimeAsync(1000)
  expect(sees('赠送单不存在或已取消')).toBe(false)
  restore()
  await openApp({ at: GRANT })
  await choose('赠送会员', '高明轩')
  await choose('选择合同', '会员服务合同')
  await tap('确认赠送')
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
})

test('a present is found again under any login name of whoever prepared it', async () => {
  club.fail('/staff/order/giveGiftCard')
  await openApp({ as: 'sales', at: GRANT })
  await fillGrant()
  await tap('确认赠送')
  await see('赠送未完成，请重试')
  const { store, stored } = await import('@/platform/storage')
  store('loginName', stored('phone'))
  await openApp({ at: GRANT })
  await see('放弃未发放的草稿，重新填写')
  await see('李思远')
})

test('a present that hangs holds up nobody else’s, and is finished by a choice of its own', async () => {
  const recover = club.fail('/staff/order/giveGiftCard')
  const release = club.delay('/staff/order/prepareGiftGrant')
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  const { open } = await import('@/platform/pages')
  const query = { id: 42, category: 22, grant: 1 }
  await open(FORM, query)
  await fillGrant()
  await tap('确认赠送')
  await pressBack()
  await open(FORM, query)
  await choose('赠送会员', '高明轩')
  await choose('选择合同', '会员服务合同')
  release()
  await see('李思远：赠送未完成，可重新打开赠送页面继续')
  recover()
  await tap('确认赠送')
  await see('给李思远的1张礼品卡还没有赠送完成')
  await tap('完成赠送')
  await see('已赠送给李思远')
  await see('高明轩')
  await tap('确认赠送')
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
  expect(body('prepareGiftGrant').map(({ memberName }) => memberName)).toEqual(['李思远', '高明轩'])
})

test('a present that was given up is prepared anew, though nothing about it has changed', async () => {
  const recover = club.fail('/staff/order/giveGiftCard')
  await openApp({ as: 'sales', at: GRANT })
  await fillGrant()
  await tap('确认赠送')
  await tap('放弃未发放的草稿，重新填写')
  await gone('放弃未发放的草稿，重新填写')
  recover()
  await tap('确认赠送')
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
  expect(body('prepareGiftGrant')).toHaveLength(2)
})

test('a draft that was given up without an answer opens the form again', async () => {
  const recoverGiving = club.fail('/staff/order/giveGiftCard')
  const recover = club.fail('/staff/order/cancelGiftGrantDraft', 'after')
  await openApp({ as: 'sales', at: GRANT })
  await fillGrant()
  await tap('确认赠送')
  await tap('放弃未发放的草稿，重新填写')
  await see('网络异常，请重试')
  recover()
  recoverGiving()
  await openApp({ at: GRANT })
  await tap('放弃未发放的草稿，重新填写')
  await gone('放弃未发放的草稿，重新填写')
  await tap('确认赠送')
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
  expect(body('prepareGiftGrant')).toHaveLength(2)
})

test('a draft is not given up once the present had been given', async () => {
  club.fail('/staff/order/giveGiftCard', 'after')
  // the lists do not tell either whether the card was given
  club.answer('/staff/order/sysUserForContracts', { code: 0, info: null, page: { records: [] } })
  await openApp({ as: 'sales', at: GRANT })
  await fillGrant()
  await tap('确认赠送')
  await tap('放弃未发放的草稿，重新填写')
  await see('赠送成功，礼品卡已发放，会员可稍后签署合同。')
})

test.each([
  ['12a', '请先选择需要赠送的礼品卡', '/pages/openOrder/index'],
  ['012', '请先选择需要赠送的礼品卡', '/pages/openOrder/index'],
  ['42', '填写赠送信息', FORM],
])('a present of card %s', async (id, words, route) => {
  await openApp({ as: 'sales', at: `/pages/openOrder/GiftCard/giftOpen?id=${id}` })
  await see(words)
  await see(route === FORM ? '赠送会员' : '交易开单')
  expect(place().route).toBe(route)
})

test('who may not give does not get in', async () => {
  await openApp({ as: 'coach', at: '/pages/setting/setting' })
  const { open } = await import('@/platform/pages')
  void open(FORM, { id: 42, category: 22, grant: 1 })
  await see('没有赠送权限')
  await gone('填写赠送信息')
  expect([place().route, body('cardOrderInfo')]).toEqual(['/pages/setting/setting', []])
})

test('a scanned gift pack is activated once, in the chosen store', async () => {
  await openApp({ as: 'sales', at: '/pages/setting/setting' })
  const { open } = await import('@/platform/pages')
  await open('/pages/giftPack/activate', { code: 'gift-1', memberId: '20001' })
  await tap('Tessaro 湖畔店')
  await tap('确认激活', { times: 2 })
  await see('激活成功！')
  await gone('选择激活门店')
  expect(body('scanGiftPackMember')).toMatchObject([{ storeId: 102, code: 'gift-1', memberId: '20001' }])
})

test.each([
  ['Tessaro 湖畔店', '激活成功！'],
  ['Tessaro 滨江店', '上次的激活已提交成功，本次未再提交'],
])(
  'a gift pack whose activation lost its answer is not refused to whoever tries again for %s: %s',
  async (store, words) => {
    await openApp({ as: 'sales', at: '/pages/giftPack/activate?code=gift-1&memberId=20001' })
    await tap('Tessaro 湖畔店')
    const recover = club.fail('/staff/order/scanGiftPackMember', 'after')
    await tap('确认激活')
    await see('网络异常，请重试')
    recover()
    await tap(store)
    await tap('确认激活')
    await see(words)
  },
)

test('whoever has no store is told so before a gift pack is activated', async () => {
  club.answer('/auth/storeList', { code: 0 })
  await openApp({ as: 'sales', at: '/pages/giftPack/activate?code=gift-1&memberId=20001' })
  await see('暂无内容')
})

test('a gift pack that somebody else has activated is refused', async () => {
  club.answer('/staff/order/scanGiftPackMember', { code: 500, msg: '该礼包已激活' })
  await openApp({ as: 'sales', at: '/pages/giftPack/activate?code=gift-1&memberId=20001' })
  await tap('确认激活')
  await see('该礼包已激活')
})
