import { computed, reactive } from 'vue'
import type { Buyer } from '@/api/buyers'
import { submit, type TransferApplication } from '@/api/memberTransfer'
import type { CollectionRecord } from '@/api/received'
import { isRefused } from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { tellEarlierCounts, useOnce } from '@/shared/composables/useOnce'
import { dayOf, getDate } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { pause } from '@/shared/lib/pause'
import { setFields } from '@/shared/lib/setFields'
import { confirmThisToo } from '@/shared/sales/confirmThisToo'
import { AT_ONCE } from '@/shared/sales/openWays'
import { pickApprover, pickFamilyMember, pickGiftRules, pickMember, pickReceived } from '@/shared/sales/pickers'
import { paidAmount } from '@/shared/sales/received'
import { FEE_SOURCE } from '@/shared/transfers/memberTransfer'
import { voucherPayWay } from '@/shared/vouchers/platforms'
import { findFiled } from './findFiled'
import { pickTransferGoods } from './pickTransferGoods'
import { applicationOf, emptyForm, endDayOf, isCard, needsChild, type Party, startsAtOnce } from './transferApplication'
import { useTransferTemplates } from './transferOptions'
import { useTransferPreview } from './useTransferPreview'

/** As "STF_1750000000000_123456": the time and a random number. */
const newRequestNo = () => `STF_${Date.now()}_${Math.floor(Math.random() * 1_000_000)}`

const partyOf = ({ id, fullName, nickName, mobile }: Buyer): Party => ({
  id,
  fullName: fullName || nickName || '',
  mobile: mobile || '',
})

function payWayTextOf({ payWay, payWayName }: CollectionRecord) {
  if (isSame(payWay, 1)) return '微信收款码'
  if (isSame(payWay, 2)) return '支付宝收款码'
  return payWayName || (voucherPayWay(payWay) ?? '线上收款')
}

