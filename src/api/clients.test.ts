/*
 * Replaces the global `fetch` with a mock and checks what requests the endpoint functions of this
 * folder would send, so nothing goes over the network. A table pairs function names with a method,
 * a path and arguments; it is flattened into cases, and one parameterised test calls each function
 * and compares the recorded request with one worked out from the same arguments. Before a test
 * runs, the stored version, client type and token are set again and the mock is emptied, since the
 * tests share both. Smaller tests below cover path encoding, routes chosen by category, uploads
 * and the version check.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '@/platform/storage'
import * as account from './account'
import * as applications from './applications'
import * as goods from './goods'
import * as releases from './releases'
import * as uploads from './uploads'

/**
 * A row reads as method, path, then the arguments passed to the function in their own order. The
 * path leaves out the `/saas-staff-api` prefix, which the test adds. Arguments need not follow the
 * order of the path: `getCode` is called with phone, token and 3, while its path ends in phone, 3,
 * token.
 */
type Sending = [method: string, path: string, ...args: unknown[]]

/** Tried by tests of their own below, or no endpoint. */
type Others = 'upLoadFile' | 'uploadFaceRecognition' | 'checkAppVersionV2' | 'isGiftCard'
/**
 * Used with `satisfies`, this makes the type checker demand one row for every value a module
 * exports, apart from the names in `Others`. A new endpoint without a row, or a row whose export
 * was renamed, is then a type error. The check exists only at type-checking time; running the
 * tests strips the types and would not notice a forgotten row.
 */
type Client<Module> = Record<Exclude<keyof Module, Others>, Sending>

/** Sent as it is, after the version fields; `clientType` is the caller's own. */
const record = { keyWord: '减脂50%&塑形+', clientType: 2, ids: [5, 6], none: undefined }

