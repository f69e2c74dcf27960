/*
 * Makes up the body tests of the club's past. For each member it settles how many tests there are
 * and on which days, and the figures of each then follow from the member's id, weight, height and
 * sex and the number of the test, without chance. A test by device carries everything that is
 * measured, one by hand only the weight and three more values.
 */
import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { heldBy } from '../members/holdings'
import type { Member } from '../members/members'
import { daysTo, moment, past } from '../shared/days'
import type { BodyTest } from './bodyTests'

/** A member who is measured every day. */
const DAILY = 20025
/** Members who were measured for the first time this morning, before their first lesson. */
const NEW = [20009, 20017, 20018, 20033]

const tenths = (figure: number) => Math.round(figure * 10) / 10

/**
 * Gives two fields, the rounded figure and its grade, such as bmi 24.5 with bmiGrade 偏高. A figure
 * equal to either limit is still within the range, and the grade goes by the figure before
 * rounding.
 */
function graded(name: string, figure: number, low: number, high: number, names = ['偏低', '正常', '偏高']) {
  return { [name]: tenths(figure), [`${name}Grade`]: names[figure < low ? 0 : figure > high ? 2 : 1] }
}

/** The share that each part of the body has in a tissue, and whether it is below, above or within its range. */
const parts = [
  ['LeftHand', 0.055, 0],
  ['LeftLeg', 0.165, 1],
  ['Body', 0.47, 2],
  ['RightHand', 0.055, 3],
  ['RightLeg', 0.165, 4],
] as const

const segments = (tissue: 'muscle' | 'fat', kilos: number, turn: number) =>
  Object.fromEntries(
    parts.flatMap(([part, share, place]) => {
      const own = kilos * share
      // Moves the range, not the value. With 0.25 the range is 1.10 to 1.40 times the value, which
      // is then below it; with -0.25 it is 0.60 to 0.90 and the value is above. As the five places
      // differ, one part is below, one above and three within.
      const shift = [0, 0, 0.25, 0, -0.25][(turn + place) % 5]
      const range = { Min: own * (0.85 + shift), Max: own * (1.15 + shift) }
      const name = `${tissue}${part}`
      return [
        [name, tenths(own)],
        [`${name}Min`, tenths(range.Min)],
        [`${name}Max`, tenths(range.Max)],
      ]
    }),
  )

/** The values that a device measures. */
function measured({ id, height, sex }: Member, n: number, weight: number, fatRate: number): Partial<BodyTest> {
  const fat = (weight * fatRate) / 100
  const lean = weight - fat
  const bmi = weight / (height / 100) ** 2
  const turn = id + n
  const richness = ['不足', '一般', '充足']
  // from thin to very fat; thin people do not get a muscular body type
  const fatness = [18.5, 24, 28].filter((most) => bmi > most).length
  // With fatness 0 this is 1 or 2 and never 0, which keeps thin people from the muscular type.
  const weakness = fatness ? turn % 3 : 1 + (turn % 2)
  return {
    // older devices do not measure the height
    ...(turn % 9 !== 4 && { height }),
    weightGrade: n === 1 ? '标准' : bmi < 18.5 ? '偏低' : bmi > 24 ? '偏高' : '正常',
    ...graded('fatRate', fatRate, sex ? 10 : 18, sex ? 20 : 28),
    ...graded('bmi', bmi, 18.5, 24),
    ...graded('skeletalMuscle', weight * 0.42 - n * 0.1, weight * 0.41, weight * 0.48),
    ...graded('fat', fat, weight * 0.12, weight * 0.25),
    ...graded('muscle', lean * 0.94, weight * 0.68, weight * 0.8),
    ...graded('removeFatWeight', lean, weight * 0.72, weight * 0.86),
    ...graded('moisture', lean * 0.73, weight * 0.5, weight * 0.62, richness),
    ...graded('inorganicSalt', lean * 0.068, 2.6, 3.4, richness),
    ...graded('protein', lean * 0.2, 8, 12, richness),
    ...graded('baseMetabolize', Math.round(370 + 21.6 * lean), 1200, 1700),
    ...graded('vfi', Math.round(fatRate / 4), 2, 9),
    bodyAge: 24 + (turn % 20),
    ...segments('muscle', lean * 0.94, turn),
    ...segments('fat', fat, turn + 2),
    postureAssessLevel: 1 + weakness * 4 + fatness,
    fatAssess: 2 + fatness,
    bellyFat: 2 + fatness,
    weakAssess: 2 + weakness,
    nutritionAssess: 2 + ((turn + 2) % 4),
  }
}

function test(member: Member, n: number, daysAgo: number): BodyTest {
  const { id, weight: first } = member
  // The remainder makes the figures begin anew after 30 tests. Without it the oldest of 320 daily
  // tests would be 127.6 kg heavier than the newest instead of at most 11.6 kg.
  const weight = tenths(first + (n % 30) * 0.4)
  const fatRate = 22 + (id % 8) + (n % 30) * 0.3
  const all = measured(member, n, weight, fatRate)
  const byHand = { fatRate: tenths(fatRate), bmi: all.bmi, skeletalMuscle: all.skeletalMuscle }
  return {
    id: id * 1000 + n,
    memberId: id,
    type: n % 3 === 1 ? 2 : 1,
    recordTime: moment(-daysAgo, '17:40'),
    weight,
    ...(n % 3 === 1 ? byHand : all),
  }
}

/** A test for every second lesson, two weeks apart. */
export const pastBodyTests = (club: Club): BodyTest[] =>
  club.members.flatMap((member) => {
    const { id, registDate } = member
    if (NEW.includes(id)) return [{ ...test(member, 0, 0), recordTime: past(0, '07:05') }]
    if (id === DAILY) return Array.from({ length: 320 }, (_, n) => test(member, n, 1 + n))
    const lessons = heldBy(club, id, kinds.course).reduce((sum, { total = 0, left = 0 }) => sum + total - left, 0)
    const weeks = (-2 - daysTo(registDate)) / 14
    // The smallest limit wins, and weeks counts steps of fourteen days. With 20 lessons taken and
    // 60 days since registration, 10 tests would be due but only 4 fit, at 2, 16, 30 and 44 days
    // ago, so none is older than the registration.
    const count = Math.min(Math.ceil(lessons / 2), 14, Math.max(Math.floor(weeks), 0))
    return Array.from({ length: count }, (_, n) => test(member, n, 2 + n * 14))
  })
