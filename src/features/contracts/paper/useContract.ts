import { computed } from 'vue'
import { selectContract } from '@/api/contracts'
import { memberMoreInfo } from '@/api/memberProfile'
import { done, infoOf } from '@/api/request'
import type { Id, Row } from '@/api/types'
import { type AnswerStatus, useAnswer } from '@/shared/composables/useAnswer'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import { currentStoreId } from '@/shared/session/current'
import { type Contract, withAddress } from './contracts'
import { defaultTemplate } from './templates'

async function loadTemplate(id: Id) {
  const templates = rowsOf(await done(selectContract({ contractTemplateId: id, storeId: currentStoreId() })))
  return templates.find((one) => isSame(one.id, id))
}

/** Loads a contract, then its template and its member unless they came with it. */
export function useContract(load: () => Promise<Contract>) {
  let arrive: (contract: Contract) => void
  const arrived = new Promise<Contract>((resolve) => (arrive = resolve))

  const contract = useAnswer(async () => {
    const loaded = await load()
    arrive(loaded)
    return loaded
  })

  const template = useAnswer(async (voice) => {
    const { record, template } = await arrived
    const id = record.contractTemplateId || record.templateId
    return template || !id ? template : voice(() => loadTemplate(id))
  })

  const member = useAnswer<Row | undefined>(async (voice) => {
    const { record, member } = await arrived
    const { memberId } = record
    if (member || !memberId) return member
    return withAddress({ ...(await voice(() => infoOf(memberMoreInfo({ memberId })))) })
  })

  const others = (status: AnswerStatus) => [template, member].some((one) => one.status === status)

  return {
    record: computed(() => contract.info?.record ?? {}),
    template: computed(() => template.info ?? defaultTemplate),
    member: computed(() => member.info ?? {}),
    /** 'loading' until all three have come, so that the paper appears at once as a whole. */
    status: computed(() => (contract.status === 'there' && others('loading') ? 'loading' : contract.status)),
    /** The template or the member could not be loaded; the rest can be read. */
    isIncomplete: computed(() => others('failed')),
    retry: () => contract.retry(),
  }
}
export type OpenContract = ReturnType<typeof useContract>
