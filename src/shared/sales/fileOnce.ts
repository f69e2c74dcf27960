import { type ListedContract, sysUserForContracts } from '@/api/contracts'
import { type ApiResponse, done, isRefused } from '@/api/request'
import type { Figure, Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { wasCodeShown } from '@/shared/codes/useMemberCode'
import { tellEarlierCounts, useOnce } from '@/shared/composables/useOnce'
import { filedForm } from '@/shared/contracts/filedForm'
import { getDateAll } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'
import type { SoldGoods } from './form/useSale'

interface Sale<Form> {
  memberId: Id
  memberName: string
  goods: SoldGoods
  /** Tells this sale from others to the same member: the company that he buys for, or the voucher that has paid. */
  apart?: unknown
  price: Figure
  /** The rejected application that is being filed again. */
  memberContractId?: Id
  /** Everything that the person has filled in. */
  form: Form
}

const newestFor = async (keyword: string) => rowsOf(await done(sysUserForContracts({ page: 1, limit: 20, keyword })))

/** Whether somebody has gone on with an application: then the next one for the same sale is meant as a new one. */
const isGoneOnWith = ({ id, memberIsSign, managerIsSign }: ListedContract) =>
  isSame(memberIsSign, 1) || isSame(managerIsSign, 1) || wasCodeShown(id)

/**
 * Files a form's application only once, even if answers are lost. Applications are recognised by the second in
 * which they were first sent, which is in their text. Gift and enterprise cards have no such time (`hasTime`
 * false): their application is the one that was not there before.
 */
export function useFileOnce<Form extends object>({ hasTime = true } = {}) {
  const { ask } = usePage()
  const once = useOnce()
  /** The sale as this form has last sent it. */
  let sent: Sale<Form> | undefined

  /**
   * Returns what was filed. If that was an unanswered earlier try, the form may have changed since, and `form` is
   * what was filed; it is missing if the try was made by another form.
   */
  return async (sale: Sale<Form>, file: (sentAt: string) => Promise<ApiResponse<Id>>) => {
    const { memberContractId, memberId, goods, apart, price } = sale
    // an application that is filed again keeps its old date: it is found sooner among the buyer's than the goods'
    const keyword = memberContractId ? sale.memberName : goods.name

    let filed: Pick<Sale<Form>, 'memberName'> & { form?: Form } = sale
    const { info: id } = await once({
      deed: ['sale', memberContractId, memberId, goods.goodsType, goods.id, apart],
      content: [toCents(price), sale.form],
      mark: async () => ({
        memberId,
        sentAt: getDateAll(new Date()),
        before: hasTime ? [] : (await newestFor(keyword)).map(({ id }) => id),
      }),
      async send({ sentAt }) {
        sent = sale
        const answer = await file(sentAt)
        if (isRefused(answer)) sent = undefined
        else if (!answer.info) throw new NoAnswer()
        return answer
      },
      async find({ memberId, sentAt, before }) {
        const rows = await newestFor(keyword)
        const found = rows.find((row) => {
          const form = filedForm(row)
          const isIt = hasTime ? form.repairTime === sentAt : !before.includes(row.id) && row.goodsName === goods.name
          const isOpen = !isSame(row.approvalStatus, 0) && (sent || !isGoneOnWith(row))
          return isIt && isOpen && isSame(form.memberId, memberId)
        })
        return found && { info: found.id }
      },
      // a filed application cannot be changed, so the person is told that the first one counts
      async change() {
        filed = sent ?? { memberName: sale.memberName }
        await tellEarlierCounts({ ask }, '申请')
      },
    })
    sent = undefined
    return { id, memberName: filed.memberName, form: filed.form }
  }
}
