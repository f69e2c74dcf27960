import type { RedemptionId } from '@/api/applications'
import type { Id } from '@/api/types'
import * as api from '@/api/vouchers'
import type { Redemption } from '@/api/vouchers'
import { stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { currentStoreId } from '@/shared/session/current'

/** How a code was entered: 1 scanned, 2 typed. */
type Entry = 1 | 2

interface Redeeming {
  count: number
  /** The code as the platform knows it. */
  code: string
  /** What the scanner read, if the code was scanned. */
  scanned?: string
}

/** Everything that differs between the two platforms whose vouchers can be redeemed. */
export interface VoucherPlatform {
  checkType: 1 | 2
  name: string
  /** The text on the platform's tile. */
  sign: string
  payWay: { id: number; name: string }
  /** The field of orders and contracts that holds the record's id. */
  recordKey: 'mtRecordId' | 'dyRecordId'
  recordId: (id: Id) => RedemptionId
  /** The order form for a redeemed voucher. */
  formRoute: '/pages/home/meiTuan/openOrder/openOrder' | '/pages/home/meiTuan/openOrder/dyOpenOrder'
  /** For how many minutes a redemption can be taken back. */
  cancelMinutes: number

  checkCode: (code: string, entry: Entry) => ReturnType<typeof api.mtPreScanCode>
  /** What the code stands for, for the page that redeems it. */
  readOffer: (code: string, entry: Entry) => ReturnType<typeof api.mtPreScanCode>
  redeem: (redeeming: Redeeming) => ReturnType<typeof api.mtConsumeCode>
  takeBack: (record: Redemption) => ReturnType<typeof api.mtConsumeCodeCancel>
  recordPage: typeof api.mtConsumeRecordPage
  recordCount: typeof api.mtConsumeRecordCount
  detail: (recordId: Id) => ReturnType<typeof api.mtConsumeDetail>
  bindMember: (recordId: Id, memberId: Id) => ReturnType<typeof api.mtBindMember>
  unbind: typeof api.mtUnBindMember
  goodsDetail: typeof api.mtGoodsDetail
  buyCard: typeof api.mtBuyCard
  buyCourse: typeof api.mtBuyCourse

  orderNumber: (record: Redemption) => string | null | undefined
  voucherCode: (record: Redemption) => string | null | undefined
}

const redeemer = () => ({
  storeId: currentStoreId(),
  sysUserId: stored('userId') ?? '',
  userName: stored('userName') ?? '',
})

const meituan: VoucherPlatform = {
  checkType: 1,
  name: '美团',
  sign: '美',
  payWay: { id: 100, name: '美团核销' },
  recordKey: 'mtRecordId',
  recordId: (mtRecordId) => ({ mtRecordId }),
  formRoute: '/pages/home/meiTuan/openOrder/openOrder',
  cancelMinutes: 10,
  // the first check does not need to know how the code was entered
  checkCode: (scanCode) => api.mtPreScanCode({ scanCode }),
  readOffer: (scanCode, type) => api.mtPreScanCode({ scanCode, type }),
  redeem: ({ count, code }) => api.mtConsumeCode({ count, scanCode: code, storeId: currentStoreId() }),
  takeBack: ({ scanCode }) => api.mtConsumeCodeCancel({ scanCode }),
  recordPage: api.mtConsumeRecordPage,
  recordCount: api.mtConsumeRecordCount,
  detail: (mtRecordId) => api.mtConsumeDetail({ mtRecordId }),
  bindMember: (mtRecordId, memberId) => api.mtBindMember({ memberId, mtRecordId }),
  unbind: api.mtUnBindMember,
  goodsDetail: api.mtGoodsDetail,
  buyCard: api.mtBuyCard,
  buyCourse: api.mtBuyCourse,
  orderNumber: ({ mtOrderId }) => mtOrderId,
  voucherCode: ({ scanCode }) => scanCode,
}

const douyin: VoucherPlatform = {
  checkType: 2,
  name: '抖音',
  sign: '抖',
  payWay: { id: 200, name: '抖音核销' },
  recordKey: 'dyRecordId',
  recordId: (dyRecordId) => ({ dyRecordId }),
  formRoute: '/pages/home/meiTuan/openOrder/dyOpenOrder',
  cancelMinutes: 60,
  checkCode: (scanCode, type) => api.dyPreScanCode({ scanCode, type }),
  readOffer: (scanCode, type) => api.dyPreScanCode({ scanCode, type }),
  redeem: ({ count, code, scanned }) =>
    api.dyConsumeCode({ count, scanCode: scanned ?? code, type: scanned === undefined ? 2 : 1, ...redeemer() }),
  takeBack: ({ originCode, scanCode, count, type }) =>
    api.dyConsumeCodeCancel({ scanCode: originCode || scanCode, count: count || 1, type: type || 2, ...redeemer() }),
  recordPage: api.dyConsumeRecordPage,
  recordCount: api.dyConsumeRecordCount,
  // this endpoint, too, expects the field name of the other platform
  detail: (mtRecordId) => api.dyConsumeDetail({ mtRecordId }),
  bindMember: (dyRecordId, memberId) => api.dyBindMember({ memberId, dyRecordId }),
  unbind: api.dyUnBindMember,
  goodsDetail: api.dyGoodsDetail,
  buyCard: api.dyOpenOrderCard,
  buyCourse: api.dyOpenOrderCourse,
  orderNumber: ({ dyOrderId }) => dyOrderId,
  voucherCode: ({ originCode, code }) => originCode || code,
}

/** In the order of their tabs. */
export const voucherPlatforms = [meituan, douyin]

/** The name of a payment by voucher; undefined for other ways of payment. */
export const voucherPayWay = (payWay: unknown) =>
  voucherPlatforms.find(({ payWay: { id } }) => isSame(id, payWay))?.payWay.name

/** `checkType` may be a number or a text. Everything but 1 is 抖音. */
export const platformOf = (checkType: unknown) => (isSame(checkType, 1) ? meituan : douyin)
