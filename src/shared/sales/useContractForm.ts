import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { staffSelectContract } from '@/api/contracts'
import { memberCanUseCouponList, type Coupon } from '@/api/orderOptions'
import type { CollectionRecord } from '@/api/received'
import type { Id } from '@/api/session'
import type { Row } from '@/api/types'
import { listen } from '@/platform/events'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { latest } from '@/shared/composables/latest'
import { type AnswerStatus, useAnswer } from '@/shared/composables/useAnswer'
import { isSame } from '@/shared/composables/useOptions'
import { getDate } from '@/shared/lib/dates'
import { logMistake } from '@/shared/lib/logMistake'
import { rowsOf } from '@/shared/lib/rowsOf'
import type { ContractKind, Mode } from './contractKind'
import { newForm, type OrderForm } from './orderForm'
import {
  buyerName,
  passShare,
  pickApprover,
  pickCoaches,
  pickCoupon,
  pickFamilyMember,
  pickGiftRules,
  pickMember,
  pickSalesperson,
  pickShares,
  type Share,
  wholeShare,
} from './pickers'
import { CARD, openWayList } from './records'
import { useHistoryPayment } from './useHistoryPayment'

/** The form as it was filed; nothing when it cannot be read. */
function readForm(info: string | Row | null): (OrderForm & Record<string, unknown>) | undefined {
  try {
    return (typeof info === 'string' ? JSON.parse(info) : info) as OrderForm
  } catch {
    return undefined
  }
}

