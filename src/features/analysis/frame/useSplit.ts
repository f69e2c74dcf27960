import { type ApiResponse, infoOf, isAskedQuietly } from '@/api/request'
import type { Figure } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { type Answered, useAnswer } from '@/shared/composables/useAnswer'
import { yen } from '@/shared/lib/money'
import type { FigureColumn } from '@/shared/ui/figures/FigureTable.vue'
import { fixed2Unit, showPopover, showUnit } from '../analysisNumber'
import type { Trend } from './Change.vue'

/** A part of a total. `proportion` is its share in percent. */
export type SplitRow = Trend & { proportion?: Figure | null }

export interface SplitRows<Row> {
  rows: Row[]
  /** What the button below the rows says, where there is one. */
  foot?: '展开' | '收起'
  /** How many pages the rows come from, where they are asked for page by page. */
  page?: number
}

export interface SplitColumn<Row> extends FigureColumn<Row> {
  /** The unshortened amount, which a tap shows. */
  whole?: (row: Row) => string | undefined
}

export const amountColumn = (title: string): SplitColumn<{ payPrice?: Figure | null }> => ({
  title,
  text: ({ payPrice }) => yen(fixed2Unit(payPrice)),
  whole: ({ payPrice }) => (showUnit(payPrice) ? `${showPopover(payPrice)}元` : undefined),
})

/**
 * The rows of a SplitTable, first asked for by `clearAndLoad`. `load` is given the rows that are shown (none after
 * a change of period or filter), and whether the button below them was tapped: if not, it answers as many as before.
 */
export function useSplitRows<Row>(
  load: (before: SplitRows<Row> | undefined, isTapped: boolean) => Promise<SplitRows<Row>>,
) {
  const page = usePage()
  const answer: Answered<SplitRows<Row>> = useAnswer(
    async () => {
      const before = answer.info
      const isTapped = !isAskedQuietly()
      try {
        return await load(before, isTapped)
      } catch (error) {
        // the rows that are shown stay, so nothing else would tell of the failure
        if (before && isTapped && error instanceof NoAnswer) page.toast('网络异常，请重试')
        throw error
      }
    },
    { starts: false },
  )
  return answer
}

const FEW = 3

/** Three rows or all of them: the back end is asked again each time. */
export const useSplit = <Row>(load: () => Promise<ApiResponse<Row[]>>) =>
  useSplitRows<Row>(async (before, isTapped) => {
    const info = await infoOf(load())
    const all = Array.isArray(info) ? info : []
    const rows = before?.foot === (isTapped ? '展开' : '收起') ? all : all.slice(0, FEW)
    const foot = rows.length < all.length ? '展开' : '收起'
    return { rows, foot: rows.length < FEW ? undefined : foot }
  })
