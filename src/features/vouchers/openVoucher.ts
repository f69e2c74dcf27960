import { isRefused } from '@/api/request'
import type { Redemption, RedemptionDetail } from '@/api/vouchers'
import type { usePage } from '@/platform/pages'
import type { VoucherPlatform } from '@/shared/vouchers/platforms'
import { voucherHandOver } from '@/shared/vouchers/redemptions'
import { openSale, saleOf } from '@/shared/vouchers/voucherSale'

declare module '@/platform/events' {
  interface Events {
    /** A voucher has become an order: pages that wait for its member can close. */
    VoucherOrdered: undefined
  }
}

type Page = Pick<ReturnType<typeof usePage>, 'open' | 'toast'>

/** Opens the page on which a member is tied to the voucher. */
export const openBinding = (page: Page, { checkType }: VoucherPlatform, record: Redemption) =>
  page.open('/pages/home/meiTuan/bindMember', { checkType }, ['SET_BIND_GOODS_INFO', record])

/** The voucher's details; empty if the back end refuses them, since the order form opens all the same. */
async function readDetail({ detail }: VoucherPlatform, { id }: Redemption): Promise<RedemptionDetail> {
  const answer = await detail(id)
  return (!isRefused(answer) && answer.info) || {}
}

/** Opens the order form for a voucher. If it has already become an order or a contract, that is shown instead. */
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
