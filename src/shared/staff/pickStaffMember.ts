import type { SysUser } from '@/api/types'
import { pick } from '@/platform/pick'

declare module '@/platform/events' {
  interface Events {
    SaleDetailSelectUser: SysUser
  }
}

/** Lets one of the store's salespeople and coaches be chosen; undefined when the list was left without a choice. */
export const pickStaffMember = (title?: string) =>
  pick('SaleDetailSelectUser', '/pages/home/saleDetail/selectUser', { title })
