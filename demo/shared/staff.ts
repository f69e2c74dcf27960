import type { Rights } from './rights'
import { writtenName } from './signatures.ts'

/** 1 普通员工, 2 会籍, 3 私人教练, 4 团操教练, 5 店长 */
export type Job = 1 | 2 | 3 | 4 | 5
export const SALES = 2
export const COACH = 3

/** A person's rights in one store. */
export interface Post {
  storeId: number
  rights: Rights
  /** 1 own data, 2 the store's data, 3 the store's data and its expenses. */
  dataAuthority: 1 | 2 | 3
}

export interface StaffMember {
  id: number
  account: string
  password: string
  fullName: string
  nickName: string
  mobile: string
  sex: 0 | 1
  headImg: string
  intro: string
  dept: string
  job: Job[]
  /** 1 for people who approve contracts. */
  approval: 0 | 1
  posts: Post[]
  /** The address of the person's last signature; empty if there is none. */
  lastSignUrl: string
  /** Whether the person is asked to make a template of a finished training log. */
  templateFlag: 0 | 1
  /** Which kinds of notices the person gets. */
  notices: Record<'sysNotice' | 'courseNotice' | 'orderNotice', boolean>
}

type Row = [
  account: string,
  fullName: string,
  nickName: string,
  sex: 0 | 1,
  dept: string,
  job: Job[],
  posts: [storeId: number, rights: Rights, dataAuthority: Post['dataAuthority']][],
]

// prettier-ignore
const rows: Row[] = [
  ['manager', '周敏', '敏姐', 0, '店务部', [5], [[101, 'manager', 3], [102, 'deputy', 2], [103, 'deputy', 1]]],
  ['sales', '陈晓雨', '晓雨', 0, '会籍部', [2], [[101, 'salesLead', 2], [102, 'sales', 1]]],
  ['coach', '林可心', '可心', 0, '私教部', [3], [[101, 'coach', 1], [103, 'coach', 1]]],
  ['group', '赵磊', '磊哥', 1, '团操部', [4], [[101, 'groupCoach', 1], [102, 'groupCoach', 1]]],
  ['staff', '王静', '', 0, '前台', [1], [[101, 'frontDesk', 1]]],
  ['allround', '吴昊', '昊哥', 1, '私教部', [3, 2, 4], [[101, 'manager', 2], [102, 'coach', 1]]],
  ['lakeside', '郑海燕', '海燕', 0, '店务部', [5, 2], [[102, 'manager', 3]]],
  ['湖畔会籍何佳', '何佳', '佳佳', 0, '会籍部', [2], [[102, 'sales', 1]]],
  ['sunpeng', '孙鹏', '大鹏', 1, '私教部', [3], [[102, 'coach', 2]]],
  ['marley', '马莉', '', 0, '', [3, 4], [[103, 'coach', 1], [101, 'coach', 1]]],
  ['luojie', '罗杰', '阿杰', 1, '会籍部', [2, 1], [[103, 'salesLead', 2], [101, 'sales', 1]]],
  ['westside', '许诺', '阿诺', 1, '店务部', [5], [[103, 'manager', 2]]],
]

const approvers = ['manager', 'lakeside', 'westside']
const neverSigned = ['staff', 'luojie']

/** Everybody's picture, as they are numbered in `demo/pictures`: women have even numbers. 0 for none. */
const faces = [4, 10, 12, 0, 6, 1, 8, 0, 7, 2, 11, 0]

export const staff = (): StaffMember[] =>
  rows.map(([account, fullName, nickName, sex, dept, job, posts], index) => ({
    id: 1001 + index,
    account,
    password: 'tessaro',
    fullName,
    nickName,
    mobile: `1380000${1001 + index}`,
    sex,
    headImg: faces[index] ? `/demo/pictures/face-${faces[index]}.svg` : '',
    intro: index % 3 === 0 ? '练得开心，才能练得长久。' : '',
    dept,
    job,
    approval: approvers.includes(account) ? 1 : 0,
    lastSignUrl: neverSigned.includes(account) ? '' : writtenName(fullName),
    posts: posts.map(([storeId, rights, dataAuthority]) => ({ storeId, rights, dataAuthority })),
    templateFlag: index % 2 === 0 ? 1 : 0,
    notices: { sysNotice: true, courseNotice: true, orderNotice: index % 2 === 0 },
  }))
