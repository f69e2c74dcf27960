import type { UserData } from '@/api/account'
import type { LoginUser } from '@/api/login'
import type { Id, Named } from '@/api/types'

// What a login leaves on the phone. Sign-out takes only `token`, `storeId` and `storeName` away: the missing
// token alone means signed out, and the next login writes over the rest.
declare module '@/platform/storage' {
  interface StoredValues {
    user: LoginUser
    brandId: Id
    userId: Id
    userName: string
    phone: string
    storeId: Id
    storeName: string
    storeList: Named[]
    /** The login's record as the last store switch answered it. */
    userData: UserData
    permissions: string[]
    dataAuthority: number | string
    /** The job codes held. */
    jobList: Id[]
    /** The job that this person works in just now. */
    [job: `job-${string}`]: Named
  }
}
