import type { ContractTemplate } from '@/api/contracts'

const switchedOn = [
  ...['iSn', 'iCategory', 'iStore', 'iPayType', 'iPayWay', 'iOpenType', 'iEffectiveDate', 'iBuyDate', 'iRemark'],
  ...['iManager', 'iSysUserSign', 'iMemberSign', 'iSignDate', 'iRegulation'],
  ...['iUname', 'iMobile', 'iSex', 'iIdCard', 'iAddress'],
]

/** The template that is shown until the store's own has come. */
export const defaultTemplate: ContractTemplate = {
  title: '',
  contractType: 1,
  ...Object.fromEntries(switchedOn.map((name) => [name, true])),
}
