import { type ListedContract, sysUserForContracts } from '@/api/contracts'
import { done } from '@/api/request'
import type { Id } from '@/api/types'
import type { Redemption } from '@/api/vouchers'
import type { usePage } from '@/platform/pages'
import { filedForm } from '@/shared/contracts/filedForm'
import { findRow } from '@/shared/lib/findRow'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import { currentStoreId } from '@/shared/session/current'
import type { VoucherPlatform } from './platforms'
import { VOUCHER_STATUS } from './redemptions'

const { REDEEMED, ORDERED, IN_REVIEW } = VOUCHER_STATUS

/** What a voucher has become. If both are missing, it is a colleague's contract, which one's own lists do not have. */
export interface VoucherSale {
  /** It is completed, though the club may not name its order. */
  isOrdered?: boolean
  orderId?: Id
  contract?: ListedContract
}

export const OTHERS = '该券的合同由其他同事提交，请联系同事查看'

/** A redemption as it is now, searched for by its voucher. */
export async function currentRecord(platform: VoucherPlatform, record: Redemption): Promise<Redemption | undefined> {
  const keyWord = platform.voucherCode(record) || platform.orderNumber(record) || ''
  const query = { keyWord, page: 1, limit: 10, storeId: currentStoreId() }
  return rowsOf(await done(platform.recordPage(query))).find(({ id }) => isSame(id, record.id))
}

/** Whether a contract was rejected or its order undone: its voucher can then be sold again. */
const isGivenUp = ({ approvalStatus }: ListedContract) => isSame(approvalStatus, 0) || isSame(approvalStatus, 3)
const isConcluded = ({ approvalStatus, memberIsSign }: ListedContract) =>
  isSame(approvalStatus, 1) && isSame(memberIsSign, 1)

const MANY = 100

/** What the signed-in person has filed for a voucher since it was redeemed, as far as the first that was not given up. */
async function ownContracts({ recordKey }: VoucherPlatform, { id, consumeTime }: Redemption) {
  const own: ListedContract[] = []
  await findRow(
    async (asked) => rowsOf(await done(sysUserForContracts({ ...asked, startDate: consumeTime?.slice(0, 10) }))),
    (row) => isSame(filedForm(row)[recordKey], id) && own.push(row) > 0 && !isGivenUp(row),
    { limit: MANY },
  )
  return own
}

/** What a voucher has become; undefined while it can still be sold. */
export async function saleOf(platform: VoucherPlatform, record: Redemption): Promise<VoucherSale | undefined> {
  const [now, own] = await Promise.all([currentRecord(platform, record), ownContracts(platform, record)])
  const contract = own.find((row) => !isGivenUp(row))
  if (now && isSame(now.status, ORDERED)) return { isOrdered: true, orderId: now.orderPayDetailList?.[0]?.id, contract }
  if (contract && !isConcluded(contract)) return { contract }
  // the order of a concluded contract has been undone if its voucher waits for one again
  if (isSame(now?.status, REDEEMED)) return undefined
  if (!isSame(now?.status, IN_REVIEW)) return contract && { contract }
  // a rejected one may keep its voucher until it is filed again, unless that is another member's by now
  const buyer = now?.bindMemberId
  return { contract: own.find((row) => !buyer || isSame(filedForm(row).memberId, buyer)) }
}

/** Opens the order or the contract. With `wantsToSell`, a contract that its member has not signed shows its code. */
export function openSale(
  page: Pick<ReturnType<typeof usePage>, 'open' | 'toast'>,
  { orderId, contract }: VoucherSale,
  { wantsToSell = false } = {},
) {
  if (orderId !== undefined) return page.open('/pages/order/orderDetail', { id: orderId })
  if (!contract) return page.toast(OTHERS)
  const { id: memberContractId, memberName, memberIsSign, approvalStatus } = contract
  if (wantsToSell && isSame(memberIsSign, 0) && !isGivenUp(contract))
    return page.open('/pages/openOrder/Membership/contractSignCode', { memberContractId, memberName: memberName ?? '' })
  return page.open('/pages/Contract/index', { pageType: 'preview', approvalStatus, memberContractId })
}

/** If the voucher has been sold already, opens that sale and is true. `refiled` is the contract being filed again. */
export async function wasSold(
  page: Parameters<typeof openSale>[0],
  platform: VoucherPlatform,
  voucher: Redemption,
  refiled?: Id,
) {
  const sale = await saleOf(platform, voucher)
  if (!sale) return false
  const { isOrdered, contract } = sale
  const isOther = contract && !isGivenUp(contract) && !isSame(contract.id, refiled)
  if (refiled && !isOrdered && !isOther) return false
  await openSale(page, sale, { wantsToSell: true })
  return true
}
