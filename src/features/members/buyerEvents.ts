import type { Id } from '@/api/session'

declare module '@/platform/events' {
  interface Events {
    /** The buyer of an order form. */
    OpenOrderSelectMember: { id: Id; fullName: string }
    /** The mobile number of a member who was added or completed for an order. */
    OpenOrderSelectAddMember: string
  }
}
