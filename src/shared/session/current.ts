import type { Id } from '@/api/types'
import { stored } from '@/platform/storage'

/** The store that the signed-in person works in. */
export const currentStoreId = (): Id => stored('storeId') ?? ''
/** Always a text, since what is stored on the phone may be broken. */
export const currentStoreName = () => String(stored('storeName') ?? '')

/** The id of the job that the signed-in person has chosen. */
export const currentJob = () => stored(`job-${stored('userId') ?? ''}`)?.id
