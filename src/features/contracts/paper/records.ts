import type { ContractTemplate } from '@/api/contracts'
import type { Figure, Row } from '@/api/types'
import { nameIn } from '@/shared/composables/useOptions'
import { CARD, COMPANY_CARD, COURSE, GIFT_CARD, SMALL_GROUP } from '@/shared/goods/kinds'
import { dayOf, getDate } from '@/shared/lib/dates'
import { isMissing } from '@/shared/lib/isMissing'
import { isSame } from '@/shared/lib/isSame'
import { readJson } from '@/shared/lib/readJson'
import { openWayList } from '@/shared/sales/openWays'

// The back end keeps contracts in four shapes. All become a ContractRecord, which is drawn and sent with approvals.

type Value = Figure | null
/** The people who sign, as they begin the names of the record's fields. */
export type Signer = 'manager' | 'sales' | 'member'
type SignatureFields = { [Field in `${Signer}Sign${'Url' | 'Date'}`]?: string | null }

export interface ContractRecord extends Row, SignatureFields {
  goodsType?: Value
  /** 额度说明: how many lessons or days are sold. Worked out by the app. */
  quota?: string
  memberId?: Value
  contractTemplate?: Partial<ContractTemplate> | null
  contractTemplateId?: Value
  templateId?: Value
  /** The card or course chosen on the order form. An approval sends a card and a course in different fields. */
  cardInfo?: Row | null
  courseInfo?: Row | null
}

export const isGiftCard = (record: Row) => isCardSnapshot(record) && isSame(record.category, GIFT_CARD)
/** Gift and company cards: the back end keeps their whole contract, as it was when filed. */
export const isCardSnapshot = ({ contractSnapshotVersion, category }: Row) =>
  contractSnapshotVersion === 1 && [GIFT_CARD, COMPANY_CARD].includes(Number(category))
export const isGrant = ({ orderScene }: Row) => orderScene === 'GIFT_GRANT'

/** A copy without the empty fields. */
export const filled = <R extends Row>(record: R | null | undefined) =>
  Object.fromEntries(Object.entries(record ?? {}).filter(([, value]) => !isMissing(value))) as R

/** A value as text; a missing one is an empty text. */
export const written = (value: unknown) => (isMissing(value) ? '' : String(value))
export const counted = (value: unknown, unit: string) => written(value) && `${written(value)}${unit}`
export const inBrackets = (text: string) => text && `(${text})`

export const recordIn = (value: unknown) => (value && typeof value === 'object' ? (value as Row) : undefined)

/** Reads a record that the back end sends as an object or as JSON text. Undefined if it is empty or cannot be read. */
export function readRecord(value: unknown): Row | undefined {
  const record = recordIn(typeof value === 'string' ? readJson(value) : value)
  return record && Object.keys(record).length ? record : undefined
}

/** How much of a course is sold: its lessons, or the days that it runs. */
function courseQuota(courseType: unknown, lessons: unknown, days: unknown) {
  if (isSame(courseType, 1)) return counted(lessons, '节') + inBrackets(counted(days, '天'))
  return isSame(courseType, 2) ? counted(days, '天') : ''
}

const unsigned: SignatureFields & Row = {
  managerSignUrl: '',
  managerSignDate: '',
  salesSignUrl: '',
  salesSignDate: '',
  memberSignUrl: '',
  memberSignDate: '',
  repairTime: '',
}

/** From what an order form has stored to be signed. A supplement is signed and paid anew. */
export function fromForm(form: Row): ContractRecord {
  const kind = Number(form.goodsType)
  const quotas: Record<number, string> = {
    [CARD]: counted(form.days, '天') + (isSame(form.ctype, 2) ? inBrackets(counted(form.times, '次')) : ''),
    [COURSE]: courseQuota(form.courseType, form.buyNum, form.days),
    [SMALL_GROUP]: counted(form.totalNumber, '节'),
  }
  return {
    ...form,
    quota: quotas[kind] ?? '',
    ...(kind === SMALL_GROUP && { startTime: dayOf(written(form.startDay)), endTime: dayOf(written(form.endDay)) }),
    ...(form.isSupplement === true && unsigned),
  }
}

