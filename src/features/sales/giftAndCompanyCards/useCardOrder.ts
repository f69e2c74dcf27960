import { computed, reactive, ref, watch } from 'vue'
import { enterpriseBuyerList } from '@/api/buyers'
import { selectContract } from '@/api/contracts'
import { cardOrderInfo } from '@/api/goods'
import { done, neededInfoOf } from '@/api/request'
import type { Id, SysUser } from '@/api/types'
import { usePage } from '@/platform/pages'
import { useAnswer } from '@/shared/composables/useAnswer'
import { GIFT_CARD } from '@/shared/goods/kinds'
import { getDate, getFutureDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'
import { setFields } from '@/shared/lib/setFields'
import { useDealWays, useOfflinePayWays } from '@/shared/sales/orderOptions'
import { buyerName, pickApprover, pickMember, pickSalesperson, pickShares } from '@/shared/sales/pickers'
import { type Division, passShare } from '@/shared/sales/shares'
import { type CardOrder, emptyForm, goodsOf, priceOf } from './cardOrder'

/** Identifies a buyer: one person can buy for several companies. */
export const buyerKey = ({ enterpriseId, memberId }: { enterpriseId: Id | null; memberId: Id | null }) =>
  `${enterpriseId}/${memberId}`

const nameOf = ({ fullName, nickName }: Partial<SysUser>) => fullName || nickName || ''

/** What there is to choose from. A present has no payment, so nothing is loaded for that. */
function useChoices({ category, isGrant }: CardOrder) {
  const templates = useAnswer(async () =>
    rowsOf(await done(selectContract({})))
      .filter(({ contractType }) => isSame(contractType, 1))
      .map((template) => ({ value: template.id!, text: template.title, template })),
  )
  const loadCompanies = async () =>
    rowsOf(await done(enterpriseBuyerList())).map((buyer) => ({
      value: buyerKey(buyer),
      text: [buyer.enterpriseName, buyer.memberName].filter(Boolean).join(' / '),
      buyer,
    }))
  return {
    templates,
    companies: category === GIFT_CARD ? undefined : useAnswer(loadCompanies),
    payWays: isGrant ? [] : useOfflinePayWays(),
    dealWays: isGrant ? [] : useDealWays(),
  }
}

/** An order of gift or company cards while it is filled in. */
export function useCardOrder(id: Id, category: number, isGrant: boolean) {
  const page = usePage()
  const order = reactive<CardOrder>({
    category,
    isGrant,
    form: emptyForm(id),
    goodsList: [],
    startDate: getDate(),
    endDate: '',
    isOnline: false,
    payments: [],
  })
  const { form } = order
  /** The id of the filed contract or of the prepared present. Once it is there, nothing can be changed. */
  const contractId = ref<Id | null>(null)

  const product = useAnswer(() => neededInfoOf(cardOrderInfo({ id, category })))
  watch(
    () => product.info,
    (info) => {
      order.goodsList = goodsOf(info?.goodsList ?? [], category)
      if (category === GIFT_CARD) order.endDate ||= getFutureDate(getDate(), Number(info?.num) || 0)
    },
  )

  const choices = useChoices(order)

  async function chooseMember() {
    const member = await pickMember()
    if (!member) return
    setFields(form, { memberId: member.id, memberName: buyerName(member), memberMobile: member.mobile ?? '' })
  }

  function chooseCompany(key: string) {
    const company = choices.companies?.info?.find(({ value }) => value === key)
    if (!company) return
    const { enterpriseId, memberId, memberMobile, mobile, phone } = company.buyer
    const memberName = company.text
    setFields(form, { enterpriseId, memberId, memberName, memberMobile: memberMobile || mobile || phone || '' })
  }

  let made: Division = { shares: [], salesId: null }
  async function chooseSeller() {
    const seller = await pickSalesperson()
    if (!seller) return
    setFields(form, { shareList: passShare(made, seller), salesId: seller.id ?? null, salesName: nameOf(seller) })
  }

  async function chooseShares() {
    if (!form.salesId) return page.toast('请先选择销售')
    const shares = await pickShares(form.shareList, { price: priceOf(order), saleId: form.salesId })
    if (!shares) return
    made = { shares, salesId: form.salesId }
    form.shareList = shares
  }

  async function chooseApprover() {
    const approver = await pickApprover()
    if (approver) setFields(form, { managerId: approver.sysUserId, managerName: approver.sysUserName })
  }

  return {
    order,
    form,
    product,
    contractId,
    isLocked: computed(() => contractId.value !== null),
    ...choices,
    chooseMember,
    chooseCompany,
    chooseSeller,
    chooseShares,
    chooseApprover,
  }
}
