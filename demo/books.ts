import type { BodyTest } from './bodytests/bodyTests'
import { pastBodyTests } from './bodytests/bodyTests.past'
import type { Class } from './classes/classes'
import { pastClasses } from './classes/classes.past'
import type { WorkHour } from './classes/workPlans'
import { pastWorkPlans } from './classes/workPlans.past'
import type { Club } from './club'
import type { Contract } from './contracts/contracts'
import { pastContracts } from './contracts/contracts.past'
import type { Cameras } from './devices/cameras'
import { pastCameras } from './devices/cameras.past'
import type { HeartRate } from './devices/heartRate'
import { pastHeartRate } from './devices/heartRate.past'
import type { Power } from './devices/powerSwitches'
import { pastPower } from './devices/powerSwitches.past'
import type { Holding } from './members/holdings'
import { pastHoldings } from './members/holdings.past'
import type { Payables } from './payments/payments'
import { pastPayables } from './payments/payments.past'
import type { Deposits } from './promotion/deposits'
import { pastDeposits } from './promotion/deposits.past'
import type { FollowUp } from './promotion/followUps'
import { pastFollowUps } from './promotion/followUps.past'
import type { KpiForm } from './reports/kpi'
import { pastKpiForms } from './reports/kpi.past'
import type { SoldLine } from './sales/orders'
import { pastOrders } from './sales/orders.past'
import type { Received } from './sales/received'
import { pastReceived } from './sales/received.past'
import type { Points } from './tools/points'
import { pastPoints } from './tools/points.past'
import type { StaffTraining } from './tools/staffTraining'
import { pastTrainings } from './tools/staffTraining.past'
import type { Movement } from './training/movements'
import { pastMovements } from './training/movements.past'
import type { TrainingLog } from './training/trainingLogs'
import { pastLogs } from './training/trainingLogs.past'
import type { TrainingPlan } from './training/trainingPlans'
import { pastPlans } from './training/trainingPlans.past'
import type { TemplateFolder } from './training/trainingTemplates'
import { pastTemplates } from './training/trainingTemplates.past'
import type { Transfer } from './transfers/memberTransfer'
import { pastTransfers } from './transfers/memberTransfer.past'
import type { Vouchers } from './vouchers/vouchers'
import { pastVouchers } from './vouchers/vouchers.past'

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
  /** What coaches wrote of the classes. */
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

/** By book another one that tells of it as it was: both are dealt at once, before anybody changes the first. */
const toldBy: { [Name in keyof Books]?: keyof Books } = { classes: 'logs' }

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
      const other = toldBy[name]
      if (other) void club[other]
      return club[name]
    }
    Object.defineProperty(club, name, { get: deal, set: keep, enumerable: true, configurable: true })
  }
}
