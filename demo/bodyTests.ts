import type { Club } from './club'

/** Weights in kg. */
export interface BodyTest {
  id: number
  memberId: number
  /** 1 by a test device, 2 by hand. */
  type: 1 | 2
  recordTime: string
  weight: number
  fat: number
  fatRate: string
  bmi: number
  skeletalMuscle: number
}

/** The newest first. */
export const testsOf = ({ bodyTests }: Club, memberId: number) =>
  bodyTests.filter((test) => test.memberId === memberId).sort((a, b) => (a.recordTime > b.recordTime ? -1 : 1))
