import { getMaxDataPerm, type Rights } from '@/api/account'
import { isCurrentSession, takeStore } from '@/api/session'
import { store, stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { useCentral } from './central'

export const checkPermission = (code: string, list: readonly string[] = stored('permissions') ?? []) =>
  code !== '' && Array.isArray(list) && list.includes(code)

/** Everybody with a wider scope sees at least what belongs to the store. */
export const seesOwnDataOnly = () => isSame(stored('dataAuthority'), 1)

/** Keeps what an answer holds; what it lacks stays as it was. */
export function storeRights({ permissions, dataAuthority }: Rights) {
  if (permissions) store('permissions', permissions)
  if (dataAuthority) store('dataAuthority', dataAuthority)
}

/**
 * Keeps the rights and the store of a login, unless it has ended. Neither a refusal nor the page of some network that
 * answered in the back end's place says anything about the store.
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
    // after a store switch they are those of the store before
    if (stored('storeId') === storeId && takeRights(token, rights)) takeStore()
  } catch {
    console.info('获取权限失败，下次进入时重试')
  }
}
