import { type Ref, shallowReactive } from 'vue'
import type { ApiResponse } from '@/api/request'
import type { Id } from '@/api/types'
import type { Redemption } from '@/api/vouchers'
import { usePage } from '@/platform/pages'
import { useBusy } from '@/shared/composables/useBusy'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import type { Label } from '@/shared/lib/labelOf'
import type { CardAction } from '@/shared/ui/list/CardActions.vue'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { isCashVoucher, memberName, VOUCHER_STATUS, voucherOwner } from '@/shared/vouchers/redemptions'
import { currentRecord, openSale, saleOf } from '@/shared/vouchers/voucherSale'
import { openBinding, openOrderForm } from './openVoucher'

const { TAKEN_BACK, REDEEMED, ORDERED, IN_REVIEW } = VOUCHER_STATUS

/** Whether the cash voucher's money has been used in a contract. */
const isSold = ({ voucherBindStatus }: Redemption) => isSame(voucherBindStatus, 1)

export function stateOf(record: Redemption): Label {
  if (isSame(record.status, TAKEN_BACK)) return { text: '已撤销', tone: 'grey' }
  if (isSame(record.status, IN_REVIEW)) return { text: '审核中', tone: 'amber' }
  if (!isSame(record.status, REDEEMED)) return { text: '' }
  if (!isCashVoucher(record)) return { text: record.bindMemberId ? '待开单' : '待绑定', tone: 'amber' }
  return isSold(record) ? { text: '已开单', tone: 'green' } : { text: '待绑定(代金券)', tone: 'amber' }
}

interface Change {
  title: string
  question: string
  /** Shown over the page while the request is under way. */
  waiting: string
  send: (at: VoucherPlatform) => Promise<ApiResponse>
  /** Whether the record shows that the change has been carried out. */
  isDone: (now: Redemption) => boolean
  successText: string
  next: () => unknown
}

interface Options {
  platform: Ref<VoucherPlatform>
  /** Called after a record has changed. */
  reload: () => unknown
  /** Called after a redemption was taken back, instead of `reload`. */
  tookBack?: (record: Redemption) => unknown
}

export function useRecordActions({ platform, reload, tookBack = reload }: Options) {
  const page = usePage()
  const { run } = useBusy()
  const once = useOnce()

  function change(record: Redemption, { title, question, waiting, send, isDone, successText, next }: Change) {
    const { value: at } = platform
    const owner = voucherOwner(record, at)
    return run(
      async () => {
        const find = async () => {
          const now = await currentRecord(at, record)
          return now && isDone(now)
        }
        await once({ deed: ['voucher', title, at.checkType, record.id], send: () => send(at), find })
        page.toast(successText, { owner })
        await next()
      },
      { question: { title, text: question }, to: [title, at.checkType, record.id], owner, waiting },
    )
  }
  const bothIds = ({ id }: Redemption) => ({ mtRecordId: id, dyRecordId: id })

  const takeBack = (record: Redemption) =>
    change(record, {
      title: '撤销核销提示',
      question: `确认撤销券码核销？撤销后将退回该核销券${isCashVoucher(record) ? '并清理自动生成的未绑定历史订单' : ''}。`,
      waiting: '撤销中...',
      send: (at) => at.takeBack(record),
      isDone: ({ status }) => isSame(status, TAKEN_BACK),
      successText: '撤销成功！',
      next: () => tookBack(record),
    })
  function unbind(record: Redemption) {
    const name = memberName(record.bindMemberInfo)
    return change(record, {
      title: '解绑会员提示',
      question: `确认解绑当前已绑定会员${name && `（${name}）`}？解绑后可重新扫码绑定其他会员。`,
      waiting: '解绑中...',
      send: (at) => at.unbind({ ...bothIds(record), onlyUnbindMember: true }),
      isDone: ({ bindMemberId }) => !bindMemberId,
      successText: '解绑成功！',
      next: reload,
    })
  }
  const undoOrder = (record: Redemption) =>
    change(record, {
      title: '取消关联提示',
      question: '确认取消关联该订单？取消后将解除核销记录与会员/订单的关联，并同步删除对应订单，请谨慎操作。',
      waiting: '处理中...',
      send: (at) => at.unbind(bothIds(record)),
      isDone: ({ status }) => isSame(status, REDEEMED),
      successText: '取消关联成功！',
      next: reload,
    })

  const { run: open } = useBusy({ writes: false })
  const sell = (record: Redemption) => open(() => openOrderForm(page, platform.value, record), { waiting: '' })

  /** Records whose contract is not among the signed-in person's, so it must be somebody else's. */
  const ofOthers = shallowReactive(new Set<Id>())
  const showContract = (record: Redemption) =>
    open(
      async () => {
        const sale = await saleOf(platform.value, record)
        if (!sale) return reload()
        if (sale.contract || sale.orderId !== undefined) await openSale(page, sale)
        else ofOthers.add(record.id)
      },
      { waiting: '' },
    )

  function actionsOf(record: Redemption, canTakeBack: boolean): (CardAction | false)[] {
    const { id, status, bindMemberId, orderPayDetailList } = record
    const isCash = isCashVoucher(record)
    if (isSame(status, IN_REVIEW))
      return [!isCash && !ofOthers.has(id) && { text: '查看合同', tap: () => showContract(record) }]
    if (isSame(status, ORDERED)) {
      const orderId = orderPayDetailList?.[0]?.id
      return [
        !record.invoicingLogId && { text: '取消关联', tone: 'red', tap: () => undoOrder(record) },
        orderId !== undefined && {
          text: '查看关联订单',
          tap: () => page.open('/pages/order/orderDetail', { id: orderId }),
        },
      ]
    }
    if (!isSame(status, REDEEMED) || (isCash && isSold(record))) return []
    const takesBack: CardAction | false = canTakeBack && {
      text: '撤销核销',
      tone: 'red',
      tap: () => takeBack(record),
    }
    if (isCash) return [takesBack, { text: '前往开单历史', tap: () => page.open('/pages/openOrder/openOrderHistory') }]
    if (!bindMemberId) return [takesBack, { text: '绑定会员', tap: () => openBinding(page, platform.value, record) }]
    return [
      takesBack,
      { text: '解绑会员', tone: 'red', tap: () => unbind(record) },
      { text: '交易开单', tap: () => sell(record) },
    ]
  }

  return {
    actionsOf,
    takeBack,
    isOfOthers: ({ id, status }: Redemption) => isSame(status, IN_REVIEW) && ofOthers.has(id),
  }
}
