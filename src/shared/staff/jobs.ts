import type { Id, Named } from '@/api/types'

const names: Record<string, string> = {
  1: '普通员工',
  2: '会籍',
  3: '私人教练',
  4: '团操教练',
  5: '店长',
}

export const SALES = 2
export const COACH = 3
export const MANAGER = 5

export const jobOf = (id: Id): Named => ({ id, name: names[id] ?? '--' })

/** Whether somebody holds one of these jobs. The codes of the jobs held may be numbers or texts. */
export const holdsAny = (held: readonly Id[], ...jobs: number[]) => held.some((id) => jobs.includes(Number(id)))
