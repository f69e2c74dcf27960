import type { LoginUser } from '@/api/login'
import { forgetHandedOn, takeLogin } from '@/api/session'
import { changeHands, store, stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'

/** Whether a key holds a draft. These keys do not say whose draft it is. */
const isDraft = (key: string) => /^(log|logTemplate)-draft-/.test(key)

function clearAfter(last: string, next: string) {
  for (const key of ['storeList', 'userData', 'templateFlag'] as const) store(key, undefined)
  forgetHandedOn()
  changeHands(isDraft, last, next)
}

/**
 * Writes the login state, with an empty store until the person's rights have come.
 * False when somebody else has signed in on this phone since the app was loaded.
 */
export function keepLogin(token: string, person: LoginUser, loginName: string) {
  const last = stored('userId')
  if (!isSame(last, person.id)) {
    // the next person's data may come late, or find no room on the phone: then there must be none of the last one's
    const lastOnes = ['permissions', 'dataAuthority', 'jobList', 'user', 'brandId', 'userName', 'phone'] as const
    for (const key of lastOnes) store(key, undefined)
    if (last !== undefined) clearAfter(String(last), String(person.id))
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
  return takeLogin()
}
