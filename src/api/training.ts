/*
 * Holds the requests for training plans, body tests, lesson logs, movements and templates. What an
 * answer carries lies in `info`, and after a plan, a log or a template has been added that is the
 * new id, which later requests can use. Reading and saving often differ in their field names or
 * shape, so an answer has to be converted before it is sent back. Several calls put an id into the
 * path and send it in the query or body too.
 */
import { at, get, post, type ApiResponse } from './request'
import type { Id } from './session'
import type { List, Named, PageAnswer, Paged, Period, Row } from './types'

/**
 * Joined to the form of a new record, it makes the body of an update: the same fields plus the id
 * of what is changed.
 */
type ById = { id: Id }

/**
 * Paging is optional here, while `memberPlantList` demands it.
 */
export interface PlansQuery extends Partial<Paged> {
  keyWord?: string
  /** 0 courses still running, 1 finished ones. */
  finishStatus?: number
  sysUserId?: Id
  mCourseId?: Id
}
export const planList = (query: PlansQuery) => post<ApiResponse<List>>(at`/staff/training/planList`, query)
export const memberPlantList = (query: Paged & { memberId: Id }) =>
  post<ApiResponse<List<Named & { createTime: string }>>>(at`/staff/training/memberPlantList`, query)

export interface TrainingPlan {
  planName: string
  target: string
  trainingLogNum: number
  trainingLogList: Row[]
  mCourseId: Id
  memberId: Id
  imageList1: { url: string }[]
  imageList2: { url: string }[]
  imageList3: { url: string }[]
  equipmentBodyTest?: Row
}
/**
 * The id goes out twice: with `planId` 7 the path ends in `planDetail/7` and the query holds
 * `planId` 7 as well.
 */
export const planDetail = (query: { planId: Id }) =>
  get<ApiResponse<TrainingPlan>>(at`/staff/training/planDetail/${query.planId}`, query)

/**
 * Does not mirror `TrainingPlan`. What is read as `planName`, `imageList1` and `mCourseId` is
 * saved as `name`, `imgList1` and `mcourseId`, and the body test goes back as an id instead of an
 * object.
 */
export type PlanForm = Row & {
  name: string
  target: string
  imgList1: unknown
  imgList2: unknown
  imgList3: unknown
  mcourseId: Id
  equipmentBodyTestId?: Id
}
/** `info` is the new plan's id. */
export const addTrainingPlan = (body: PlanForm) => post<ApiResponse<Id>>(at`/staff/training/addTrainingPlan`, body)
export const updateTrainingPlan = (body: PlanForm & ById) => post(at`/staff/training/updateTrainingPlan`, body)
export const planCoachList = (query: Row) => get(at`/staff/training/coachList`, query)

export const memberBodyTestPage = (query?: Paged & { memberId: Id }) =>
  post<ApiResponse<List>>(at`/staff/training/memberBodyTestPage`, query)
export const memberBodyTestDetail = (query: ById) =>
  get<ApiResponse<Row>>(at`/staff/training/memberBodyTestDetail/${query.id}`, query)

/**
 * Serves the general list as well as the one by plan, so `planId` stays optional even for the
 * latter. The period may be left out or given in part.
 */
export interface LogsQuery extends Paged, Partial<Period> {
  keyWord?: string
  type?: number
  planId?: Id
  mCourseId?: Id
  memberId?: Id
  hasLog?: boolean
  sysUserIds?: Id[]
  /** 0 without a summary, 1 with one. */
  isEnd?: number
}
export const logList = (query: LogsQuery) => post<ApiResponse<List>>(at`/staff/training/logList`, query)
export const logListByPlanId = (query: LogsQuery) => post<ApiResponse<List>>(at`/staff/training/logListByPlanId`, query)

export interface CourseLog {
  /** The lesson's number, 0 for none. */
  num: number
  logId: Id
  isEnd: number
  /**
   * Missing for a lesson that no appointment belongs to, so `logId` is the field to rely on for
   * opening a log.
   */
  appointId?: Id
  createTime: string
  startTime: string
  appointTime: string
  coachfullName: string
}
export const trainingLogList = (query: Paged & { memberCourseId: Id }) =>
  post<ApiResponse<List<CourseLog>>>(at`/staff/training/trainingLogList`, query)

