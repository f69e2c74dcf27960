/** A lesson of 40 movements with four sets each, in the back end's words. */
const movementsList = Array.from({ length: 40 }, (_, n) => ({
  type: 1 + (n % 4),
  positionId: 5,
  positionName: '腿部',
  movementsId: n + 1,
  movementsName: `杠铃深蹲${n + 1}`,
  groupList: ['40,12', '50,10', '60,8', '60,8'].map((value) => ({ unit: 'kg,次', value })),
}))

export const longLog = {
  baseInfo: {},
  trainingInfo: {
    id: 1,
    num: 1,
    isEnd: 0,
    targetMuscle: '腿部',
    sleepStatus: 4,
    eatStatus: 4,
    consume: 420,
    movementsList,
  },
}
export type LongLog = typeof longLog
