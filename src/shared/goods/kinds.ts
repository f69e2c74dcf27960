import { isSame } from '@/shared/lib/isSame'
import type { CodeTable, Label } from '@/shared/lib/labelOf'

// Codes of `goodsType`, and of a contract's `category`. The `category` of a membership card is something else.
export const CARD = 1
export const COURSE = 2
export const MONTHLY_COURSE = 10
export const GIFT_CARD = 22
export const COMPANY_CARD = 23
export const SMALL_GROUP = 24

/**
 * `goodsType` of what is sold, on orders and contracts: its name and the colour of its tag. Reports, classes and
 * training logs have codes of their own.
 */
export const goodsKinds: CodeTable = {
  1: { text: '会籍卡', tone: 'green' },
  2: { text: '私教课', tone: 'blue' },
  3: { text: '团课', tone: 'blue' },
  4: { text: '活动', tone: 'orange' },
  5: { text: '水吧', tone: 'sky' },
  6: { text: '球场', tone: 'brown' },
  7: { text: '手续费', tone: 'red' },
  8: { text: '其他', tone: 'grey' },
  9: { text: '小班课', tone: 'green' },
  10: { text: '私教包月', tone: 'blue' },
  // codes with a colour but no name
  11: { text: '--', tone: 'red' },
  20: { text: '--', tone: 'violet' },
  21: { text: '定金', tone: 'green' },
  22: { text: '礼品卡', tone: 'green' },
  23: { text: '企业卡', tone: 'green' },
  24: { text: '私教小团体', tone: 'green' },
}

/** Whether these are lessons with a coach, counted or by the month. */
export const isCourse = ({ goodsType }: { goodsType?: unknown }) => [COURSE, MONTHLY_COURSE].includes(Number(goodsType))

/** The tag of a sold line, in the back end's own words. */
export const goodsLabel = (line: { goodsType: number | string; goodsTypeName?: string | null }): Label => ({
  text: line.goodsTypeName || '--',
  tone: goodsKinds[line.goodsType]?.tone ?? 'green',
})

/** What a gift or company card can hold: membership cards and lessons. */
export const cardGoodsName = (goodsType: unknown) => goodsKinds[isSame(goodsType, CARD) ? CARD : COURSE]?.text ?? ''

/** The name of goods that are sold by contract; undefined for all others. */
export const contractGoodsName = (goodsType: unknown) =>
  [CARD, COURSE, SMALL_GROUP].includes(Number(goodsType)) ? goodsKinds[Number(goodsType)]?.text : undefined