/** Each endpoint function is sent once. */
const table = {
  account: {
    getMaxDataPerm: ['GET', '/auth/info'],
    getPermissionApi: ['GET', '/auth/info', record],
    changeStore: ['GET', '/auth/change/s2', 's2'],
    userStoreList: ['GET', '/auth/storeList'],
    getPushDeviceId: ['GET', '/common/getPushDeviceId'],
    getEntrance: ['POST', '/common/getEntrance', record],
    getPostionList: ['GET', '/member/MemberController/getPostionList', record],
    changePosition: ['GET', '/member/MemberController/changePosition/i3', { position: 'i3' }],
    baseInfo: ['GET', '/staff/StaffController/querySysUserInfo'],
    baseInfoUpdate: ['POST', '/staff/StaffController/updateSysUserInfo', record],
  } satisfies Client<typeof import('./account')>,
  analysis: {
    overview: ['POST', '/dataAnalysis/performanceAnalysis/overview', record],
    sourcePerformance: ['POST', '/dataAnalysis/performanceAnalysis/sourcePerformance', record],
    sysUserPerformance: ['POST', '/dataAnalysis/performanceAnalysis/sysUserPerformance', record],
    sysUserPerformanceNew: ['POST', '/dataAnalysis/sysUserAnalysis/sysUserPerformanceNew', record],
    sysUserAnalysisDetails: ['POST', '/dataAnalysis/sysUserAnalysis/sysUserAnalysisDetails', record],
    memberAnalysisList: ['POST', '/dataAnalysis/memberAnalysis/sex', record],
    memberAnalysisSexTrend: ['POST', '/dataAnalysis/memberAnalysis/sexTrend', record],
    memberAnalysisSource: ['POST', '/dataAnalysis/memberAnalysis/source', record],
    memberAnalysisSections: ['POST', '/dataAnalysis/memberAnalysis/sections', record],
    memberAnalysisAge: ['POST', '/dataAnalysis/memberAnalysis/age', record],
    memberAnalysisConsumption: ['POST', '/dataAnalysis/memberAnalysis/consumption', record],
    storeStreamPeople: ['POST', '/dataAnalysis/venueAnalysis/streamPeople', record],
    storeAdmission: ['POST', '/dataAnalysis/venueAnalysis/admission', record],
    storeAdmissionTime: ['POST', '/dataAnalysis/venueAnalysis/admissionTime', record],
    cardTransactionOverview: ['POST', '/dataAnalysis/cardAnalysis/transactionOverview', record],
    cardTradingPortrait: ['POST', '/dataAnalysis/cardAnalysis/tradingPortrait', record],
    cardDistributionTransactionSources: ['POST', '/dataAnalysis/cardAnalysis/distributionTransactionSources', record],
    privateTransactionOverview: ['POST', '/dataAnalysis/courseAnalysis/transactionOverview', record],
    privateTradingPortrait: ['POST', '/dataAnalysis/courseAnalysis/tradingPortrait', record],
    privateDistributionTransactionSources: [
      'POST',
      '/dataAnalysis/courseAnalysis/distributionTransactionSources',
      record,
    ],
    privateClassPortrait: ['POST', '/dataAnalysis/courseAnalysis/classPortrait', record],
  } satisfies Client<typeof import('./analysis')>,
  applications: {
    buyCard: ['POST', '/staff/order/staffAddCardContract', record],
    buyCourse: ['POST', '/staff/order/staffAddCourseContract', record],
    cancelGiftGrantDraft: ['POST', '/staff/order/cancelGiftGrantDraft', record],
    createCardContract: ['POST', '/staff/order/staffAddEnterpriseContract', { category: 23 }],
    giveGiftCard: ['POST', '/staff/order/giveGiftCard', record],
    prepareGiftGrant: ['POST', '/staff/order/prepareGiftGrant', record],
    staffAddGroupingContract: ['POST', '/staff/order/staffAddGroupingContract', record],
    updateContractJson: ['POST', '/staff/order/updateContractJson', record],
  } satisfies Client<typeof import('./applications')>,
  bodyTests: {
    memberBodyTestDetail: ['GET', '/staff/training/memberBodyTestDetail/i3', { id: 'i3' }],
    memberBodyTestPage: ['POST', '/staff/training/memberBodyTestPage', record],
  } satisfies Client<typeof import('./bodyTests')>,
  bookings: {
    appointMemberList: ['GET', '/staff/appointmentInfoController/canAppointmentMembers/2/15', 2, 15, record],
    memberQueryMyCourse: ['GET', '/staff/appointmentInfoController/memberQueryMyCourse', record],
    queryAppointment: ['GET', '/staff/appointmentInfoController/queryAppointment', record],
    doAppointment: ['POST', '/staff/appointmentInfoController/doAppointment', record],
    appointCoachDetail: ['GET', '/staff/appointmentInfoController/coachQueryCourse/i3', 'i3', record],
    appointTeamDetail: ['GET', '/staff/appointmentInfoController/coachQueryGroup/i3/2/15', 'i3', 2, 15],
    cancelAppointment: ['POST', '/staff/appointmentInfoController/cancelAppointment', record],
    cancelAppointmentGroup: ['POST', '/staff/appointmentInfoController/cancelAppointmentGroup', record],
    sysUserList: ['GET', '/staff/StaffController/classDataScreenSysUser/2/15', 2, 15, record],
  } satisfies Client<typeof import('./bookings')>,
  buyers: {
    buyByFamily: ['POST', '/grouping/groupingInfo/groupingMemberTrumpetList', record],
    buyByMember: ['GET', '/staff/order/buyByMember', record],
    enterpriseBuyerList: ['POST', '/staff/order/enterpriseBuyerList'],
  } satisfies Client<typeof import('./buyers')>,
  cameras: {
    cameraGroupList: ['POST', '/staff/equipment/cameraGroupList', record],
    cameraList: ['POST', '/staff/equipment/cameraList', record],
    cameraGetToken: ['GET', '/staff/equipment/getToken', record],
  } satisfies Client<typeof import('./cameras')>,
  classData: {
    classData: ['GET', '/staff/StaffController/classData', record],
    classDataList: ['GET', '/staff/StaffController/classDataList/2/15', 2, 15, record],
    sysUserClassDataList: ['GET', '/staff/StaffController/sysUserClassDataList/2/15', 2, 15, record],
    queryAttendClassList: ['POST', '/staff/StaffController/queryAttendClassList', record],
    queryAttendClass: ['POST', '/staff/StaffController/queryAttendClass', record],
    queryAttendClassDetailList: ['POST', '/staff/StaffController/queryAttendClassDetailList', record],
  } satisfies Client<typeof import('./classData')>,
  contracts: {
    isMemberSign: ['POST', '/staff/order/isMemberSign', record],
    managerRefuseContract: ['POST', '/staff/order/managerRefuseContract', record],
    managerSignContract: ['POST', '/staff/order/managerSignContract', record],
    payVoucher: ['POST', '/staff/order/payVoucher', record],
    salesSignContract: ['POST', '/staff/order/salesSignContract', record],
    selectContract: ['GET', '/staff/order/selectContract', record],
    selectMemberContract: ['GET', '/staff/order/selectMemberContract', record],
    staffSelectContract: ['GET', '/staff/order/staffSelectContract', record],
    sysUserApprovalContracts: ['POST', '/staff/order/sysUserApprovalContracts', record],
    sysUserForContracts: ['POST', '/staff/order/sysUserForContracts', record],
    sysUserSignImg: ['GET', '/staff/StaffController/sysUserInfo', record],
  } satisfies Client<typeof import('./contracts')>,
  deposits: {
    prepayList: ['POST', '/staff/prepay/list', record],
    prepayInfo: ['GET', '/staff/prepay/info/i3', { id: 'i3' }],
    prepayStatistics: ['POST', '/staff/prepay/statistics', record],
    prepayJoinMemberList: ['POST', '/staff/prepay/prepayJoinMemberList', record],
  } satisfies Client<typeof import('./deposits')>,
  followUps: {
    AiFollowList: ['POST', '/member/memberBodyTest/storeStaffFollowStats', record],
    aiBodyTestFollowList: ['POST', '/member/memberBodyTest/aiBodyTestFollowList', record],
    updateFollowStatus: ['POST', '/member/memberBodyTest/updateFollowStatus', record],
    aiBodyTestFollowDetail: ['POST', '/member/memberBodyTest/aiBodyTestFollowDetail', record],
    aiBodyTestList: ['POST', '/member/memberBodyTest/aiBodyTestList', record],
    aiBodyTestDataDetail: ['POST', '/member/memberBodyTest/aiBodyTestDataDetail', record],
  } satisfies Client<typeof import('./followUps')>,
  giftPacks: {
    scanGiftPackMember: ['POST', '/staff/order/scanGiftPackMember', record],
  } satisfies Client<typeof import('./giftPacks')>,
  goods: {
    cardOrderInfo: ['POST', '/staff/order/cardOrderInfo', record],
    cardOrderList: ['POST', '/staff/order/openOrderGiftList', { category: 22 }],
    getCourseStorePirce: ['GET', '/saas-pc-api/store/openOrder/getCourseStorePirce/i3/s2/15', 'i3', 's2', 15],
    groupingInfo: ['GET', '/grouping/groupingInfo/groupingInfo/i3', 'i3', record],
    openOrderCardList: ['POST', '/staff/order/openOrderCardList', record],
    openOrderCourseList: ['POST', '/staff/order/openOrderCourseList', record],
    openOrderPrivateTeamList: ['POST', '/grouping/groupingInfo/list', record],
  } satisfies Client<typeof import('./goods')>,
  heartRate: {
    hubList: ['POST', '/member/MemberController/hubList', record],
    hActivityList: ['POST', '/member/MemberController/hActivityList', record],
    saveHactivity: ['POST', '/member/MemberController/saveHactivity', record],
    operateActivity: ['POST', '/member/MemberController/operateActivity', record],
    getActivityCode: ['GET', '/member/MemberController/getActivityCode/i3', 'i3'],
    genQrCode: ['GET', '/member/MemberController/genQrCode/i3', 'i3'],
    reflashMemberList: ['POST', '/member/MemberController/reflashMemberList', record],
  } satisfies Client<typeof import('./heartRate')>,
  kpi: {
    performanceFormIsEva: ['GET', '/performanceForm/isEva'],
    selfPerformancePage: ['POST', '/performanceForm/selfPerformancePage', record],
    evaPerformancePage: ['POST', '/performanceForm/evaPerformancePage', record],
    performanceDetail: ['GET', '/performanceForm/performanceDetail/i3', { id: 'i3' }],
    performanceFormSelfScoring: ['POST', '/performanceForm/selfScoring', record],
    performanceFormEvaScoring: ['POST', '/performanceForm/evaScoring', record],
    performanceFormSelfEnter: ['POST', '/performanceForm/selfEnter', record],
  } satisfies Client<typeof import('./kpi')>,
  login: {
    userLogin: ['POST', '/auth/login', record],
    getCodeAc: ['POST', '/management-api/auth/getAccessToken', record],
    getCode: ['GET', '/management-api/auth/sendSmsCode/13800000000/3/token', '13800000000', 'token', 3],
    phoneLogin: ['POST', '/management-api/auth/loginBySms', record],
    logout: ['DELETE', '/auth/logout'],
    checkPhone: ['POST', '/management-api/api/mine/preChangeMobileGetToken', record],
    changeMobile: ['POST', '/management-api/api/mine/changeMobile', record],
  } satisfies Client<typeof import('./login')>,
  materials: {
    materialFolderPage: ['POST', '/staff/StaffController/materialFolderPage', record],
    materialPicPage: ['POST', '/staff/StaffController/materialPicPage', record],
  } satisfies Client<typeof import('./materials')>,
  assignments: {
    assignMembersList: ['POST', '/member/MemberController/assignMembersList', record],
    assignSysUserList: ['POST', '/member/MemberController/sysUserList', record],
    distributionFcoach: ['POST', '/member/MemberController/distributionFcoach', record],
    distributionFsale: ['POST', '/member/MemberController/distributionFsale', record],
    getAssignMemberCount: ['POST', '/member/MemberController/getAssignMemberCount', record],
  } satisfies Client<typeof import('./assignments')>,
  holdings: {
    groupingPlanList: ['POST', '/member/MemberController/groupingPlanList', record],
    memberCouponList: ['POST', '/member/MemberController/basic/memberCouponList', record],
    memberGiftCardList: ['POST', '/member/MemberController/basic/memberGiftCardList', record],
    memberGroupingList: ['POST', '/member/MemberController/memberGroupingList', record],
    memberIntegralInfo: ['GET', '/member/MemberController/basic/memberIntegralInfo/m1', { memberId: 'm1' }],
    memberPrivateEducationCardInfo: [
      'GET',
      '/member/MemberController/memberPrivateEducationCardInfo/2/15',
      2,
      15,
      record,
    ],
    memberPrivateEducationCardList: [
      'GET',
      '/member/MemberController/memberPrivateEducationCardList/2/15',
      2,
      15,
      record,
    ],
    queryMembershipCard: ['GET', '/member/MemberController/queryMembershipCard/2/15', 2, 15, record],
    queryMembershipCardAdmission: ['GET', '/member/MemberController/queryMembershipCardAdmission/2/15', 2, 15, record],
  } satisfies Client<typeof import('./holdings')>,
  memberHistory: {
    admissionRecord: ['GET', '/member/MemberController/admissionRecord/2/15', 2, 15, record],
    memberBodyTestPage: ['POST', '/member/MemberController/basic/memberBodyTestPage', record],
    memberGroupingAppointmentByMemberList: [
      'POST',
      '/member/MemberController/memberGroupingAppointmentByMemberList',
      record,
    ],
    memberQueryOrderInfo: ['GET', '/member/MemberController/memberQueryOrderInfo', record],
    memberQueryOrderList: ['GET', '/member/MemberController/memberQueryOrderList/2/15', 2, 15, record],
    memberQuestionnaireAnswers: ['GET', '/staff/questionnaire/memberAnswers', record],
    queryClassRecord: ['GET', '/member/MemberController/queryClassRecord/2/15', 2, 15, record],
  } satisfies Client<typeof import('./memberHistory')>,
  memberLists: {
    memberListByKeyWord: ['POST', '/common/memberList', record],
    homeMemberList: ['POST', '/member/MemberController/mainPage', record],
    memberCountDetail: ['POST', '/member/MemberController/memberCountDetail'],
    memberList: ['GET', '/member/MemberController/queryMemberList/2/15', 2, 15, record],
    memberStatistics: ['GET', '/member/MemberController/memberIndexData'],
    newMemberList: ['POST', '/member/MemberController/detailPage', record],
    staffMemberTypeInfo: ['GET', '/member/MemberController/staffMemberType/info'],
    homeMemberCountMain: ['POST', '/member/MemberController/memberCountMain'],
  } satisfies Client<typeof import('./memberLists')>,
  memberProfile: {
    addMemberTab: ['POST', '/member/MemberController/addMemberTab', record],
    addStoreTab: ['POST', '/member/MemberController/addStoreTab', record],
    delMemberTab: ['POST', '/member/MemberController/delMemberTab', record],
    memberArchivesList: ['GET', '/member/MemberController/memberArchivesList/m1', { memberId: 'm1' }],
    memberBasicInfo: ['GET', '/member/MemberController/basic/memberInfo/m1/s2', { memberId: 'm1', storeId: 's2' }],
    memberGallery: ['POST', '/member/MemberController/basic/memberGallery', record],
    memberMoreInfo: ['GET', '/member/MemberController/memberInfo', record],
    memberMoreInfoEdit: ['POST', '/member/MemberController/updateMemberInfo', record],
    memberParentInfo: ['GET', '/member/MemberController/basic/parentInfo/m1', { memberId: 'm1' }],
    memberPortrait: ['GET', '/member/MemberController/basic/portrait/m1/s2', { memberId: 'm1', storeId: 's2' }],
    memberSportReport: ['GET', '/member/MemberController/basic/sportReport/m1', { memberId: 'm1' }],
    queryAllTab: ['GET', '/member/MemberController/queryAllTab'],
    queryMemberInfo: ['GET', '/member/MemberController/queryMemberInfo', record],
    queryMemberTab: ['GET', '/member/MemberController/queryMemberTab/2/15', 2, 15, record],
    selectMemberInfo: ['POST', '/common/memberInfo', record],
  } satisfies Client<typeof import('./memberProfile')>,
  prospects: {
    sourceList: ['POST', '/common/sourceList', record],
    checkMemberInStore: ['GET', '/member/MemberController/selectMemberExits', record],
    saveMember: ['POST', '/staff/order/saveMember', record],
    selectMemberStoreInfo: ['GET', '/member/MemberController/selectMemberStoreInfo', record],
  } satisfies Client<typeof import('./prospects')>,
  memberCodes: {
    weChatQrCode: ['POST', '/common/generateQr', record],
    generateQrReturnKey: ['POST', '/common/generateQrReturnKey', record],
  } satisfies Client<typeof import('./memberCodes')>,
  memberTransfer: {
    availableGoods: ['POST', '/staff/memberTransfer/availableGoods', record],
    preview: ['POST', '/staff/memberTransfer/preview', record],
    submit: ['POST', '/staff/memberTransfer/submit', record],
    recordPage: ['POST', '/staff/memberTransfer/recordPage', record],
    detail: ['GET', '/staff/memberTransfer/detail/i3', 'i3'],
    detailByContract: ['GET', '/staff/memberTransfer/detailByContract/i3', 'i3'],
    sign: ['POST', '/staff/memberTransfer/sign', record],
    reject: ['POST', '/staff/memberTransfer/reject', record],
  } satisfies Client<typeof import('./memberTransfer')>,
  movements: {
    addTrainingMovements: ['POST', '/staff/training/addTrainingMovements', record],
    delTrainingMovements: ['POST', '/staff/training/delTrainingMovements', record],
    listTrainingEquipment: ['POST', '/staff/training/listTrainingEquipment', record],
    movementsCatalog: ['GET', '/staff/training/movementsCatalog'],
    movementsList: ['POST', '/staff/training/movementsList/i3', { positionId: 'i3' }],
    positionList: ['GET', '/staff/training/positionList'],
    trainingMovementsInfo: ['POST', '/staff/training/trainingMovementsInfo/i3', { id: 'i3' }],
    updateTrainingMovements: ['POST', '/staff/training/updateTrainingMovements', record],
  } satisfies Client<typeof import('./movements')>,
  notices: {
    preferenceGet: ['GET', '/staff/StaffController/noticePreference'],
    preferenceSave: ['POST', '/staff/StaffController/saveNoticePreference', record],
    listByNoticeType: ['POST', '/noticeMessageSysuser/list', record],
  } satisfies Client<typeof import('./notices')>,
  orderOptions: {
    dealWayList: ['GET', '/staff/pcApi/dealWayList/2/15', 2, 15, record],
    giftDayRuleList: ['GET', '/staff/order/giftDayRuleList', record],
    memberCanUseCouponList: ['POST', '/common/memberCanUseCouponList', record],
    openManagementOnlinePaymentGet: ['POST', '/common/openManagementOnlinePaymentGet', record],
    orderPayWayList: ['GET', '/staff/pcApi/orderPayWayList/2/15', 2, 15, record],
  } satisfies Client<typeof import('./orderOptions')>,
  paymentCodes: {
    checkOrder: ['POST', '/common/checkOrder', record],
    getQuickPayQr: ['POST', '/common/getQuickPayQr', record],
    getminiqrCollectionQr: ['POST', '/common/getminiqrCollectionQr', record],
    getminiqrQr: ['POST', '/common/getminiqrQr', record],
  } satisfies Client<typeof import('./paymentCodes')>,
  points: {
    seasonRankingList: ['POST', '/staff/StaffController/points/seasonRankingList', record],
    sysUserPointsDetail: ['POST', '/staff/StaffController/points/sysUserPointsDetail', record],
  } satisfies Client<typeof import('./points')>,
  powerSwitches: {
    getStoreSwitchInfo: ['GET', '/staff/switch/getStoreSwitchInfo'],
    getStoreSwitchScene: ['GET', '/staff/switch/getStoreSwitchScene'],
    getOperateDevice: ['POST', '/staff/switch/getOperateDevice', record],
    operateSwitchs: ['POST', '/staff/switch/operateSwitchs', record],
    getGroupDeviceList: ['POST', '/staff/switch/getGroupDeviceList', record],
    getSwitchlist: ['POST', '/staff/switch/getSwitchlist', record],
    getSwitchLoglist: ['POST', '/staff/switch/getSwitchLoglist', record],
    addScene: ['POST', '/staff/switch/addScene', record],
    updateScene: ['POST', '/staff/switch/updateScene', record],
    sceneDetail: ['GET', '/staff/switch/sceneDetail/15', { id: 15 }],
    deleteScene: ['POST', '/staff/switch/deleteScene', record],
  } satisfies Client<typeof import('./powerSwitches')>,
  profits: {
    optionReport: ['POST', '/staff/salary/optionReport', record],
    optionDetail: ['POST', '/staff/salary/optionDetail', record],
  } satisfies Client<typeof import('./profits')>,
  promotions: {
    experienceCardList: ['GET', '/staff/StaffController/selectPromotionCode', 2, 15, record],
  } satisfies Client<typeof import('./promotions')>,
  received: {
    openOrderHistory: ['POST', '/staff/sysUserInvoicing/list', record],
    splitHistoryOrder: ['POST', '/staff/sysUserInvoicing/splitHistoryOrder', record],
  } satisfies Client<typeof import('./received')>,
  releases: {
    getVersionData: ['POST', '/store-biz/api/configuration/getAppVersionConfig', record],
    getAppVersion: ['POST', '/common/getAppVersionConfig', record],
  } satisfies Client<typeof import('./releases')>,
  salaries: {
    legacySalaryMonthData: ['POST', '/legacyReferenceInfo/legacySalaryMonthData', record],
    mySalaryList: ['POST', '/staff/salary/mySalaryList', record],
    mySalaryDetail: ['POST', '/staff/salary/mySalaryDetail', record],
    saleReportList: ['POST', '/staff/salary/reportList', record],
    saleExpenseList: ['POST', '/staff/salary/expenseList', record],
    salaryReport: ['POST', '/staff/salary/salaryReport', record],
  } satisfies Client<typeof import('./salaries')>,
  salesReports: {
    weekSales: ['GET', '/staff/StaffController/querySalesPerformance', record],
    queryTeammateRecord: ['GET', '/staff/StaffController/queryTeammateRecord/2/15', 2, 15, record],
    querySalesInfo: ['GET', '/staff/StaffController/querySalesInfo', record],
    queryRefundDetailList: ['GET', '/staff/StaffController/queryRefundDetailList/2/15', 2, 15, record],
    querySalesInfoList: ['GET', '/staff/StaffController/querySalesInfoList/2/15', 2, 15, record],
    orderInfo: ['GET', '/staff/StaffController/sysUserQueryOrderInfo', record],
  } satisfies Client<typeof import('./salesReports')>,
  schedule: {
    scheduleList: ['GET', '/staff/appointmentInfoController/scheduleList', record],
    homeCourseList: ['GET', '/staff/appointmentInfoController/indexList/2/15', 2, 15, record],
  } satisfies Client<typeof import('./schedule')>,
  signIns: {
    groupClassPlanInfoStatus: ['GET', '/staff/appointmentInfoController/groupClassPlanInfoStatus', record],
    teamCourseSign: ['POST', '/staff/appointmentInfoController/doSigningVerification', record],
    signGrouping: ['POST', '/grouping/groupingInfo/signGrouping', record],
    isSignMemberGrouping: ['POST', '/grouping/groupingInfo/isSignMemberGrouping', record],
    signGroupingAddUrl: ['POST', '/grouping/groupingInfo/signGroupingAddUrl', record],
  } satisfies Client<typeof import('./signIns')>,
  smallGroups: {
    groupingPlanList: ['POST', '/grouping/groupingInfo/groupingPlanList', record],
    groupingPlanMemberList: ['POST', '/grouping/groupingInfo/groupingPlanMemberList', record],
    addGroupingMemberList: ['POST', '/grouping/groupingInfo/addGroupingMemberList', record],
    groupingPlanDetail: ['POST', '/grouping/groupingInfo/groupingPlan', record],
    groupingAskLeave: ['POST', '/grouping/groupingInfo/askLeave', record],
    groupingMissGrouping: ['POST', '/grouping/groupingInfo/missGrouping', record],
  } satisfies Client<typeof import('./smallGroups')>,
  sport: {
    selectMemberSportData: ['POST', '/member/MemberController/selectMemberSportData', record],
    selectMemberComeStoreData: ['POST', '/member/MemberController/selectMemberComeStoreData', record],
    selectMemberSportDataByMonth: ['POST', '/member/MemberController/selectMemberSportDataByMonth', record],
  } satisfies Client<typeof import('./sport')>,
  staffTraining: {
    trainActivityList: ['POST', '/staff/StaffController/train/trainActivityList', record],
    trainJoinList: ['POST', '/staff/StaffController/train/joinList', record],
    trainScanCodeSign: ['POST', '/staff/StaffController/train/scanCodeSign', record],
  } satisfies Client<typeof import('./staffTraining')>,
  staff: {
    userByPosition: ['GET', '/staff/StaffController/classDataScreenSysUserByJobType/2/15', 2, 15, record],
    approvedList: ['POST', '/staff/order/list', record],
    sysUserList: ['POST', '/staff/pcApi/sysUserList', record],
    listDeptLeve: ['POST', '/staff/StaffController/listDeptLeve', record],
    sysUserByPosition: ['GET', '/staff/StaffController/classDataScreenSysUserByJobType/2/15', 2, 15, record],
  } satisfies Client<typeof import('./staff')>,
  storeReports: {
    homeBusinessData: ['GET', '/staff/appointmentInfoController/businessData', record],
    homeCustomerData: ['GET', '/staff/appointmentInfoController/customerData', record],
    homeShopData: ['GET', '/staff/appointmentInfoController/shopData', record],
    StoreAchievement: ['GET', '/staff/StaffController/shopAchievement', record],
  } satisfies Client<typeof import('./storeReports')>,
  supplements: {
    collectMoney: ['POST', '/staff/order/collectMoney', record],
    collectMoneyBySysUserInvoicingLog: ['POST', '/staff/order/collectMoneyBySysUserInvoicingLog', record],
    partPayedOrderList: ['POST', '/staff/order/partPayedOrderList', record],
  } satisfies Client<typeof import('./supplements')>,
  tickets: {
    scanMemberActivityRecord: ['POST', '/member/memberActivityRecord/scanMemberActivityRecord', record],
    confirmMemberActivityRecord: ['POST', '/member/memberActivityRecord/confirmMemberActivityRecord', record],
  } satisfies Client<typeof import('./tickets')>,
  trainingLogs: {
    addTrainingLog: ['POST', '/staff/training/addTrainingLog', record],
    addTrainingLogNo: ['POST', '/staff/training/addTrainingLogNo', record],
    bindingTrainingTemplate: ['POST', '/staff/training/bindingTrainingTemplate', record],
    lastClassTime: ['POST', '/staff/training/lastClassTime', record],
    logDetail: ['GET', '/staff/training/logDetail/i3', { logId: 'i3' }],
    logDetailMember: ['POST', '/staff/training/appointmentDetail/i3', { appointmentId: 'i3' }],
    logList: ['POST', '/staff/training/logList', record],
    logListByPlanId: ['POST', '/staff/training/logListByPlanId', record],
    logListCount: ['POST', '/staff/training/logListCount', record],
    logListSysUserCount: ['POST', '/staff/training/logListSysUserCount', record],
    selectLogCount: ['POST', '/staff/training/selectLogCount', record],
    trainingLogByNum: ['POST', '/staff/training/trainingLogByNum', record],
    trainingLogList: ['POST', '/staff/training/trainingLogList', record],
    updateTrainingLog: ['POST', '/staff/training/updateTrainingLog', record],
    updateTrainingLogNo: ['POST', '/staff/training/updateTrainingLogNo', record],
  } satisfies Client<typeof import('./trainingLogs')>,
  trainingPlans: {
    addTrainingPlan: ['POST', '/staff/training/addTrainingPlan', record],
    memberPlantList: ['POST', '/staff/training/memberPlantList', record],
    planCoachList: ['GET', '/staff/training/coachList', record],
    planDetail: ['GET', '/staff/training/planDetail/i3', { planId: 'i3' }],
    planList: ['POST', '/staff/training/planList', record],
    updateTrainingPlan: ['POST', '/staff/training/updateTrainingPlan', record],
  } satisfies Client<typeof import('./trainingPlans')>,
  trainingTemplates: {
    addTrainingTemplate: ['POST', '/staff/trainingTemplate/addTrainingTemplate', record],
    addTrainingTemplateGroup: ['POST', '/staff/trainingTemplate/addTrainingTemplateGroup', record],
    delTrainingTemplate: ['POST', '/staff/trainingTemplate/delTrainingTemplate', record],
    delTrainingTemplateGroup: ['POST', '/staff/trainingTemplate/delTrainingTemplateGroup', record],
    moveTrainingTemplate: ['POST', '/staff/trainingTemplate/moveTrainingTemplate', [record, { id: 2 }]],
    publishSystemTemplateGroup: ['POST', '/staff/trainingTemplate/publishSystemTemplateGroup', record],
    selectTrainingTemplate: ['POST', '/staff/trainingTemplate/selectTrainingTemplate', record],
    trainingTemplateGroupList: ['POST', '/staff/trainingTemplate/trainingTemplateGroupList', record],
    updateTrainingTemplate: ['POST', '/staff/trainingTemplate/updateTrainingTemplate', record],
    updateTrainingTemplateGroup: ['POST', '/staff/trainingTemplate/updateTrainingTemplateGroup', record],
    getIsTrainingLog: ['POST', '/staff/StaffController/getIsTrainingLog'],
    setIsTrainingLog: ['POST', '/staff/StaffController/setIsTrainingLog', record],
  } satisfies Client<typeof import('./trainingTemplates')>,
  uploads: {
    upLoadFileRes: ['POST', '/staff/StaffController/uploadHead', record],
  } satisfies Client<typeof import('./uploads')>,
  vouchers: {
    mtPreScanCode: ['POST', '/member/mt/mtPreScanCode', record],
    mtConsumeCode: ['POST', '/member/mt/mtConsumeCode', record],
    mtConsumeCodeCancel: ['POST', '/member/mt/mtConsumeCodeCancel', record],
    mtConsumeRecordPage: ['POST', '/member/mt/mtConsumeRecordPage', record],
    mtConsumeRecordCount: ['POST', '/member/mt/mtConsumeRecordCount', record],
    mtConsumeDetail: ['POST', '/member/mt/mtConsumeDetail/7', { mtRecordId: 7 }],
    mtBindMember: ['POST', '/member/mt/bindMember', record],
    mtUnBindMember: ['POST', '/member/mt/unBindMember', record],
    mtGoodsDetail: ['POST', '/member/mt/goodsDetail', record],
    mtBuyCard: ['POST', '/member/mt/openOrderCard', record],
    mtBuyCourse: ['POST', '/member/mt/openOrderCourse', record],
    dyPreScanCode: ['POST', '/member/dy/dyPreScanCode', record],
    dyConsumeCode: ['POST', '/member/dy/dyConsumeCode', record],
    dyConsumeCodeCancel: ['POST', '/member/dy/dyConsumeCodeCancel', record],
    dyConsumeRecordPage: ['POST', '/member/dy/dyConsumeRecordPage', record],
    dyConsumeRecordCount: ['POST', '/member/dy/dyConsumeRecordCount', record],
    dyConsumeDetail: ['POST', '/member/dy/dyConsumeDetail/7', { mtRecordId: 7 }],
    dyBindMember: ['POST', '/member/dy/bindMember', record],
    dyUnBindMember: ['POST', '/member/dy/unBindMember', record],
    dyGoodsDetail: ['POST', '/member/dy/goodsDetail', record],
    dyOpenOrderCard: ['POST', '/member/dy/openOrderCard', record],
    dyOpenOrderCourse: ['POST', '/member/dy/openOrderCourse', record],
  } satisfies Client<typeof import('./vouchers')>,
  workPlans: {
    workPlanList: ['GET', '/staff/StaffController/sysUserWorkPlanList/2/15', 2, 15, record],
    sysUserWorkPlanHead: ['GET', '/staff/StaffController/sysUserWorkPlanHead', record],
    delBatchWorkPlan: ['POST', '/staff/StaffController/delBatchWorkPlan', record],
    sysUserWorkPlanInfo: ['GET', '/staff/StaffController/sysUserWorkPlanInfo', record],
    oneSysUserWorkPlanHead: ['GET', '/staff/StaffController/oneSysUserWorkPlanHead', record],
    delSomeWorkPlan: ['POST', '/staff/StaffController/delSomeWorkPlan', record],
    addWorkPlan: ['POST', '/staff/StaffController/addWorkPlan', record],
  } satisfies Client<typeof import('./workPlans')>,
}

