/*
 * Puts together an answer about a body test from fixed texts: analysis, a training week, meals and
 * advice. The newest weight and the height select one of three aims, and that aim fills in the
 * conclusion, problems, risks, second half of the week and perhaps a snack. Apart from the summary
 * of recent weights, the rest is the same for everybody. Nothing is random or stored, so the same
 * tests give the same answer. The tests must come newest first, and there must be at least one.
 */
import type { BodyTest } from '../bodytests/bodyTests'

interface Aim {
  conclusion: (kilos: number) => string
  problems: string[]
  risks: string[]
  /** The subject of the second half of the week, and how many minutes its endurance training takes. */
  weekend: [groupName: string, minutes: number]
  snack?: { title: string; content: string }
}

const gain: Aim = {
  conclusion: (kilos) => `体重比理想范围少约${kilos}公斤，肌肉也偏少。先吃够、多练力量，每月长一公斤左右比较稳妥。`,
  problems: ['肌肉量偏少', '核心力量不足', '久坐圆肩'],
  risks: ['容易疲劳', '关节不够稳定'],
  weekend: ['后半周：巩固力量', 15],
  snack: { title: '加餐', content: '酸奶1杯、坚果30克、香蕉1根' },
}
const keep: Aim = {
  conclusion: () => '体重在理想范围内。保持体重，把一部分脂肪换成肌肉，线条会更清楚。',
  problems: ['核心力量不足', '久坐圆肩'],
  risks: ['腰背劳损'],
  weekend: ['后半周：提高耐力', 30],
}
const lose: Aim = {
  conclusion: (kilos) =>
    `体重比理想范围多出约${kilos}公斤，多的主要是脂肪。先减脂并保住肌肉，每月减两公斤左右比较稳妥。`,
  problems: ['腹部脂肪偏多', '核心力量不足', '久坐圆肩'],
  risks: ['血压偏高', '膝关节负担大'],
  weekend: ['后半周：消耗脂肪', 40],
}

/** The least and the most that a person of this height should weigh, by the BMI. */
const idealFor = (height: number) => [18.5, 24].map((bmi) => bmi * (height / 100) ** 2)

/**
 * At 170 cm the range is about 53.5 to 69.4 kg. So 75 kg gives `lose` with 5.64 rounded up to 6,
 * and 50 kg gives `gain` with 3.47 rounded up to 4. A weight exactly on either limit is still
 * `keep`.
 */
function aimFor(weight: number, height: number): [aim: Aim, kilos: number] {
  const [least, most] = idealFor(height)
  // Rounding up gives at least 1 outside the range, so the conclusion can't speak of 0 kilos too
  // few or too many.
  if (weight < least) return [gain, Math.ceil(least - weight)]
  return weight > most ? [lose, Math.ceil(weight - most)] : [keep, 0]
}

function summaryOf(recent: BodyTest[]) {
  // Newest minus oldest, so above zero means weight was gained. Rounding to a tenth removes
  // floating-point remainders, and a change under 0.05 kg becomes 0, which reads as unchanged.
  const change = Math.round((recent[0].weight - recent.at(-1)!.weight) * 10) / 10
  if (recent.length === 1) return '这是第一次体测，以后的变化都从这次算起。'
  const text = change ? `${change > 0 ? '增加' : '减少'}了${Math.abs(change)}公斤` : '没有变化'
  return `最近${recent.length}次体测中，体重${text}，骨骼肌基本稳定。`
}

/** What the AI writes about the newest of these tests. */
export function adviceOn(tests: BodyTest[], height: number) {
  // `snack` falls back to an empty list because `concat` adds nothing for that, but would add an
  // undefined meal for undefined. A single snack object is appended as one more meal.
  const [{ conclusion, problems, risks, weekend, snack = [] }, kilos] = aimFor(tests[0].weight, height)
  const [groupName, minutes] = weekend
  return {
    bodyTestAnalysis: {
      keyConclusions: conclusion(kilos),
      recentTestsSummary: summaryOf(tests.slice(0, 3)),
      problems,
      risks,
      strengths: ['下肢力量好', '训练时间固定'],
    },
    trainGroupsList: [
      {
        groupName: '前半周：建立力量',
        plansList: [
          {
            title: '周一 臀腿力量',
            content: '每组之间休息90秒，膝盖不内扣',
            itemList: [
              { title: '杠铃深蹲', times: '4组×10次' },
              { title: '史密斯机保加利亚分腿蹲（前脚垫高）', times: '3组×12次' },
              { title: '坐姿腿弯举', times: '3组×15次' },
            ],
          },
          { title: '周二 休息', itemList: [{ title: '散步', times: '30分钟' }] },
          {
            title: '周三 背部与核心',
            content: '先激活肩胛，再加重量',
            itemList: [
              { title: '高位下拉', times: '4组×12次' },
              { title: '平板支撑', times: '3组×45秒' },
            ],
          },
          { title: '周四 休息' },
        ],
      },
      {
        groupName,
        plansList: [
          {
            title: '周五 全身循环',
            content: '六个动作连续做，心率保持在130左右',
            itemList: [{ title: '壶铃摆动', times: '5组×20次' }],
          },
          {
            title: '周六 有氧耐力',
            content: '椭圆机或游泳任选',
            itemList: [{ title: '椭圆机', times: `${minutes}分钟` }],
          },
          { title: '周日 休息' },
        ],
      },
    ],
    eatPlanList: [
      {
        day: '训练日',
        meals: [
          { title: '早餐', content: '燕麦60克、水煮蛋2个、牛奶1杯' },
          { title: '午餐', content: '杂粮饭150克、鸡胸肉150克、西兰花' },
          { title: '晚餐', content: '清蒸鲈鱼150克、红薯100克、菠菜' },
        ].concat(snack),
      },
      {
        day: '休息日',
        meals: [
          { title: '早餐', content: '全麦面包2片、水煮蛋1个、豆浆1杯' },
          { title: '晚餐', content: '豆腐150克、虾仁100克、生菜' },
        ].concat(snack),
      },
    ],
    adviceList: [
      '前两周把动作做标准，不追求重量。',
      '每坐满一小时，起身活动五分钟。',
      '四周后再测一次，对比腰围和体脂率。',
    ],
  }
}
