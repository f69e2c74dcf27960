/*
 * Makes the tiles shown for one person, from the row with that person's sales and the details
 * fetched for them. There is one builder for consultants and one for coaches, and staffKinds ties
 * each to its position and to the page that its tiles open. Missing details become zeros here, so
 * the builders return the same tiles in the same order whatever the answer lacks.
 */
import type { StaffPerformance, sysUserAnalysisDetails } from '@/api/analysis'
import { COACH, SALES } from '@/shared/staff/jobs'
import { amountFigure, countFigure, rateFigure, type TileFigure } from '../frame/figures'

type PersonFigures = Awaited<ReturnType<typeof sysUserAnalysisDetails>>['info']

export interface StaffFigure extends TileFigure {
  /** Takes half of a row; other figures take a third. */
  isWide?: true
  /** The tab of the person's own page that a tap opens, and the kind of course there. */
  opens?: { navId: number; courseType?: 0 | 1 }
}

/**
 * Replaces a group that is missing altogether. It has both a count and a proportion because counts
 * and rates read their groups through the same lookup.
 */
const nothing = { count: 0, proportion: 0, qoq: 0, yoy: 0 }

const sales = (row: StaffPerformance): StaffFigure => ({
  ...amountFigure('销售业绩', row.payPrice, row),
  isWide: true,
  opens: { navId: 0 },
})

const consultant = (row: StaffPerformance, found: PersonFigures): StaffFigure[] => {
  const of = (field: string) => found?.[field] ?? nothing
  // A group can be there without its count, hence a second fallback to 0. No trend is passed here;
  // the cards sold add theirs below, and the other counts go without.
  const count = (title: string, field: string, unit: string) => countFigure(title, of(field).count ?? 0, unit)
  return [
    sales(row),
    {
      ...count('已售卡数', 'numberOfCardsSold', '张'),
      trend: of('numberOfCardsSold'),
      isWide: true,
      opens: { navId: 1 },
    },
    rateFigure('会员出勤率', of('memberAttendance')),
    rateFigure('会籍卡新办转化率', of('memberTransform')),
    rateFigure('会籍卡复购率', of('memberRepurchase')),
    { ...count('跟进潜客', 'memberLatent', '人'), opens: { navId: 2 } },
    { ...count('有效会籍会员', 'memberNum', '人'), opens: { navId: 3 } },
    { ...count('过期会籍会员', 'expiredMembers', '人'), opens: { navId: 4 } },
  ]
}

const coach = (row: StaffPerformance, found: PersonFigures): StaffFigure[] => {
  const of = (field: string) => found?.[field] ?? nothing
  // Here the trend is optional, and every count is wide, while the rates keep to a third of a row.
  const count = (title: string, field: string, unit: string, hasTrend = false): StaffFigure => ({
    ...countFigure(title, of(field).count ?? 0, unit, hasTrend ? of(field) : undefined),
    isWide: true,
  })
  return [
    sales(row),
    count('日均耗课', 'averageDailyClassConsumption', '次', true),
    rateFigure('体验课转化率', of('experiencePrivateConversion')),
    rateFigure('私教课复购率', of('memberCourseRepurchase')),
    rateFigure('爽约率', of('memberCourseAppointmentRepurchase')),
    { ...count('已售时间课', 'coursesNumber', '节', true), opens: { navId: 1, courseType: 0 } },
    count('剩余时间课', 'coursesRemainingLessons', '节', true),
    { ...count('已售节课', 'numberSections', '节'), opens: { navId: 1, courseType: 1 } },
    count('剩余节课', 'numberSectionsRemaining', '节'),
    { ...count('有效私教会员', 'memberNum', '人'), opens: { navId: 2 } },
    { ...count('过期私教会员', 'expiredMembers', '人'), opens: { navId: 3 } },
  ]
}

/**
 * The routes are the keys of persons, and each navId above is a place in the tabs found there.
 * With courseType, 0 and 1 choose the first or second kind of goods, so 已售节课 leads to 次数课.
 */
export const staffKinds = [
  {
    positionType: SALES,
    text: '会籍顾问',
    figures: consultant,
    route: '/pages/home/performanceAnalysis/staffMemberCard/index',
  },
  {
    positionType: COACH,
    text: '私人教练',
    figures: coach,
    route: '/pages/home/performanceAnalysis/staffPrivateCourse/index',
  },
] as const
