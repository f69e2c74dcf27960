/*
 * Looks up a deposit's status and type in two tables and adds the texts found to a copy of it; a
 * code that no table knows gives empty text, not an error.
 */
import type { Deposit } from '@/api/deposits'
import { isSame } from '@/shared/lib/isSame'
import type { Label } from '@/shared/lib/labelOf'

const states: Record<number, Label> = {
  0: { text: '未开始', tone: 'grey' },
  1: { text: '进行中', tone: 'green' },
  2: { text: '已结束', tone: 'grey' },
}
const types: Record<number, { text: string; code: string }> = {
  1: { text: '固定金额', code: '生成收款码' },
  2: { text: '动态金额', code: '填写金额并生成收款码' },
}

/**
 * An empty object may be passed too.
 */
export const isFixed = ({ type }: Partial<Deposit>) => isSame(type, 1)

/** A deposit with the texts that both pages show. */
export const described = (deposit: Deposit) => ({
  ...deposit,
  state: states[deposit.status] ?? { text: '', tone: 'grey' as const },
  typeText: types[deposit.type]?.text ?? '',
  codeText: types[deposit.type]?.code ?? '',
})
export type DescribedDeposit = ReturnType<typeof described>
