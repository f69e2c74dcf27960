import dayjs from 'dayjs'
import { minutesAgo, moment, past } from '../shared/days'
import { type Life, lifeOf } from './lives.past'
import { type Member, sources, type Visit } from './members'

export const tags = [
  { id: 1, name: '减脂' },
  { id: 2, name: '增肌' },
  { id: 3, name: '产后恢复' },
  { id: 4, name: '晚间训练' },
  { id: 5, name: '塑形' },
]

/** Women and men take turns. */
const names = (
  '张雅宁 李思远 王雨桐 刘子涵 陈嘉怡 杨浩然 黄诗琪 周子墨 吴欣怡 徐天宇 孙若曦 胡俊杰 朱婉清 高明轩 林书瑶 ' +
  '何宇航 郭静雯 马志强 罗晓彤 梁伟 宋佳宁 郑凯 谢雨薇 韩冬 唐糖 冯建国 董洁 于洋 萧然 程思源 ' +
  '曹阳 邓超群 袁梦 许晴川 傅雪 沈括 曾静 彭飞 苏小小 吕博文 蒋欣然 卢俊毅 蔡文 丁一 贾如意 ' +
  '魏来 薛宝 阎肃清 叶知秋 余温 潘悦 戴天 杜若 夏至 钟声 汪洋 田甜 任远 欧阳若兰 姜山'
).split(' ')

const FIRST_MEMBER = 20001
const lives = new Map(names.map((_, n) => [FIRST_MEMBER + n, lifeOf(n)]))

/** The story of a member; undefined for those who were added since the club opened. */
export const toldOf = ({ id }: Member) => lives.get(id)

/** The times of each member: when he comes, when his lesson or class begins, and when he leaves. */
const hours = [
  ['18:10', '18:30', '20:05'],
  ['09:40', '10:00', '11:35'],
  ['16:40', '17:00', '18:25'],
  ['11:55', '12:15', '13:40'],
  ['19:25', '19:45', '21:10'],
]
const hoursOf = (id: number) => hours[id % hours.length]
export const usualHour = (memberId: number) => hoursOf(memberId)[1]

const sellers: Record<number, number[]> = { 101: [1002, 1006, 1011], 102: [1008, 1002, 1007], 103: [1011] }
const coaches: Record<number, number[]> = { 101: [1003, 1006, 1010], 102: [1009, 1006], 103: [1010, 1003] }

/** The visits that the gate remembers, which are those of two months. */
function visitsOf({ visits, isInClub }: Life, id: number, registered: number): Visit[] {
  const [every, last] = visits ?? [1, registered]
  const found: Visit[] = []
  const [comes, , leaves] = hoursOf(id)
  for (let day = last; day > Math.max(last - 60, registered); day -= every)
    found.unshift({ type: 1, time: moment(day, comes) }, { type: 2, time: moment(day, leaves) })
  if (!isInClub) return found
  // today, also in the first hour: that of a month would have no visits
  const came = [moment(0, '00:00'), minutesAgo(10 + (id % 50))].sort()[1]
  return [...found, { type: 1, time: came }]
}

const storeOf = (n: number) => (n < 36 ? 101 : n < 54 ? 102 : 103)

/** When a card or course is sold. That is early, so that whoever joined today was a member before he came in. */
export const SALE_TIME = '08:20'

/** The day of the first card that makes a member. */
const joinedOn = ({ has }: Life) => has.find(({ is }) => is === 'yearCard' || is === 'tenVisits')?.from

export const members = (): Member[] =>
  names.map((fullName, n) => {
    const id = FIRST_MEMBER + n
    const storeId = storeOf(n)
    const life = lives.get(id)!
    const joined = joinedOn(life)
    const registered = Math.min(0, ...life.has.map(({ from }) => from)) - (Math.floor(n / 2) % 4)
    const sellerChoice = [...sellers[storeId], undefined]
    const coachChoice = [...coaches[storeId], undefined]
    const fsaleId = sellerChoice[n % sellerChoice.length]
    const fcoachId = coachChoice[Math.floor(n / 2) % coachChoice.length]
    const picture = `/demo/pictures/face-${((n + 1) % 12) + 1}.svg`
    const birthday = dayjs().add(n % 6 === 0 ? n % 7 : 9 + n * 5, 'day')
    return {
      id,
      storeId,
      fullName,
      nickName: n % 5 === 0 ? fullName.slice(-2) : '',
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
      faceUrl: n % 3 === 0 ? picture : '',
      headImage: n % 3 < 2 ? picture : '',
      registDate: past(registered, '07:00'),
      memberTime: joined === undefined ? '' : past(joined, SALE_TIME),
      fsaleId,
      fSaleTime: fsaleId ? past(registered, '07:05') : '',
      fcoachId,
      fCoachTime: fcoachId ? past(registered, '07:05') : '',
      tabs: n % 2 === 0 ? [1 + (n % tags.length)] : [],
      children: life.has.some(({ is }) => is === 'smallGroup')
        ? [
            {
              id: id * 10,
              name: `${fullName[0]}小宝`,
              faceUrl: n % 4 ? `/demo/pictures/face-${(n % 12) + 1}.svg` : '',
              birthday: dayjs()
                .subtract(n % 9, 'year')
                .format('YYYY-01-01'),
            },
          ]
        : [],
      visits: visitsOf(life, id, registered),
    }
  })
