/** A question with options, in a form that is filled in together with a visitor. */
export interface Choices {
  title: string
  /**
   * Left out, the group takes several answers. That holds for every group built by `several`,
   * which never sets it.
   */
  isSingle?: boolean
  options: readonly string[]
  /** What can be typed beside the last option. */
  other?: string
}
/**
 * Without a title, as for 总时长 and 总课时, the group has no heading of its own and its field labels
 * have to speak for themselves.
 */
export interface Inputs {
  title?: string
  fields: readonly (readonly [label: string, unit?: string])[]
}
export type Group = Choices | Inputs
/**
 * Tells the two kinds apart by the `options` key alone, so `Inputs` must never get a field of that
 * name.
 */
export const isChoices = (group: Group): group is Choices => 'options' in group

const OTHER = '其它'
/**
 * Four questions share this one array. The readonly `options` keeps users of `questions` from
 * changing it for all four.
 */
const yesNo = ['有', '没有']
/**
 * Used by the questionnaire and by the first stage of the plan, so a change here shows in both.
 */
const goals = ['减脂', '增肌', '塑形', '体态调整', '强身健体', '儿童体适能', OTHER]

export const questions: readonly Choices[] = [
  {
    title: '您是通过什么渠道了解到我们的？（单选）',
    isSingle: true,
    options: ['美团', '小红书', '抖音', '广告牌', '朋友介绍', '宣传单', OTHER],
    other: '请输入',
  },
  { title: '您目前有健身习惯吗？（单选）', isSingle: true, options: yesNo },
  { title: '您以前在健身房锻炼过吗？（单选）', isSingle: true, options: yesNo },
  { title: '您上过私教课吗？（单选）', isSingle: true, options: yesNo },
  { title: '您的健身目标是什么？（多选）', options: goals, other: '请输入' },
  {
    title: '您希望多久达成目标？（单选）',
    isSingle: true,
    options: ['3个月', '6个月', '12个月', '更长时间'],
  },
  { title: '您计划每周锻炼几次？（单选）', isSingle: true, options: ['3次', '4次', '5次', '天天练'] },
  { title: '您的工作性质是？（多选）', options: ['久站', '久坐', '经常加班'] },
  { title: '附近有您的？（多选）', options: ['家', '单位', OTHER], other: '请输入' },
  {
    title: '您现在或过去是否有心脏病、哮喘、高血压等不宜运动的情况？（单选）',
    isSingle: true,
    options: yesNo,
  },
]

/**
 * A one-element tuple is a figure without a unit, such as 腰臀比. `as const` keeps the entries
 * tuples; as plain string arrays they would not fit `fields`.
 */
const figures = [['脂肪量', 'kg'], ['内脏脂肪', '级'], ['体脂率', '%'], ['肌肉量', 'kg'], ['腰臀比'], [OTHER]] as const
/**
 * This very object stands in three stages, as `reached` does, and `methods` stands in two. The
 * object alone therefore does not tell which stage an answer belongs to.
 */
const schedule: Inputs = {
  title: '时间安排',
  fields: [
    ['时长', '月'],
    ['课时', '节'],
    ['每周', '节'],
  ],
}
const reached: Inputs = { title: '达成指标', fields: figures }
/**
 * Offers a text field only where OTHER is among the options. The goals of 巩固期 lack it, so their
 * `other` is undefined.
 */
const several = (title: string, options: string[]): Choices => ({
  title,
  options,
  other: options.includes(OTHER) ? `请输入${OTHER}` : undefined,
})
/**
 * The two shares always add up to 100: the first entry for 功能性有氧 and 力量训练 reads
 * 采用80%的功能性有氧+20%的力量训练. Calling it again with the names swapped gives the other three mixes.
 */
const mixes = (first: string, second: string) =>
  [80, 70, 60].map((share) => `采用${share}%的${first}+${100 - share}%的${second}`)
const methods = several('健身方法（多选）', [
  ...mixes('功能性有氧', '力量训练'),
  ...mixes('力量训练', '功能性有氧'),
  '采用80%的康复手法+20%的复习训练',
  '饮食打卡与指导',
  OTHER,
])

export const stages: readonly { tile: string; about: string; title: string; groups: readonly Group[] }[] = [
  {
    tile: '目标与解决',
    about: '添加健身目标与所需课节',
    title: '目标与解决',
    groups: [
      several('健身目标（多选）', goals),
      { title: '解决指标', fields: figures },
      { fields: [['总时长', '月']] },
      { fields: [['总课时', '节']] },
    ],
  },
  {
    tile: '适应期',
    about: '添加分阶段训练计划',
    title: '适应期阶段',
    groups: [
      schedule,
      several('健身目标（多选）', [
        '提升心肺水平',
        '建立正确动作模式',
        '饮食结构调整',
        '改善功能受限',
        '学会使用器械',
        '排出受伤风险',
        OTHER,
      ]),
      several('健身方法（多选）', ['功能性有氧', '力量训练', '康复手法', '饮食打卡', OTHER]),
      reached,
    ],
  },
  {
    tile: '成效期',
    about: '添加分阶段训练计划',
    title: '成效期阶段',
    groups: [schedule, several('健身目标（多选）', ['刷脂', '增肌', '塑形', '体态调整', OTHER]), methods, reached],
  },
  {
    tile: '巩固期',
    about: '添加分阶段训练计划',
    title: '巩固期',
    groups: [
      schedule,
      several('健身目标（多选）', [
        '全面塑形阶段',
        '巩固训练成果',
        '培养良好的运动',
        '饮食与睡眠习惯',
        '学会制定自己的训练计划',
        '提高运动表现',
      ]),
      methods,
      reached,
    ],
  },
]

const times = ['[优秀]90秒以上；', '[良好]60-89秒；', '[及格]30-59秒；', '[不及格]30秒以下；']
const reaches = ['[优秀]掌心触碰脚尖；', '[良好]指根触碰脚尖；', '[及格]指尖触碰脚尖；', '[不及格]指尖无法触碰脚尖；']
/**
 * The same scale is listed under both headings, so four grades become ten lines.
 */
const forBoth = (scale: string[]) => ['男生：', ...scale, '女生：', ...scale]
const timed = (title: string) => ({
  title,
  fields: ['评估成绩'],
  hint: '请输入时间数值',
  unit: '秒',
  scale: forBoth(times),
})

export const grades = ['优秀', '良好', '及格', '不及格']
/**
 * A test is measured either by numbers typed into `fields`, with a hint and a unit, or by one of
 * its `reaches`. The latter has an empty `fields` and neither hint nor unit.
 */
export const tests = [
  {
    title: '心肺测试-台阶试验',
    fields: ['第一次心率', '第二次心率', '第三次心率'],
    hint: '请输入心率数值',
    unit: '次',
    scale: ['评定指数=踏台上、下运动的持续时间(180S)*100/2*3次测定脉搏之和'],
  },
  timed('核心力量测试-平板支撑'),
  timed('下肢肌耐力测试-靠墙静蹲'),
  timed('上肢力量测试-俯卧撑'),
  {
    title: '柔韧性测试-坐姿体前屈',
    fields: [],
    reaches: ['掌根触碰脚尖', '掌心触碰脚尖', '指根触碰脚尖', '指尖触碰脚尖', '指尖无法触碰脚尖'],
    scale: forBoth(reaches),
  },
]
