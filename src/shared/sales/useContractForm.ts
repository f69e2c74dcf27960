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
import type { HandedVoucher } from '@/shared/vouchers/redemptions'
import type { ContractKind, Mode } from './contractKind'
import { newForm, type OrderForm } from './orderForm'
import {
  buyerName,
  pickApprover,
  pickCoaches,
  pickCoupon,
  pickFamilyMember,
  pickGiftRules,
  pickMember,
  pickSalesperson,
  pickShares,
  type Share,
} from './pickers'
import { CARD, COURSE, openWayList } from './records'
import { passShare, sharesOf, wholeShare } from './shares'
import { useHistoryPayment } from './useHistoryPayment'
import { filedVoucher } from './voucherContract'

/** The form as it was filed; nothing when it cannot be read. */
function readForm(info: string | Row | null): (OrderForm & Record<string, unknown>) | undefined {
  try {
    return (typeof info === 'string' ? JSON.parse(info) : info) as OrderForm
  } catch {
    return undefined
  }
}

/** An order form of one kind, and the choices that fill it. */
export function useContractForm<Goods extends object>(given: ContractKind<Goods>) {
  const page = usePage<'/pages/openOrder/Membership/open'>()
  const { memberContractId, owerPrice = '' } = page.query
  const mode: Mode = {
    isSupplement: page.query.isSupplement === 'true',
    isPreview: page.query.pageType === 'preview',
  }

  /** What a voucher stands for is known only with its goods, and a filed form may turn out to be a voucher's. */
  const kind = shallowRef(given)
  const form = reactive<OrderForm>({ ...newForm(), ...given.fields() })
  const goods = shallowRef<Goods>()
  const split = shallowRef<Share[]>([])
  const shares = computed(() => sharesOf(form.payPrice, split.value))
  const payment = useHistoryPayment(form)

  /** A voucher's course does not name its coaches by itself. */
  const coachStatus = ref<AnswerStatus>('there')
  let coachesComing = Promise.resolve()
  async function askCoaches() {
    coachStatus.value = 'loading'
    try {
      goods.value = await kind.value.voucher!.withCoaches(goods.value!)
      coachStatus.value = 'there'
    } catch (error) {
      coachStatus.value = 'failed'
      logMistake(error)
    }
  }

  function sell(sold: { kind: ContractKind<Goods>; goods: Goods }) {
    kind.value = sold.kind
    goods.value = sold.goods
    if (kind.value.voucher && kind.value.goodsType === COURSE) coachesComing = askCoaches()
  }

  function chooseOpenWay(way: number, name: string) {
    kind.value.openWayChosen?.(form, goods.value!, way)
    Object.assign(form, { openWay: way, openWayName: name })
  }

  listen(given.event, (payload) => {
    // what another form of this kind is to sell comes by the same event
    if (goods.value || memberContractId) return
    const handed = payload as object as Goods & { bindData?: CollectionRecord }
    sell(given.voucher?.read(payload as HandedVoucher) ?? { kind: given, goods: handed })
    chooseOpenWay(openWayList[0].value, openWayList[0].text)
    kind.value.begin(form, goods.value!)
    payment.initHistoryFromBindData(handed.bindData)
  })

  /** What was filed is the whole form: nothing of a new one stays in it. */
  const filed = memberContractId
    ? useAnswer(async () => {
        const { code, info } = await staffSelectContract({ memberContractId })
        const kept = readForm(info)
        if (code == 0 && !kept?.[given.goodsField]) throw undefined
        return { code, info: kept! }
      })
    : undefined
  watch(
    () => filed?.info,
    (kept) => {
      if (!kept) return
      for (const field of Object.keys(form)) delete form[field]
      const voucher = filedVoucher(kept) as unknown as Parameters<typeof sell>[0] | undefined
      // how it is paid has to be chosen again, but for a voucher
      Object.assign(form, kept, !voucher && { payWayId: '', payWayName: '' })
      if (mode.isSupplement) {
        const signedAgain = { contractTemplateId: '', contractTemplateName: '', remark: '', salesSignUrl: '' }
        Object.assign(form, signedAgain, { supplementaryPrice: owerPrice, payPrice: owerPrice })
      }
      sell(voucher ?? { kind: given, goods: kept[given.goodsField] as Goods })
      split.value = kept.shareList ?? []
    },
  )

  const coupons = shallowRef<Coupon[]>([])
  const couponStatus = ref<AnswerStatus>('there')
  const chosenCoupon = shallowRef<Coupon>()
  const askCoupons = latest(
    (goodsId: Id, memberId: Id) =>
      memberCanUseCouponList({ goodsType: String(kind.value.goodsType), goodsId, memberId }),
    (answer) => {
      if (answer.code == 0) coupons.value = rowsOf(answer)
      couponStatus.value = answer.code == 0 ? 'there' : 'failed'
    },
  )
  async function loadCoupons() {
    couponStatus.value = 'loading'
    await askCoupons(kind.value.idOf(goods.value!), form.memberId).catch((error: unknown) => {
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
      if (kind.value.rows(goods.value).family)
        Object.assign(form, { groupingMemberTrumpetId: '', groupingMemberTrumpetName: '' })
    }
    Object.assign(form, {
      memberId: member.id,
      memberName: buyerName(member),
      memberMobile: member.mobile || '',
      ...((kind.value.goodsType === CARD || kind.value.voucher) && { memberIdCard: member.idCard }),
      sex: member.sex,
      sexName: '',
    })
    if (goods.value && !kind.value.voucher) await loadCoupons()
  }

  async function chooseCoupon() {
    if (couponStatus.value === 'failed') return loadCoupons()
    const { goodsType, idOf } = kind.value
    const coupon = await pickCoupon({ goodsType, goodsId: idOf(goods.value!), memberId: form.memberId })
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
    if (coachStatus.value === 'failed') return (coachesComing = askCoaches())
    await coachesComing
    const ids = await pickCoaches(kind.value.rows(goods.value).coaches, form.classCoachList)
    if (ids) form.classCoachList = ids
  }

  async function chooseGiftRules() {
    const rules = await pickGiftRules(form.giftDayRuleList)
    if (rules) form.giftDayRuleList = rules
  }

  async function chooseSalesperson() {
    const person = await pickSalesperson()
    if (!person) return
    const { id, fullName, nickName } = person
    // what a voucher has paid for can be sold by nobody
    split.value = !id && kind.value.voucher ? [] : passShare(split.value, form.salesId, person)
    Object.assign(form, { salesId: id ?? '', salesName: fullName || nickName || '' })
  }

  async function chooseShares() {
    const { salesId, salesName, payPrice } = form
    if (!salesId) return toast('请先选择销售人员')
    const held = shares.value.length ? shares.value : [wholeShare({ id: salesId, fullName: salesName }, payPrice)]
    split.value = (await pickShares(held, { price: payPrice, saleId: salesId })) ?? split.value
  }

  async function chooseApprover() {
    const approver = await pickApprover()
    if (approver) Object.assign(form, { managerId: approver.sysUserId, managerName: approver.sysUserName })
  }

  const today = getDate()
  const days = computed(() => ({ min: today, ...kind.value.days(form, goods.value, mode) }))
  function changeDay(place: number, day?: string | null) {
    if (goods.value && day) toast((place ? kind.value.endChosen : kind.value.startChosen)(form, goods.value, day) ?? '')
  }

  return {
    ...{ page, mode, memberContractId, kind, form, goods, filed, payment, shares },
    ...{ coupons, couponStatus, chosenCoupon, coachStatus, days, changeDay, chooseOpenWay },
    ...{ chooseMember, chooseCoupon, chooseFamilyMember, chooseCoaches, chooseGiftRules },
    ...{ chooseSalesperson, chooseShares, chooseApprover },
  }
}
export type ContractOrder<Goods extends object> = ReturnType<typeof useContractForm<Goods>>