/**
 * Eager loading gives the modules themselves instead of functions returning promises, which is
 * needed because the cases are built while this file is still being evaluated. Keys look like
 * `./account.ts`. The second pattern keeps test files out, this one included, so that they are not
 * imported as clients. Vite resolves the patterns at transform time, so they have to stay
 * literals.
 */
const modules = import.meta.glob<Record<string, unknown>>(['./*.ts', '!./*.test.ts'], { eager: true })
/**
 * Turns the two-level table into one flat list of cases, since `test.each` wants a row per case.
 * `account.changeStore`, for example, becomes `['account.changeStore', 'GET', '/auth/change/s2',
 * call, ['s2']]`, with whatever follows the path gathered into a single array.
 */
const endpoints = Object.entries(table).flatMap(([client, rows]) =>
  Object.entries<Sending>(rows).map(([name, [method, path, ...args]]) => {
    // The key of a table section must equal the file name without its extension, and the types do
    // not tie the two together. With a wrong section key the lookup yields undefined and reading
    // `[name]` from it throws while the cases are being collected, so no test of this file runs.
    // The cast is needed because the glob knows the exports only as `unknown`.
    const call = modules[`./${client}.ts`][name] as (...args: unknown[]) => Promise<unknown>
    // The client is part of the label because function names repeat between modules:
    // `memberBodyTestPage` is in both `bodyTests` and `memberHistory`, and `groupingPlanList` in
    // both `holdings` and `smallGroups`. `as const` keeps the row a tuple, so the test's
    // parameters keep their separate types instead of one union.
    return [`${client}.${name}`, method, path, call, args] as const
  }),
)

