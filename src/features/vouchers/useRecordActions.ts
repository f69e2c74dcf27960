import type { Ref } from 'vue'
import type { Redemption } from '@/api/vouchers'
import { usePage } from '@/platform/pages'
import { useBusy } from '@/shared/composables/useBusy'
import type { Label } from '@/shared/lib/labelOf'
import type { CardAction } from '@/shared/ui/CardActions.vue'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { isCashVoucher, memberName } from '@/shared/vouchers/redemptions'
import { openBinding, openOrderForm, readDetail } from './openVoucher'
import { changeRecord, takeBack } from './takeBack'

/** Its money has found a contract. */
const isSold = ({ voucherBindStatus }: Redemption) => voucherBindStatus == 1

export function stateOf(record: Redemption): Label {
  if (record.status == 1) return { text: '已撤销', tone: 'grey' }
  if (record.status == 5) return { text: '审核中', tone: 'amber' }
  if (record.status != 2) return { text: '' }
  if (!isCashVoucher(record)) return { text: record.bindMemberId ? '待开单' : '待绑定', tone: 'amber' }
  return isSold(record) ? { text: '已开单', tone: 'green' } : { text: '待绑定(代金券)', tone: 'amber' }
}

/** What can be done with a redemption of the list. */
export function useRecordActions(platform: Ref<VoucherPlatform>, reload: () => unknown) {
  const page = usePage()

  const { run: changeOne } = useBusy()
  /** Also when nobody told what became of it: the fresh rows do. */
  const change = (work: () => Promise<'left' | 'lost' | 'done'>) =>
    changeOne(async () => {
      if ((await work()) !== 'left') void reload()
    })
  const bothIds = ({ id }: Redemption) => ({ mtRecordId: id, dyRecordId: id })

  const undo = (record: Redemption) => change(() => takeBack(record, platform.value))
  function unbind(record: Redemption) {
    const name = memberName(record.bindMemberInfo)
    return change(() =>
      changeRecord({
        title: '解绑会员提示',
        question: `确认解绑当前已绑定会员${name && `（${name}）`}？解绑后可重新扫码绑定其他会员。`,
        waiting: '解绑中...',
        send: () => platform.value.unbind({ ...bothIds(record), onlyUnbindMember: true }),
        told: '解绑成功！',
      }),
    )
  }
  const undoOrder = (record: Redemption) =>
    change(() =>
      changeRecord({
        title: '取消关联提示',
        question: '确认取消关联该订单？取消后将解除核销记录与会员/订单的关联，并同步删除对应订单，请谨慎操作。',
        waiting: '处理中...',
        send: () => platform.value.unbind(bothIds(record)),
        told: '取消关联成功！',
      }),
    )

  const { run: openOne } = useBusy({ writes: false })
  const sell = (record: Redemption) =>
    openOne(async () => openOrderForm(page, platform.value, await readDetail(platform.value, record), record), {
      waiting: '',
    })

  return (record: Redemption, canUndo: boolean): (CardAction | false)[] => {
    const { status, bindMemberId, orderPayDetailList } = record
    const isCash = isCashVoucher(record)
    if (status == 4) {
      const id = orderPayDetailList?.[0]?.id
      return [
        !record.invoicingLogId && { text: '取消关联', tone: 'red', tap: () => undoOrder(record) },
        id !== undefined && { text: '查看关联订单', tap: () => page.open('/pages/order/orderDetail', { id }) },
      ]
    }
    if (status != 2 || (isCash && isSold(record))) return []
    const takesBack: CardAction | false = canUndo && { text: '撤销核销', tone: 'red', tap: () => undo(record) }
    if (isCash) return [takesBack, { text: '前往开单历史', tap: () => page.open('/pages/openOrder/openOrderHistory') }]
    if (!bindMemberId) return [takesBack, { text: '绑定会员', tap: () => openBinding(page, platform.value, record) }]
    return [
      takesBack,
      { text: '解绑会员', tone: 'red', tap: () => unbind(record) },
      { text: '交易开单', tap: () => sell(record) },
    ]
  }
}
