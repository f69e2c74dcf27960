import dayjs from 'dayjs'
import { minutesAgo, moment, past } from './days'
import type { Holding, Member, Visit } from './members'

export const sources = [
  { channelNo: 1, name: '自然到店' },
  { channelNo: 2, name: '朋友介绍' },
  { channelNo: 3, name: '美团' },
  { channelNo: 4, name: '抖音' },
  { channelNo: 5, name: '地推活动' },
]

export const tags = [
  { id: 1, name: '减脂' },
  { id: 2, name: '增肌' },
  { id: 3, name: '产后恢复' },
  { id: 4, name: '晚间训练' },
  { id: 5, name: '减脂50%&塑形+' },
]

const names = (
  "张·O'Neil%&+# 李思远 王雨桐 刘子涵 陈嘉怡 杨浩然 黄诗琪 周子墨 吴欣怡 徐天宇 孙若曦 胡俊杰 朱婉清 高明轩 林书瑶 " +
  '何宇航 郭静雯 马志强 罗晓彤 梁伟 宋佳宁 郑凯 谢雨薇 韩冬 唐糖 冯建国 于洋 董洁 萧然 程思思 ' +
  '曹阳 袁梦 邓超群 许晴川 傅雪 沈括 曾静 彭飞 吕布衣 苏小小 卢俊义 蒋欣然 蔡文 贾如意 丁一 ' +
  '魏来 薛宝 叶知秋 阎肃清 余温 潘悦 杜若 戴天 夏至 钟声 汪洋 田甜 任远 姜山 欧阳娜娜子'
).split(' ')

/** Days from today of the purchase and of the end, then what is left of how many visits or lessons. */
type Bought = [from: number, to: number, left?: number, total?: number]

interface Story {
  trialCard?: Bought
  cards?: Bought[]
  trialCourse?: Bought
  courses?: Bought[]
  /** Comes every so many days since the day named second. */
  visits?: [every: number, last: number]
  lessons?: [every: number, last: number]
  isInClub?: boolean
}

/** The lives that members lead; between them they fill every list of the app. */
const stories: Story[] = [
  // trains with a coach, is here now
  { cards: [[-80, 285]], courses: [[-60, 120, 14, 36]], visits: [2, -1], lessons: [4, -2], isInClub: true },
  // looked in once
  {},
  // is trying the club
  { trialCard: [-3, 4, 2, 3], visits: [2, -1] },
  // joined today, is here now
  { cards: [[0, 365]], isInClub: true },
  // left a month ago
  { cards: [[-400, -35]], visits: [9, -40] },
  // everything ends next week
  { cards: [[-355, 10]], courses: [[-90, 9, 2, 24]], visits: [4, -1], lessons: [6, -3] },
  // came back once and comes rarely
  {
    cards: [
      [-500, -135],
      [-130, 235],
    ],
    visits: [25, -24],
  },
  // three cards, two courses, one of them lost
  {
    cards: [
      [-800, -435],
      [-430, -65],
      [-60, 305],
    ],
    courses: [
      [-300, -60, 3, 12],
      [-55, 200, 20, 24],
    ],
    visits: [5, -4],
    lessons: [8, -6],
  },
  // a trial lesson taken, one to go, is here now
  { cards: [[-12, 18, 7, 10]], trialCourse: [-10, 20, 1, 2], visits: [4, -3], isInClub: true },
  // two trial lessons taken and no more
  { cards: [[-45, 320]], trialCourse: [-40, -10, 0, 2], visits: [3, -1] },
  // used up the course
  { cards: [[-200, 165]], courses: [[-190, -7, 0, 24]], visits: [6, -5], lessons: [7, -12] },
  // lives here
  {
    cards: [[-330, 35]],
    courses: [
      [-330, -150, 0, 12],
      [-140, 40, 0, 24],
      [-30, 150, 31, 36],
    ],
    visits: [1, -1],
    lessons: [2, -1],
    isInClub: true,
  },
  // was given a trial lesson today
  { trialCourse: [0, 28, 1, 1] },
  // left long ago, lessons unused
  { cards: [[-700, -335]], courses: [[-690, -400, 5, 12]] },
]

const sellers: Record<number, number[]> = { 101: [1002, 1006, 1011], 102: [1008, 1002, 1007], 103: [1011] }
const coaches: Record<number, number[]> = { 101: [1003, 1006, 1010], 102: [1009, 1006], 103: [1010, 1003] }

