/** What these pages show until there is a back end for them. Names and figures are made up. */

export const exams = [
  { title: '示例考试一：会员服务', button: '去考试', isFirst: true },
  { title: '示例考试二：器械安全', button: '未开始' },
  { title: '示例考试三：体态评估', button: '已结束' },
  { title: '示例考试四：课程设计', button: '去考试' },
  { title: '示例考试五：营养常识', button: '去考试' },
  { title: '示例考试六：应急处理', button: '去考试' },
]
export const EXAM_DAYS = '2030-01-01 ~ 2030-01-07'
export const EXAM_HOURS = '09:00 ~ 18:00'

/**
 * Pairs of label and value, in the order of display.
 */
export const examFacts = [
  ['姓名', '示例员工'],
  ['部门', '示例部门'],
  ['考试得分', '87/100'],
  ['提交时间', '2030-01-01 10:30'],
  ['考试用时', '0时45分20秒'],
  ['交卷类型', '主动交卷'],
  ['状态', '已完成'],
]

/**
 * A row has either a `score` or a `count`, so whoever reads it must allow for the other being
 * undefined.
 */
export const exerciseBanks = ['2030-01-02', '2030-01-01'].map((day) => ({
  day,
  rows: [
    { title: '示例题库：会籍话术', score: 60 },
    { title: '示例题库：器械使用', count: 50 },
    { title: '示例题库：训练计划', score: 85 },
    { title: '示例题库：安全规范', count: 30 },
  ],
}))

export const sampleGroups = ['一', '二', '三', '四', '五'].map((number) => ({
  title: `示例题组${number}`,
  questions: ['示例题目：热身应该多久？', '示例题目：深蹲时膝盖朝向哪里？', '示例题目：如何记录课后反馈？'],
}))

/**
 * The position gives month and duration: 92 falls on 2030-01-01 with 40分, 81 on 2030-05-01 with
 * 44分. A tenth score would give the month 010.
 */
export const transcripts = [92, 87, 76, 95, 81].map((score, n) => ({
  time: `2030-0${n + 1}-01 10:30`,
  used: `${40 + n}分`,
  score,
}))
