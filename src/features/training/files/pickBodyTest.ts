import type { Id } from '@/api/types'
import { pick } from '@/platform/pick'
import type { ListedTest } from '@/shared/bodytests/useTwoTests'

declare module '@/platform/events' {
  interface Events {
    'Select-PhysicalReport': ListedTest & { isSelect: true }
  }
}

/** Lets one of a member's body tests be chosen; undefined when the list was left without a choice. */
export const pickBodyTest = (memberId: Id, linkedId?: Id) =>
  pick('Select-PhysicalReport', '/pages/home/trainingPlan/physical/physicalReport', {
    type: 'select',
    memberId,
    ...(linkedId && { id: linkedId }),
  })
