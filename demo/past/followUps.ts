/*
 * Builds the follow-ups of members out of their body tests. The function walks through the
 * members, finds who looks after each, and turns up to four suitable tests into follow-ups. A
 * running count per person, called turn, picks status, time, texts and plan, so that one person's
 * list shows a mixture.
 */
import { testsOf } from '../bodyTests'
import type { Club } from '../club'
import { past, moment } from '../days'
import { bodyTypes, type FollowUp, normalCourses } from '../followUps'

/** Looks after those whom nobody follows. */
const ON_DUTY: Record<number, number> = { 101: 1003, 102: 1009, 103: 1010 }

/**
 * Rest days have no content, and some have no itemList either, so a reader has to do without them.
 */
const plan = {
  bodyTestAnalysis: {
    keyConclusions: '体重比理想范围多出约10公斤，多的主要是脂肪。先减脂并保住肌肉，三个月左右可以接近目标。',
    recentTestsSummary: '最近三次体测中，体重每月增加0.8公斤，骨骼肌基本没有变化。',
    problems: ['腹部脂肪偏多', '核心力量不足', '久坐圆肩'],
    risks: ['血压偏高', '膝关节负担大'],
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
      groupName: '后半周：消耗脂肪',
      plansList: [
        {
          title: '周五 全身循环',
          content: '六个动作连续做，心率保持在130左右',
          itemList: [{ title: '壶铃摆动', times: '5组×20次' }],
        },
        { title: '周六 有氧耐力', content: '椭圆机或游泳任选', itemList: [{ title: '椭圆机', times: '40分钟' }] },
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
      ],
    },
    {
      day: '休息日',
      meals: [
        { title: '早餐', content: '全麦面包2片、水煮蛋1个、豆浆1杯' },
        { title: '晚餐', content: '豆腐150克、虾仁100克、生菜' },
      ],
    },
  ],
  adviceList: [
    '前两周把动作做标准，不追求重量。',
    '每坐满一小时，起身活动五分钟。',
    '四周后再测一次，对比腰围和体脂率。',
  ],
}

/**
 * The plan travels as JSON text. Its first 400 characters alone do not parse, so whoever reads a
 * result must cope with that.
 */
const whole = JSON.stringify(plan)
/**
 * The shortened result keeps this text and the advice, but has no risks to list and lacks the
 * training and meal plans.
 */
const { keyConclusions } = plan.bodyTestAnalysis
/** Most are whole; the AI leaves things out at times, or breaks off. */
const results = [
  whole,
  whole,
  JSON.stringify({ bodyTestAnalysis: { keyConclusions, risks: [] }, adviceList: plan.adviceList }),
  whole,
  whole.slice(0, 400),
]
const experiences = ['1年以内训练经验', '无训练经验', '1至3年训练经验']
/**
 * Goes with status 3 alone, and may be empty.
 */
const reasons = ['下月调去外地工作，等回来再考虑', '家里有器械，想先自己练三个月', '']

/** One today for most of the members who were ever measured, and one for each of their older tests by a device. */
export function pastFollowUps(club: Club): FollowUp[] {
  const followUps: FollowUp[] = []
  // How many members with suitable tests each person has had so far.
  const counts = new Map<number, number>()
  for (const member of club.members) {
    // The coach comes first, then the seller, then whoever is on duty in the store.
    const sysUserId = member.fcoachId ?? member.fsaleId ?? ON_DUTY[member.storeId]
    const tests = testsOf(club, member.id).filter(({ type, postureAssessLevel }) => type === 1 && postureAssessLevel)
    const turn = counts.get(sysUserId) ?? 0
    // Members without suitable tests take no turn, so the cycles below have no gaps.
    if (tests.length) counts.set(sysUserId, turn + 1)
    tests.slice(0, 4).forEach(({ id: bodyTestId, recordTime }, n) => {
      // Every fourth member of a person has nothing today, except with the one on duty in store
      // 101. What is not of today is dated at its test or yesterday, whichever is earlier.
      const isToday = n === 0 && (turn % 4 !== 3 || sysUserId === ON_DUTY[101])
      const step = (turn + n) % 3
      // Today's get 1 at step 0 and 2 at step 1. The rest get 4 if normalCourses finds something,
      // otherwise 3. Turn 4 with n 0 gives step 1 and so status 2.
      const status = isToday && step < 2 ? (step ? 2 : 1) : normalCourses(club, member.id) ? 4 : 3
      const time = `${String(7 + (turn % 3)).padStart(2, '0')}:${String(10 + turn * 3).slice(-2)}`
      followUps.push({
        id: followUps.length + 1,
        memberId: member.id,
        sysUserId,
        bodyTestId,
        trainExp: experiences[turn % 3],
        target: `${bodyTypes[[5, 4, 0, 1][turn % 4]]}身材`,
        aiResult: results[(turn + n) % results.length],
        createTime: isToday ? past(0, time) : [recordTime, moment(-1, time)].sort()[0],
        status,
        ...(status === 3 && { failReason: reasons[turn % 3] }),
      })
    })
  }
  return followUps
}
