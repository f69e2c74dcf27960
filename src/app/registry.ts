import type { PageRow, Route } from '@/platform/pages'
import { accountPages } from '@/features/account/pages'
import { homePages } from '@/features/home/pages'
import { membersPages } from '@/features/members/pages'
import { salesPages } from '@/features/sales/pages'
import { contractsPages } from '@/features/contracts/pages'
import { transfersPages } from '@/features/transfers/pages'
import { classesPages } from '@/features/classes/pages'
import { trainingPages } from '@/features/training/pages'
import { bodytestsPages } from '@/features/bodytests/pages'
import { vouchersPages } from '@/features/vouchers/pages'
import { paymentsPages } from '@/features/payments/pages'
import { reportsPages } from '@/features/reports/pages'
import { analysisPages } from '@/features/analysis/pages'
import { devicesPages } from '@/features/devices/pages'
import { toolsPages } from '@/features/tools/pages'
import { promotionPages } from '@/features/promotion/pages'

/** Every page of the app, under the address by which pages, notices and scanned codes open it. */
export const pages: Record<Route, PageRow> = {
  ...accountPages,
  ...homePages,
  ...membersPages,
  ...salesPages,
  ...contractsPages,
  ...transfersPages,
  ...classesPages,
  ...trainingPages,
  ...bodytestsPages,
  ...vouchersPages,
  ...paymentsPages,
  ...reportsPages,
  ...analysisPages,
  ...devicesPages,
  ...toolsPages,
  ...promotionPages,
}
