import { type ListedContract, staffSelectContract, sysUserForContracts } from '@/api/contracts'
import { type ApiResponse, done, infoOf, isRefused, type Voice } from '@/api/request'
import type { Figure, Id } from '@/api/types'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { wasCodeShown } from '@/shared/codes/useMemberCode'
import { tellEarlierCounts, useOnce } from '@/shared/composables/useOnce'
import { filedForm } from '@/shared/contracts/filedForm'
import { getDateAll } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { rowsOf } from '@/shared/lib/rowsOf'
import { confirmThisToo } from './confirmThisToo'
import type { SoldGoods } from './formParts/useSale'

interface Sale<Form> {
  memberId: Id
  memberName: string
  goods: SoldGoods
  /** Tells this sale from others to the same member: the company that he buys for, or the voucher that has paid. */
  apart?: unknown
  /** Only one contract can be made of it, whoever buys, as of a voucher. */
  isSingle?: boolean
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

/** Whose application it is now; of one that is filed again, the buyer may have been changed. */
async function buyerOf(memberContractId: Id) {
  const text = await infoOf(staffSelectContract({ memberContractId }))
  const { memberName } = (typeof text === 'string' ? filedForm({ json: text }) : text) as { memberName?: string }
  return memberName ?? ''
}

/**
 * Files a form's application only once, even if answers are lost. Applications are recognised by the second in
 * which they were first sent, which is in their text. Gift and company cards have no such time (`hasTime`
 * false): their application is the one that was not there before.
 */
export function useFileOnce<Form extends object>({ hasTime = true } = {}) {
  const page = usePage()
  const once = useOnce()
  /** The sale as this form has last sent it. */
  let sent: Sale<Form> | undefined
  /** He was told to wait for the same sale from another form: when he tries again he means that one, whoever has signed it. */
  let isAwaited = false
  /** What this form filed first stands for another buyer, so its rejected application is no longer there to be corrected. */
  let isAnew = false

  /**
   * Returns what was filed. If that was an unanswered earlier try, the form may have changed since, and `form` is
   * what was filed; it is missing if the try was made by another form.
   */
  return async function fileOnce(
    sale: Sale<Form>,
    file: (sentAt: string, voice: Voice, isAnew: boolean) => Promise<ApiResponse<Id>>,
  ): Promise<{ id: Id; memberName: string; form?: Form }> {
    const { memberId, goods, apart, isSingle, price } = sale
    const memberContractId = isAnew ? undefined : sale.memberContractId
    let isNextOne = false
    let hasRead = false

    let filed: Pick<Sale<Form>, 'memberName'> & { form?: Form } = sale
    const { info: id } = await once({
      deed: memberContractId
        ? ['fileAgain', memberContractId]
        : ['sale', !isSingle && memberId, goods.goodsType, goods.id, apart],
      content: [memberId, toCents(price), sale.form],
      mark: async () => ({
        memberId,
        sentAt: getDateAll(new Date()),
        before: hasTime ? [] : (await newestFor(goods.name)).map(({ id }) => id),
      }),
      async send({ sentAt }, voice) {
        sent = sale
        const answer = await file(sentAt, voice, isAnew)
        if (isRefused(answer)) sent = undefined
        else if (!answer.info) throw new NoAnswer()
        return answer
      },
      async find({ memberId, sentAt, before }, voice) {
        // an application that is filed again keeps its old date: it is found sooner among its buyer's than the goods'
        const keyword = memberContractId ? await buyerOf(memberContractId) : goods.name
        const rows = await voice(() => newestFor(keyword))
        const found = rows.find((row) => {
          const form = filedForm(row)
          const isIt = hasTime ? form.repairTime === sentAt : !before.includes(row.id) && row.goodsName === goods.name
          const isOpen = !isSame(row.approvalStatus, 0) && (sent || isAwaited || !isGoneOnWith(row))
          return isIt && isOpen && isSame(form.memberId, memberId)
        })
        return found && { info: found.id, buyer: { id: memberId, name: found.memberName || '上一位会员' } }
      },
      async change({ buyer }, _, isOwn) {
        const isForSame = isSame(buyer.id, memberId)
        // whoever corrects a rejected application wants no second one
        const isAnotherTry = isForSame && (isOwn || Boolean(memberContractId))
        if (isSingle || isAnotherTry) {
          // a filed application cannot be changed, so the person is told that the first one counts
          filed = sent ?? { memberName: buyer.name }
          hasRead = true
          await tellEarlierCounts(page, '申请')
          return
        }
        const next = isForSame ? '本次未提交，现在再提交一份吗？' : `现在为${sale.memberName}提交申请吗？`
        const text = `${buyer.name}的申请已提交成功，可在合同中心查看。${next}`
        await confirmThisToo(page, text, `${sale.memberName}的申请未提交`)
        isNextOne = true
      },
      tell: () => hasRead || page.tellElsewhere('上次的开单申请已提交，请在合同中心打开签订码'),
    }).catch((error: unknown) => {
      isAwaited ||= error instanceof StillUnderWay
      throw error
    })
    sent = undefined
    isAwaited = false
    if (isNextOne) {
      isAnew = true
      return fileOnce(sale, file)
    }
    return { id, memberName: filed.memberName, form: filed.form }
  }
}
