/*
 * Turns the rows of an assessment form into a table that can be filled in, and back into what is
 * sent. `stepOf` decides from the address what the person may do, `readForm` parses each row's
 * JSON, `isAboveMost` and `sumOf` check and add up one score column, and `itemsOf` builds the
 * items to send. Scores are kept as text in between, with an empty text for one not given; they
 * become numbers only for comparing and adding.
 */
import type { AssessmentForm } from '@/api/kpi'
import type { Figure, Id } from '@/api/types'
import type { CodeTable } from '@/shared/lib/labelOf'
import { exact } from '@/shared/lib/money'
import { readJson } from '@/shared/lib/readJson'

export const kpiStatus: CodeTable = {
  0: { text: '待自评', tone: 'grey', sign: 'waits' },
  1: { text: '待评分', tone: 'grey', sign: 'waits' },
  2: { text: '待审核', tone: 'grey', sign: 'waits' },
  3: { text: '待确认', tone: 'grey', sign: 'waits' },
  4: { text: '已确认', tone: 'green', sign: 'done' },
  5: { text: '已拒绝', tone: 'red', sign: 'ended' },
}

/** The back end writes 0 where no score has been given. */
const given = (score: Figure | null | undefined) => (score && Number(score) !== 0 ? score : undefined)
export const NOT_GIVEN = '未填写'
/**
 * The own score can come under either spelling, and the first that is given wins: with
 * `personScore` 0 and `presonScore` 7.5 the result is 7.5.
 */
export const scoresOf = ({ personScore, presonScore, companyScore }: AssessmentForm) => ({
  own: given(personScore) ?? given(presonScore) ?? NOT_GIVEN,
  company: given(companyScore) ?? NOT_GIVEN,
})

export type ScoreKey = 'userScore' | 'companyScore'
export type RemarkKey = 'userEvaMsg' | 'companyEvaMsg'
export interface KpiRow {
  id: Id
  cells: { content?: string | null; canEdit?: boolean; inpType?: string }[]
  userScore: string
  userEvaMsg: string | null
  companyScore: string
  companyEvaMsg: string | null
}

/** The columns that follow those of the template in every form. */
export const writtenColumns = [
  { key: 'userScore', title: '自评分' },
  { key: 'userEvaMsg', title: '完成情况简述' },
  { key: 'companyScore', title: '考评人评分' },
  { key: 'companyEvaMsg', title: '评语' },
] as const

/** What the person can fill in on the form. Without a step he can only read it. */
export interface Step {
  score: ScoreKey
  remark: RemarkKey
  button: string
  warning: string
}
const steps = {
  own: {
    score: 'userScore',
    remark: 'userEvaMsg',
    button: '提交绩效',
    warning: '提交后不可修改并由考评人打分',
  },
  evaluator: { score: 'companyScore', remark: 'companyEvaMsg', button: '提交评分', warning: '提交后不可修改' },
} satisfies Record<string, Step>

export function stepOf({ type, status }: { type?: string; status?: string }): Step | 'sign' | undefined {
  // An empty status would turn into 0 and open self-scoring, so it becomes NaN, which equals no
  // state. The text '0' is not empty and stays 0.
  const state = Number(status || NaN)
  if (type === 'self' && state === 0) return steps.own
  if (type === 'self' && state === 3) return 'sign'
  // State 5 is included because a refused form goes back to the evaluator for new scores.
  if (type === 'admin' && [1, 2, 5].includes(state)) return steps.evaluator
}

function readRow({ id, json }: { id: Id; json: string }) {
  type Written = Partial<Record<ScoreKey | RemarkKey, Figure> & { tempData: KpiRow['cells'] }>
  // The JSON can be anything, so the type is only a hope: `tempData` is checked to be an array,
  // and a value that is no object marks the row as unread.
  const written = readJson(json) as Written | null | undefined
  const row: KpiRow = {
    id,
    cells: Array.isArray(written?.tempData) ? written.tempData : [],
    userScore: String(given(written?.userScore) ?? ''),
    userEvaMsg: (written?.userEvaMsg as string) || null,
    companyScore: String(given(written?.companyScore) ?? ''),
    companyEvaMsg: (written?.companyEvaMsg as string) || null,
  }
  return { row, isRead: !!written && typeof written === 'object' }
}

/**
 * Reads a form's rows, the first of which is the table's head. `isWhole` is false if one of them could not be read: then
 * nothing may be sent, or its scores would be lost.
 */
export function readForm(detailList: { id: Id; json: string }[]) {
  const read = detailList.map(readRow)
  // An empty list leaves `head` undefined. `isWhole` looks at `rows.length` first and so never
  // reaches `head.cells` then.
  const [head, ...rows] = read.map(({ row }) => row)
  return {
    titles: head?.cells.map(({ content }) => content ?? '') ?? [],
    rows,
    isWhole: rows.length > 0 && head.cells.length > 0 && read.every(({ isRead }) => isRead),
  }
}
export type KpiForm = ReturnType<typeof readForm>

/**
 * Empty text, null, undefined and words all count as 0.
 */
const numberOf = (text: unknown) => Number(text) || 0

export function isAboveMost({ titles, rows }: KpiForm, score: ScoreKey) {
  // Without a column 分值 there is no limit and nothing is above it. With one, an empty or missing
  // cell is a maximum of 0, so any positive score is above it.
  const place = titles.lastIndexOf('分值')
  return place >= 0 && rows.some((row) => numberOf(row[score]) > numberOf(row.cells[place]?.content))
}

export const sumOf = ({ rows }: KpiForm, score: ScoreKey) =>
  rows.reduce((sum, row) => sum.plus(numberOf(row[score])), exact(0)).toFixed(2)

/**
 * A score not given is sent as 0, which `given` turns back into an empty text on the next reading.
 * The message can be null in spite of its cast.
 */
export const itemsOf = ({ rows }: KpiForm, { score, remark }: Step) =>
  rows.map((row) => ({ id: row.id, score: row[score] || 0, message: row[remark] as string }))