/**
 * One mock serves the whole file and holds the recorded calls that `sent` reads. It has no answer
 * of its own yet; `beforeEach` gives it one, and a test may replace that for its own run.
 */
const answer = vi.fn<typeof fetch>()
/**
 * Reads the most recent request back in a form that is easy to compare. It looks at the last call
 * only, so a test that sends several requests has to call it after each one, before the next
 * overwrites the view.
 */
const sent = () => {
  // The `!` holds only once a request has gone out; if `fetch` was never called, `lastCall` is
  // undefined and the destructuring throws, which fails the test. The `{}` default covers a call
  // made with a URL and no options, where the method, headers and body then come out undefined.
  const [url, { method, headers, body } = {}] = answer.mock.lastCall!
  // The base is there so that a URL starting with `/` can be parsed; an absolute URL would ignore
  // it. The host is dropped, so no test here says anything about it. `pathname` stays
  // percent-encoded while `searchParams` yields decoded values.
  const { pathname, searchParams } = new URL(url as string, 'https://club.example')
  // Spreading the parameters gives `[key, value]` pairs in the order they were written, repeated
  // keys included, so order and duplicates count in a comparison. Wrapping in `Headers` accepts
  // whatever form the client passed, undefined too, and makes the names lower case.
  return { method, pathname, query: [...searchParams], headers: new Headers(headers), body }
}

