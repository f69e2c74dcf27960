/*
 * Describes, by page route, the tabs, goods and wording of one person's page, for a salesperson
 * and for a coach. The entries are plain data apart from small functions that turn a row of goods
 * into cells and a buyer into short facts. usePersonLists takes one entry and builds its requests
 * from the position, the kinds of the tabs and what each kind of goods sends. Tabs and goods are
 * both found by their place, so their order matters as much as their content.
 */
import type { GoodsBuyer, RoleListQuery, SoldGoods } from '@/api/memberLists'
import type { Lists } from '@/shared/members/roleKinds'
import { COACH, SALES } from '@/shared/staff/jobs'

export interface GoodsKind {
  text: string
  sent: Pick<RoleListQuery, 'ctype' | 'courseType'>
  columns: { title: string; text: (goods: SoldGoods) => string | number | undefined }[]
  /** What a buyer has bought, and what is left of it. */
  facts: (buyer: GoodsBuyer) => [before: string, figure: number | string, after: string][]
}

interface Person {
  position: number
  lists: Lists
  /** Follows the person's name in the title bar. */
  title: string
  /** `kind` says which list of members a tab shows; the orders have none. */
  tabs: { text: string; kind?: number }[]
  hasMenu: boolean
  kindLabel: string
  goods: GoodsKind[]
}

/**
 * Stands for a figure that the answer leaves out, so that it is not mistaken for a real 0.
 */
const MISSING = '--'
/**
 * Null and undefined differ here: a residue of null reads as 0 days, an absent one as --, and 12
 * stays 12. Without the test for null, ?? would turn both into --.
 */
const daysLeft = ({ residue }: GoodsBuyer) =>
  ['剩余有效期', residue === null ? 0 : (residue ?? MISSING), '天'] satisfies [string, number | string, string]

/**
 * Place 0 has to stay the orders and place 1 the goods, since usePersonLists treats them so. The
 * navId links in staffFigures count the same places, so moving a tab means changing them too.
 */
const consultant: Person = {
  position: SALES,
  lists: 'consultant',
  title: '分析详情',
  hasMenu: true,
  tabs: [
    { text: '销售业绩' },
    { text: '已售卡数', kind: 14 },
    { text: '跟进潜客', kind: 2 },
    { text: '有效会籍会员', kind: 13 },
    { text: '过期会籍会员', kind: 8 },
  ],
  kindLabel: '卡种类型：',
  goods: [
    {
      text: '时间卡',
      sent: { ctype: 1 },
      columns: [
        { title: '卡种名', text: ({ cardName }) => cardName },
        { title: '购买人数', text: ({ count }) => count },
        { title: '订单数量', text: ({ num }) => num },
        { title: '即将过期人数', text: ({ endday }) => endday },
      ],
      facts: (buyer) => [['已购', buyer.num ?? MISSING, '张'], daysLeft(buyer)],
    },
    {
      text: '次数卡',
      sent: { ctype: 2 },
      columns: [
        { title: '卡种名', text: ({ cardName }) => cardName },
        { title: '购买人数', text: ({ count }) => count },
        { title: '购买次数', text: ({ totalNumTimes }) => totalNumTimes },
        { title: '即将过期人数', text: ({ endday }) => endday },
      ],
      // The defaults replace undefined alone, so a count of 0 still reads as 0.
      facts: ({ totalNumTimes = MISSING, numTimes = MISSING }) => [
        ['已购', totalNumTimes, '次'],
        ['剩余', numTimes, '次'],
      ],
    },
  ],
}

/**
 * The courseType in a link is a place in these goods, not the value that is sent: a link with 1
 * opens the second entry, which sends 1, but a link with 0 opens the first, which sends 2.
 */
const coach: Person = {
  position: COACH,
  lists: COACH,
  title: '数据分析',
  hasMenu: false,
  tabs: [
    { text: '销售业绩' },
    { text: '已售课程', kind: 17 },
    { text: '有效私教会员', kind: 16 },
    { text: '过期私教会员', kind: 12 },
  ],
  kindLabel: '课程类型：',
  goods: [
    {
      text: '时间课',
      sent: { courseType: 2 },
      columns: [
        { title: '卡种名', text: ({ courseName }) => courseName },
        { title: '购买人数', text: ({ count }) => count },
        { title: '已售数量', text: ({ num }) => num },
        { title: '即将过期人数', text: ({ endday }) => endday },
      ],
      facts: (buyer) => [['已购', buyer.num ?? MISSING, '张'], daysLeft(buyer)],
    },
    {
      text: '次数课',
      sent: { courseType: 1 },
      columns: [
        { title: '卡种名', text: ({ courseName }) => courseName },
        { title: '购买人数', text: ({ count }) => count },
        { title: '购买节数', text: ({ totalTimes }) => totalTimes },
        { title: '即将过期人数', text: ({ endday }) => endday },
      ],
      facts: ({ totalTimes = MISSING, numTimes = MISSING }) => [
        ['已购', totalTimes, '节'],
        ['剩余节数', numTimes, '节'],
      ],
    },
  ],
}

export const persons: Record<string, Person> = {
  '/pages/home/performanceAnalysis/staffMemberCard/index': consultant,
  '/pages/home/performanceAnalysis/staffPrivateCourse/index': coach,
}