export interface TrainingLog {
  baseInfo: Row
  /** Missing while the lesson has no log. */
  trainingInfo?: Row
}
/**
 * Answers in the same shape as `trainingLogByNum`, so one screen can show a log whether it was
 * found by its id or by course and lesson number.
 */
export const logDetail = (query: { logId: Id }) =>
  get<ApiResponse<TrainingLog>>(at`/staff/training/logDetail/${query.logId}`, query)
/** The log of lesson `num` of the course that `id` names. */
export const trainingLogByNum = (query: { id: Id; num: number | string }) =>
  post<ApiResponse<TrainingLog>>(at`/staff/training/trainingLogByNum`, query)

export interface BookedLesson {
  faceUrl: string
  headImage: string
  nickName: string
  mobile: string
  sex: number
  courseName: string
  sysUserName: string
  appointTime: string
  startTime: string
  storeName: string
  trainingPlanName: string
  num: number
  brandLogo: string
}
/**
 * A POST although it reads, with the appointment's id both in the path and in the body.
 */
export const logDetailMember = (query: { appointmentId: Id }) =>
  post<ApiResponse<BookedLesson>>(at`/staff/training/appointmentDetail/${query.appointmentId}`, query)

export const addTrainingLog = (body: Row) => post(at`/staff/training/addTrainingLog`, body)
export const updateTrainingLog = (body: Row) => post(at`/staff/training/updateTrainingLog`, body)
/** `info` is the new log's id. */
export const addTrainingLogNo = (body: Row & { mCourseId: Id; num: number | string }) =>
  post<ApiResponse<Id>>(at`/staff/training/addTrainingLogNo`, body)
/**
 * Names the log by its id alone, whereas `addTrainingLogNo` needs the course and the lesson's
 * number, since there is no log yet to point to.
 */
export const updateTrainingLogNo = (body: Row & ById) => post(at`/staff/training/updateTrainingLogNo`, body)
export const lastClassTime = (query: Row) => post(at`/staff/training/lastClassTime`, query)

/**
 * The period is required here, unlike in `LogsQuery`. Leaving out `sysUserIds` sends no choice of
 * coaches.
 */
export interface LogTotalsQuery extends Paged, Period {
  storeId: Id
  goodType?: number
  sysUserIds?: Id[]
}
export interface LogTotals {
  completedCount: number
  completedCountNo: number
  count: number
}
export interface CoachLogTotals extends LogTotals {
  sysUserId: Id
  fullName: string
  nickName: string
  dept: string
}
export const logListCount = (query: LogTotalsQuery) =>
  post<ApiResponse<LogTotals>>(at`/staff/training/logListCount`, query)
/**
 * Gives the three counts of `LogTotals` once per coach. The answer is typed as a plain array and
 * not as a `List`, although the query is paged.
 */
export const logListSysUserCount = (query: LogTotalsQuery) =>
  post<ApiResponse<CoachLogTotals[]>>(at`/staff/training/logListSysUserCount`, query)
export const selectLogCount = (query: Row) => post(at`/staff/training/selectLogCount`, query)

/**
 * Brings the positions and their movements in one answer, where `positionList` and `movementsList`
 * need a request for each position. A position without an entry in `movementsByPosition` yields
 * undefined when it is looked up.
 */
export const movementsCatalog = () =>
  get<ApiResponse<{ positions: Named[]; movementsByPosition: Record<string, Row[]> }>>(
    at`/staff/training/movementsCatalog`,
  )
export const positionList = () => get<ApiResponse<Named[]>>(at`/staff/training/positionList`)
export const movementsList = (query: { positionId: Id }) =>
  post<ApiResponse<Row[]>>(at`/staff/training/movementsList/${query.positionId}`, query)
export const listTrainingEquipment = (query: Paged) =>
  post<PageAnswer<Named & { noallowed?: unknown }>>(at`/staff/training/listTrainingEquipment`, query)

