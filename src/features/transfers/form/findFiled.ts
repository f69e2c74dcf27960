import { detail, recordPage } from '@/api/memberTransfer'
import { done, infoOf, type Voice } from '@/api/request'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import { TRANSFER_STATUS } from '@/shared/transfers/memberTransfer'
import { readApplication } from './reapplication'

const { PENDING, SUCCESS } = TRANSFER_STATUS

/** The transfer with this request number. `keyword` is its giver's; ended transfers do not count. */
export async function findFiled(requestNo: string, keyword: string, voice: Voice) {
  const rows = rowsOf(await done(recordPage({ page: 1, limit: 15, keyword })))
  const alive = rows.filter(({ status }) => [PENDING, SUCCESS].some((one) => isSame(status, one)))
  const transfers = await voice(() => Promise.all(alive.map(({ id }) => infoOf(detail(id)))))
  return transfers.find((one) => readApplication(one.submitPayloadJson).requestNo === requestNo)
}
