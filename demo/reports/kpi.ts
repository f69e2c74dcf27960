import type { Scores } from '@/api/kpi'
import type { Club } from '../club'
import { refuse } from '../shared/answers'

type Side = 'user' | 'company'

/** A row of a form: the template's cells, and what both sides have filled in. */
export interface KpiRow {
  id: number
  cells: { content: string; canEdit?: boolean; inpType?: string }[]
  userScore?: string | number
  userEvaMsg?: string | null
  companyScore?: string | number
  companyEvaMsg?: string | null
}

/** The form by which a person is evaluated for a month. */
export interface KpiForm {
  id: number
  sysUserId: number
  evaluatorId: number
  month: string
  /** 0 to be scored by himself, 1 by the evaluator, 2 under review, 3 to be confirmed, 4 confirmed, 5 rejected. */
  status: 0 | 1 | 2 | 3 | 4 | 5
  /** The rows; the first one has the table's headings. */
  rows: KpiRow[]
  signUrl?: string
  msg?: string
}

export const scoreOf = ({ rows }: KpiForm, side: Side) =>
  rows.reduce((sum, row) => sum + Number(row[`${side}Score`] ?? 0), 0)

export function kpiForm({ kpiForms }: Club, id: unknown) {
  const form = kpiForms.find((one) => one.id === Number(id))
  return form ?? refuse('该绩效表不存在')
}

/** Scores a form, if it is this side's turn. */
export function score(form: KpiForm, side: Side, items: Scores['scoreItemList']) {
  const turns = side === 'user' ? [0] : [1, 2, 5]
  if (!turns.includes(form.status)) refuse('当前状态不可评分')
  const body = form.rows.slice(1)
  if (items.length !== body.length) refuse('请为每一项评分')
  for (const row of body) {
    const item = items.find(({ id }) => Number(id) === row.id) ?? refuse('请为每一项评分')
    row[`${side}Score`] = item.score
    row[`${side}EvaMsg`] = item.message
  }
  form.status = side === 'user' ? 1 : 3
}

export function conclude(form: KpiForm, isConfirmed: boolean, signUrl: string, msg: string) {
  if (form.status !== 3) refuse('当前状态不可签名')
  Object.assign(form, { signUrl, msg, status: isConfirmed ? 4 : 5 })
}
