import type { SaleForm } from '@/api/applications'
import { stored } from '@/platform/storage'
import { getDateAll } from '@/shared/lib/dates'
import { currentStoreId, currentStoreName } from '@/shared/session/current'
import { AT_ONCE } from '../openWays'

/** The first values of an order form, whatever it sells. */
export const newForm = (): SaleForm => ({
  storeId: currentStoreId(),
  storeName: currentStoreName(),
  memberId: '',
  memberName: '',
  memberMobile: '',
  sex: null,
  sexName: undefined,
  couponMemberId: '',
  couponName: '',
  cardNum: '',
  openWay: AT_ONCE,
  openWayName: '立即生效',
  dealPrice: '',
  payPrice: '',
  supplementaryPrice: undefined,
  payWayId: '',
  payWayName: '',
  dealWayId: '',
  dealWayName: '',
  salesId: stored('userId') ?? '',
  salesName: stored('userName') || stored('user')?.nickName || '',
  isFollow: 1,
  isGive: 0,
  repairTime: getDateAll(new Date()),
  contractTemplateId: '',
  contractTemplateName: '',
  managerId: '',
  managerName: '',
  remark: '',
  salesSignUrl: undefined,
})

/** Fills a form with the values that it was filed with. Fields that older applications lack become `undefined`. */
export function refill<Form extends SaleForm>(form: Form, filed: Form | undefined) {
  if (filed) for (const field in form) form[field] = filed[field]
  return form
}
