/*
 * Turns the record of a transfer into plain data for its contract: heading, parties, tables,
 * closing facts, signatures and terms. Values come mainly from the snapshots of the old and the
 * new right, with the record itself and then a placeholder to fall back on. The template's
 * switches decide which lines appear, and a party or table that is switched off is dropped from
 * its list.
 */
import type { ContractTemplate, PaperSwitch } from '@/api/contracts'
import type { TransferDetail } from '@/api/memberTransfer'
import type { GoodsLine } from '@/shared/contracts/GoodsTable.vue'
import type { Fact } from '@/shared/contracts/PaperFacts.vue'
import { isOn } from '@/shared/contracts/switches'
import { CARD } from '@/shared/goods/kinds'
import { dayOf } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { sexText } from '@/shared/members/codes'
import { feeSourceLabel, goodsTypeLabel, SIGN_STATUS } from '@/shared/transfers/memberTransfer'
import { daysText, moneyText } from './transferWords'

/** A transfer's template shows everything that it does not turn off. */
const isShown = (value: unknown) => isOn(value, 'unlessOff')

/**
 * Each row starts with its condition, which is cut off again. The condition may be a text, so an
 * empty number or name removes its own line.
 */
const shown = (facts: [isShown: unknown, ...Fact][]) =>
  facts.filter(([isShown]) => isShown).map(([, ...fact]): Fact => fact)

/** Terms that were typed as plain text keep their line breaks. */
const withLines = (terms: string) =>
  /<(p|br|div|h\d|li|table)\b/i.test(terms) ? terms : terms.replaceAll('\n', '<br>')

/** What stands on the contract of a transfer, from top to bottom. */
export function transferPaper(record: TransferDetail) {
  // The empty defaults let a record without template or snapshots still give a whole paper, since
  // a missing switch counts as on.
  const template = record.contractTemplate ?? ({} as Partial<ContractTemplate>)
  const config = template.transferConfig ?? {}
  const source = record.sourceSnapshot ?? {}
  const target = record.targetSnapshot ?? {}
  const has = (flag: PaperSwitch) => isShown(template[flag])

  // An empty text if hidden or absent, which removes both the number at the top and the 合同编号 line.
  // The contract's own number goes before that of the application.
  const number = (has('iSn') && (record.contractSn || record.applySn)) || ''
  const kind = goodsTypeLabel(record.goodsType || source.goodsType || target.goodsType)
  // Looks at the new right before the old one, the other way round from `kind`. If the record
  // names no type, the source has 2 and the target 1, the paper reads 私教课 but still shows the
  // card's lines.
  const isCard = isSame(record.goodsType || target.goodsType || source.goodsType, CARD)
  const opensLater = isSame(target.openType, 3)

  function partyOf(role: 'source' | 'target', title: string, trumpet: Fact) {
    const snapshot = { source, target }[role]
    // The keys are put together from role and field, as "source" + "IdCard" for `sourceIdCard`.
    // The order of the names must match the order of the four constants.
    const [withName, withSex, withMobile, withIdCard] = ['Name', 'Sex', 'Mobile', 'IdCard'].map((field) =>
      isShown(config[role + field]),
    )
    // With all four lines off the party goes as a whole, including its trumpet line, which has no
    // switch of its own.
    if (!withName && !withSex && !withMobile && !withIdCard) return undefined
    return {
      title,
      person: shown([
        [withName, '姓名：', snapshot.memberName || record[`${role}MemberName`] || '--'],
        [withSex, '性别：', sexText(snapshot.sex)],
      ]),
      facts: shown([
        [withMobile, '联系方式：', snapshot.mobile || record[`${role}Mobile`] || '--'],
        [withIdCard, '身份证号码：', snapshot.idCard || '--'],
        [trumpet[1], ...trumpet],
      ]),
    }
  }

  function signatureOf(party: 'source' | 'target' | 'manager', name: string, isSealed = false) {
    const isRefused = isSame(record[`${party}SignStatus`], SIGN_STATUS.REJECTED)
    return {
      party,
      name,
      url: record[`${party}SignUrl`],
      date: has('iSignDate') ? dayOf(record[`${party}SignTime`]) : undefined,
      seal: isSealed ? (template.sealUrl as string) : undefined,
      state: isRefused ? '已拒绝' : '待签署',
      isRefused,
    }
  }

  // A ready text wins. The words for a first visit are for cards only: a course with openType 3
  // and a startDay of 2026-01-02 shows that day.
  const targetValidity = target.validityText || (isCard && opensLater ? '首次到店激活起算' : daysText(target))
  const quota = source.remainQuotaText || record.remainQuotaText || '--'

  // Amounts fall back with ??, so a price of 0 is kept: origPayPrice 0 beside origDealPrice 100
  // prints ￥0.00. Texts fall back with ||, so an empty one gives way to the next. Gift days show
  // only for a card and above 0. The seal goes to the source's signature, and to the target's only
  // while the source has no signature image; the manager's gets none.
  return {
    logo: template.logoUrl,
    number: number || undefined,
    title: (template.title as string) || '会员权益转让合同',
    about: shown([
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
    tables: [
      isShown(config.sourceGoodsTable) && {
        title: '原商品权益信息',
        rows: [
          { name: '原商品名称', value: source.goodsName || record.goodsName || '--', is: 'goods' },
          { name: '商品类型', value: source.goodsTypeName || kind },
          { name: '可转剩余额度', value: quota },
          { name: '原有效期', value: daysText(source, source.status === 0 && '待开卡/课') },
          { name: '原实付金额(元)', value: `￥${moneyText(source.origPayPrice ?? source.origDealPrice)}` },
        ] satisfies GoodsLine[],
      },
      isShown(config.targetGoodsTable) && {
        title: '受让新权益及费用信息',
        rows: [
          { name: '受让商品名称', value: target.goodsName || record.goodsName || '--', is: 'goods' },
          ...shown([
            [true, '受让额度', target.transferQuotaText || quota],
            [has('iGive') && isCard && Number(target.giftDays) > 0, '赠送天数', `${target.giftDays}天`],
            [has('iOpenType') && isCard, '生效方式', target.openTypeName || (opensLater ? '到店开卡' : '立即开卡')],
            [has('iEffectiveDate'), '受让有效期', targetValidity],
          ]).map(([name, value]) => ({ name, value })),
          { name: '转卡手续费(元)', value: `￥${moneyText(record.feeAmount ?? target.feeAmount)}`, is: 'sum' },
        ] satisfies GoodsLine[],
      },
    ].filter((table) => !!table),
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
    signatures: [
      signatureOf('manager', '经理签名：'),
      signatureOf('source', '会员签名（原）：', true),
      signatureOf('target', '会员签名（新）：', !record.sourceSignUrl),
    ],
    terms: has('iRegulation') ? withLines((template.regulation as string) ?? '') : '',
  }
}