/** The form of a transfer, with what each choice changes in the rest. */
export function useTransferForm() {
  const page = usePage()
  const form = reactive(emptyForm())
  page.belongsTo(() => form.source?.fullName)
  const templates = useTransferTemplates()
  let requestNo = newRequestNo()

  /** The chosen template. If there is only one, it need not be chosen. */
  const template = computed(() => {
    const all = templates.info ?? []
    return all.find(({ value }) => isSame(value, form.templateId)) ?? (all.length === 1 ? all[0] : undefined)
  })
  const filled = () => ({ ...form, templateId: template.value?.value ?? '' })

  function application(): TransferApplication | undefined {
    const body = applicationOf(filled())
    return body && { requestNo, ...body }
  }

  const { previewed, previewAgain } = useTransferPreview(application, ({ expectedEndDay }) => {
    if (startsAtOnce(form) && expectedEndDay) form.endDay = dayOf(expectedEndDay)
  })

  function change(changes: Partial<typeof form>) {
    setFields(form, changes)
    previewAgain()
  }
  /** For changes that can move a card's last day. */
  function changeDays(changes: Partial<typeof form>) {
    setFields(form, changes)
    form.endDay = endDayOf(form)
    previewAgain()
  }

  page.on('show', () => {
    // The form has lain open overnight. How many days are left by now only the back end knows.
    if (startsAtOnce(form) && form.startDay && form.startDay < getDate()) change({ startDay: getDate() })
  })

  async function chooseSource() {
    const member = await pickMember({ emitName: 'TransferSelectSourceMember', id: form.source?.id ?? '' })
    if (!member?.id) return
    if (isSame(member.id, form.target?.id)) {
      page.toast('原会员不能与新会员为同一人，已清空新会员')
      change({ target: undefined, child: undefined })
    }
    const isOther = !isSame(member.id, form.source?.id)
    form.source = partyOf(member)
    if (isOther) change({ goods: undefined, giftRules: [], child: undefined })
  }

  async function chooseTarget() {
    const member = await pickMember({ emitName: 'TransferSelectTargetMember', id: form.target?.id ?? '' })
    if (!member?.id) return
    if (isSame(member.id, form.source?.id)) return page.toast('转入新会员不能与原会员相同')
    const child = isSame(member.id, form.target?.id) ? form.child : undefined
    change({ target: partyOf(member), child })
  }

  async function chooseGoods() {
    const { source, goods } = form
    if (!source) return page.toast('请先选择原会员')
    const chosen = await pickTransferGoods({
      memberId: source.id,
      memberName: source.fullName,
      memberMobile: source.mobile,
      selectedId: goods?.sourceGoodsId ?? '',
      goodsType: goods?.goodsType ?? 1,
    })
    if (!chosen?.sourceGoodsId) return
    const isSameGoods = isSame(chosen.sourceGoodsId, goods?.sourceGoodsId) && isSame(chosen.goodsType, goods?.goodsType)
    // they may have other days left by now, or be free to be passed on again
    if (isSameGoods) return changeDays({ goods: { ...chosen } })
    setFields(form, { goods: { ...chosen }, giftRules: [], openType: AT_ONCE, endDay: '' })
    changeDays({ startDay: isCard(form) ? getDate() : '', child: needsChild(form) ? form.child : undefined })
  }

  async function chooseChild() {
    if (!form.target) return page.toast('请先选择受让新会员')
    const child = await pickFamilyMember(form.target.id)
    if (child?.id) change({ child: { id: child.id, name: child.name || '' } })
  }

  async function chooseGiftRules() {
    const giftRules = await pickGiftRules(form.giftRules)
    if (giftRules) changeDays({ giftRules: Array.isArray(giftRules) ? giftRules : [] })
  }

  function chooseOpenType(openType: number) {
    if (openType !== form.openType) changeDays({ openType, startDay: openType === AT_ONCE ? getDate() : '' })
  }

  function chooseFeeSource(feeSource: number) {
    if (feeSource === form.feeSource) return
    const feeAmount = feeSource === FEE_SOURCE.OFFLINE ? '' : '0'
    change({ feeSource, feeAmount, feeRecord: undefined, payWayId: '', payWayName: '', payVoucherUrl: '' })
  }

  async function chooseFeeRecord() {
    const record = await pickReceived()
    if (!record?.id) return
    const { id, memberName, orderInfo } = record
    change({
      feeAmount: String(paidAmount(record)),
      feeRecord: {
        id,
        memberName,
        payWayText: payWayTextOf(record),
        payTime: orderInfo?.payTime ?? '',
        goodsName: orderInfo?.goodsName || '快速开单收款',
      },
    })
  }

  async function chooseApprover() {
    const approver = await pickApprover()
    if (!approver) return
    form.managerId = approver.sysUserId
    form.managerName = approver.sysUserName
  }

  const once = useOnce()
  /** What the person has filled in. The last day is left out, since the back end may change it at any time. */
  const typed = () => JSON.stringify(applicationOf({ ...filled(), endDay: '' }))
  /** The application as last sent. It is repeated unchanged with its number, so that it is only filed once. */
  let sent: { body: TransferApplication; giver: string } | undefined

  /** Files the transfer. `isAsTyped` is false if an earlier try has already filed something else. */
  async function send() {
    const body = application()!
    const { mobile, fullName } = form.source!
    const { goodsName } = form.goods!
    const giver = mobile || fullName
    let isAsTyped = true
    const { id } = await once({
      // no content in the deed: a right can only be passed on once
      deed: ['transfer', body.goodsType, body.sourceGoodsId],
      content: typed(),
      mark() {
        // the next application needs a new number
        requestNo = newRequestNo()
        return body.requestNo
      },
      async send(requestNo) {
        if (sent?.body.requestNo !== requestNo) sent = { body: { ...body, requestNo }, giver }
        const { code, info } = await submit(sent.body)
        if (!isRefused({ code }) && !info?.applyId) throw new NoAnswer()
        return { code, id: info?.applyId }
      },
      // the form may have another giver by now
      find: (requestNo, voice) => findFiled(requestNo, sent?.body.requestNo === requestNo ? sent.giver : giver, voice),
      async change(filed) {
        if (isSame(filed.goodsType, body.goodsType) && isSame(filed.sourceGoodsId, body.sourceGoodsId)) {
          isAsTyped = false
          return void (await tellEarlierCounts(page, '申请'))
        }
        const earlier = `${filed.sourceMemberName}转让${filed.goodsName}的申请已提交成功，可在转卡/转课中查看。`
        const text = `${earlier}现在提交${fullName}转让${goodsName}的申请吗？`
        return confirmThisToo(page, text, `${fullName}转让${goodsName}的申请未提交`)
      },
      async tell() {
        if (!isAsTyped) return
        if (!page.isInFront()) return page.tellElsewhere('上次的申请已发起三方签署，可在转卡/转课中查看')
        // it goes on over the new transfer
        page.toast('已发起三方签署', { duration: 1500, mark: 'done' })
        await pause(600)
      },
    })
    return { id: id!, isAsTyped }
  }

  return {
    form,
    templates,
    template,
    filled,
    previewed,
    change,
    changeDays,
    send,
    chooseSource,
    chooseTarget,
    chooseGoods,
    chooseChild,
    chooseGiftRules,
    chooseOpenType,
    chooseFeeSource,
    chooseFeeRecord,
    chooseApprover,
    choosePayWay: (payWayId: Id, payWayName: string) => change({ payWayId, payWayName }),
  }
}
