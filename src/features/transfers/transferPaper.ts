import type { TransferDetail } from '@/api/memberTransfer'
import { CARD } from '@/shared/sales/records'
import { feeSourceLabel, goodsTypeLabel } from '@/shared/transfers/memberTransfer'
import { dayOf, daysText, moneyText } from './transferWords'

type Line = [label: string, value: string]

/** A transfer's paper shows whatever its template does not turn off. */
const isOn = (value: unknown) => value === undefined || value === null || Number(value) === 1

const sexText = (sex?: number | string | null) => ({ 0: '女', 1: '男' })[String(sex)] ?? '-'

const shown = (lines: [isShown: unknown, ...Line][]) =>
  lines.filter(([isShown]) => isShown).map(([, ...line]): Line => line)

/** What stands on the contract of a transfer, in its order. */
export function transferPaper(record: TransferDetail) {
  const template = record.contractTemplate ?? ({} as Record<string, unknown>)
  const config = (template.transferConfig ?? {}) as Record<string, unknown>
  const source = record.sourceSnapshot ?? {}
  const target = record.targetSnapshot ?? {}
  const has = (flag: string) => isOn(template[flag])

  const number = (has('iSn') && (record.contractSn || record.applySn)) || ''
  const kind = goodsTypeLabel(record.goodsType || source.goodsType || target.goodsType)
  const isCard = Number(record.goodsType || target.goodsType || source.goodsType) === CARD
  const opensLater = Number(target.openType) === 3

  function partyOf(role: 'source' | 'target', title: string, trumpet: Line) {
    const snapshot = { source, target }[role]
    const [withName, withSex, withMobile, withIdCard] = ['Name', 'Sex', 'Mobile', 'IdCard'].map((field) =>
      isOn(config[role + field]),
    )
    if (!withName && !withSex && !withMobile && !withIdCard) return undefined
    return {
      title,
      name: withName ? snapshot.memberName || record[`${role}MemberName`] || '--' : undefined,
      sex: withSex ? sexText(snapshot.sex) : undefined,
      lines: shown([
        [withMobile, '联系方式：', snapshot.mobile || record[`${role}Mobile`] || '--'],
        [withIdCard, '身份证号码：', snapshot.idCard || '--'],
        [trumpet[1], ...trumpet],
      ]),
    }
  }

  const targetValidity = target.validityText || (isCard && opensLater ? '首次到店激活起算' : daysText(target))
  const quota = source.remainQuotaText || record.remainQuotaText || '--'

  return {
    logoUrl: template.logoUrl as string | undefined,
    sealUrl: template.sealUrl as string | undefined,
    number,
    title: (template.title as string) || '会员权益转让合同',
    heading: shown([
      [number, '合同编号：', number],
      [has('iCategory'), '合同类型：', `${kind} · 转让合同`],
    ]),
    parties: [
      partyOf('source', '转让方（原会员）信息', ['原关联亲子：', source.trumpetName ?? '']),
      partyOf('target', '受让方（新会员）信息', [
        '关联亲子小号：',
        target.trumpetName || record.targetTrumpetName || '',
      ]),
    ].filter((party) => !!party),
    sourceGoods: isOn(config.sourceGoodsTable) && {
      name: source.goodsName || record.goodsName || '--',
      lines: [
        ['商品类型', source.goodsTypeName || kind],
        ['可转剩余额度', quota],
        ['原有效期', daysText(source, source.status === 0 && '待开卡/课')],
      ] as Line[],
      price: moneyText(source.origPayPrice ?? source.origDealPrice),
    },
    targetGoods: isOn(config.targetGoodsTable) && {
      name: target.goodsName || record.goodsName || '--',
      lines: shown([
        [true, '受让额度', target.transferQuotaText || quota],
        [has('iGive') && isCard && Number(target.giftDays) > 0, '赠送天数', `${target.giftDays}天`],
        [has('iOpenType') && isCard, '生效方式', target.openTypeName || (opensLater ? '到店开卡' : '立即开卡')],
        [has('iEffectiveDate'), '受让有效期', targetValidity],
      ]),
      price: moneyText(record.feeAmount ?? target.feeAmount),
    },
    closing: shown([
      [has('iStore'), '办理门店：', record.storeName || target.storeName || source.storeName || '--'],
      [
        has('iPayType'),
        '手续费方式：',
        feeSourceLabel(record.feeSource ?? target.feeSource, record.payWayName || target.payWayName),
      ],
      [true, '经办人员：', record.operatorName || '--'],
      [has('iBuyDate'), '申请日期：', dayOf(target.transferDate || record.submitTime)],
      [has('iRemark'), '合同备注：', record.remark || target.remark || '--'],
    ]),
    hasDates: has('iSignDate'),
    signatures: [
      {
        label: '经理签名：',
        url: record.managerSignUrl,
        date: dayOf(record.managerSignTime),
        status: record.managerSignStatus,
      },
      {
        label: '会员签名（原）：',
        url: record.sourceSignUrl,
        date: dayOf(record.sourceSignTime),
        status: record.sourceSignStatus,
        isSealed: true,
      },
      {
        label: '会员签名（新）：',
        url: record.targetSignUrl,
        date: dayOf(record.targetSignTime),
        status: record.targetSignStatus,
        isSealed: !record.sourceSignUrl,
      },
    ],
    terms: has('iRegulation') ? ((template.regulation as string) ?? '') : '',
  }
}
