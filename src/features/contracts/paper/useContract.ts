import { computed } from 'vue'
import { type ContractTemplate, selectContract, selectMemberContract, staffSelectContract } from '@/api/contracts'
import { memberMoreInfo } from '@/api/member'
import { done } from '@/api/request'
import type { Id } from '@/api/session'
import type { Row } from '@/api/types'
import { usePage } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { useAnswer } from '@/shared/composables/useAnswer'
import { rowsOf } from '@/shared/lib/rowsOf'
import { currentStoreId } from '@/shared/session/current'
import { isTransferContractItem } from '@/shared/transfers/memberTransfer'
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

/** A contract's record, with what it says itself of its template and its member. */
interface Contract {
  record: ContractRecord
  template?: ContractTemplate
  member?: Row
}

const withAddress = (member: Row) => ({
  ...member,
  address: [member.province, member.city, member.area].map(written).join(''),
})

const templateIn = (record: ContractRecord) => readRecord(record.contractTemplate) as ContractTemplate | undefined

/** What the order form below has left, which needs no answer to be drawn. */
function handedOver(): Contract {
  const record = fromForm(stored('previeWContractData') ?? {})
  const own = isCardSnapshot(record) ? templateIn(record) : undefined
  return { record, template: own && { ...defaultTemplate, ...own } }
}

function ofCard(snapshot: Row): Contract {
  const record = fromCard(snapshot)
  return {
    record,
    template: {
      ...defaultTemplate,
      ...templateIn(record),
      // nobody pays or approves what is given away
      ...(isGrant(record) && { iManager: 0, iSysUserSign: 0, iPayWay: 0 }),
    },
    member: { ...record, fullName: record.memberName, sex: record.memberSex },
  }
}

function ofContract(info: Row): Contract {
  const record = fromContract(info)
  return { record, template: templateIn(record), member: withAddress({ ...record, fullName: record.memberName }) }
}

function ofApplication(form: Row): Contract {
  const record = fromApplication(form)
  return { record, template: templateIn(record) }
}

async function loadTemplate(id: Id) {
  const { code, info } = await selectContract({ contractTemplateId: id, storeId: currentStoreId() })
  const found = rowsOf({ info }).find((one) => String(one.id) === String(id))
  return { code, info: found }
}

/** The contract that the page was opened for, with its template and its member: each can fail by itself. */
export function useContract() {
  const page = usePage<'/pages/Contract/index'>()
  const { memberContractId } = page.query
  let arrive: (contract: Contract) => void
  const arrived = new Promise<Contract>((resolve) => (arrive = resolve))

  /** A transfer has a paper and a page of its own. */
  async function giveWay(transferApplyId: unknown): Promise<never> {
    const ids = transferApplyId
      ? { id: written(transferApplyId), memberContractId: memberContractId ?? '' }
      : { memberContractId }
    await page.replace('/pages/memberTransfer/detail', ids)
    throw undefined
  }

  async function load(): Promise<Contract> {
    if (isTransferContractItem(page.query)) return giveWay(page.query.transferApplyId)
    if (!memberContractId) return handedOver()
    const isConcluded = page.query.approvalStatus === '1'
    const { info } = await done((isConcluded ? selectMemberContract : staffSelectContract)({ memberContractId }))
    const record = readRecord(info)
    // an empty paper must not be signed
    if (!record) throw undefined
    if (isTransferContractItem(record) || record.orderScene === 'MEMBER_TRANSFER')
      return giveWay(record.transferApplyId)
    if (isCardSnapshot(record)) return ofCard(record)
    return isConcluded ? ofContract(record) : ofApplication(record)
  }

  const contract = useAnswer(async () => {
    const info = await load()
    arrive(info)
    return { code: 0, info }
  })

  const template = useAnswer(async () => {
    const { record, template } = await arrived
    const id = record.contractTemplateId || record.templateId
    return template || !id ? { code: 0, info: template } : loadTemplate(id)
  })

  const member = useAnswer<Row | undefined>(async () => {
    const { record, member } = await arrived
    if (member || !record.memberId) return { code: 0, info: member }
    const { code, info } = await memberMoreInfo({ memberId: record.memberId })
    return { code, info: withAddress({ ...info }) }
  })

  return {
    /** Undefined until it has come. */
    record: computed(() => contract.info?.record),
    template: computed(() => template.info ?? defaultTemplate),
    member: computed(() => member.info ?? {}),
    isComing: computed(() => contract.status === 'loading'),
    hasFailed: computed(() => [contract, template, member].some(({ status }) => status === 'failed')),
    retry: () => contract.retry(),
  }
}
