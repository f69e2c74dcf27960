import type { Redemption } from '@/api/vouchers'
import { ask, loading, toast } from '@/platform/overlays'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { isCashVoucher } from '@/shared/vouchers/redemptions'
import { outcomeOf } from './outcome'

interface Change {
  title: string
  question: string
  /** Over the page meanwhile. */
  waiting: string
  send: () => Parameters<typeof outcomeOf>[0]
  /** After it has worked. */
  told: string
}

/** 'lost' when nobody told what became of it. Rejects after a refusal. */
export async function changeRecord({ title, question, waiting, send, told }: Change) {
  if (!(await ask({ title, text: question }))) return 'left'
  const endWaiting = loading(waiting)
  const answer = await outcomeOf(send()).finally(endWaiting)
  if (!answer) return 'lost'
  toast(told)
  return 'done'
}

export const takeBack = (record: Redemption, platform: VoucherPlatform) =>
  changeRecord({
    title: '撤销核销提示',
    question: `确认撤销券码核销？撤销后将退回该核销券${isCashVoucher(record) ? '并清理自动生成的未绑定历史订单' : ''}。`,
    waiting: '撤销中...',
    send: () => platform.takeBack(record),
    told: '撤销成功！',
  })
