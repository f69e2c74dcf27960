import type { Club } from '../club'
import { type Sale, sell } from '../sales/orders'
import { bind, release } from '../sales/received'
import { refuse } from '../shared/answers'
import { now } from '../shared/days'
import { nextId } from '../shared/rows'

export type Signer = 'member' | 'sales' | 'manager'

interface Signature {
  time: string
  url: string
}

/** An application, and the contract that it becomes. */
export interface Contract {
  id: number
  /** What the last signature sells. */
  sale: Sale
  salesId: number
  /** Who filed it, in case that is somebody else. */
  operatorId?: number
  /** Who approves it; a gift needs nobody. */
  managerId?: number
  submitTime: string
  /** 0 rejected, 1 approved, 2 waiting, 3 ended without an approval. */
  approvalStatus: 0 | 1 | 2 | 3
  signatures: Partial<Record<Signer, Signature>>
  /** The form as it was sent. */
  json: string
  /** The picture of a receipt. */
  payVoucherUrl?: string
  /** A present is given before anybody signs. */
  orderId?: number
}

type Application = Omit<Contract, 'id' | 'submitTime' | 'approvalStatus'>

/** `receivedIds` names the money that was taken for it before. */
export function file(club: Club, application: Application, receivedIds?: number[]) {
  const contract = { id: nextId(club.contracts) } as Contract
  hand(club, contract, application, receivedIds)
  club.contracts.push(contract)
  return contract
}

export function checkRejected({ approvalStatus }: Contract) {
  if (approvalStatus !== 0) refuse('只有被拒绝的申请可以重新提交')
}

/** What was filed; a rejected application that was corrected is signed anew by everybody. */
export function hand(club: Club, contract: Contract, application: Application, receivedIds: number[] = []) {
  const { sale, managerId, signatures } = application
  const payments = [...sale.payments, ...bind(club, contract.id, receivedIds)]
  Object.assign(contract, application, {
    submitTime: now(),
    approvalStatus: managerId ? 2 : 1,
    signatures: { ...signatures },
    sale: { ...sale, payments, memberContractId: contract.id },
  })
}

export function reject(club: Club, contract: Contract) {
  contract.approvalStatus = 0
  release(club, contract.id)
}

/** The manager's signature approves the contract, the last of all carries it out. */
export function sign(club: Club, contract: Contract, signer: Signer, url: string) {
  const { signatures, managerId, sale } = contract
  const isNew = !signatures[signer]
  signatures[signer] = { time: now(), url }
  if (signer === 'manager') contract.approvalStatus = 1
  const signers: Signer[] = managerId ? ['member', 'sales', 'manager'] : ['member']
  // what was rejected can still be signed, and sells nothing
  const isAgreed = contract.approvalStatus === 1 && signers.every((one) => signatures[one])
  if (isNew && isAgreed && !contract.orderId) sell(club, sale)
}
