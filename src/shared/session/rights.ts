import { getMaxDataPerm, type Rights } from '@/api/account'
import { isCurrentSession, takeStore } from '@/api/session'
import { store, stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { useCentral } from './central'

export const checkPermission = (code: string, list: readonly string[] = stored('permissions') ?? []) =>
  code !== '' && Array.isArray(list) && list.includes(code)

/** Whether the person only sees his own data. Every wider scope includes at least the store's. */
export const seesOwnDataOnly = () => isSame(stored('dataAuthority'), 1)

/** Stores the rights in an answer. Those that it lacks stay as they were. */
export function storeRights({ permissions, dataAuthority }: Rights) {
  if (permissions) store('permissions', permissions)
  if (dataAuthority) store('dataAuthority', dataAuthority)
}

/**
 * Stores the rights and the store of a login, unless it has ended. A refusal says nothing about the store, and
 * neither does the login page of a network that answered in place of the back end.
 */
export function takeRights(token: string, rights: Rights) {
  if (!isCurrentSession(token)) return false
  storeRights(rights)
  if (isSame(rights.code, 0) || (!rights.code && rights.storeId)) useCentral().setStoreData(rights)
  return true
}

export async function getPermission() {
  const token = stored('token')
  if (!token) return
  const storeId = stored('storeId')
  try {
    const rights = await getMaxDataPerm()
    // after a store switch these would be the rights in the store before
    if (stored('storeId') === storeId && takeRights(token, rights)) takeStore()
  } catch {
    console.info('获取权限失败，下次进入时重试')
  }
}
