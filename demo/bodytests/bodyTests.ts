/*
 * Gives body tests their form inside the club and finds those of one member.
 */
import type { BodyMeasure, BodyTest as Written } from '@/api/bodyTests'
import type { Club } from '../club'

/**
 * Measures are optional, as tests by hand lack many; the weight is required.
 */
export type BodyTest = Omit<Written, BodyMeasure> &
  Partial<Record<BodyMeasure, number>> & { id: number; memberId: number; weight: number }

/** A member's body tests, the newest first. */
export const testsOf = ({ bodyTests }: Club, memberId: number) =>
  bodyTests.filter((test) => test.memberId === memberId).sort((a, b) => (a.recordTime > b.recordTime ? -1 : 1))