// Runs before every case of the tables as well as the single tests, so a stored value or an answer
// changed by one of them cannot reach the next.
beforeEach(() => {
  // This number is repeated in the expectations below, as `appVerNum: 354` and in
  // `?appVerNum=354`; they have to change together.
  store('appVerNum', 354)
  // Deliberately different from the 2 in `record`: had both been the same, the table could not
  // show which of them wins. Calls that bring no `clientType` are expected to send this 1.
  store('clientType', 1)
  // The table test does not compare headers, so this value matters to the version check further
  // down: finding no token header there means something only if a token was stored.
  store('token', 'token-1')
  // Resetting drops the recorded calls, without which the check for exactly one call would count
  // those of earlier tests, and also drops an answer set by a previous test. The answer is built
  // inside a function because the body of a `Response` can be read only once; the category test
  // sends three requests, and a single shared response would already be used up at the second.
  answer.mockReset().mockImplementation(() => Promise.resolve(Response.json({ code: 0, info: null })))
  // The client modules were loaded before this line runs, so the stub works only as long as they
  // look up the global `fetch` at the moment of the call. A module that kept its own reference
  // when it was loaded would go past the mock.
  vi.stubGlobal('fetch', answer)
})

// The title uses up the first three values of a row, giving names such as `login.logout: DELETE
// /auth/logout`. The expected request is computed from the arguments by the rules below, so a
// function that departs from them cannot be described by a row alone and needs a test of its own.
test.each(endpoints)('%s: %s %s', async (_name, method, path, call, args) => {
  // The arguments are spread again to restore the positions the function declares. Awaiting also
  // means that a function rejecting the successful answer fails the case here, before the request
  // is compared.
  await call(...args)
  // By the convention of the table, the data of a request is the last argument when that is an
  // object or an array. Page numbers and plain ids come before it and show up in the path alone.
  // If the last argument is itself a plain value, as in `appointTeamDetail` with `'i3', 2, 15`,
  // the function sends no data beyond the version fields.
  const last = args.at(-1)
  // An array is sent just as it is, without version fields, as `moveTrainingTemplate` does;
  // spreading it into an object would turn its items into keys `0` and `1`. Otherwise the caller's
  // fields come after the stored ones and replace them: with `record`, `clientType` becomes 2 but
  // keeps its second place, giving the order `appVerNum`, `clientType`, `keyWord`, `ids`. An
  // object such as `{ id: 'i3' }` counts as data too, so its id is expected both in the path and
  // among the fields sent.
  const data = Array.isArray(last)
    ? last
    : { appVerNum: 354, clientType: 1, ...(typeof last === 'object' ? last : undefined) }
  // Fields that are undefined must be absent from a query, not written as the text `undefined`.
  // This list serves the GET cases only; for a body `JSON.stringify` leaves such fields out by
  // itself, so `none` disappears either way.
  const written = Object.entries(data).filter(([, value]) => value !== undefined)
  // For GET the fields are expected as text in the query, so `ids: [5, 6]` becomes `5,6`, and
  // `keyWord` must come back with its `%`, `&` and `+` intact, which happens only if the client
  // encoded it. Any other method, the DELETE of `logout` included, must have an empty query and
  // carry JSON instead. The body is compared as a string, so the order of its fields matters.
  // Headers are not part of this comparison.
  expect(sent()).toMatchObject({
    method,
    pathname: `/saas-staff-api${path}`,
    query: method === 'GET' ? written.map(([key, value]) => [key, String(value)]) : [],
    body: method === 'GET' ? undefined : JSON.stringify(data),
  })
  // `sent` shows the last request only, so a function that sent the same request twice would pass
  // the comparison above. This count catches it.
  expect(answer).toHaveBeenCalledOnce()
})

