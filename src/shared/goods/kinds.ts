import type { CodeTable, Label } from '@/shared/lib/labelOf'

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
  // these two have a colour and no name
  11: { text: '--', tone: 'red' },
  20: { text: '--', tone: 'violet' },
  21: { text: '定金', tone: 'green' },
  22: { text: '礼品卡', tone: 'green' },
  23: { text: '企业卡', tone: 'green' },
  24: { text: '私教小团体', tone: 'green' },
}

/** The tag of a sold line, in the back end's own words. */
export const goodsLabel = (line: { goodsType: number | string; goodsTypeName?: string | null }): Label => ({
  text: line.goodsTypeName || '--',
  tone: goodsKinds[line.goodsType]?.tone ?? 'green',
})