const holding = (id: number, name: string, isTrial: boolean, [from, to, left, total]: Bought, price = 0): Holding => ({
  id,
  name,
  isTrial,
  boughtAt: past(from, '15:30'),
  endTime: moment(to, '23:59'),
  ...(total && { left, total }),
  price,
})

/** The days of a habit within the last two months and since the first day, oldest first. */
function days([every, last]: [number, number], first: number) {
  const found = []
  for (let day = last; day > Math.max(last - 60, first); day -= every) found.unshift(day)
  return found
}

function tell(story: Story, id: number, registered: number) {
  const { trialCard, cards = [], trialCourse, courses = [], visits, lessons, isInClub } = story
  const [trialFrom, , trialsLeft = 0, trials = 0] = trialCourse ?? [0, 0]
  return {
    cards: [
      ...(trialCard ? [holding(id * 10, '三日体验卡', true, trialCard)] : []),
      ...cards.map((card, n) =>
        holding(id * 10 + 1 + n, card[3] ? '十次卡' : '年卡', false, card, card[3] ? 600 : 2980),
      ),
    ],
    courses: [
      ...(trialCourse ? [holding(id * 10 + 5, '私教体验课', true, trialCourse)] : []),
      ...courses.map((course, n) => holding(id * 10 + 6 + n, '一对一私教', false, course, (course[3] ?? 0) * 280)),
    ],
    visits: [
      ...(visits ? days(visits, registered) : []).flatMap((day): Visit[] => [
        { type: 1, time: moment(day, '18:10') },
        { type: 2, time: moment(day, '19:45') },
      ]),
      ...(isInClub ? [{ type: 1 as const, time: minutesAgo(10 + (id % 50)) }] : []),
    ],
    lessons: [
      ...Array.from({ length: trials - trialsLeft }, (_, n) => ({
        time: moment(trialFrom + 1 + n * 2, '19:00'),
        isTrial: true,
      })),
      ...(lessons ? days(lessons, registered) : []).map((day) => ({ time: moment(day, '18:30'), isTrial: false })),
    ],
  }
}

const storeOf = (n: number) => (n < 36 ? 101 : n < 54 ? 102 : 103)

export const members = (): Member[] =>
  names.map((fullName, n) => {
    const id = 20001 + n
    const storeId = storeOf(n)
    const story = stories[n % stories.length]
    const taken = [story.trialCard, story.trialCourse, ...(story.cards ?? []), ...(story.courses ?? [])]
    const registered = Math.min(...taken.map((bought) => bought?.[0] ?? 0)) - (Math.floor(n / 2) % 4)
    const sellerChoice = [...sellers[storeId], undefined]
    const coachChoice = [...coaches[storeId], undefined]
    const fsaleId = sellerChoice[n % sellerChoice.length]
    const fcoachId = coachChoice[Math.floor(n / 2) % coachChoice.length]
    const birthday = dayjs().add(n % 6 === 0 ? n % 7 : 9 + n * 5, 'day')
    return {
      id,
      storeId,
      fullName,
      nickName: n % 5 === 0 ? `${fullName.slice(-1)}仔🏋️` : '',
      mobile: n === 13 ? '' : `139${String(20000001 + n * 137)}`,
      sex: n % 2 === 0 ? 0 : 1,
      birthday: birthday.year(1972 + ((n * 7) % 34)).format('YYYY-MM-DD'),
      idCard: '',
      height: 155 + ((n * 11) % 33),
      weight: 46 + ((n * 13) % 45),
      urgentName: '',
      urgentMobile: '',
      province: '浙江省',
      city: '杭州市',
      area: ['滨江区', '西湖区', '余杭区'][storeId - 101],
      source: sources[n % sources.length].channelNo,
      remark: n % 7 === 0 ? '膝盖旧伤，避免跳跃' : '',
      faceUrl: n % 3 === 0 ? `/demo/pictures/face-${((n + 1) % 12) + 1}.svg` : '',
      headImage: n % 3 === 1 ? `/demo/pictures/face-${((n + 1) % 12) + 1}.svg` : '',
      registDate: past(registered, '14:05'),
      memberTime: story.cards ? past(registered, '15:30') : '',
      fsaleId,
      fSaleTime: fsaleId ? past(registered, '15:00') : '',
      fcoachId,
      fCoachTime: fcoachId ? past(registered, '16:00') : '',
      tabs: n % 2 === 0 ? [1 + (n % tags.length)] : [],
      ...tell(story, id, registered),
    }
  })