// Ids are placed into paths by the client functions, so characters with a meaning in URLs have to
// be encoded. Left raw, this value would make the path `/auth/change/../logout`, which resolves to
// `/auth/logout`; its `?` would start the query early, and its `#` would cut off the version
// fields.
test('an id stays one segment of the path, whatever is in it', async () => {
  await account.changeStore('../logout?x=1#')
  // Compares the URL as it was handed to `fetch`, before any parsing could resolve or rearrange
  // it. Including `?appVerNum=354` shows that the real query starts right after the encoded id.
  // The dots stay as they are, which does no harm: with `%2F` behind them they are no longer a
  // segment of their own.
  expect(answer.mock.lastCall![0]).toContain('/auth/change/..%2Flogout%3Fx%3D1%23?appVerNum=354')
})

// Two functions choose their path from the category in the data. The table can hold one row per
// function and so shows one branch of each: 22 for `cardOrderList` and 23 for
// `createCardContract`. This test adds the opposite branches.
test('the category decides where an order of cards goes', async () => {
  const query = { storeId: 1, page: 1, limit: 10, keyword: '' }
  // The category is text here and the number 22 in the table, and both must lead to the gift list.
  // A strict comparison with one of the two types would send the other to the enterprise list.
  await goods.cardOrderList({ ...query, category: '22' })
  expect(sent().pathname).toMatch(/openOrderGiftList$/)
  // Without a category the enterprise list is the fallback. `sent` is read again after this call,
  // because it follows the latest request.
  await goods.cardOrderList(query)
  expect(sent().pathname).toMatch(/openOrderEnterpriseList$/)
  // The counterpart of the table's 23, which goes to `staffAddEnterpriseContract`. The cast to
  // `never` lets the test pass just the fields given here where the parameter type would ask for
  // something else.
  await applications.createCardContract({ category: 22, signUrl: null } as never)
  expect(sent().pathname).toMatch(/staffAddGiftContract$/)
})

