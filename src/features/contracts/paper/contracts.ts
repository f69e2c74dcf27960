import type { ContractTemplate } from '@/api/contracts'
import type { Row } from '@/api/types'
import { stored } from '@/platform/storage'
import {
  type ContractRecord,
  fromApplication,
  fromCard,
  fromContract,
  fromForm,
  isCardSnapshot,
  isGrant,
  readRecord,
  written,
} from './records'
import { defaultTemplate } from './templates'

/** A contract's record, with its template and its member if the back end sent them along. */
export interface Contract {
  record: ContractRecord
  template?: ContractTemplate
  member?: Row
}

export const withAddress = (member: Row) => ({
  ...member,
  address: [member.province, member.city, member.area].map(written).join(''),
})

export const templateIn = (record: ContractRecord) =>
  readRecord(record.contractTemplate) as ContractTemplate | undefined

/** The contract that an order form has stored to be signed; it can be drawn without a request. */
export function ofForm(): Contract {
  const record = fromForm(stored('previeWContractData') ?? {})
  const own = isCardSnapshot(record) ? templateIn(record) : undefined
  return { record, template: own && { ...defaultTemplate, ...own } }
}

export function ofCard(snapshot: Row): Contract {
  const record = fromCard(snapshot)
  return {
    record,
    template: {
      ...defaultTemplate,
      ...templateIn(record),
      // what is given away is neither paid nor approved
      ...(isGrant(record) && { iManager: 0, iSysUserSign: 0, iPayWay: 0 }),
    },
    member: { ...record, fullName: record.memberName, sex: record.memberSex },
  }
}

export function ofContract(info: Row): Contract {
  const record = fromContract(info)
  return { record, template: templateIn(record), member: withAddress({ ...record, fullName: record.memberName }) }
}

export function ofApplication(form: Row): Contract {
  const record = fromApplication(form)
  return { record, template: templateIn(record) }
}
