import type { Club } from '../club'

type Part = 'LeftHand' | 'LeftLeg' | 'Body' | 'RightHand' | 'RightLeg'
type Tissue = 'muscle' | 'fat'
type Index =
  | 'bmi'
  | 'fatRate'
  | 'skeletalMuscle'
  | 'fat'
  | 'muscle'
  | 'removeFatWeight'
  | 'moisture'
  | 'inorganicSalt'
  | 'protein'
  | 'baseMetabolize'
  | 'vfi'
type Assessment = 'postureAssessLevel' | 'fatAssess' | 'bellyFat' | 'weakAssess' | 'nutritionAssess'

/** Weights in kg. What was entered by hand holds little more than them. */
export type BodyTest = Partial<Record<Index | Assessment | 'bodyAge' | 'height', number>> &
  Partial<Record<`${Index | 'weight'}Grade`, string>> &
  Partial<Record<`${Tissue}${Part}${'' | 'Min' | 'Max'}`, number>> & {
    id: number
    memberId: number
    /** 1 by a test device, 2 by hand. */
    type: 1 | 2
    recordTime: string
    weight: number
  }

/** The newest first. */
export const testsOf = ({ bodyTests }: Club, memberId: number) =>
  bodyTests.filter((test) => test.memberId === memberId).sort((a, b) => (a.recordTime > b.recordTime ? -1 : 1))
