/*
 * Prepares records for the two older contract pages and has the newer `paperOf` draw them. A
 * record is first made from a contract or from a stored form, mainly to word its quota; then
 * `olderPaper` adds what is owed and switches parts of the template off. The signing and the
 * preview page each add their own changes on top. Gift cards skip these adjustments and get the
 * newer paper as it is.
 */
import type { Row } from '@/api/types'
import { nameIn } from '@/shared/composables/useOptions'
import type { Fact } from '@/shared/contracts/PaperFacts.vue'
import { CARD, COURSE, SMALL_GROUP } from '@/shared/goods/kinds'
import { dayOf } from '@/shared/lib/dates'
import { isSame } from '@/shared/lib/isSame'
import { toCents } from '@/shared/lib/money'
import { openWayList } from '@/shared/sales/openWays'
import { type Paper, paperOf, type PaperSources } from '../paper'
import { type ContractRecord, counted, inBrackets, isCardSnapshot, isGiftCard, recordIn, written } from '../records'

// For the two older pages. Nothing in the app opens them, but their addresses are known outside of it.

/** From an approved contract. These pages are older than small groups, and do not know them. */
export function fromOlderContract(info: Row): ContractRecord {
  const card = recordIn(info.memberCard)
  const course = recordIn(info.memberCourse)
  const kind = Number(info.category || info.goodsType)
  // Later keys win. The course is spread over the contract, so it may replace the price and date
  // above it, but not the kind of goods and the names below it.
  const record: ContractRecord = {
    ...info,
    dealPrice: info.totalPrice,
    repairTime: info.buyDate,
    ...course,
    goodsType: card ? CARD : course ? COURSE : kind === SMALL_GROUP ? null : kind,
    dealWayName: info.dealWayName || info.dealTypeName,
    payWayName: info.payWay,
    openWayName: nameIn(openWayList, Number((card ?? course)?.openType)) ?? info.openWayName,
    quota: '',
  }
  record.startTime = dayOf(written(record.startTime))
  record.endTime = dayOf(written(record.endTime))
  if (card && isSame(card.ctype, 1)) record.quota = `${counted(card.totalTimeLimit, '天')}(不限次)`
  if (card && isSame(card.ctype, 2))
    record.quota = counted(card.totalTimeLimit, '天') + inBrackets(counted(card.totalNumTimes, '次'))
  // A card's quota is finished by now, and it takes precedence if a course came along too.
  if (card || !course) return record
  // 20 lessons less 2 frozen and 5 taken leave 13. If one of the numbers is missing the result is
  // NaN, which is shown as 0.
  const left = Number(course.totalNum) - Number(course.freezeNum) - Number(course.classNum)
  if (isSame(course.courseType, 1)) record.quota = `${left || 0}次`
  if (isSame(course.courseType, 2)) record.quota = counted(course.days, '天')
  return record
}

/** From what an order form has stored to be signed. */
export function fromOlderForm(form: Row): ContractRecord {
  const days = counted(form.days, '天')
  const isGroup = isSame(form.goodsType, SMALL_GROUP)
  const lessons = counted(isGroup ? form.totalNumber : form.buyNum, '节')
  // Type 1 counts lessons with the days in brackets. Type 2 counts days, except that a small group
  // shows its lessons if it has any. Another type leaves the quota undefined.
  const quotas = { 1: `${lessons} ${inBrackets(days)}`, 2: (isGroup && lessons) || days }
  const cardQuota = `${days} ${isSame(form.ctype, 2) ? inBrackets(counted(form.times, '次')) : ''}`
  return { ...form, quota: isSame(form.goodsType, CARD) ? cardQuota : quotas[Number(form.courseType) as 1 | 2] }
}

const without = { iUrgentName: 0, iUrgentMobile: 0, iGive: 0, iDiscount: 0 }

function olderPaper({ record, template, member }: PaperSources, switches: object = {}): Paper {
  if (isGiftCard(record)) return paperOf({ record, template, member })
  // The debt is worked out in cents to avoid fractions of binary decimals: 9990 - 3030 = 6960,
  // which gives 69.6. The switches are spread last, so they win over both the template and
  // `without`.
  return paperOf({
    record: {
      ...record,
      owePrice: (toCents(written(record.dealPrice)) - toCents(written(record.payPrice))) / 100 || 0,
      ...(!isCardSnapshot(record) && { repairTime: dayOf(written(record.repairTime)) }),
    },
    template: { ...template, ...without, ...switches },
    member,
  })
}

export const olderSigningPaper = (sources: PaperSources) => olderPaper(sources, { iRegulation: 1 })

export function olderPreviewPaper(sources: PaperSources): Paper {
  const paper = olderPaper(sources)
  const { record, template } = sources
  if (isGiftCard(record)) return paper
  // The keys must match the labels of the paper exactly, colon included; a row whose label is not
  // found here keeps its value.
  const own: Record<string, string> = {
    '合同类型：': isSame(template.contractType, 1) ? '全款合同' : '定金合同',
    '有效期：': written(record.endTime) || '--',
  }
  const changed = (rows: Fact[]) => rows.map(([label, value]): Fact => [label, own[label] ?? value])
  return {
    ...paper,
    about: changed(paper.about),
    sale: changed(paper.sale),
    signatures: paper.signatures.map((one) => ({
      ...one,
      seal: one.signer === 'manager' ? template.sealUrl : undefined,
    })),
  }
}
