import { approvalPicture, h5Url } from '@/api/settings'
import type { Id } from '@/api/types'
import { pageInFront } from '@/platform/pages'
import { shareLink } from '@/platform/share'

/** Sends the approver a link by WeChat. A transfer may have no contract yet, and is then named by its application. */
export async function forwardToApprover(
  record: { memberContractId: Id } | { transferApplyId: Id },
  { title, text } = { title: '你有一份开单申请需审批', text: '点击进入审批' },
) {
  const query = Object.entries(record).map(([key, id]) => `${key}=${encodeURIComponent(id)}`)
  const page = pageInFront()
  const endWaiting = page.loading('发送中...')
  const outcome = await shareLink({
    title,
    text,
    address: `${h5Url}/#/pages/Admin/contractSign/openOrderMsg?${query.join('&')}`,
    picture: approvalPicture || undefined,
  })
  endWaiting()
  if (outcome === 'missing') page.toast('未检测到微信服务')
  if (outcome === 'failed') page.toast('发送失败，请重试')
}
