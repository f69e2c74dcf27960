import dayjs from 'dayjs'
import { wrongCall } from './answers'
import { moment, now } from './days'
import { type Holding, type Member, memberStatus } from './members'

/** The window in which visits and lessons are counted, and from how many a member is active, normal or seldom here. */
export const ACTIVITY_DAYS = 30
export const activity = { card: [12, 6, 2], course: [8, 6, 4] }

/** How a member stands with his cards, or with his courses. */
interface Standing {
  trials: number
  trialLessons: number
  /** Bought, trials left out. */
  bought: { isOver: boolean; isNearlyOver: boolean }[]
  /** Days in the club, or lessons taken. */
  recent: number
}
type Look = (member: Member, at?: string) => Standing

/** `lastFew`: with so many visits or lessons left it is nearly over. */
function standing(held: Holding[], times: string[], at: string, lastFew: number) {
  const had = held.filter(({ boughtAt }) => boughtAt <= at)
  const soon = dayjs(at).add(15, 'day').format('YYYY-MM-DD 23:59:59')
  const since = dayjs(at)
    .subtract(ACTIVITY_DAYS - 1, 'day')
    .format('YYYY-MM-DD')
  return {
    trials: had.filter(({ isTrial }) => isTrial).length,
    bought: had
      .filter(({ isTrial }) => !isTrial)
      .map(({ endTime, left = Infinity }) => ({
        isOver: endTime < at || left === 0,
        isNearlyOver: endTime <= soon || left <= lastFew,
      })),
    recent: times.filter((time) => time >= since && time <= at).length,
  }
}

const cards: Look = ({ cards, visits }, at = now()) => {
  const days = new Set(visits.filter(({ type }) => type === 1).map(({ time }) => time.slice(0, 10)))
  return { ...standing(cards, [...days], at, 0), trialLessons: 0 }
}

const courses: Look = ({ courses, lessons }, at = now()) => {
  const [trials, own] = [true, false].map((isTrial) =>
    lessons.filter((lesson) => lesson.isTrial === isTrial && lesson.time <= at).map(({ time }) => time),
  )
  return { ...standing(courses, own, at, 2), trialLessons: trials.length }
}

type Rule = (standing: Standing) => boolean

const isValid: Rule = ({ bought }) => bought.some(({ isOver }) => !isOver)
const isPast: Rule = (one) => one.bought.length > 0 && !isValid(one)
const isEnding: Rule = (one) => isValid(one) && one.bought.every(({ isOver, isNearlyOver }) => isOver || isNearlyOver)
const boughtFrom =
  (least: number, most = Infinity): Rule =>
  ({ bought }) =>
    bought.length >= least && bought.length <= most
const never = boughtFrom(0, 0)
const recentFrom =
  (least: number, below = Infinity): Rule =>
  (one) =>
    isValid(one) && one.recent >= least && one.recent < below

const activityRules = ([active, normal, seldom]: number[]) => [
  recentFrom(active),
  recentFrom(normal, active),
  recentFrom(seldom, normal),
  recentFrom(0, seldom),
]
const repeatRules = [boughtFrom(1, 1), boughtFrom(2, 2), boughtFrom(3)]

/** The lists that a job works through; the first rule is list kind 1. */
const roleLists: Record<number, { look: Look; kinds: Rule[] }> = {
  2: {
    look: cards,
    kinds: [
      (one) => never(one) && one.trials > 0,
      (one) => never(one) && one.trials === 0,
      boughtFrom(1),
      ...activityRules(activity.card),
      isPast,
      isEnding,
      ...repeatRules,
      isValid,
      boughtFrom(1),
    ],
  },
  3: {
    look: courses,
    kinds: [
      (one) => never(one) && one.trials > 0 && one.trialLessons === 0,
      (one) => never(one) && one.trialLessons >= 1,
      (one) => never(one) && one.trialLessons >= 2,
      (one) => never(one) && one.trials === 0,
      boughtFrom(1),
      ...activityRules(activity.course),
      isPast,
      isEnding,
      ({ bought }) => bought.some(({ isOver }) => isOver),
      ...repeatRules,
      isValid,
      boughtFrom(1),
    ],
  },
}

/** His days in the club, or the lessons that he took, by which he counts as active. */
export const recentOf = (member: Member, job: number) => roleLists[job].look(member).recent

/** Those of the members who stand in list `kind` of a salesperson (job 2) or a coach (job 3). */
export function membersOfKind(members: Member[], job: unknown, kind: unknown, at = now()) {
  const { look, kinds } = roleLists[Number(job)] ?? wrongCall(`job ${String(job)} has no member lists`)
  const rule = kinds[Number(kind) - 1] ?? wrongCall(`job ${String(job)} has no member list ${String(kind)}`)
  return members.filter((member) => member.registDate <= at && rule(look(member, at)))
}

/** Those who were not in it when yesterday ended. */
export function newOfKind(members: Member[], job: unknown, kind: unknown) {
  const before = new Set(membersOfKind(members, job, kind, moment(-1, '23:59')))
  return membersOfKind(members, job, kind).filter((member) => !before.has(member))
}

const memberTypes: Record<string, (member: Member) => boolean> = {
  1: (member) => isValid(cards(member)),
  2: (member) => isValid(courses(member)),
  3: (member) => isPast(cards(member)),
  4: (member) => isPast(courses(member)),
  5: (member) => memberStatus(member) === 1,
}

/** The codes of the store's whole member list, "1,2" for either: in force, over (each by card or course), prospects. */
export const membersOfType = (members: Member[], codes: string) =>
  members.filter((member) => codes.split(',').some((code) => memberTypes[code]?.(member)))
