import type { Figure } from '@/api/types'
import { addZero, showPopover, showUnit } from '../analysisNumber'
import type { Trend } from './Change.vue'

/** What a FigureTile shows. */
export interface TileFigure {
  title: string
  value: Figure
  unit?: string
  /** The unshortened figure, which a tap shows. */
  whole?: string
  trend?: Trend | null
}

type Sent = Figure | null | undefined

export const amountFigure = (title: string, amount: Sent, trend?: Trend | null): TileFigure => ({
  title,
  value: addZero(amount, false),
  unit: showUnit(amount) ? '万' : undefined,
  whole: `${showPopover(amount)}元`,
  trend,
})

export const rateFigure = (title: string, rate: (Trend & { proportion?: Sent }) | null = {}): TileFigure => ({
  title,
  value: addZero(rate?.proportion, false),
  unit: '%',
  whole: `${showPopover(rate?.proportion)}%`,
  trend: rate ?? {},
})

/** A count as it was sent. Its unit is only shown after a tap. */
export const countFigure = (title: string, count: Sent, unit: string, trend?: Trend | null): TileFigure => ({
  title,
  value: count ?? '',
  whole: `${count ?? ''}${unit}`,
  trend,
})
