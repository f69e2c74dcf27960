/*
 * Checks a filled-in order form, has it signed, and sends it as a contract, new or changed.
 * Signing lays the paper's record together from the form and keeps the signature's address in the
 * form, where filing finds it. Filing runs the checks, asks for confirmation, sends the
 * application and then opens the page with the member's signing code. The form, goods and kind
 * belong to the order handed in and are read afresh at each step, since the kind may change once
 * the goods are known. The id of what was filed is remembered here, so that a second tap does not
 * file again.
 */
import { updateContractJson } from '@/api/applications'
import { openManagementOnlinePaymentGet } from '@/api/orderOptions'
import { done, isRefused } from '@/api/request'
import type { Id } from '@/api/session'
import type { Named } from '@/api/types'
import type { Redemption } from '@/api/vouchers'
import { NoAnswer } from '@/platform/http'
import { ask, loading, toast } from '@/platform/overlays'
import { stored } from '@/platform/storage'
import { firstProblem } from '@/shared/composables/firstProblem'
import { useBusy } from '@/shared/composables/useBusy'
import { askSignature } from '@/shared/contracts/signatures'
import { CARD } from '@/shared/goods/kinds'
import { getDate, getDateAll } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { toCents } from '@/shared/lib/money'
import { currentStoreId } from '@/shared/session/current'
import { useVoucherSale } from '@/shared/vouchers/useVoucherSale'
import { useFileOnce } from './fileOnce'
import { AT_THE_FIRST_VISIT } from './openWays'
import type { OrderForm } from './orderForm'
import { PAID_BY_RECORDS } from './received'
import type { ContractOrder } from './useContractForm'

