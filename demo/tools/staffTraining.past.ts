/*
 * Builds sample trainings from a short table whose dates count back from today. Each row becomes
 * one `StaffTraining`; if it has a start, `guests` supplies the people and their place in that
 * list sets how and when they signed in.
 */
import type { Club } from '../club'
import { moment, now } from '../shared/days'
import { colleagues } from './points'
import type { StaffTraining } from './staffTraining'

/**
 * With `start` undefined, a training has no times and nobody joined.
 */
type Row = [daysAgo: number, title: string, start: string | undefined, end: string, people: number]

// prettier-ignore
const told: Row[] = [
  [0, '体态改善课程：评估流程与沟通示范', '09:00', '10:30', 40],
  [0, '急救与AED使用', '11:00', '12:30', 12],
  [0, '新版合同签署答疑与案例', undefined, '', 0],
  [1, '减脂营养基础', '10:00', '11:30', 18],
  [6, '前台接待话术', '14:00', '15:00', 9],
  [40, '年度总结会', '09:30', '12:00', 30],
]

/** Whoever comes signs in during the hour before, one a minute. */
const signInAt = (start: string, place: number) => `${String(parseInt(start) - 1).padStart(2, '0')}:${10 + place}`

/** Those who came: everybody to the newest training, and a few of the first store to the others. */
const guests = ({ staff }: Club, isNewest: boolean): { sysUserId?: number; name: string }[] => [
  ...staff.slice(4, isNewest ? undefined : 9).map(({ id, fullName }) => ({ sysUserId: id, name: fullName })),
  ...(isNewest ? colleagues.map(({ id, name }) => ({ sysUserId: id, name })) : []),
  ...(isNewest ? colleagues.map(({ name }) => ({ name: `${name}（湖畔）` })) : []),
]

/**
 * Ids and codes follow the order of the rows, and row 0 counts as the newest. For a start of
 * 09:00, place 0 signs in at 08:10 and place 5 at 08:15, so places must stay below 50. Times still
 * to come are dropped: at 08:12 today, place 5 is missing.
 */
export const pastTrainings = (club: Club): StaffTraining[] =>
  told.map(([daysAgo, title, start, end, peopleNum], n) => ({
    id: n + 1,
    storeId: club.stores[0].id,
    title,
    day: moment(-daysAgo).slice(0, 10),
    startTime: start && moment(-daysAgo, start),
    endTime: start && moment(-daysAgo, end),
    peopleNum,
    code: `train-${n + 1}`,
    joined: start
      ? guests(club, !n)
          .map((person, place): StaffTraining['joined'][number] => ({
            ...person,
            signType: place % 3 === 2 ? 2 : 1,
            signTime: moment(-daysAgo, signInAt(start, place)),
          }))
          .filter(({ signTime }) => signTime <= now())
      : [],
  }))
