import { stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'

/** Whether a list is the signed-in person's own: only then can he mark its follow-ups. False without an id. */
export const isOwnList = (sysUserId?: string) => !!sysUserId && isSame(stored('userId'), sysUserId)
