/*
 * Asks for a scene's deletion through useOnce, and lets the store's current list of scenes say
 * whether it is still there.
 */
import { deleteScene, getStoreSwitchScene } from '@/api/powerSwitches'
import { infoOf } from '@/api/request'
import type { Named } from '@/api/types'
import { removalSigns, useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'

/** Comes before a scene is removed. */
export const removalQuestion = ({ name }: Named) => ({ text: `确定删除当前场景-${name ?? ''}？`, isGrave: true })

export function useRemoveScene() {
  const once = useOnce()
  return ({ id }: Named) =>
    once({
      deed: ['removeScene', id],
      // A list that comes back without info counts as one without the scene.
      send: () => deleteScene({ id }),
      ...removalSigns(async () => !!(await infoOf(getStoreSwitchScene()))?.some((scene) => isSame(scene.id, id))),
    })
}