/** An order form of one kind, and the choices that fill it. */
export function useContractForm<Goods extends object>(kind: ContractKind<Goods>) {
  const page = usePage<'/pages/openOrder/Membership/open'>()
  const { memberContractId, owerPrice = '' } = page.query
  const mode: Mode = {
    isSupplement: page.query.isSupplement === 'true',
    isPreview: page.query.pageType === 'preview',
  }

  const form = reactive<OrderForm>({ ...newForm(), ...kind.fields() })
  const goods = shallowRef<Goods>()
  const shares = shallowRef<Share[]>([])
  const payment = useHistoryPayment(form)

  function chooseOpenWay(way: number, name: string) {
    kind.openWayChosen?.(form, goods.value!, way)
    Object.assign(form, { openWay: way, openWayName: name })
  }

  listen(kind.event, (payload) => {
    // what another form of this kind is to sell comes by the same event
    if (goods.value || memberContractId) return
    const handed = payload as object as Goods & { bindData?: CollectionRecord }
    goods.value = handed
    chooseOpenWay(openWayList[0].value, openWayList[0].text)
    kind.begin(form, goods.value)
    payment.initHistoryFromBindData(handed.bindData)
  })

  /** What was filed is the whole form: nothing of a new one stays in it. */
  const filed = memberContractId
    ? useAnswer(async () => {
        const { code, info } = await staffSelectContract({ memberContractId })
        const kept = readForm(info)
        if (code == 0 && !kept?.[kind.goodsField]) throw undefined
        return { code, info: kept! }
      })
    : undefined
  watch(
    () => filed?.info,
    (kept) => {
      if (!kept) return
      for (const field of Object.keys(form)) delete form[field]
      // how it is paid has to be chosen again
      Object.assign(form, kept, { payWayId: '', payWayName: '' })
      if (mode.isSupplement) {
        const signedAgain = { contractTemplateId: '', contractTemplateName: '', remark: '', salesSignUrl: '' }
        Object.assign(form, signedAgain, { supplementaryPrice: owerPrice, payPrice: owerPrice })
      }
      goods.value = kept[kind.goodsField] as Goods
      shares.value = kept.shareList ?? []
    },
  )

  const coupons = shallowRef<Coupon[]>([])
  const couponStatus = ref<AnswerStatus>('there')
  const chosenCoupon = shallowRef<Coupon>()
  const askCoupons = latest(
    (goodsId: Id, memberId: Id) => memberCanUseCouponList({ goodsType: String(kind.goodsType), goodsId, memberId }),
    (answer) => {
      if (answer.code == 0) coupons.value = rowsOf(answer)
      couponStatus.value = answer.code == 0 ? 'there' : 'failed'
    },
  )
  async function loadCoupons() {
    couponStatus.value = 'loading'
    await askCoupons(kind.idOf(goods.value!), form.memberId).catch((error: unknown) => {
      couponStatus.value = 'failed'
      logMistake(error)
    })
  }

  async function chooseMember() {
    const member = await pickMember()
    if (!member) return
    if (!isSame(member.id, form.memberId)) {
      coupons.value = []
      chosenCoupon.value = undefined
      Object.assign(form, { couponMemberId: '', couponName: '' })
      if (kind.rows(goods.value).family)
        Object.assign(form, { groupingMemberTrumpetId: '', groupingMemberTrumpetName: '' })
    }
    Object.assign(form, {
      memberId: member.id,
      memberName: buyerName(member),
      memberMobile: member.mobile || '',
      ...(kind.goodsType === CARD && { memberIdCard: member.idCard }),
      sex: member.sex,
      sexName: '',
    })
    if (goods.value) await loadCoupons()
  }

  async function chooseCoupon() {
    if (couponStatus.value === 'failed') return loadCoupons()
    const { goodsType } = kind
    const coupon = await pickCoupon({ goodsType, goodsId: kind.idOf(goods.value!), memberId: form.memberId })
    if (!coupon) return
    chosenCoupon.value = coupon
    Object.assign(form, { couponMemberId: coupon.id, couponName: coupon.name })
  }

  async function chooseFamilyMember() {
    if (!form.memberId) return toast('请选择购买会员')
    const child = await pickFamilyMember(form.memberId)
    if (child) Object.assign(form, { groupingMemberTrumpetId: child.id, groupingMemberTrumpetName: child.name })
  }

  async function chooseCoaches() {
    const ids = await pickCoaches(kind.rows(goods.value).coaches, form.classCoachList)
    if (ids) form.classCoachList = ids
  }

  async function chooseGiftRules() {
    const rules = await pickGiftRules(form.giftDayRuleList)
    if (rules) form.giftDayRuleList = rules
  }

  async function chooseSalesperson() {
    const person = await pickSalesperson()
    if (!person) return
    const { id: sysUserId, fullName, nickName } = person
    Object.assign(form, { salesId: sysUserId ?? '', salesName: fullName || nickName || '' })
    shares.value = shares.value.map((share) => (share.isSale ? passShare(share, person) : share))
  }

  async function chooseShares() {
    const { salesId, salesName, payPrice } = form
    if (!salesId) return toast('请先选择销售人员')
    const split = shares.value.length ? shares.value : [wholeShare({ id: salesId, fullName: salesName }, payPrice)]
    shares.value = (await pickShares(split, { price: payPrice, saleId: salesId })) ?? shares.value
  }

  async function chooseApprover() {
    const approver = await pickApprover()
    if (approver) Object.assign(form, { managerId: approver.sysUserId, managerName: approver.sysUserName })
  }

  const today = getDate()
  const days = computed(() => ({ min: today, ...kind.days(form, goods.value, mode) }))
  function changeDay(place: number, day?: string | null) {
    if (goods.value && day) toast((place ? kind.endChosen : kind.startChosen)(form, goods.value, day) ?? '')
  }

  return {
    ...{ page, mode, memberContractId, form, goods, filed, payment, shares },
    ...{ coupons, couponStatus, chosenCoupon, days, changeDay, chooseOpenWay },
    ...{ chooseMember, chooseCoupon, chooseFamilyMember, chooseCoaches, chooseGiftRules },
    ...{ chooseSalesperson, chooseShares, chooseApprover },
  }
}
export type ContractOrder<Goods extends object> = ReturnType<typeof useContractForm<Goods>>
