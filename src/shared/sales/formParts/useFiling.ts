import { computed } from 'vue'
import type { Id, Row } from '@/api/types'
import type { Check } from '@/shared/composables/firstProblem'
import { useBusy } from '@/shared/composables/useBusy'
import { askSignature } from '@/shared/contracts/signatures'
import type { NextStep } from './SigningSteps.vue'
import type { Sale } from './useSale'

interface Steps {
  /** What may still be missing when the salesperson signs. */
  toSign: () => Check[]
  /** What may still be missing when the contract is made. */
  toFile: () => Check[]
  /** The record that the paper is drawn from. */
  paper: () => Row | Promise<Row>
  /** Files the contract, and returns it with its buyer's name. Undefined if the person has been told why not. */
  make: () => Promise<{ id: Id; memberName: string } | undefined>
  /** The text over the page while it files. */
  waiting?: string
  /** The form closes once the contract's code is shown. */
  isOver?: boolean
}

export const QUESTION_BEFORE_FILING = { text: '生成后合同内容将不可更改？' }

export const previewContract = ({ open, query }: Sale['page'], signUrl = '') =>
  open('/pages/Contract/index', { pageType: 'preview', memberContractId: query.memberContractId ?? '', signUrl })

/** The steps of an order form: the salesperson signs, the contract is made, and its code is shown to the member. */
export function useFiling({ page, form, filed, made }: Sale, { paper, make, waiting, isOver, ...steps }: Steps) {
  const { isBusy, run } = useBusy({ isForm: true })
  const [toSign, toFile] = [computed(steps.toSign), computed(steps.toFile)]

  const sign = () =>
    run(async () => {
      const record = await paper()
      const signUrl = form.salesSignUrl ?? ''
      form.salesSignUrl = (await askSignature({ ...filed, ...record }, { signUrl })) ?? form.salesSignUrl
    })

  const file = () =>
    run(
      async () => {
        const contract = (made.value ??= await make())
        if (!contract) return
        const code = { memberContractId: contract.id, memberName: contract.memberName }
        if (isOver) await page.replace('/pages/openOrder/Membership/contractSignCode', code)
        else await page.open('/pages/openOrder/Membership/contractSignCode', code)
      },
      made.value ? {} : { question: QUESTION_BEFORE_FILING, waiting },
    )

  const next = computed((): NextStep | undefined => ({
    text: '生成签订码',
    checks: made.value ? [] : toFile.value,
    go: file,
  }))

  return { isBusy, run, toSign, toFile, sign, next }
}
export type Filing = ReturnType<typeof useFiling>
