const rows = (...names: string[]) => names.map((name, n) => ({ id: n + 1, name }))

export const offlineWays = rows('现金', '刷卡', '银行转账', '对公转账').map(({ id, name }) => ({ id: id + 10, name }))

export const dealWays = rows('新购', '续费', '老会员推荐', '企业合作')

/** The online ways of payment. Vouchers of 抖音 are not among them. */
export const onlineWays = [...rows('微信支付', '支付宝'), { id: 100, name: '美团核销' }]
