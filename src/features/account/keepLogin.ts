import type { LoginUser } from '@/api/login'
import { store, stored } from '@/platform/storage'

/** Writes the login state; the store stays empty until the rights are there. */
export function keepLogin(token: string, person: LoginUser, loginName: string) {
  // rights of the last person on this phone must not serve the next one while his own are missing
  if (stored('userId') != person.id) {
    store('permissions', undefined)
    store('dataAuthority', undefined)
    store('jobList', undefined)
  }
  store('token', token)
  store('user', person)
  store('brandId', person.brandId)
  store('userId', person.id)
  store('userName', person.fullName)
  store('phone', person.phone)
  store('loginName', loginName)
  store('storeId', '')
  store('storeName', '')
}