/** What the salesperson signs, and how the contract gets to the back end. */
export function useContractFiling<Goods extends object>(order: ContractOrder<Goods>) {
  const { page, mode, memberContractId, kind, form, goods, filed, payment, shares, days } = order
  const { isBusy, run } = useBusy({ isForm: true })
  const { isSupplement } = mode

  // Stays undefined until an answer has come, which tells payWay whether it still has to ask.
  let onlineWays: Named[] | undefined
  const loadOnlineWays = async () =>
    (onlineWays = (await done(openManagementOnlinePaymentGet({ brandId: stored('brandId') ?? '' }))).onlineList ?? [])
  // Asked for ahead of time. A failure is only logged here, because payWay asks again when it
  // needs the list.
  if (!kind.value.voucher) void loadOnlineWays().catch(logMistake)

  /** Money received before was paid in one of the brand's online ways, which the contract names. */
  async function payWay() {
    // The loose comparison also matches the text "-1", not just the number.
    if (form.payWayId != PAID_BY_RECORDS) return {}
    const ways = onlineWays ?? (await loadOnlineWays())
    const way = ways.find(({ id }) => isSame(id, payment.bindData.payWay))
    // Without a matching way this is undefined, which spreads to nothing, so the form's own
    // payWayId and payWayName stay.
    return way && { payWayId: way.id, payWayName: way.name }
  }

  /** Periodic gifts add no days. */
  function gifts() {
    // With no rules the list is set to undefined, which takes the form's empty list out of the
    // result. With rules of 30 days of type 1 and 10 days of type 2, giveDay is 10, and the list
    // itself stays as the form has it.
    const rules = form.giftDayRuleList ?? []
    if (!rules.length) return { giftDayRuleList: undefined }
    const counted = rules.filter(({ giftDayRuleType }) => giftDayRuleType !== 1)
    return { giveDay: counted.reduce((sum, { giftDayRuleDays }) => sum + Number(giftDayRuleDays || 0), 0) }
  }

  /** What speaks against filing; a stored form that did not come is asked for again. */
  function problem() {
    if (!goods.value) {
      void filed?.retry()
      return '加载失败，请重试'
    }
    // A voucher's own checks stand in for the whole list below.
    if (kind.value.voucher) return firstProblem(kind.value.checks(form, goods.value))
    // The two dates are compared only when both are filled in, and the same day for both is
    // allowed.
    const [start, end] = days.value.fields.map((field) => form[field])
    const isTurned = form.openWay !== AT_THE_FIRST_VISIT && start && end && end < start
    // The order of the entries decides which message comes first. The history payment is checked
    // only when none of them applies. Deal and payment amounts are compared in cents, so that
    // texts and fractions of a yuan compare as whole numbers.
    return (
      firstProblem([
        [!form.memberId, '请选择会员', '购买会员'],
        [!isSupplement && form.sex !== 0 && form.sex !== 1, '请选择性别', '会员性别'],
        ...kind.value.checks(form, goods.value),
        [!isSupplement && isTurned, '结束时间不得小于开始时间', '结束时间'],
        [isMissing(form.dealPrice), '请输入成交金额', '成交金额'],
        [payment.useHistoryPayment && !payment.historyPayments.length, '请选择历史订单', '支付方式'],
        [isMissing(form.payPrice), '请输入支付金额', '支付金额'],
        [!form.payWayId, '请选择支付类型', '线下支付类型'],
        [!form.dealWayId, '请选择成交类型', '成交方式'],
        [!form.salesId, '请选择销售', '销售人员'],
        [!form.contractTemplateId, '请选择合同模板', '选择合同'],
        [!form.managerId, '请选择审核人员', '合同审批人员'],
        [toCents(form.dealPrice) < toCents(form.payPrice), '支付金额不能大于成交金额', '成交金额'],
      ]) || payment.checkHistoryPayment()
    )
  }

  const refuse = (text: string) => toast(text, { duration: 2500 })

  // A voucher needs only its short list of checks before signing, because its full list already
  // demands the signature. Other kinds have to pass all of problem first.
  const sign = () =>
    run(async () => {
      const { paper, voucher } = kind.value
      const text = voucher && goods.value ? firstProblem(voucher.toSign(form, goods.value)) : problem()
      if (text) return refuse(text)
      // Later spreads win over earlier ones: the payment way found by payWay replaces the
      // PAID_BY_RECORDS mark that the paper may have taken from the form.
      const record = {
        ...paper({ ...form }, goods.value!),
        ...(!voucher && order.moneyLeft()),
        ...gifts(),
        ...(await payWay()),
        ...(isSupplement && { isSupplement }),
      }
      // When no new signature comes back, the one that was there is kept.
      form.salesSignUrl = (await askSignature(record, { signUrl: form.salesSignUrl ?? '' })) ?? form.salesSignUrl
    })

  // Builds the body for the back end. The time can be handed in, so that send can use the one that
  // fileOnce gives it.
  async function application(repairTime = getDateAll(new Date())) {
    const sold = goods.value!
    const { goodsType, formField, nameOf, idOf, snapshot, contract, voucher, takesOnePayment } = kind.value
    // A single share is no division: isShareSalary is then 0 and both lists are undefined. Two
    // shares make it 1 and are sent in both lists.
    const split = shares.value.length > 1 ? shares.value : undefined
    // Everything below reads from this copy and not from the form, so the text of the contract and
    // the fields beside it agree.
    const final: OrderForm = {
      ...form,
      isShareSalary: split ? 1 : 0,
      shareList: split,
      salaryStaffList: split,
      repairTime,
      ...(!voucher && order.moneyLeft()),
      ...gifts(),
      ...(await payWay()),
    }
    const goodsName = nameOf(sold)
    // The filed form itself, which is read back when the contract is opened again. JSON.stringify
    // drops the undefined fields, and the snapshot comes last, so its fields win.
    const text = {
      ...final,
      salesSignDate: getDate(),
      goodsName,
      goodsType,
      dealMoney: final.dealPrice,
      dealTypeId: final.dealWayId,
      memberContractId,
      ...snapshot(final, sold),
    }
    // The order matters for sysUserInvoicingLogIds: it is emptied after the history fields were
    // spread. A voucher's contract belongs to the store in its form, any other to the current
    // store.
    return {
      memberContractId,
      salesManUrl: final.salesSignUrl,
      [formField]: JSON.stringify(text),
      giftDayRuleList: final.giftDayRuleList,
      sex: final.sex,
      ...(voucher ? voucher.application(final) : payment.historySubmitFields()),
      ...(takesOnePayment && { sysUserInvoicingLogIds: undefined }),
      memberContract: {
        templateId: final.contractTemplateId,
        category: goodsType,
        memberId: final.memberId,
        storeId: voucher ? final.storeId : currentStoreId(),
        managerId: final.managerId,
        salesId: final.salesId,
        updateBy: stored('userName'),
        contractPrice: final.payPrice,
        totalPrice: final.dealPrice,
        goodsName,
        sourceName: goodsName,
        sourseId: idOf(sold),
        openWay: final.openWay,
        ...contract(final, sold),
      },
    }
  }

  const fileOnce = useFileOnce()
  const voucherSale = useVoucherSale()
  // The goods of this generic order are a redemption only while the kind has a voucher, so this is
  // called in those branches alone.
  const redeemed = () => goods.value as object as Redemption
  /** The application that is there now, and whose it is. */
  let made: { id: Id; memberName: string } | undefined

  // Once the contract is made, another tap skips checks, confirmation and sending, and only opens
  // the signing code again.
  const file = () =>
    run(async () => {
      const { voucher, waiting, goodsType } = kind.value
      if (!made) {
        // The missing signature is named before anything else. Vouchers have it among their own
        // checks, as a trial needs none.
        const text = goods.value && !voucher && !form.salesSignUrl ? '请先签名' : problem()
        if (text) return refuse(text)
        // Asked before the confirmation, so that nothing is sent for a voucher when the answer is
        // yes.
        if (voucher && (await voucherSale.wasSold(voucher.platform, redeemed(), memberContractId))) return
        if (!(await ask({ text: '生成后合同内容将不可更改？' }))) return
        const end = waiting ? loading(waiting) : undefined
        try {
          // If this throws, made stays undefined and the next tap goes through the whole filing
          // again.
          made = await send()
          // the contract is there, whatever becomes of this
          await voucher?.tie(form, goods.value!).catch(logMistake)
        } finally {
          // Closes the waiting notice after a failure as well.
          end?.()
        }
      }
      const code = { memberContractId: made.id, memberName: made.memberName }
      if (voucher && goodsType !== CARD) await page.replace('/pages/openOrder/Membership/contractSignCode', code)
      else await page.open('/pages/openOrder/Membership/contractSignCode', code)
    })

  // A voucher's first contract goes through the voucher sale. All others, including a voucher's
  // contract that is filed again, go through fileOnce.
  async function send() {
    const { voucher, file, nameOf } = kind.value
    const { memberId, memberName, dealPrice: price } = form
    if (voucher && !memberContractId) {
      const fileVoucher = async () => {
        const answer = await file((await application()) as never)
        // An answer that is neither refused nor carries any info counts as no answer. A refusal is
        // handed on as it is.
        if (!isRefused(answer) && !answer.info) throw new NoAnswer()
        return answer
      }
      const id = await voucherSale.sell(voucher.platform, redeemed(), fileVoucher, ({ contract }) => contract?.id)
      return { id, memberName }
    }
    // The signature is left out, so signing again does not make this look like a different sale to
    // fileOnce.
    const filledIn = { ...form, salesSignUrl: undefined, shares: shares.value }
    const sale = { memberContractId, memberId, memberName, goodsName: nameOf(goods.value!), price, form: filledIn }
    return fileOnce(sale, async (sentAt) => {
      // The time given by fileOnce becomes the repairTime of the application.
      const body = (await application(sentAt)) as never
      // only a new application is answered with an id
      return memberContractId ? { ...(await updateContractJson(body)), info: memberContractId } : file(body)
    })
  }

  const preview = () =>
    page.open('/pages/Contract/index', {
      pageType: 'preview',
      memberContractId: memberContractId ?? '',
      signUrl: form.salesSignUrl ?? '',
    })

  return { isBusy, run, problem, refuse, application, sign, file, preview }
}
export type ContractFiling<Goods extends object> = ReturnType<typeof useContractFiling<Goods>>
