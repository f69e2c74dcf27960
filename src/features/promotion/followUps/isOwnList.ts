import { stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'

/** Who follows a member marks how far he has got; others only read it. Without an id it is nobody's list. */
export const isOwnList = (sysUserId?: string) => !!sysUserId && isSame(stored('userId'), sysUserId)