/** A movement of the coach's own; `unit` and `value` hold up to three entries joined by commas. */
export interface Movement {
  name: string
  positionList: Id[]
  equipmentList: Id[]
  groupNum: number | string
  unit: string
  value: string
}
/**
 * The answer is not a complete `Movement`: it promises no positions and leaves the equipment
 * entries untyped. `updateTrainingMovements` demands both as lists of ids, so an edit has to
 * supply them itself.
 */
export const trainingMovementsInfo = (query: ById) =>
  post<ApiResponse<Omit<Movement, 'positionList' | 'equipmentList'> & { equipmentList: unknown[] }>>(
    at`/staff/training/trainingMovementsInfo/${query.id}`,
    query,
  )
export const addTrainingMovements = (body: Movement) => post(at`/staff/training/addTrainingMovements`, body)
export const updateTrainingMovements = (body: Movement & ById) =>
  post(at`/staff/training/updateTrainingMovements`, body)
export const delTrainingMovements = (body: ById) => post(at`/staff/training/delTrainingMovements`, body)

export interface TemplateFolder extends Named {
  /** 1 is a system folder. */
  type: number
  /**
   * The names of the movements lie three lists deep: template, then its log entries, then the
   * movements of each.
   */
  trainingTemplateList: (Named & {
    trainingTemplateLogMapList: { trainingTemplateLogMovementsList: { movementsName: string }[] }[]
  })[]
}
/**
 * `canManageSystemTemplate` stands on the answer itself, beside `info`, and may be missing; a
 * plain truth test then counts as no permission.
 */
export const trainingTemplateGroupList = (query: Paged) =>
  post<PageAnswer<TemplateFolder> & { canManageSystemTemplate?: boolean }>(
    at`/staff/trainingTemplate/trainingTemplateGroupList`,
    query,
  )
export const addTrainingTemplateGroup = (body: { name: string }) =>
  post(at`/staff/trainingTemplate/addTrainingTemplateGroup`, body)
export const updateTrainingTemplateGroup = (body: Named) =>
  post(at`/staff/trainingTemplate/updateTrainingTemplateGroup`, body)
export const delTrainingTemplateGroup = (body: ById) => post(at`/staff/trainingTemplate/delTrainingTemplateGroup`, body)

/** With `needConfirmOverwrite` nothing was published: ask with `message` (else `msg`) and send again. */
export const publishSystemTemplateGroup = (body: { groupId: Id; overwrite: boolean }) =>
  post<ApiResponse & { needConfirmOverwrite?: boolean; message?: string }>(
    at`/staff/trainingTemplate/publishSystemTemplateGroup`,
    body,
  )

/**
 * Sends the log, the stages and the movements as three separate fields, while
 * `selectTrainingTemplate` returns them as rows of `trainingTemplateLogList`. An editor has to
 * translate between the two.
 */
export interface Template {
  name: string
  trainingGroupId: Id
  trainingTemplateLog: object
  stageList: object[]
  movementList: object[]
}
export const selectTrainingTemplate = (query: ById) =>
  post<ApiResponse<{ name: string; trainingGroupId: Id; trainingTemplateLogList: Row[] }>>(
    at`/staff/trainingTemplate/selectTrainingTemplate`,
    query,
  )
/** `info` is the new template's id. */
export const addTrainingTemplate = (body: Template) =>
  post<ApiResponse<Id>>(at`/staff/trainingTemplate/addTrainingTemplate`, body)
/**
 * Unlike after adding, `info` may be null, so a caller should keep the id that it sent.
 */
export const updateTrainingTemplate = (body: Template & ById) =>
  post<ApiResponse<Id | null>>(at`/staff/trainingTemplate/updateTrainingTemplate`, body)
export const delTrainingTemplate = (body: ById) => post(at`/staff/trainingTemplate/delTrainingTemplate`, body)
/**
 * The body is the bare array, so one request can move several templates: two entries with the
 * `trainingGroupId` 9 ask for both to be put into folder 9.
 */
export const moveTrainingTemplate = (moves: { id: Id; trainingGroupId: Id }[]) =>
  post(at`/staff/trainingTemplate/moveTrainingTemplate`, moves)

/** `id` is the training log. */
export const bindingTrainingTemplate = (body: { id: Id; trainingTemplateId: Id }) =>
  post(at`/staff/training/bindingTrainingTemplate`, body)
