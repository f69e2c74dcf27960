import type { Turnover } from '@/api/analysis'
import { amountFigure } from '../frame/figures'

/** The money taken on a day, and up to it in its month and year: the first figures of three tabs. */
export const turnoverFigures = (info?: Turnover | null) => [
  amountFigure('日交易金额', info?.day?.pay, info?.day ?? {}),
  amountFigure('当月累计交易金额', info?.month?.pay, info?.month ?? {}),
  amountFigure('年度累计交易金额', info?.year?.pay, info?.year ?? {}),
]

export const turnoverNotes = [
  '日交易金额：所选日期内的最后一天，系统所产生的交易金额',
  '当月累计交易金额：从当月1号开始截止到所选日期，系统累计的交易金额',
  '年度累计交易金额：从本年1号开始截止到所选日期，系统累计的交易金额',
]
