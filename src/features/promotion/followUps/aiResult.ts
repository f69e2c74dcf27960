/*
 * Turns loosely shaped JSON into a fixed structure of strings and arrays that can be shown without
 * further checks. Each level passes through small readers that replace a value of the wrong kind
 * by an empty one, so a bad part leaves its neighbours standing. Points without text are dropped,
 * and so are groups and days that have neither a name nor entries.
 */
import { isRecord } from '@/api/request'
import type { Row } from '@/api/types'
import { readJson } from '@/shared/lib/readJson'

const record = (value: unknown): Row => (isRecord(value) ? value : {})
const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
/**
 * A number counts as text, so 0 becomes '0' and survives the filter in `texts`.
 */
const text = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')
const texts = (value: unknown) => list(value).map(text).filter(Boolean)

export interface Plan {
  title: string
  content: string
  isRest: boolean
  items: { title: string; sets: string; times: string }[]
}

function planOf(value: unknown): Plan {
  const { title, content, itemList } = record(value)
  // A title such as 周二休息 makes a rest day, and its exercises are dropped even if some were sent.
  const isRest = text(title).includes('休息')
  const items = isRest ? [] : list(itemList).map(record)
  return {
    title: text(title),
    content: text(content),
    isRest,
    items: items.map((item) => {
      // Splits at the first ×: '4×12' gives 4 sets of '12', '3×10×2' gives '3' and '10×2'. Without
      // a × the whole text, such as '30分钟', lands in `sets` and `times` is empty.
      const [sets, ...times] = text(item.times).split('×')
      return { title: text(item.title), sets, times: times.join('×') }
    }),
  }
}

/** Reads what the AI wrote about a body test. It may lack parts or break off: what cannot be read is empty. */
export function readAiResult(json: unknown) {
  const result = record(readJson(text(json)))
  const analysis = record(result.bodyTestAnalysis)
  return {
    conclusion: text(analysis.keyConclusions),
    summary: text(analysis.recentTestsSummary),
    points: [
      { name: '存在问题：', kind: 'problem', text: texts(analysis.problems).join('、') },
      { name: '潜在风险：', kind: 'risk', text: texts(analysis.risks).join('、') },
      { name: '个人优点：', kind: 'strength', text: texts(analysis.strengths).join('、') },
    ].filter((point) => point.text),
    groups: list(result.trainGroupsList)
      .map(record)
      .map(({ groupName, plansList }) => ({ name: text(groupName), plans: list(plansList).map(planOf) }))
      .filter(({ name, plans }) => name || plans.length),
    days: list(result.eatPlanList)
      .map(record)
      .map(({ day, meals }) => ({
        day: text(day),
        meals: list(meals)
          .map(record)
          .map(({ title, content }) => ({ title: text(title), content: text(content) })),
      }))
      .filter(({ day, meals }) => day || meals.length),
    advice: texts(result.adviceList),
  }
}
