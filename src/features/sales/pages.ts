import type { PartPaidOrder } from '@/api/supplements'
import type { NoQuery, PageRow } from '@/platform/pages'

/** The query of an order form; a new sale needs none of it. */
interface ContractFormQuery {
  /** The application that is corrected and filed again. */
  memberContractId?: string
  /** "true" when the rest of a part-paid sale is paid; `owerPrice` is that rest. */
  isSupplement?: string
  owerPrice?: string
  orderInfoId?: string
  pageType?: 'preview'
}

export interface SalesRoutes {
  '/pages/openOrder/quickBilling/quickBilling': NoQuery
  '/pages/openOrder/quickBilling/paySuccess': NoQuery

  '/pages/openOrder/Select/selectMember': { emitName?: string; id?: string }
  '/pages/openOrder/Select/selectSale': NoQuery
  '/pages/openOrder/Select/selectApprovedBy': { id?: string }
  '/pages/openOrder/Select/selectShare': { price?: string; saleId?: string }
  '/pages/openOrder/Select/selectCoach': { ids?: string }
  '/pages/openOrder/Select/selectFamily': { id: string }
  '/pages/openOrder/Select/selectOrder': { multi?: string }
  '/pages/openOrder/Select/selectGiftRule': { selectedCount?: string }
  '/pages/openOrder/couponList': { goodsType: string; goodsId: string; memberId: string }

  '/pages/openOrder/openOrderHistory': { select?: string }
  '/pages/openOrder/orderSplitting': { id: string; price: string }
  '/pages/openOrder/supplement/supplement': NoQuery
  /** The part-paid order whose rest is paid; `price` is that rest. */
  '/pages/openOrder/supplement/open': Partial<Record<keyof PartPaidOrder | 'price', string>>

  '/pages/openOrder/index': { bindData?: string }
  '/pages/openOrder/Membership/open': ContractFormQuery
  '/pages/openOrder/Private/open': ContractFormQuery
  '/pages/openOrder/TeamPrivate/open': ContractFormQuery

  '/pages/openOrder/Membership/contractSignCode': {
    memberContractId: string
    memberName: string
    /** "1" for a contract of gift or company cards. */
    cardSnapshot?: string
    orderDetailId?: string
  }
  '/pages/openOrder/success': { memberContractId: string }
  /** `category` is 22 for gift cards, 23 for company cards; `grant` is "1" for a present. */
  '/pages/openOrder/Card/open': { id: string; category: string; grant: string }
  '/pages/openOrder/GiftCard/giftOpen': { id: string }
  '/pages/giftPack/activate': { code: string; memberId: string }

  // By address only: no other page leads here.
  /** An older form for membership cards, in spite of its name. The next page follows a payment made there. */
  '/pages/openOrder/GiftCard/open': ContractFormQuery
  /** `isSupplement` is 1 when the rest of an order was paid. */
  '/pages/openOrder/paySuccess': {
    memberContractId?: string
    memberName?: string
    orderDetailId?: string
    isSupplement?: string
  }
}
declare module '@/platform/pages' {
  interface Routes extends SalesRoutes {}
}

export const salesPages: Record<keyof SalesRoutes, PageRow> = {
  '/pages/openOrder/quickBilling/quickBilling': {
    title: '快速开单',
    load: () => import('./collecting/QuickBillingPage.vue'),
  },
  '/pages/openOrder/quickBilling/paySuccess': {
    title: '收款成功',
    load: () => import('./collecting/QuickPaidPage.vue'),
  },

  '/pages/openOrder/Select/selectMember': { title: '选择会员', load: () => import('./pickers/MemberPickerPage.vue') },
  '/pages/openOrder/Select/selectSale': {
    title: '选择销售',
    load: () => import('./pickers/SalespersonPickerPage.vue'),
  },
  '/pages/openOrder/Select/selectApprovedBy': {
    title: '选择审批人员',
    load: () => import('./pickers/ApproverPickerPage.vue'),
  },
  '/pages/openOrder/Select/selectShare': { title: '业绩分摊', load: () => import('./pickers/SplitPickerPage.vue') },
  '/pages/openOrder/Select/selectCoach': { title: '选择教练', load: () => import('./pickers/CoachPickerPage.vue') },
  '/pages/openOrder/Select/selectFamily': { title: '选择亲子', load: () => import('./pickers/FamilyPickerPage.vue') },
  '/pages/openOrder/Select/selectOrder': {
    title: '选择开单记录',
    load: () => import('./pickers/ReceivedPickerPage.vue'),
  },
  '/pages/openOrder/Select/selectGiftRule': {
    title: '选择赠送规则',
    load: () => import('./pickers/GiftRulePickerPage.vue'),
  },
  '/pages/openOrder/couponList': {
    title: '优惠券',
    load: () => import('./pickers/CouponPickerPage.vue'),
    pullDown: true,
  },

  '/pages/openOrder/openOrderHistory': {
    title: '开单历史',
    load: () => import('./received/HistoryPage.vue'),
    pullDown: true,
  },
  '/pages/openOrder/orderSplitting': { title: '订单拆分', load: () => import('./received/SplitOrderPage.vue') },
  '/pages/openOrder/supplement/supplement': { title: '订单补款', load: () => import('./received/DebtsPage.vue') },
  '/pages/openOrder/supplement/open': { title: '补款开单', load: () => import('./received/SupplementPage.vue') },

  '/pages/openOrder/index': { title: '交易开单', load: () => import('./catalogue/CataloguePage.vue') },
  '/pages/openOrder/Membership/open': {
    title: '填写开单合同',
    load: () => import('./forms/MembershipCardFormPage.vue'),
  },
  '/pages/openOrder/Private/open': { title: '填写开单合同', load: () => import('./forms/CourseFormPage.vue') },
  '/pages/openOrder/TeamPrivate/open': { title: '填写开单信息', load: () => import('./forms/SmallGroupFormPage.vue') },

  '/pages/openOrder/Membership/contractSignCode': {
    title: '合同签订码',
    load: () => import('./signing/SignCodePage.vue'),
    swipeBack: false,
  },
  '/pages/openOrder/success': { title: '申请成功', load: () => import('./signing/SignedPage.vue') },
  '/pages/openOrder/Card/open': {
    title: '',
    load: () => import('./giftAndCompanyCards/GiftOrCompanyCardFormPage.vue'),
  },
  '/pages/openOrder/GiftCard/giftOpen': {
    title: '填写赠送信息',
    load: () => import('./giftAndCompanyCards/GrantEntryPage.vue'),
  },
  '/pages/giftPack/activate': { title: '激活礼包', load: () => import('./giftAndCompanyCards/GiftPackPage.vue') },

  // by address only
  '/pages/openOrder/GiftCard/open': {
    title: '礼品卡开单',
    load: () => import('./forms/older/OlderMembershipCardFormPage.vue'),
  },
  '/pages/openOrder/paySuccess': { title: '收款成功', load: () => import('./collecting/ContractPaidPage.vue') },
}
