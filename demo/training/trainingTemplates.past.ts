/*
 * Builds the template folders that exist from the start, out of short lists of exercise names.
 * pastTemplates puts the system folders first and then those of each staff member, found by
 * account, and written turns each short list into a full template. It reads club.staff and
 * club.movements, so both have to be filled before.
 */
import type { Club } from '../club'
import { trained } from './movements'
import type { TemplateFolder, TrainingTemplate } from './trainingTemplates'

/**
 * The position decides the type: the first stage is type 1, the fourth type 4. The lists of
 * exercises in a Plan follow the same order.
 */
const stages = ['热身', '力量训练', '有氧运动', '冷身']

/** The exercises of a template, stage by stage. */
type Plan = [name: string, targetMuscle: string, ...movements: string[][]]

const legs: Plan = [
  '臀腿力量进阶',
  '臀部+腿部',
  ['胸椎旋转'],
  ['杠铃深蹲', '史密斯机保加利亚分腿蹲（前脚垫高）', '壶铃摆动', '坐姿腿弯举', '平板支撑'],
  ['椭圆机'],
  ['鸽子式'],
]
/**
 * The empty list holds the place of the warm-up; without it the strength exercises would slide
 * into stage 1.
 */
const arms: Plan = ['上肢线条', '背部+肩部', [], ['高位下拉', '坐姿划船', '哑铃侧平举', '绳索下压']]
const circuit: Plan = ['三十分钟循环训练', '其他', ['开合跳'], ['波比跳', '壶铃摆动'], ['战绳', '登山跑']]
const core: Plan = ['骨盆稳定', '核心', ['猫牛式'], ['臀桥', '死虫式', '侧平板支撑']]

/**
 * The third lesson has no lists of exercises, which gives a template with all four stages and no
 * movements.
 */
const system: [string, Plan[]][] = [
  [
    '新会员前四课',
    [
      ['第一课：评估与基础动作', '其他', ['猫牛式'], ['徒手深蹲', '弹力带划船', '死虫式']],
      ['第二课：髋部与核心', '臀部', [], ['臀桥', '侧平板支撑']],
      ['第三课：空白记录', ''],
    ],
  ],
  ['体态改善', [core]],
]

/** The coaches' own folders. Every coach has the first one from the start. */
const own: Record<string, [string, Plan[]][]> = {
  coach: [
    ['减脂塑形', [legs, arms, circuit]],
    ['产后恢复', [core, ['呼吸与盆底', '核心', ['婴儿式'], ['臀桥']]]],
    ['青少年体能', []],
  ],
  manager: [
    ['我的文件夹', [circuit]],
    ['体态改善', [core, arms]],
  ],
  allround: [['我的文件夹', [legs]]],
  marley: [['我的文件夹', []]],
}

export function pastTemplates(club: Club): TemplateFolder[] {
  // One counter for all folders, so a plan used twice, such as legs, becomes two templates with
  // ids of their own. The four system templates get 3001 to 3004.
  let id = 3001
  const written = ([name, targetMuscle, ...rest]: Plan): TrainingTemplate => ({
    id: id++,
    name,
    log: { targetMuscle, sleepStatus: '4', eatStatus: '5', consume: targetMuscle ? 420 : '' },
    stageList: stages.map((name, n) => ({ type: n + 1, name })),
    movementList: rest.flatMap((names, n) =>
      names.map((name) => {
        // Each name above has to be in club.movements, or taking the fields out of undefined
        // throws.
        const { value, groupNum } = club.movements.find((one) => one.name === name)!
        // One entry per set: a groupNum of 4 repeats the value four times, and a missing one gives
        // a single set.
        const sets = Array<string>(Number(groupNum ?? 1)).fill(value)
        return { type: n + 1, typeName: stages[n], ...trained(club, name, ...sets) }
      }),
    ),
  })
  const folders = [
    ...system.map(([name, plans]) => ({ name, plans })),
    ...club.staff.flatMap(({ id: sysUserId, account }) =>
      (own[account] ?? []).map(([name, plans]) => ({ name, plans, sysUserId })),
    ),
  ]
  return folders.map(({ plans, ...folder }, n) => ({ id: 301 + n, ...folder, templates: plans.map(written) }))
}
