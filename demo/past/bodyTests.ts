/*
 * Works out earlier body tests for each member from the lessons used up and the time since
 * registration.
 */
import type { BodyTest } from '../bodyTests'
import type { Club } from '../club'
import { daysTo, moment } from '../days'
import { kinds } from '../goods'
import { heldBy } from '../holdings'

/** One for every second lesson, two weeks apart. */
export const pastBodyTests = (club: Club): BodyTest[] =>
  club.members.flatMap(({ id, height, weight, registDate }) => {
    const lessons = heldBy(club, id, kinds.course).reduce((sum, { total = 0, left = 0 }) => sum + total - left, 0)
    // Two-week steps between registration and two days ago: after 100 days, 98 / 14 = 7. This
    // keeps tests from predating the member.
    const weeks = (-2 - daysTo(registDate)) / 14
    return Array.from({ length: Math.min(Math.ceil(lessons / 2), 14, Math.max(Math.floor(weeks), 0)) }, (_, n) => {
      // n counts back in time, so the older tests show more weight and more fat.
      const kilos = weight + n * 0.4
      const fatRate = 22 + (id % 8) + n * 0.3
      return {
        id: id * 100 + n,
        memberId: id,
        type: n % 3 === 1 ? 2 : 1,
        recordTime: moment(-2 - n * 14, '17:40'),
        weight: kilos,
        fat: (kilos * fatRate) / 100,
        fatRate: fatRate.toFixed(1),
        bmi: kilos / (height / 100) ** 2,
        skeletalMuscle: kilos * 0.42 - n * 0.1,
      }
    })
  })
