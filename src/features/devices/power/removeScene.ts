import { deleteScene } from '@/api/powerSwitches'
import { done } from '@/api/request'
import type { Named } from '@/api/types'
import { ask } from '@/platform/overlays'

/** Asks first; false for who thought better of it. */
export async function removeScene({ id, name }: Named) {
  if (!(await ask({ text: `确定删除当前场景-${name ?? ''}？`, isGrave: true }))) return false
  await done(deleteScene({ id }))
  return true
}
