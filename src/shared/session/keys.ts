import type { UserData } from '@/api/account'
import type { LoginUser } from '@/api/login'
import type { Id, Named } from '@/api/types'

// What a login stores on the phone. Signing out only removes `token`, `storeId` and `storeName`: a missing token means
// signed out, and the next login replaces the rest.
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
    /** The login's record, from the answer to the last store switch. */
    userData: UserData
    permissions: string[]
    dataAuthority: number | string
    /** The codes of the jobs that the person holds. */
    jobList: Id[]
    /** The job that the person has chosen, by user id. */
    [job: `job-${string}`]: Named
  }
}
