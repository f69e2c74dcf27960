/*
 * Turns a contract's record, its template and its member into the plain texts of its paper, ready
 * to be drawn. `paperOf` first lets a gift card put its own template and names in place of the
 * given ones, then asks the template's switches which rows and signatures appear. The goods come
 * from `cardRows` for gift and company cards and from `goodsRows` for other records. Entries that
 * are switched off are `false` until `kept` drops them, so the order of each list in the code is
 * the order on the paper. Nothing here loads data or changes its sources.
 */
import type { ContractTemplate, PaperSwitch } from '@/api/contracts'
import type { Row } from '@/api/types'
import type { GoodsRow } from '@/shared/contracts/GoodsTable.vue'
import type { Fact } from '@/shared/contracts/PaperFacts.vue'
import { isOn } from '@/shared/contracts/switches'
import {
  CARD,
  cardGoodsName,
  COMPANY_CARD,
  COURSE,
  GIFT_CARD,
  goodsKinds,
  isCourse,
  SMALL_GROUP,
} from '@/shared/goods/kinds'
import { isSame } from '@/shared/lib/isSame'
import { sexText } from '@/shared/members/codes'
import {
  type ContractRecord,
  filled,
  isCardSnapshot,
  isGiftCard,
  isGrant,
  readRecord,
  type Signer,
  written,
} from './records'

/** Everything that stands on a contract's paper, from top to bottom. */
export interface Paper {
  logo?: string
  /**
   * Undefined when `iSn` is off; otherwise the same number also stands in `about` with its label.
   */
  number?: string
  title: string
  parties: Fact[]
  about: Fact[]
  goods: GoodsRow[]
  sale: Fact[]
  /**
   * `url` is empty while the record has no signature of that signer, `date` is undefined when the
   * template hides dates, and only the member's entry is given a `seal`.
   */
  signatures: { signer: Signer; name: string; url: string; date?: string; seal?: string }[]
  /**
   * Empty when `iRegulation` is off.
   */
  terms: string
}

export interface PaperSources {
  record: ContractRecord
  template: ContractTemplate
  /** The member as the contract's page has loaded him. */
  member: Row
}

type Entry<T> = T | false | undefined
/**
 * Drops whatever is falsy. Rows are objects or arrays, so one with an empty value stays, but an
 * empty text among the parts of a right's quota goes.
 */
const kept = <T>(entries: Entry<T>[]) => entries.filter((entry): entry is T => !!entry)

/**
 * A missing amount gives a bare ￥, so callers that want ￥0 pass `|| 0`.
 */
const yuan = (amount: unknown) => `￥${written(amount)}`

/**
 * Kinds outside this list print as '--', even if `goodsKinds` has a text for them.
 */
const namedKinds = [CARD, COURSE, SMALL_GROUP, GIFT_CARD, COMPANY_CARD]
const kindOf = ({ goodsType }: ContractRecord) =>
  (namedKinds.includes(Number(goodsType)) && goodsKinds[Number(goodsType)]?.text) || '--'

function goodsRows({ record, template }: PaperSources): GoodsRow[] {
  const isCard = isSame(record.goodsType, CARD)
  // With `giveDay` 5, `ctype` 2 and no `giveNum` this is 5天(0次); another `ctype` gives 5天.
  const gift = `${written(record.giveDay || 0)}天${isSame(record.ctype, 2) ? `(${written(record.giveNum || 0)}次)` : ''}`
  // 1 adds a row for the amount paid, 2 adds the deposit and what is still owed, and any other
  // value adds neither.
  const contractType = Number(template.contractType)
  return kept<GoodsRow>([
    { name: '商品名称', value: written(record.goodsName), is: 'goods' },
    { name: '额度说明', value: record.quota || '--' },
    isCard && isOn(template.iGive, 'true') && { name: '赠送额度', value: gift },
    { name: '售卖金额(元)', value: yuan(record.dealPrice) },
    isOn(template.iDiscount, 'exactly1') && { name: '优惠金额(元)', value: yuan(record.couponPrice || 0) },
    contractType === 1 && { name: '实付金额(元)', value: yuan(record.payPrice), is: 'sum' },
    contractType === 2 && { name: '已缴定金(元)', value: yuan(record.payPrice) },
    contractType === 2 && { name: '尚欠款项(元)', value: yuan(record.owePrice || 0), is: 'sum' },
  ])
}

const rowsIn = (list: unknown) => (Array.isArray(list) ? (list as (Row | null)[]).filter((row) => !!row) : [])