// The two uploads differ in the last part of their path and in the name under which the file
// travels: `file` for one, `post` for the other. They are left out of the table because their body
// is a form, which its JSON comparison cannot describe.
test.each([
  ['uploadHead', 'file', uploads.upLoadFile],
  ['uploadFaceRecognition', 'post', uploads.uploadFaceRecognition],
])('a picture goes to %s as its part "%s"', async (path, part, upload) => {
  // The file is given a name of its own so that the last check can tell whether the name survives;
  // a bare `Blob` added to a form would be called `blob`.
  const file = new File(['face'], 'face.jpg')
  await upload(file, { scene: 'sign' })
  const { method, pathname, body } = sent()
  expect([method, pathname]).toEqual(['POST', `/saas-staff-api/staff/StaffController/${path}`])
  // A form keeps its parts in the order they were added, so this fixes the sequence as well as the
  // names: version fields, then the caller's `scene`, then the picture last. It also shows that no
  // further part is sent.
  expect([...(body as FormData).keys()]).toEqual(['appVerNum', 'clientType', 'scene', part])
  // Looks at the picture itself, since the list of keys would be the same if it had been turned
  // into text. A string or a missing part has no `name` and fails here.
  expect((body as FormData).get(part)).toHaveProperty('name', 'face.jpg')
})

