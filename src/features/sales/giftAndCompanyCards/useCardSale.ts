import { computed, shallowRef } from 'vue'
import { createCardContract } from '@/api/applications'
import { usePage } from '@/platform/pages'
import { nameIn } from '@/shared/composables/useOptions'
import { askSignature } from '@/shared/contracts/signatures'
import { isSame } from '@/shared/lib/isSame'
import { setFields } from '@/shared/lib/setFields'
import { useFileOnce } from '@/shared/sales/fileOnce'
import { type CardOrder, contractRecord, orderData, priceOf } from './cardOrder'
import { buyerKey, type useCardOrder } from './useCardOrder'

/**
 * Signs and files an order. The salesperson's signature holds only for the order as it was signed: any change makes
 * it invalid, and changing back makes it valid again.
 */
export function useCardSale({ order, product, contractId, ...lists }: ReturnType<typeof useCardOrder>) {
  const page = usePage()
  page.belongsTo(() => order.form.memberName)
  const text = computed(() => JSON.stringify(orderData(order)))
  const signature = shallowRef({ url: '', text: '' })
  const signUrl = computed(() => (signature.value.text === text.value ? signature.value.url : ''))
  const fileOnce = useFileOnce<CardOrder>({ hasTime: false })

  async function sign() {
    const { templateId, payWayId, dealTypeId } = order.form
    const template = lists.templates.info?.find(({ value }) => isSame(value, templateId))?.template
    if (!template) return page.toast('请重新选择合同模板')
    const company = lists.companies?.info?.find(({ value }) => value === buyerKey(order.form))?.buyer
    const record = contractRecord(order, {
      goodsName: product.info!.name,
      template,
      enterpriseName: company?.enterpriseName,
      payWayName: nameIn(lists.payWays, payWayId) ?? '',
      dealWayName: nameIn(lists.dealWays, dealTypeId) ?? '',
    })
    const signed = text.value
    const url = await askSignature({ ...record, salesSignUrl: signUrl.value }, { signUrl: signUrl.value })
    if (url && signed === text.value) signature.value = { url, text: signed }
  }

  /** Files the order. True when the form shows what was filed. */
  async function file() {
    // money that has come meanwhile may have changed the order
    if (!signUrl.value) return page.toast('开单信息已变更，请重新销售签名')
    const { id: goodsId, memberId, memberName, enterpriseId } = order.form
    const filledIn = JSON.parse(JSON.stringify(order)) as CardOrder
    const sale = {
      memberId: memberId!,
      memberName,
      goods: { goodsType: order.category, id: goodsId, name: product.info!.name },
      apart: enterpriseId,
      price: priceOf(order),
      form: filledIn,
    }
    const body = { ...orderData(order), signUrl: signUrl.value }
    const { id, form: filed } = await fileOnce(sale, () => createCardContract(body))
    contractId.value = id
    if (!filed) return
    const { form, ...rest } = filed
    setFields(order.form, form)
    setFields(order, rest)
    return true
  }

  return {
    isSigned: computed(() => signUrl.value !== ''),
    wasSigned: computed(() => signature.value.url !== ''),
    sign,
    file,
  }
}