/** From an application, which is the order form as it was sent. */
export function fromApplication(form: Row): ContractRecord {
  const card = recordIn(form.cardInfo)
  const course = recordIn(form.courseInfo)
  const record: ContractRecord = {
    ...course,
    ...form,
    goodsName: form.goodsName || card?.name || course?.courseName,
    goodsType: (form.category || form.goodsType) as Value,
    quota: '',
  }
  const isGroup = isSame(record.goodsType, SMALL_GROUP)
  // of a small group `totalNumber` counts: `buyNum` may be another one
  const lessons = (isGroup && form.totalNumber) || form.buyNum || course?.buyNum
  if (card) {
    record.ctype = card.ctype
    record.quota = counted(card.days, '天') + (isSame(card.ctype, 2) ? inBrackets(counted(card.times, '次')) : '')
  } else if (course) {
    record.courseType = course.courseType
    const isCounted = isSame(course.courseType, 1)
    // a small group that runs for a time has its lessons all the same
    if (isCounted || !isGroup || !lessons)
      record.quota = courseQuota(course.courseType, lessons, (isCounted && form.days) || course.days)
  }
  if (!card && isGroup) {
    record.quota ||= `${written(lessons || 0)}节`
    record.startTime = dayOf(written(form.startDay))
    record.endTime = dayOf(written(form.endDay))
  }
  return record
}

/** From an approved contract, which has fields of its own. */
export function fromContract(info: Row): ContractRecord {
  const card = recordIn(info.memberCard)
  const course = recordIn(info.memberCourse)
  const group = readRecord(info.memberGrouping)
  const record: ContractRecord = {
    ...info,
    ...filled({
      dealPrice: info.totalPrice,
      goodsType: info.category as Value,
      repairTime: info.buyDate,
      dealWayName: info.dealTypeName,
      payWayName: info.payWay,
      ...course,
      ...filled(info),
    }),
    quota: '',
  }
  record.startTime = dayOf(written(record.startTime))
  record.endTime = dayOf(written(record.endTime))
  if (card) {
    const days = card.days || card.totalTimeLimit
    record.ctype = card.ctype
    record.goodsType = CARD
    record.giveNum = card.giveNum ?? 0
    record.giveDay = card.giveDay ?? 0
    if (isSame(card.ctype, 1)) record.quota = `${counted(days, '天')}(不限次)`
    if (isSame(card.ctype, 2))
      record.quota = `${written(days || 0)}天${inBrackets(counted(card.times || card.totalNumTimes, '次'))}`
  } else if (course) {
    record.goodsType = COURSE
    record.quota = courseQuota(
      course.courseType,
      course.buyNum || course.totalNum || info.buyNum,
      course.days || course.totalTimeLimit,
    )
    record.startTime ||= dayOrToday(course.startDay)
    record.endTime ||= dayOrToday(course.endDay)
  } else if (group) {
    record.goodsType = SMALL_GROUP
    const lessons = info.totalNumber || group.totalNumber || info.buyNum || group.num || group.totalNum
    record.quota = `${written(lessons || 0)}节`
    record.goodsName = group.groupingName || group.goodsName || info.goodsName
    record.startTime = dayOrToday(group.startDay)
    record.endTime = dayOrToday(group.endDay)
    record.remark = group.remark || info.remark
  }
  const openWay = group && !card && !course ? 1 : Number(card?.openType || course?.open)
  record.openWayName = nameIn(openWayList, openWay) ?? info.openWayName
  return record
}

const dayOrToday = (value: unknown) => getDate((value as Figure | undefined) || undefined)

/** From a gift or company card. */
export const fromCard = (snapshot: Row): ContractRecord => ({ ...snapshot, goodsType: Number(snapshot.category) })
