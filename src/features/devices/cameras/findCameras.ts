import type { Id } from '@/api/types'
import { isSame } from '@/shared/lib/isSame'

interface Findable {
  name?: string | null
  sn?: string | null
  groupId?: Id | null
  groupName?: string | null
}

/** Those of an area ("" for all) in whose name, number or area the words occur. */
export function findCameras<Camera extends Findable>(cameras: readonly Camera[], groupId: string, keyword: string) {
  const words = keyword.trim().toLowerCase()
  return cameras.filter(
    (camera) =>
      (!groupId || isSame(camera.groupId, groupId)) &&
      [camera.name, camera.sn, camera.groupName].some((text) =>
        String(text ?? '')
          .toLowerCase()
          .includes(words),
      ),
  )
}
