import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { staffSelectContract } from '@/api/contracts'
import type { CollectionRecord } from '@/api/received'
import { infoOf, NothingCame } from '@/api/request'
import type { Row } from '@/api/types'
import { listen } from '@/platform/events'
import { toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { type AnswerStatus, useAnswer } from '@/shared/composables/useAnswer'
import { CARD, COURSE } from '@/shared/goods/kinds'
import { getDate } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { toCents } from '@/shared/lib/money'
import type { HandedVoucher } from '@/shared/vouchers/redemptions'
import type { ContractKind, Mode } from './contractKind'
import { openWayList } from './openWays'
import { newForm, type OrderForm } from './orderForm'
import { useHistoryPayment } from './payment/useHistoryPayment'
import {
  buyerName,
  pickApprover,
  pickCoaches,
  pickFamilyMember,
  pickGiftRules,
  pickMember,
  pickSalesperson,
  pickShares,
  type Share,
} from './pickers'
import { passShare, sharesOf, wholeShare } from './shares'
import { useCoupons } from './useCoupons'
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
  const coupon = useCoupons(form, kind, goods)

  /** What was paid for the contract before, in cents: the rest of a price is paid later. */
  const paidBefore = ref(0)
  /** What this payment can come to, in cents. */
  const dueCents = computed(() => toCents(form.dealPrice) - coupon.couponCents.value - paidBefore.value)
  /** What the paper says besides deal amount and payment. */
  const moneyLeft = () => ({
    couponPrice: coupon.couponCents.value / 100,
    owePrice: Math.max(dueCents.value - toCents(form.payPrice), 0) / 100,
  })
  function readPaidBefore() {
    const { dealPrice, supplementaryPrice: rest } = form
    paidBefore.value = isMissing(rest) ? 0 : toCents(dealPrice) - coupon.couponCents.value - toCents(rest)
  }
  /** With all that has been paid for it so far. */
  const lessons = computed(() => {
    const payPrice = (paidBefore.value + toCents(form.payPrice)) / 100
    return goods.value && kind.value.lessonsPaid?.({ ...form, payPrice }, goods.value, coupon.couponCents.value)
  })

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

  /** What a new form is to sell comes with the tap that opens it, and not once more after a reload. */
  const isOverdue = ref(false)
  if (!memberContractId) setTimeout(() => (isOverdue.value = true), 1000)
  const isForgotten = computed(() => isOverdue.value && !goods.value)

  /** What was filed is the whole form: nothing of a new one stays in it. */
  const filed = memberContractId
    ? useAnswer(async () => {
        const kept = readForm(await infoOf(staffSelectContract({ memberContractId })))
        if (!kept?.[given.goodsField]) throw new NothingCame()
        return kept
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
      coupon.takeFiledCoupon()
      readPaidBefore()
      if (mode.isSupplement) {
        const signedAgain = { contractTemplateId: '', contractTemplateName: '', remark: '', salesSignUrl: '' }
        const rest = (!page.isLink && owerPrice) || String(moneyLeft().owePrice)
        Object.assign(form, signedAgain, { supplementaryPrice: rest, payPrice: rest })
        readPaidBefore()
      }
      sell(voucher ?? { kind: given, goods: kept[given.goodsField] as Goods })
      split.value = kept.shareList ?? []
      if (!voucher && !mode.isSupplement && form.memberId) void coupon.loadCoupons()
    },
  )

  async function chooseMember() {
    const member = await pickMember()
    if (!member) return
    if (!isSame(member.id, form.memberId)) {
      coupon.dropCoupon()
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
    if (goods.value && !kind.value.voucher) await coupon.loadCoupons()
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
    page,
    mode,
    memberContractId,
    kind,
    form,
    goods,
    isForgotten,
    filed,
    payment,
    shares,
    ...coupon,
    dueCents,
    moneyLeft,
    lessons,
    coachStatus,
    days,
    changeDay,
    chooseOpenWay,
    chooseMember,
    chooseFamilyMember,
    chooseCoaches,
    chooseGiftRules,
    chooseSalesperson,
    chooseShares,
    chooseApprover,
  }
}
export type ContractOrder<Goods extends object> = ReturnType<typeof useContractForm<Goods>>
