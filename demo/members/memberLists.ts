import { lessonsOf } from '../classes/classes'
import type { Club } from '../club'
import { kinds } from '../goods/goods'
import { wrongCall } from '../shared/answers'
import { dayText, moment } from '../shared/days'
import { heldBy, type Holding, isBought } from './holdings'
import { type Member, memberStatus } from './members'

/** Over how many days activity is counted, and the least visits or lessons of active, normal and seldom members. */
export const ACTIVITY_DAYS = 30
export const activity = { card: [12, 6, 2], course: [8, 6, 4] }

/** When a member was last in the club: the gate does not know of every lesson. */
export function lastThere(club: Club, { id, visits }: Member) {
  const came = visits.findLast(({ type }) => type === 1)?.time ?? ''
  return [came, lessonsOf(club, id)[0]?.lesson.startTime ?? ''].sort()[1] || undefined
}

/** A member's cards, or his courses, in figures. */
interface Standing {
  trials: number
  trialLessons: number
  /** Those that were paid for, without trials. */
  bought: { isOver: boolean; isNearlyOver: boolean }[]
  /** Days on which he came, or lessons that he took. */
  recent: number
}
/** Works out a member's figures for the end of a day, which is counted from today. */
type Look = (club: Club, member: Member, day: number) => Standing

/** With `lastFew` visits or lessons left, a holding counts as nearly over. */
function standing(held: Holding[], dates: string[], day: number, lastFew: number) {
  const at = moment(day, '23:59')
  const soon = moment(day + 15, '23:59')
  const had = held.filter(({ boughtAt }) => boughtAt <= at)
  return {
    trials: had.filter(({ isTrial }) => isTrial).length,
    bought: had.filter(isBought).map(({ endTime, left = Infinity, status }) => ({
      isOver: endTime < at || left === 0 || status !== undefined,
      isNearlyOver: endTime <= soon || left <= lastFew,
    })),
    recent: dates.filter((date) => date > dayText(day - ACTIVITY_DAYS) && date <= dayText(day)).length,
  }
}

const cards: Look = (club, { id, visits }, day) => {
  const days = new Set(visits.filter(({ type }) => type === 1).map(({ time }) => time.slice(0, 10)))
  return { ...standing(heldBy(club, id, kinds.card), [...days], day, 0), trialLessons: 0 }
}

const courses: Look = (club, { id }, day) => {
  const held = heldBy(club, id, kinds.course)
  const trials = held.filter(({ isTrial }) => isTrial).map((course) => course.id)
  const [trial, own] = [true, false].map((isTrial) =>
    lessonsOf(club, id)
      .filter(({ holdingId = 0 }) => trials.includes(holdingId) === isTrial)
      .map(({ lesson }) => lesson.startTime.slice(0, 10)),
  )
  const trialLessons = trial.filter((date) => date <= dayText(day)).length
  return { ...standing(held, own, day, 2), trialLessons }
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

/** The member lists of each job. The first rule is list kind 1. */
const roleLists: Record<number, { look: Look; rules: Rule[] }> = {
  2: {
    look: cards,
    rules: [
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
    rules: [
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

/** The days or lessons by which a member counts as active. */
export const recentOf = (club: Club, member: Member, job: number) => roleLists[job].look(club, member, 0).recent

/** Sorts members into the lists of a salesperson (job 2) or a coach (job 3), as they were at the end of a day. */
export function membersByKind(club: Club, members: Member[], job: unknown, day = 0) {
  const { look, rules } = roleLists[Number(job)] ?? wrongCall(`job ${String(job)} has no member lists`)
  const known = members.filter(({ registDate }) => registDate <= moment(day, '23:59'))
  const standings = known.map((member) => ({ member, one: look(club, member, day) }))
  return (kind: unknown) => {
    const rule = rules[Number(kind) - 1] ?? wrongCall(`job ${String(job)} has no member list ${String(kind)}`)
    return standings.filter(({ one }) => rule(one)).map(({ member }) => member)
  }
}

const memberTypes: Record<string, (club: Club, member: Member) => boolean> = {
  1: (club, member) => isValid(cards(club, member, 0)),
  2: (club, member) => isValid(courses(club, member, 0)),
  3: (club, member) => isPast(cards(club, member, 0)),
  4: (club, member) => isPast(courses(club, member, 0)),
  5: (club, member) => memberStatus(club, member) === 1,
}

/** The members of a type in the store's whole list. "1,2" stands for either type. */
export const membersOfType = (club: Club, members: Member[], codes: string) =>
  members.filter((member) => codes.split(',').some((code) => memberTypes[code]?.(club, member)))
