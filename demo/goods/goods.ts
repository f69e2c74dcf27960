/** The codes for kinds of goods on orders and contracts. */
export const kinds = {
  card: 1,
  course: 2,
  groupClass: 3,
  activity: 4,
  drink: 5,
  court: 6,
  other: 8,
  swimming: 9,
  monthlyCourse: 10,
  giftCard: 22,
  companyCard: 23,
  smallGroup: 24,
}

export const kindNames: Record<number, string> = {
  1: '会籍卡',
  2: '私教课',
  3: '团课',
  4: '活动',
  5: '水吧',
  6: '球场',
  7: '手续费',
  8: '其他',
  9: '小班课',
  10: '私教包月',
  21: '定金',
  22: '礼品卡',
  23: '企业卡',
  24: '私教小团体',
}

export interface Goods {
  id: number
  goodsType: number
  name: string
  /** In cents. For a course, this is the price of a lesson. */
  price: number
  /** How many people can take a lesson of the course together. */
  peopleNum?: number
}

const make = (id: number, goodsType: number, name: string, price: number): Goods => ({ id, goodsType, name, price })

export const goods = {
  trialCard: make(11, kinds.card, '三日体验卡', 0),
  yearCard: make(12, kinds.card, '年卡', 298_000),
  tenVisits: make(13, kinds.card, '十次卡', 60_000),
  trialCourse: make(21, kinds.course, '私教体验课', 0),
  course: make(22, kinds.course, '一对一私教', 28_000),
  courseForThree: { ...make(23, kinds.course, '一对三私教', 16_000), peopleNum: 3 },
  monthOfCoaching: make(24, kinds.monthlyCourse, '私教包月', 280_000),
  smallGroup: make(31, kinds.smallGroup, '私教小团体', 14_000),
  pairGift: make(41, kinds.giftCard, '双人同行礼品卡', 69_900),
  trialGift: make(42, kinds.giftCard, '健身体验礼品卡', 19_900),
  classTicket: make(51, kinds.groupClass, '单次团课', 4_900),
  hike: make(52, kinds.activity, '周末徒步', 9_900),
  water: make(53, kinds.drink, '电解质水', 1_200),
  shake: make(54, kinds.drink, '蛋白奶昔', 2_800),
  court: make(55, kinds.court, '羽毛球场一小时', 6_000),
  locker: make(56, kinds.other, '储物柜月租', 5_000),
  swimming: make(57, kinds.swimming, '少儿游泳小班课', 12_000),
}

/** The small groups of a store. The second one is for children. */
export const groupsOf = (storeId: number) =>
  ['产后恢复小班', '少儿体能小班', '减脂塑形小班', '普拉提小班'].map((name, n) => ({
    id: storeId * 10 + n,
    name,
    start: ['08:30', '16:00', '14:30', '21:00'][n],
    isForChildren: n === 1,
  }))

export const goodsOf = (goodsId: number) => Object.values(goods).find(({ id }) => id === goodsId)
