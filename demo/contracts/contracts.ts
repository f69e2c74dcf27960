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

/** An application. With all signatures it is a contract. */
export interface Contract {
  id: number
  /** What is sold once everybody has signed. */
  sale: Sale
  salesId: number
  /** The id of whoever filed it, if that was not the salesperson. */
  operatorId?: number
  /** The id of whoever approves it. Presents need no approval. */
  managerId?: number
  submitTime: string
  /** 0 rejected, 1 approved, 2 waiting, 3 ended without an approval. */
  approvalStatus: 0 | 1 | 2 | 3
  signatures: Partial<Record<Signer, Signature>>
  /** The order form as it was sent, as JSON text. */
  json: string
  /** The picture of a receipt. */
  payVoucherUrl?: string
  /** The order that was made of it. For a present, this comes before any signature. */
  orderId?: number
}

type Application = Omit<Contract, 'id' | 'submitTime' | 'approvalStatus'>

/** Files an application. `receivedIds` are payments received before that pay for it. */
export function file(club: Club, application: Application, receivedIds?: number[]) {
  const contract = { id: nextId(club.contracts) } as Contract
  hand(club, contract, application, receivedIds)
  club.contracts.push(contract)
  return contract
}

export function checkRejected({ approvalStatus }: Contract) {
  if (approvalStatus !== 0) refuse('只有被拒绝的申请可以重新提交')
}

/** Takes over a filed form. A rejected application that is filed again needs all signatures anew. */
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

/** Adds a signature. The manager's approves the contract, and with the last one the goods are sold. */
export function sign(club: Club, contract: Contract, signer: Signer, url: string) {
  const { signatures, managerId, sale } = contract
  const isNew = !signatures[signer]
  signatures[signer] = { time: now(), url }
  if (signer === 'manager') contract.approvalStatus = 1
  const signers: Signer[] = managerId ? ['member', 'sales', 'manager'] : ['member']
  // a rejected contract can still be signed, but then nothing is sold
  const isAgreed = contract.approvalStatus === 1 && signers.every((one) => signatures[one])
  if (isNew && isAgreed && !contract.orderId) sell(club, sale)
}