/** What a gift or company card holds and costs. */
function cardRows(record: ContractRecord, hasEnd: boolean): GoodsRow[] {
  const goods = rowsIn(record.goodsList)
  const isGift = isSame(record.category, GIFT_CARD)
  // The first item alone decides the unit of a company card: `num` 20 reads 20节 if it is a course
  // by lessons, and 20 份额度 otherwise or when the list is empty.
  const isLessons = !isGift && goods[0] && isCourse(goods[0]) && isSame(goods[0].goodsSubType, 1)
  const quota = (item: Row) => {
    if (item.unlimited) return '不限次数'
    return written(item.numberSales) + (!isGift && isCourse(item) ? '节' : written(item.quotaUnit) || '次')
  }
  // `effectiveDays` is tested as text: 0 becomes '0', which is truthy and prints 0天, while a
  // missing value is dropped.
  const rights = goods.map((item) => ({
    name: written(item.goodsName),
    quota: kept([
      cardGoodsName(item.goodsType),
      quota(item),
      written(item.effectiveDays) && `${written(item.effectiveDays)}天`,
    ]).join(' · '),
    store: written(item.storeName),
  }))
  return kept<GoodsRow>([
    { name: '商品名称', value: written(record.goodsName), is: 'goods' },
    {
      name: isGrant(record) ? '赠送数量' : '购买数量',
      value: written(record.num) + (isLessons ? '节' : isGift ? ' 张' : ' 份额度'),
      is: 'goods',
    },
    !isGift && { name: '购买企业', value: written(record.enterpriseName) },
    { caption: isGift ? '每张礼品卡包含以下权益' : '各关联商品额度', rights },
    isGift && hasEnd && { name: '截止日期', value: written(record.endTime) },
    { name: '成交金额（元）', value: written(record.totalPrice || 0) },
    { name: '实付金额（元）', value: written(record.contractPrice || 0), is: 'sum' },
    isGrant(record) && { caption: '赠送单 · 无需支付 · 免审批', rights: [] },
  ])
}

/** A gift card brings a template and names of its own, which replace the page's. */
function asGiftCard({ record, template, member }: PaperSources): PaperSources {
  // Empty fields go first, as a null on the card would otherwise wipe out the loaded member's
  // value in the spread below.
  const own = filled(record)
  return {
    record,
    template: { ...template, ...readRecord(record.contractTemplate) },
    member: {
      ...member,
      ...own,
      fullName: own.memberName ?? own.fullName ?? member.fullName,
      sex: own.memberSex ?? own.sex ?? member.sex,
    },
  }
}

export function paperOf(sources: PaperSources): Paper {
  const isGift = isGiftCard(sources.record)
  // The helpers below must read these three and not `sources`, or a gift card would be drawn with
  // the page's template and member.
  const { record, template, member } = isGift ? asGiftCard(sources) : sources
  const isFree = isGift && isGrant(record)
  // A switch of 2 is on for ordinary contracts and company cards, but off for a gift card.
  const has = (name: PaperSwitch) => isOn(template[name], isGift ? 'exactly1' : 'true')
  const row = (name: PaperSwitch, label: string, value: unknown): Entry<Fact> => has(name) && [label, written(value)]
  // The signer begins the field names: 'sales' reads `salesSignUrl` and `salesSignDate`.
  const sign = (name: PaperSwitch, signer: Signer, label: string, seal?: string) =>
    has(name) && {
      signer,
      name: label,
      url: written(record[`${signer}SignUrl`]),
      date: has('iSignDate') ? written(record[`${signer}SignDate`]) : undefined,
      seal,
    }
  const payTime = isCardSnapshot(record) ? record.buyDate || record.repairTime : record.repairTime
  // The raw `payWay` is read just for gift cards; for approved contracts `fromContract` has
  // already copied it to `payWayName`.
  const payWay = isFree ? '免费领取' : record.payWayName || (isGift ? record.payWay : '')
  const dealWay = record.dealWayName || (isGift ? record.dealTypeName : '')
  return {
    logo: template.logoUrl,
    number: has('iSn') ? written(record.sn) : undefined,
    title: written(template.title),
    parties: kept([row('iUname', '姓名：', member.fullName), row('iStore', '购买门店：', record.storeName)]),
    about: kept([
      row('iSn', '合同编号：', record.sn),
      row('iCategory', '合同类型：', kindOf(record)),
      row('iSex', '性别：', sexText(member.sex)),
      row('iMobile', '联系方式：', member.mobile),
      row('iIdCard', '身份证号码：', member.idCard),
      row('iAddress', '家庭住址：', member.address),
      row('iUrgentName', '紧急联系人：', member.urgentName),
      row('iUrgentMobile', '紧急联系人方式：', member.urgentMobile),
    ]),
    goods: isCardSnapshot(record) ? cardRows(record, has('iEffectiveDate')) : goodsRows({ record, template, member }),
    sale: kept([
      !isGift &&
        row('iEffectiveDate', '有效期：', `${written(record.startTime) || '--'} ~ ${written(record.endTime) || '--'}`),
      !isGift && row('iOpenType', '生效方式：', record.openWayName),
      row('iPayType', '支付方式：', payWay),
      !isFree && row('iPayWay', '成交方式：', dealWay),
      isGift && !!record.storeMobile && (['门店电话：', written(record.storeMobile)] as const),
      row('iBuyDate', '付款日期：', payTime),
      row('iRemark', '备注：', record.remark),
    ]),
    signatures: kept([
      !isFree && sign('iManager', 'manager', '经理签名：'),
      !isFree && sign('iSysUserSign', 'sales', '销售签名：'),
      sign('iMemberSign', 'member', '会员签名：', template.sealUrl),
    ]),
    terms: has('iRegulation') ? written(template.regulation) : '',
  }
}
