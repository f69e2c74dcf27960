import { type ListedContract, sysUserForContracts } from '@/api/contracts'
import { done } from '@/api/request'
import type { Id } from '@/api/types'
import type { Redemption } from '@/api/vouchers'
import { toast } from '@/platform/overlays'
import type { usePage } from '@/platform/pages'
import { filedForm } from '@/shared/contracts/filedForm'
import { findRow } from '@/shared/lib/findRow'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import { currentStoreId } from '@/shared/session/current'
import type { VoucherPlatform } from './platforms'
import { VOUCHER_STATUS } from './redemptions'

const { ORDERED, IN_REVIEW } = VOUCHER_STATUS

/** What has been made of a voucher; with neither it is a colleague's contract, which stands in none of one's own lists. */
export interface VoucherSale {
  orderId?: Id
  contract?: ListedContract
}

export const OTHERS = '该券的合同由其他同事提交，请联系同事查看'

/** A redemption as it is now, looked up by its voucher. */
export async function currentRecord(platform: VoucherPlatform, record: Redemption): Promise<Redemption | undefined> {
  const keyWord = platform.voucherCode(record) || platform.orderNumber(record) || ''
  const query = { keyWord, page: 1, limit: 10, storeId: currentStoreId() }
  return rowsOf(await done(platform.recordPage(query))).find(({ id }) => isSame(id, record.id))
}

/** A rejected contract gives its voucher back, and so does one whose order was undone. */
const isGivenUp = ({ approvalStatus }: ListedContract) => isSame(approvalStatus, 0) || isSame(approvalStatus, 3)

const MANY = 100

/** Among those that the signed-in person has filed since the voucher was redeemed. */
const ownContract = ({ recordKey }: VoucherPlatform, { id, consumeTime }: Redemption) =>
  findRow(
    async (asked) => rowsOf(await done(sysUserForContracts({ ...asked, startDate: consumeTime?.slice(0, 10) }))),
    (row) => !isGivenUp(row) && isSame(filedForm(row)[recordKey], id),
    { limit: MANY },
  )

/** Nothing while the voucher waits for its sale. */
export async function saleOf(platform: VoucherPlatform, record: Redemption): Promise<VoucherSale | undefined> {
  const [now, contract] = await Promise.all([currentRecord(platform, record), ownContract(platform, record)])
  const orderId = now && isSame(now.status, ORDERED) ? now.orderPayDetailList?.[0]?.id : undefined
  if (orderId !== undefined || contract) return { orderId, contract }
  return isSame(now?.status, ORDERED) || isSame(now?.status, IN_REVIEW) ? {} : undefined
}

/** Leads to the order or the contract. Whoever wanted to sell the voucher once more gets the code that its member still has to sign. */
export function openSale(
  page: Pick<ReturnType<typeof usePage>, 'open'>,
  { orderId, contract }: VoucherSale,
  { wantsToSell = false } = {},
) {
  if (orderId !== undefined) return page.open('/pages/order/orderDetail', { id: orderId })
  if (!contract) return toast(OTHERS)
  const { id: memberContractId, memberName, memberIsSign, approvalStatus } = contract
  if (wantsToSell && isSame(memberIsSign, 0))
    return page.open('/pages/openOrder/Membership/contractSignCode', { memberContractId, memberName: memberName ?? '' })
  return page.open('/pages/Contract/index', { pageType: 'preview', approvalStatus, memberContractId })
}

/** True when it was sold before, by whatever form: then that sale is opened. `refiled` is the contract that is filed again. */
export async function wasSold(
  page: Parameters<typeof openSale>[0],
  platform: VoucherPlatform,
  voucher: Redemption,
  refiled?: Id,
) {
  const sale = await saleOf(platform, voucher)
  if (!sale || (refiled && isSame(sale.contract?.id, refiled))) return false
  await openSale(page, sale, { wantsToSell: true })
  return true
}
