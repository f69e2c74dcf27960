/*
 * Decides, by list and kind number, which lines a member's row shows and by which dates the list
 * can be filtered. Small factories turn a label and a field's name into a writer, and the table
 * puts writers and dates together for each list. `kindOf` looks up the entry, whose writers are
 * then called with a member. Members are partial, so the writers themselves cover missing fields.
 */
import type { FilteredDate, HomeMember, RoleMember } from '@/api/memberLists'
import { isSame } from '@/shared/lib/isSame'
import { COACH, SALES } from '@/shared/staff/jobs'

export type ListedMember = Partial<RoleMember & HomeMember>
/** A text, a label with its time, or a figure between two texts. */
type Line = [text: string] | [label: string, time: string] | [before: string, figure: number, after: string]

type Writer = (member: ListedMember) => Line[]
/**
 * The names of the fields whose value, null and undefined aside, is of the given type. A text
 * field handed to `figure` therefore does not compile. The `-?` keeps undefined out of the
 * resulting union.
 */
type Field<Type> = {
  [K in keyof ListedMember]-?: NonNullable<ListedMember[K]> extends Type ? K : never
}[keyof ListedMember]

/**
 * `||` turns an empty text into "--" too, not only a missing one.
 */
const time =
  (title: string, field: Field<string>): Writer =>
  (member) => [[`${title}：`, member[field] || '--']]

/**
 * A missing figure reads as 0 and the line still stands; `figureIfAny` leaves it out instead.
 */
const figure =
  (before: string, field: Field<number>, after: string): Writer =>
  (member) => [[before, member[field] ?? 0, after]]

/**
 * Only null and undefined drop the line: a 0 is still written.
 */
const figureIfAny =
  (before: string, field: Field<number>, after: string): Writer =>
  (member) =>
    member[field] == null ? [] : [[before, member[field], after]]

/**
 * For "入场", 0 gives "今日已入场", 3 gives "最近入场 3 天前", and -1 gives "从未入场".
 */
const daysSince =
  (deed: string, field: Field<number>): Writer =>
  ({ [field]: days }) => {
    // Zero has to be caught first: it is falsy, so the next line would take it for "从未".
    if (isSame(days, 0)) return [[`今日已${deed}`]]
    return days && days > 0 ? [[`最近${deed}`, days, '天前']] : [[`从未${deed}`]]
  }

const entry = daysSince('入场', 'lastInStoreDayNum')
const lesson = daysSince('上课', 'lastClassDayNum')
/** Salespeople read "0 天前" where coaches read "今日已上课". */
const lessonForSales: Writer = (member) =>
  isSame(member.lastClassDayNum, 0) ? [['最近上课', 0, '天前']] : lesson(member)
const attendance = figure('最近30天出勤数', 'day30Num', '次')
const lessonsTaken = figure('最近30天上课数', 'day30ClassNum', '节')

/**
 * One line for each course, the expired before the used up; without either list there is none. An
 * expired course with 3 days and no name reads "已过期 3 天（--）".
 */
const endedCourses: Writer = ({ timeOutList, useAllList }) => [
  ...(timeOutList ?? []).map(({ endDayNum, name }): Line => ['已过期', endDayNum ?? 0, `天（${name || '--'}）`]),
  ...(useAllList ?? []).map(({ expDayNum, name }): Line => ['已耗尽', expDayNum ?? 0, `天（${name || '--'}）`]),
]

/** What a job's lists have in common: the lines of their rows, and the dates by which they can be filtered. */
interface RoleKind {
  kinds: number[]
  lines: Writer[]
  dates: FilteredDate[]
  /** The filter also offers "不限". */
  hasAnyTime?: true
}

/** Whose lists they are: those of a job (its code), of the home screen, or of one salesperson's figures. */
export type Lists = number | 'home' | 'consultant'

/**
 * Kind numbers count within their own list: 3 is a birthday on the home screen, but entry and
 * lesson for `SALES`. A job's numeric code works as a key because object keys are text. Within a
 * list a number should stand in one entry only, as the first match wins.
 */
const roleKinds: Record<string, RoleKind[]> = {
  home: [
    { kinds: [1, 2], lines: [time('入场时间', 'lastInStoreTime')], dates: [] },
    { kinds: [3], lines: [time('生日时间', 'birthday')], dates: [] },
  ],
  consultant: [
    { kinds: [2], lines: [time('注册时间', 'registerTime')], dates: [] },
    {
      kinds: [8],
      lines: [figure('已过期', 'timeOutDays', '天'), figureIfAny('已耗尽', 'expendedDays', '天前')],
      dates: [],
    },
  ],
  [SALES]: [
    { kinds: [1], lines: [time('领取时间', 'expGetTime')], dates: ['experience'] },
    { kinds: [2], lines: [time('注册时间', 'registerTime')], dates: ['register'] },
    { kinds: [3], lines: [entry, lessonForSales], dates: ['inStore', 'class'] },
    { kinds: [4, 5, 6, 7], lines: [entry, attendance], dates: ['inStore'] },
    {
      kinds: [8],
      lines: [figure('已过期', 'timeOutDays', '天'), figureIfAny('已耗尽', 'expendedDays', '天')],
      dates: ['expire'],
    },
    {
      kinds: [9],
      lines: [
        entry,
        figure('将在', 'toTimeOutDays', '天后过期'),
        figure('课时数还剩', 'lastClassNums', '节'),
        figure('次数还剩', 'lastMemberShipsNums', '次'),
      ],
      dates: ['inStore', 'last'],
    },
    { kinds: [10, 11, 12], lines: [entry, attendance], dates: ['inStore', 'class'] },
  ],
  [COACH]: [
    { kinds: [1], lines: [time('领取时间', 'expGetTime')], dates: ['experience'], hasAnyTime: true },
    { kinds: [2, 3], lines: [time('上课时间', 'lastClassTime')], dates: ['expClass'], hasAnyTime: true },
    { kinds: [4], lines: [time('入会时间', 'memberTime')], dates: ['join'], hasAnyTime: true },
    { kinds: [5], lines: [entry, lesson], dates: ['inStore', 'class'], hasAnyTime: true },
    { kinds: [6, 7, 8, 9], lines: [entry, lessonsTaken], dates: ['inStore'] },
    {
      kinds: [10],
      lines: [figureIfAny('已过期', 'endTimeDayNum', '天'), figureIfAny('已耗尽', 'expendedDayNum', '天')],
      dates: ['expire'],
    },
    {
      kinds: [11],
      lines: [entry, figure('将在', 'endTimeDayNum', '天后过期'), figure('课时数还剩', 'lastClasNum', '节')],
      dates: ['inStore', 'last'],
    },
    { kinds: [12], lines: [entry, endedCourses], dates: ['inStore', 'ex'] },
    {
      kinds: [13, 14, 15],
      lines: [entry, lesson, figure('购课次数', 'buyCourseTimes', '次')],
      dates: ['inStore', 'class'],
    },
  ],
}

/**
 * One object shared by all lookups that find nothing, so it must not be changed.
 */
const nothing: Omit<RoleKind, 'kinds'> = { lines: [], dates: [] }
/**
 * An unknown list or kind gets no lines and no dates rather than undefined, so callers need no
 * check.
 */
export const kindOf = (list: Lists, kind: number) =>
  roleKinds[list]?.find(({ kinds }) => kinds.includes(kind)) ?? nothing
