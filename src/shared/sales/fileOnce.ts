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
  /** What else tells it from another sale to him: the company that he buys for, or the voucher that has paid. */
  apart?: unknown
  /** The deal amount. */
  price: Figure
  /** Of a rejected application that is filed again. */
  memberContractId?: Id
  /** All that the person has filled in. */
  form: Form
}

const newestFor = async (keyword: string) => rowsOf(await done(sysUserForContracts({ page: 1, limit: 20, keyword })))

/** Somebody has gone on with it: whoever sells the same once more means another one. */
const isGoneOnWith = ({ id, memberIsSign, managerIsSign }: ListedContract) =>
  isSame(memberIsSign, 1) || isSame(managerIsSign, 1) || wasCodeShown(id)

/**
 * Files a form's application once, whatever becomes of the answer. Its text names the second in which it was first sent,
 * which tells it from every other one. Gift and enterprise cards name none (`hasTime` false): theirs is the one that was
 * not there before.
 */
export function useFileOnce<Form extends object>({ hasTime = true } = {}) {
  const { ask } = usePage()
  const once = useOnce()
  /** As this form has last sent it. */
  let sent: Sale<Form> | undefined

  /**
   * Gives back what was filed: a try that nobody had answered may have been it, and the form another one since. `form` is
   * then missing where that try was not made here.
   */
  return async (sale: Sale<Form>, file: (sentAt: string) => Promise<ApiResponse<Id>>) => {
    const { memberContractId, memberId, goods, apart, price } = sale
    // one that is filed again keeps its old date, and stands sooner among its buyer's few than among all of its goods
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
      // nobody can change an application once it is filed
      async change() {
        filed = sent ?? { memberName: sale.memberName }
        await tellEarlierCounts({ ask }, '申请')
      },
    })
    sent = undefined
    return { id, memberName: filed.memberName, form: filed.form }
  }
}
