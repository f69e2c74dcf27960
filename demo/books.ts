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

/** The records that several screens show. A book is made when it is first read, since most tests need few of them. */
export interface Books {
  /** Everybody's cards, courses, places in small groups and gift cards. */
  holdings: Holding[]
  /** Two years of sold lines, the oldest first. */
  orders: SoldLine[]
  /** Money that was received before there was a contract. */
  received: Received[]
  /** What customers bought on the two platforms. */
  vouchers: Vouchers
  contracts: Contract[]
  /** Cards and courses that are passed on from one member to another. */
  transfers: Transfer[]
  /** Classes with their bookings, in the order of their times. */
  classes: Class[]
  workHours: WorkHour[]
  /** What coaches have written about their lessons. */
  logs: TrainingLog[]
  /** The files that coaches keep of their members. */
  trainingPlans: TrainingPlan[]
  /** The catalogue of movements, with those that coaches have added. */
  movements: Movement[]
  bodyTests: BodyTest[]
  /** What the AI has written about body tests, and which members have been talked to about it. */
  followUps: FollowUp[]
  kpiForms: KpiForm[]
  /** Training templates, in the folders of the club and of its coaches. */
  templateFolders: TemplateFolder[]
  /** What the brand has to pay, and what has been paid. */
  payables: Payables
  /** Deposits that members can pay, and those that they have paid. */
  deposits: Deposits
  /** Trainings of the staff themselves. */
  trainings: StaffTraining[]
  /** Points that staff have earned, by trainings and otherwise. */
  points: Points[]
  /** The stores' cameras, and the sessions in which they are watched. */
  cameras: Cameras
  /** The hubs for heart-rate armbands, and what they have measured. */
  heartRate: HeartRate
  /** The stores' power switches, and who has turned them. */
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

/** Books that describe the state of another one: both are made at the same time, before the first one changes. */
const toldBy: { [Name in keyof Books]?: keyof Books } = { classes: 'logs' }

/** The members and what they held when the club opened: the made-up past fits this, not what has changed since. */
function asItBegan(club: Club): Club {
  let holdings: Holding[] | undefined
  const began = Object.create(club, {
    members: { value: club.members.map((member) => ({ ...member })) },
    holdings: { get: () => (holdings ??= pastHoldings(began)) },
  }) as Club
  return began
}

/** Adds all books that the club does not have yet. */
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