// The version check stands apart from the requests in the table: its path has no `/saas-staff-api`
// prefix, and neither the stored version fields nor the token go with it.
test('the version check names nobody', async () => {
  await releases.checkAppVersionV2({ appCode: 'STAFF_APP' })
  const { method, pathname, headers, body } = sent()
  // The exact body text proves that `appVerNum` and `clientType` are absent, although `beforeEach`
  // has stored both. Checking only that `appCode` is present would let them slip in unnoticed.
  expect([method, pathname, body]).toEqual([
    'POST',
    '/saas-pc-api/group/app/version/checkClient',
    '{"appCode":"STAFF_APP"}',
  ])
  // Lists the headers completely instead of looking for one, so an added token or any other header
  // breaks the test. The name is in lower case because `Headers` returns it that way.
  expect([...headers]).toEqual([['content-type', 'application/json']])
})

// Each row gives a status, a raw body and the expected message, or undefined where the check
// should succeed. A code of `"0"` or null passes, but a missing code does not. A refusal shows the
// server's `msg` if there is one, otherwise a general text with the status. A failing status
// outweighs a code of 0, and the empty 503 body must end in that general text instead of a JSON
// parsing error.
test.each([
  [200, '{"code":"0"}', undefined],
  [200, '{"code":null}', undefined],
  [200, '{}', '版本检查失败(200)'],
  [200, '{"code":5,"msg":"停用"}', '停用'],
  [500, '{"code":0}', '版本检查失败(500)'],
  [503, '', '版本检查失败(503)'],
])('a version check answered with %i %s', async (status, text, problem) => {
  // Takes the place of the default answer for this case only; the reset before the next one
  // removes it. A single `Response` is enough because the check is called once. The body is given
  // as text so that an empty one can be tried too.
  answer.mockResolvedValue(new Response(text, { status }))
  // The promise is kept without `await` so that either branch below can examine it; awaiting here
  // would throw in the failing cases before anything was compared.
  const check = releases.checkAppVersionV2()
  // `toThrow` with a string asks that the message contains it, so extra words around the expected
  // text would still pass. In the successful cases the whole parsed answer must come back, code
  // included, and not just a part of it. Both branches are awaited, otherwise the test could end
  // before the assertion has settled.
  if (problem) await expect(check).rejects.toThrow(problem)
  else await expect(check).resolves.toEqual(JSON.parse(text))
})
