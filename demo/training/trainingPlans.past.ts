/*
 * Makes the training files that exist from the start, by filtering the club's holdings and filling
 * each file from its position n in the result. The holdings and body tests therefore have to be
 * there before pastPlans runs.
 */
import { testsOf } from '../bodytests/bodyTests'
import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { daysTo, past } from '../shared/days'
import type { TrainingPlan } from './trainingPlans'

const names = ['常规私教', '运动康复', '普拉提', '拳击', '青少年体适能']
const targets = ['增肌', '减脂', undefined, '塑型', '运动康复']

const FIRST_PLAN = 960_001
/**
 * Picture numbers go round from 12 to 1: faces(11, 3) gives face-12, face-1 and face-2.
 */
const faces = (id: number, count: number) =>
  Array.from({ length: count }, (_, n) => `/demo/pictures/face-${((id + n) % 12) + 1}.svg`)

/** A training file for most courses that have begun. Every third coach has linked a body test. */
export const pastPlans = (club: Club): TrainingPlan[] =>
  club.holdings
    .filter(({ goodsType, isTrial, startTime, memberId }) => {
      // The remainder leaves some members without a file: 20022 % 4 is 2 and is skipped, 20021 % 4
      // is 1 and stays.
      return goodsType === kinds.course && !isTrial && startTime && memberId % 4 !== 2
    })
    .map(({ id, memberId, boughtAt }, n) => ({
      id: FIRST_PLAN + n,
      memberId,
      memberCourseId: id,
      name: names[n % names.length],
      target: targets[n % targets.length],
      createTime: past(daysTo(boughtAt), '18:36'),
      pictures: [faces(id, n % 2), faces(id, n % 7), faces(id + 5, (n + 2) % 4)],
      bodyTestId: n % 3 ? undefined : testsOf(club, memberId).at(-1)?.id,
    }))
