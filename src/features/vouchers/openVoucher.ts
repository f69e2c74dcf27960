import { isRefused } from '@/api/request'
import type { Redemption, RedemptionDetail } from '@/api/vouchers'
import type { usePage } from '@/platform/pages'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { voucherHandOver } from '@/shared/vouchers/redemptions'
import { openSale, saleOf } from '@/shared/vouchers/voucherSale'

declare module '@/platform/events' {
  interface Events {
    /** The order of a voucher stands: pages that wait for its member have nothing left to do. */
    VoucherOrdered: undefined
  }
}

type Page = Pick<ReturnType<typeof usePage>, 'open'>

/** A member is tied to the redemption there. */
export const openBinding = (page: Page, { checkType }: VoucherPlatform, record: Redemption) =>
  page.open('/pages/home/meiTuan/bindMember', { checkType }, ['SET_BIND_GOODS_INFO', record])

/** Empty when the back end refuses it: the order form opens all the same. */
async function readDetail({ detail }: VoucherPlatform, { id }: Redemption): Promise<RedemptionDetail> {
  const answer = await detail(id)
  return (!isRefused(answer) && answer.info) || {}
}

/** The redemption becomes an order there. One that has become an order or a contract leads to that. */
export async function openOrderForm(
  page: Page,
  platform: VoucherPlatform,
  record: Redemption,
  known?: RedemptionDetail,
) {
  const [sale, detail] = await Promise.all([saleOf(platform, record), known ?? readDetail(platform, record)])
  if (sale) return openSale(page, sale, { wantsToSell: true })
  const { formRoute, checkType } = platform
  await page.open(formRoute, { checkType }, ['MEITUAN_GOODS_INFO', voucherHandOver(detail, record)])
}
