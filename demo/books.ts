import type { BodyTest } from './bodyTests'
import type { Cameras } from './cameras'
import type { Class } from './classes'
import type { Club } from './club'
import type { Contract } from './contracts'
import type { FollowUp } from './followUps'
import type { HeartRate } from './heartRate'
import { type Deposits, pastDeposits } from './deposits'
import type { Holding } from './holdings'
import type { KpiForm } from './kpiForms'
import type { TrainingLog } from './logs'
import type { Movement } from './movements'
import type { SoldLine } from './orders'
import { pastBodyTests } from './past/bodyTests'
import { pastCameras } from './past/cameras'
import { pastClasses } from './past/classes'
import { pastContracts } from './past/contracts'
import { pastFollowUps } from './past/followUps'
import { pastHeartRate } from './past/heartRate'
import { pastHoldings } from './past/holdings'
import { pastKpiForms } from './past/kpiForms'
import { pastLogs } from './past/logs'
import { pastMovements } from './past/movements'
import { pastOrders } from './past/orders'
import { pastPayables } from './past/payables'
import { pastPoints } from './past/points'
import { pastPower } from './past/power'
import { pastPlans } from './past/trainingPlans'
import { pastReceived } from './past/received'
import { pastTemplates } from './past/trainingTemplates'
import { pastTransfers } from './past/transfers'
import { pastVouchers } from './past/vouchers'
import { pastWorkPlans } from './past/workPlans'
import type { Payables } from './payables'
import type { Points } from './points'
import type { Power } from './power'
import { pastTrainings, type StaffTraining } from './trainings'
import type { Received } from './received'
import type { TemplateFolder } from './trainingTemplates'
import type { TrainingPlan } from './trainingPlans'
import type { Transfer } from './transfers'
import type { Vouchers } from './vouchers'
import type { WorkHour } from './workPlans'

/** What several screens tell of. A book is dealt when it is first read, since most tests ask for few. */
export interface Books {
  /** Everybody's cards, courses, places in small groups and gift cards. */
  holdings: Holding[]
  /** Two years of sold lines, the oldest first. */
  orders: SoldLine[]
  /** Money taken before there was a contract. */
  received: Received[]
  /** What customers bought on the two platforms. */
  vouchers: Vouchers
  contracts: Contract[]
  /** Cards and courses on their way from one member to another. */
  transfers: Transfer[]
  /** With their bookings, in the order of their times. */
  classes: Class[]
  /** When coaches work. */
  workHours: WorkHour[]
  logs: TrainingLog[]
  /** The files that coaches keep of their members. */
  trainingPlans: TrainingPlan[]
  /** The catalogue of what can be trained, with the coaches' own. */
  movements: Movement[]
  bodyTests: BodyTest[]
  /** What the AI made of them, and who has talked to the member about it. */
  followUps: FollowUp[]
  kpiForms: KpiForm[]
  /** Training templates, in the folders of the club and of its coaches. */
  templateFolders: TemplateFolder[]
  /** What the brand owes, and what was paid of it. */
  payables: Payables
  /** What members can pay ahead, and who did. */
  deposits: Deposits
  /** Trainings of the staff themselves. */
  trainings: StaffTraining[]
  /** What staff earned by trainings and otherwise. */
  points: Points[]
  /** The stores' cameras, and who is watching which. */
  cameras: Cameras
  /** The hubs that armbands talk to, and what they measured. */
  heartRate: HeartRate
  /** The stores' power switches and who turned them. */
  power: Power
}

const pasts: { [Name in keyof Books]: (club: Club) => Books[Name] } = {
  holdings: pastHoldings,
  orders: pastOrders,
  received: pastReceived,
  vouchers: pastVouchers,
  contracts: pastContracts,
  transfers: pastTransfers,
  classes: pastClasses,
  workHours: pastWorkPlans,
  logs: pastLogs,
  trainingPlans: pastPlans,
  movements: pastMovements,
  bodyTests: pastBodyTests,
  followUps: pastFollowUps,
  kpiForms: pastKpiForms,
  templateFolders: pastTemplates,
  payables: pastPayables,
  deposits: pastDeposits,
  trainings: pastTrainings,
  heartRate: pastHeartRate,
  points: pastPoints,
  cameras: pastCameras,
  power: pastPower,
}

/** The members and what they held when the club opened: what has changed since has no past. */
function asItBegan(club: Club): Club {
  let holdings: Holding[] | undefined
  const began = Object.create(club, {
    members: { value: club.members.map((member) => ({ ...member })) },
    holdings: { get: () => (holdings ??= pastHoldings(began)) },
  }) as Club
  return began
}

/** Adds those that the club lacks. */
export function addBooks(club: Club) {
  const began = asItBegan(club)
  for (const name of Object.keys(pasts) as (keyof Books)[]) {
    if (name in club) continue
    const keep = (value: unknown) =>
      void Object.defineProperty(club, name, { value, writable: true, enumerable: true, configurable: true })
    function deal() {
      keep(pasts[name](began))
      // the logs tell of the classes as they were
      if (name === 'classes') void club.logs
      return club[name]
    }
    Object.defineProperty(club, name, { get: deal, set: keep, enumerable: true, configurable: true })
  }
}
