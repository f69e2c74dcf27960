import type { Id } from '@/api/types'
import { isSame } from '@/shared/lib/isSame'

interface Findable {
  name?: string | null
  sn?: string | null
  groupId?: Id | null
  groupName?: string | null
}

/** The cameras of an area ("" for all) that have the words in their name, number or area. */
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
