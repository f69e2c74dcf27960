import {
  type Application,
  buyCard,
  buyCourse,
  type ContractApplication,
  type FiledSale,
  type MoneyLeft,
  type SaleForm,
  type SoldContract,
  staffAddGroupingContract,
  updateContractJson,
} from '@/api/applications'
import type { ApiResponse } from '@/api/request'
import type { Id } from '@/api/types'
import { stored } from '@/platform/storage'
import { getDate } from '@/shared/lib/dates'
import type { Sale, SoldGoods } from './useSale'

/** What the applications for all goods have in common. The goods' own rules add the rest. */
export interface Settled {
  application: Application
  contract: SoldContract
  text: FiledSale
  /** The text as it was filed before, which also has fields that only the back end knows. */
  filed?: object
}
/** For goods that are paid with their contract. Their text also names the payment. */
export interface SettledPayment extends Settled {
  text: FiledSale & MoneyLeft & Pick<SaleForm, 'payWayId' | 'payWayName'>
}

/** Collects what all applications have in common. `repairTime` is the time of filing. */
export function settle(
  { form, shares, storeId, memberContractId, filed }: Sale,
  { goodsType, id, name }: SoldGoods,
  repairTime: string,
): Settled {
  const split = shares.value.length > 1 ? shares.value : undefined
  return {
    application: { memberContractId, salesManUrl: form.salesSignUrl, sex: form.sex },
    contract: {
      templateId: form.contractTemplateId,
      category: goodsType,
      memberId: form.memberId,
      storeId,
      managerId: form.managerId,
      salesId: form.salesId,
      updateBy: stored('userName'),
      contractPrice: form.payPrice,
      totalPrice: form.dealPrice,
      goodsName: name,
      sourceName: name,
      sourseId: id,
      openWay: form.openWay,
    },
    text: {
      isShareSalary: split ? 1 : 0,
      shareList: split,
      salaryStaffList: split,
      repairTime,
      salesSignDate: getDate(),
      goodsName: name,
      goodsType,
      dealMoney: form.dealPrice,
      dealTypeId: form.dealWayId,
      memberContractId,
    },
    filed,
  }
}

/** A sale with everything that was filled in, but without signature and time, to recognise an earlier try by. */
export const filledIn = ({ form, shares, memberContractId }: Sale, goods: SoldGoods, payment?: object) => ({
  memberContractId,
  memberId: form.memberId,
  memberName: form.memberName,
  goods,
  price: form.dealPrice,
  form: { ...form, ...payment, salesSignUrl: undefined, repairTime: undefined, shares: shares.value },
})

/** Files an application, or files a rejected one again, and returns its id. */
export async function send(body: ContractApplication): Promise<ApiResponse<Id>> {
  const { memberContractId } = body
  if (memberContractId !== undefined)
    return { ...(await updateContractJson({ ...body, memberContractId })), info: memberContractId }
  if ('memberBuyCardQo' in body) return buyCard(body)
  return 'memberBuyCourseQo' in body ? buyCourse(body) : staffAddGroupingContract(body)
}
