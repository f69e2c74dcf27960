import { deleteScene, getStoreSwitchScene } from '@/api/powerSwitches'
import { infoOf } from '@/api/request'
import type { Named } from '@/api/types'
import { usePage } from '@/platform/pages'
import { removalSigns, useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'

/** Removes a scene after a question; false if the person says no. */
export function useRemoveScene() {
  const { ask } = usePage()
  const once = useOnce()
  return async function removeScene({ id, name }: Named) {
    if (!(await ask({ text: `确定删除当前场景-${name ?? ''}？`, isGrave: true }))) return false
    const isThere = async () => !!(await infoOf(getStoreSwitchScene()))?.some((scene) => isSame(scene.id, id))
    await once({
      deed: ['removeScene', id],
      send: () => deleteScene({ id }),
      ...removalSigns(isThere),
    })
    return true
  }
}
