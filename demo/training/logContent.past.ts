/*
 * Makes up the content of a log from its id alone, so the same log gets the same content each
 * time. Remainders of the id choose the sample lesson, the ratings and the form of the stage list,
 * and `trained` turns the named movements into the shape that logs hold.
 */
import type { Club } from '../club'
import { trained } from './movements'
import type { LogContent, TrainingLog } from './trainingLogs'

/**
 * Each text in `sets` is one set, with its values in the order of the movement's units: '40,12'
 * for 'kg,次' is 40 kg twelve times.
 */
type Done = [name: string, ...sets: string[]]

/** The movements of sample lessons in four stages: warm-up, strength, endurance, cool-down. */
const lessons: [targetMuscle: string, ...stages: Done[][]][] = [
  [
    '臀部+腿部',
    [['椭圆机', '8']],
    [
      ['杠铃深蹲', '40,12', '50,10', '60,8', '60,8'],
      ['史密斯机保加利亚分腿蹲（前脚垫高）', '20,12', '25,10'],
      ['壶铃摆动', '16,20,45'],
    ],
    [],
    [['鸽子式', '30', '30']],
  ],
  [
    '胸部+肱三头肌',
    [['胸椎旋转', '30']],
    [
      ['杠铃平板卧推', '30,12', '35,10', '35,10'],
      ['绳索下压', '15,15', '15,15'],
    ],
    [['划船机', '10']],
    [],
  ],
  [
    '核心',
    [],
    [
      ['平板支撑', '40', '40', '50'],
      ['死虫式', '12', '12'],
    ],
    [['战绳', '30', '30']],
    [],
  ],
]
const stages = ['热身', '力量训练', '有氧运动', '冷身']
/**
 * Picked by the same remainder as `lessons`, so both lists need the same length and order for the
 * words to suit the lesson.
 */
const words = [
  '动作比上次稳定，髋部发力好了很多。下节课加一组臀推，回家记得拉伸大腿后侧。',
  '今天状态不错，最后两组仍能完成。注意肩胛后收，手肘不要外展。',
  '核心力量进步明显，呼吸节奏还要再练。',
]

/** The content of a log from before the club opened. Some of these have the codes and fields of older versions. */
export function logContent(club: Club, { id, isEnd }: TrainingLog): LogContent {
  const [targetMuscle, ...done] = lessons[id % lessons.length]
  const isOldest = id % 7 === 3
  const stageList = stages.map((name, n) => ({ type: n + 1, name }))
  // Id 900001 leaves 1 and gets the list as JSON text, 900002 leaves 2 and gets none, and 900003
  // gets the list itself.
  const sent = id % 5 === 1 ? JSON.stringify(stageList) : id % 5 === 2 ? undefined : stageList
  const summary = {
    completion: 60 + (id % 4) * 10,
    classAtmosphere: isOldest ? 3 : 10,
    classStrength: isOldest ? 2 : 80,
    summary: words[id % words.length],
  }
  // `trained` throws on a name that is not in `club.movements`, so the catalogue has to be filled
  // first.
  return {
    targetMuscle,
    sleepStatus: isOldest ? 2 : 4 + (id % 3),
    eatStatus: isOldest ? 3 : 4 + (id % 4),
    consume: 380 + (id % 5) * 20,
    ...(isEnd ? summary : { completion: 0, classAtmosphere: 0, classStrength: 0, summary: '' }),
    trainingImg: '',
    stageList: sent,
    movementList: done.flatMap((movements, n) =>
      movements.map((movement) => ({ ...trained(club, ...movement), type: n + 1, typeName: stages[n] })),
    ),
  }
}
