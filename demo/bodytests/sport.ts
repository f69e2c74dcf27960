/*
 * Gathers a member's visits, classes and runs into one list of entries with a common form, and
 * turns that list into totals, rows for display or counts by day. Visits and classes come from the
 * club's records, while runs are worked out from the days of the visits. sportOf puts the newest
 * first, and sportTotals relies on that order for the last time and for the longest row of days.
 */
import type { MemberSport, SportRecord } from '@/api/sport'
import { type Class, isTaken } from '../classes/classes'
import type { Club } from '../club'
import type { Member } from '../members/members'
import { countDays, daysTo, now } from '../shared/days'
import { staffName } from '../shared/people'
import { storeName } from '../shared/stores'

/** A visit, a class or a run of a member. */
interface Sport {
  kind: 'visit' | 'class' | 'run'
  startTime: string
  /** Undefined until the member has left. */
  endTime?: string
  title: string
  state?: string
  detail: string
  /** For a class: whether it was a private one. */
  isPrivate?: boolean
  km?: number
  kcal?: number
}

/**
 * A visit that has not ended counts as 0 minutes, so whoever is still inside adds nothing to the
 * totals yet.
 */
const minutes = ({ startTime, endTime }: Sport) =>
  endTime ? Math.round((Date.parse(endTime) - Date.parse(startTime)) / 60_000) : 0
const at = (time: string, clock: string) => `${time.slice(0, 10)} ${clock}:00`

/** A member's visits, each from coming in to going out. */
function visitsOf(club: Club, { visits, storeId }: Member) {
  return visits.flatMap(({ type, time }, n): Sport[] => {
    if (type !== 1) return []
    // The entry after a coming in is taken as its going out, which needs the visits in order of
    // time and in turns. If there is none, the member is still inside.
    const endTime = visits[n + 1]?.time
    const visit: Sport = { kind: 'visit', startTime: time, endTime, title: '到店', detail: storeName(club, storeId) }
    const state = endTime ? '已出场' : '在场'
    return [{ ...visit, state, detail: endTime ? `${visit.detail}，${minutes(visit)}min` : visit.detail }]
  })
}

function classesOf(club: Club, taken: Class[]) {
  return taken.map(({ kind, name, sysUserId, startTime, endTime }): Sport => ({
    kind: 'class',
    startTime,
    endTime,
    title: name,
    state: '已签到',
    isPrivate: kind === 1,
    detail: `上课教练：${staffName(club, sysUserId)}`,
  }))
}

/** A member's runs: some after visits, a few outdoors. Every third member never runs. */
function runsOf({ id, visits }: Member): Sport[] {
  if (id % 3 === 0) return []
  const days = visits.filter(({ type }) => type === 1).map(({ time }) => time)
  return days.flatMap((time) => {
    // The number of days since the visit. Today's visit, with 0, gives no run, and of the others
    // only those pass whose day and id add up to a multiple of 3.
    const day = -daysTo(time)
    if ((day + id) % 3 || !day) return []
    // Between 3 and 6.9 km. For member 20002 two days ago the remainder is 16, which makes 4.6 km,
    // 285 kcal and a run from 07:10 to 07:38. The longest run ends at 07:48, so the minutes never
    // pass the hour.
    const km = 3 + ((day * 7 + id) % 40) / 10
    const kcal = Math.round(km * 62)
    const length = String(20 + Math.round(km * 4)).padStart(2, '0')
    const [startTime, endTime] = [at(time, '07:10'), at(time, `07:${length}`)]
    return [{ kind: 'run', startTime, endTime, title: '跑步', detail: `${km}km，${kcal}kcal`, km, kcal }]
  })
}

/** What these members have done, by their ids, with the newest first. */
export function sportOf(club: Club, members: Member[]) {
  // Every member asked for gets a list beforehand, even an empty one. That lets the loop pass over
  // the bookings of others and makes the later lookups certain to find something. The classes are
  // gone through once for all members together.
  const taken = new Map(members.map(({ id }) => [id, [] as Class[]]))
  for (const one of club.classes)
    if (one.startTime <= now())
      for (const { memberId, signStatus } of one.bookings) if (isTaken(signStatus)) taken.get(memberId)?.push(one)
  return new Map(
    members.map((member) => {
      const all = [...visitsOf(club, member), ...classesOf(club, taken.get(member.id)!), ...runsOf(member)]
      return [member.id, all.sort((a, b) => (a.startTime > b.startTime ? -1 : 1))]
    }),
  )
}

/**
 * Needs distinct days as distances from today, the newest first, so that a neighbour is smaller by
 * one: 0, -1, -2, -5 gives 3. A day listed twice would break the row, which is why the caller
 * passes a set. No days give 0.
 */
function longestRow(days: number[]) {
  let [longest, row] = [0, 0]
  days.forEach((day, n) => {
    row = days[n - 1] === day + 1 ? row + 1 : 1
    longest = Math.max(longest, row)
  })
  return longest
}

/**
 * The entries must come with the newest first. Minutes are added up over all classes, but only
 * private ones are counted in classTimes.
 */
export function sportTotals({ id, fullName, mobile, faceUrl, headImage }: Member, all: Sport[]): MemberSport {
  const [visits, classes, runs] = (['visit', 'class', 'run'] as const).map((kind) =>
    all.filter((one) => one.kind === kind),
  )
  const sum = (some: Sport[], figure: (one: Sport) => number) => some.reduce((total, one) => total + figure(one), 0)
  return {
    id,
    name: fullName,
    mobile,
    headImage: faceUrl || headImage,
    lastSportTime: all[0]?.startTime,
    // the gate only remembers two months, but a lesson shows that the member was there
    inStoreDays: countDays(
      [...visits, ...classes.filter(({ isPrivate }) => isPrivate)].map(({ startTime }) => startTime),
    ),
    inStoreMins: sum(visits, minutes),
    classMins: sum(classes, minutes),
    classTimes: classes.filter(({ isPrivate }) => isPrivate).length,
    maxInStoreDays: longestRow([...new Set(visits.map(({ startTime }) => daysTo(startTime)))]),
    runKcal: sum(runs, ({ kcal = 0 }) => kcal),
    runKm: Math.round(sum(runs, ({ km = 0 }) => km) * 10) / 10,
  }
}

/**
 * The time reads like 19:00-20:15, or only 19:00 as long as there is no end.
 */
export const sportRecord = ({ startTime, endTime, title, state, detail }: Sport): SportRecord => ({
  date: startTime.slice(0, 10),
  day2: startTime.slice(5, 10),
  titile: title,
  status: state,
  time: [startTime, ...(endTime ? [endTime] : [])].map((time) => time.slice(11, 16)).join('-'),
  detail,
})

/** How many entries each day has. */
export function daysWith(all: Sport[], isMeant: (one: Sport) => boolean) {
  // A map keeps the order in which its keys were added, so the days come out in the order of the
  // entries.
  const counts = new Map<string, number>()
  for (const one of all.filter(isMeant)) {
    const date = one.startTime.slice(0, 10)
    counts.set(date, (counts.get(date) ?? 0) + 1)
  }
  return [...counts].map(([date, count]) => ({ date, count }))
}
