import type { BoundCamera, BoundCameras, CameraArea } from './equipmentVideo'
import type { Id } from './types'

interface KnownCameras {
  storeId: string
  totalCount: number
  groups: CameraArea[]
  cameras: BoundCamera[]
}

/** The cameras that were listed last. The playback page has them at once, whoever lists them. */
let known: KnownCameras | undefined

const copies = <Row extends object>(rows: unknown) =>
  Array.isArray(rows) ? (rows as Row[]).map((row) => ({ ...row })) : []

export function setBoundCamerasCache(payload?: BoundCameras | null) {
  known =
    typeof payload === 'object' && payload
      ? {
          storeId: String(payload.storeId ?? ''),
          totalCount: Number(payload.totalCount) || 0,
          groups: copies(payload.groups),
          cameras: copies(payload.cameras),
        }
      : undefined
}

/** Copies, which may be changed; nothing when they are another store's. */
export function getBoundCamerasCache(storeId?: Id): KnownCameras | undefined {
  if (!known) return undefined
  const isOthers = storeId !== undefined && storeId !== '' && String(storeId) !== known.storeId
  return isOthers ? undefined : { ...known, groups: copies(known.groups), cameras: copies(known.cameras) }
}

// For whoever relies on this name: nothing calls it now.
export const clearBoundCamerasCache = () => setBoundCamerasCache()
