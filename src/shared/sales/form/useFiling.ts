import type { Id, Row } from '@/api/types'
import { ask, toast } from '@/platform/overlays'
import { useBusy } from '@/shared/composables/useBusy'
import { askSignature } from '@/shared/contracts/signatures'
import type { Sale } from './useSale'

/** Both give nothing when something speaks against it, which the person has been told. */
interface Steps {
  /** The record that the paper is drawn from. */
  paper: () => Promise<Row | undefined>
  /** The contract that has been made of the form, and whose it is. */
  make: () => Promise<{ id: Id; memberName: string } | undefined>
  /** The form has done its work once the contract's code is shown. */
  isOver?: boolean
}

export function refuse(text: string): undefined {
  toast(text, { duration: 2500 })
}

export const askWhetherSure = () => ask({ text: '生成后合同内容将不可更改？' })

export const previewContract = ({ open, query }: Sale['page'], signUrl = '') =>
  open('/pages/Contract/index', { pageType: 'preview', memberContractId: query.memberContractId ?? '', signUrl })

/** The salesperson signs the paper; then the contract is made, and its member gets a code to sign it. */
export function useFiling({ page, form, filed }: Sale, { paper, make, isOver }: Steps) {
  const { isBusy, run } = useBusy({ isForm: true })

  const sign = () =>
    run(async () => {
      const record = await paper()
      if (!record) return
      const signUrl = form.salesSignUrl ?? ''
      form.salesSignUrl = (await askSignature({ ...filed, ...record }, { signUrl })) ?? form.salesSignUrl
    })

  /** There is one already when the person comes back to the form. */
  let made: Awaited<ReturnType<typeof make>>
  const file = () =>
    run(async () => {
      made ??= await make()
      if (!made) return
      const code = { memberContractId: made.id, memberName: made.memberName }
      if (isOver) await page.replace('/pages/openOrder/Membership/contractSignCode', code)
      else await page.open('/pages/openOrder/Membership/contractSignCode', code)
    })

  return { isBusy, run, sign, file }
}
export type Filing = ReturnType<typeof useFiling>
