import type { OrderDetail } from '@/api/memberHistory'
import { goodsKinds } from '@/shared/goods/kinds'
import { isSame } from '@/shared/lib/isSame'
import { labelOf } from '@/shared/lib/labelOf'

/** Gift and company cards have no name here. */
const kindOf = ({ goodsType }: OrderDetail) =>
  isSame(goodsType, 22) || isSame(goodsType, 23) ? '--' : labelOf(goodsKinds, goodsType, '--').text

interface OrderRow {
  label: string
  value: string | number
  /** Red: less money than was asked for. */
  isTakenOff?: boolean
}

/** What the detail of a sold order line tells, from top to bottom. Amounts stay as the back end writes them. */
export function orderRows(order: OrderDetail): OrderRow[] {
  // of several deductions of one kind the last one counts
  const takenOff = (kind: number) =>
    order.orderCouponList?.filter(({ sourceType }) => isSame(sourceType, kind)).at(-1)?.price || 0
  const isAmount = (price?: string | number) => Boolean(Number(price))
  return [
    { label: '商品名称', value: order.goodsName },
    { label: '实付金额', value: `￥${order.price || 0}` },
    { label: '满减金额', value: `-￥${takenOff(1)}`, isTakenOff: true },
    { label: '优惠金额', value: `-￥${takenOff(2)}`, isTakenOff: true },
    { label: '定金抵扣', value: `-￥${takenOff(3)}`, isTakenOff: true },
    ...(isAmount(order.repairPrice) ? [{ label: '待补差价', value: `￥${order.repairPrice}` }] : []),
    ...(isAmount(order.refundPrice) ? [{ label: '退款金额', value: `-￥${order.refundPrice}`, isTakenOff: true }] : []),
    { label: '支付方式', value: order.payWay },
    { label: '商品类型', value: kindOf(order) },
    { label: '创建时间', value: order.createTime },
    { label: '支付时间', value: order.payTime },
    ...(order.refundTime ? [{ label: '退款时间', value: order.refundTime }] : []),
    { label: '流水编号', value: order.detailSn },
    { label: '销售人员', value: order.salesName?.join('、') || '--' },
    { label: '备注', value: order.buyMsg || '--' },
  ]
}
