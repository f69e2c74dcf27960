import { computed } from 'vue'
import { selectContract } from '@/api/contracts'
import { memberMoreInfo } from '@/api/memberProfile'
import type { Id } from '@/api/session'
import type { Row } from '@/api/types'
import { useAnswer } from '@/shared/composables/useAnswer'
import { rowsOf } from '@/shared/lib/rowsOf'
import { currentStoreId } from '@/shared/session/current'
import { type Contract, withAddress } from './contracts'
import { defaultTemplate } from './templates'

async function loadTemplate(id: Id) {
  const { code, info } = await selectContract({ contractTemplateId: id, storeId: currentStoreId() })
  const found = rowsOf({ info }).find((one) => String(one.id) === String(id))
  return { code, info: found }
}

/** A contract with its template and its member, which are asked for where it does not bring them. Each can fail by itself. */
export function useContract(load: () => Promise<Contract>) {
  let arrive: (contract: Contract) => void
  const arrived = new Promise<Contract>((resolve) => (arrive = resolve))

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
export type OpenContract = ReturnType<typeof useContract>
