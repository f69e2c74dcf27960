import { sysUserSignImg } from '@/api/contracts'
import { infoOf, isRefused } from '@/api/request'
import type { Row } from '@/api/types'
import { platformName } from '@/platform/device'
import type { QueryOf } from '@/platform/pages'
import { pick } from '@/platform/pick'
import { store, stored } from '@/platform/storage'

declare module '@/platform/events' {
  interface Events {
    /** The address of a signature that has just been written by hand. */
    SignViewBackImg: string
    /** The address of the salesperson's signature under the paper of an order form. */
    ConfirmSignImg: string
  }
}
declare module '@/platform/storage' {
  interface HandedOn {
    /** The contract that an order form stores, for the paper on which its salesperson signs. */
    previeWContractData: Row
  }
}

/** The address of the last signature of the signed-in person: "" if there is none, undefined if it was refused. */
export async function lastSignature() {
  const answer = await sysUserSignImg({
    requestId: `${Date.now()}${Math.floor(Math.random() * 10_000)}`,
    appVerNum: 100,
    clientType: platformName() === 'ios' ? 2 : 1,
    sysUserId: stored('userId') ?? '',
  })
  return isRefused(answer) ? undefined : ((await infoOf(answer))?.lastSignUrl ?? '')
}

/**
 * Puts an order form's record on the paper and waits for the salesperson's signature: its address, or undefined when
 * the paper was left without one. With a `memberContractId` the paper is the application as the back end has it.
 */
export async function askSignature(
  record: Row,
  query: Pick<QueryOf<'/pages/Contract/index'>[0] & object, 'memberContractId' | 'signUrl'> = {},
) {
  store('previeWContractData', record)
  return pick('ConfirmSignImg', '/pages/Contract/index', query)
}
