import { type ApiResponse, infoOf, isAskedQuietly } from '@/api/request'
import type { Figure } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { toast } from '@/platform/overlays'
import { type Answered, useAnswer } from '@/shared/composables/useAnswer'
import { yen } from '@/shared/lib/money'
import type { FigureColumn } from '@/shared/ui/figures/FigureTable.vue'
import { fixed2Unit, showPopover, showUnit } from '../analysisNumber'
import type { Trend } from './Change.vue'

/** How a total divides: each row has its share of it, in percent. */
export type SplitRow = Trend & { proportion?: Figure | null }

export interface SplitRows<Row> {
  rows: Row[]
  /** What the line below them offers. */
  foot?: '展开' | '收起'
  /** How many pages of them have come, where they come in pages. */
  page?: number
}

export interface SplitColumn<Row> extends FigureColumn<Row> {
  /** All of what the text shortens, for a tap. */
  whole?: (row: Row) => string | undefined
}

export const amountColumn = (title: string): SplitColumn<{ payPrice?: Figure | null }> => ({
  title,
  text: ({ payPrice }) => yen(fixed2Unit(payPrice)),
  whole: ({ payPrice }) => (showUnit(payPrice) ? `${showPopover(payPrice)}元` : undefined),
})

/**
 * The rows of a SplitTable. `load` is told what stands there and so what a tap on its last line has asked for; where
 * nobody has tapped it stays as far open. Nothing stands there when the period or another choice has changed.
 * `clearAndLoad` asks for the first time, too.
 */
export function useSplitRows<Row>(
  load: (before: SplitRows<Row> | undefined, isTapped: boolean) => Promise<SplitRows<Row>>,
) {
  const answer: Answered<SplitRows<Row>> = useAnswer(
    async () => {
      const before = answer.info
      const isTapped = !isAskedQuietly()
      try {
        return await load(before, isTapped)
      } catch (error) {
        // what stands there stays, and would say nothing
        if (before && isTapped && error instanceof NoAnswer) toast('网络异常，请重试')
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
