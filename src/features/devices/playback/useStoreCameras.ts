import { computed, type Ref, shallowRef } from 'vue'
import { getBoundCamerasCache, setBoundCamerasCache } from '@/api/boundCameras'
import { type BoundCamera, type CameraArea, fetchBoundCameras } from '@/api/equipmentVideo'
import { isSame } from '@/shared/lib/isSame'

/** The store's cameras, as the channel list left them or loaded anew. They always include the one on the screen. */
export function useStoreCameras(storeId: Ref<string>, cameraId: Ref<string>, shownName: () => string | undefined) {
  const known = shallowRef<BoundCamera[]>([])
  const groups = shallowRef<CameraArea[]>([])
  const loading = shallowRef<Promise<void>>()

  function take() {
    const cache = getBoundCamerasCache(storeId.value)
    known.value = cache?.cameras.filter(({ id }) => id !== undefined && id !== null) ?? []
    groups.value = cache?.groups ?? []
    if (known.value.length) cameraId.value ||= String(known.value[0].id)
  }

  async function ask() {
    try {
      const answer = await fetchBoundCameras(storeId.value ? { storeId: storeId.value } : {})
      storeId.value = String(answer?.storeId || storeId.value)
      const count = Array.isArray(answer?.cameras) ? answer.cameras.length : 0
      setBoundCamerasCache({ ...answer, storeId: storeId.value, totalCount: answer?.totalCount ?? count })
      take()
    } catch {
      // a failure is not shown: the camera on the screen can be watched all the same, and the drawer asks again
    }
    loading.value = undefined
  }
  const load = () => (loading.value ??= ask())

  const cameras = computed(() => {
    const id = cameraId.value
    if (!id || known.value.some((camera) => isSame(camera.id, id))) return known.value
    return [{ id, name: shownName() || `监控通道 #${id}`, sn: '--', groupName: '当前门店' }, ...known.value]
  })

  const areas = computed(() => {
    if (groups.value.length) return groups.value
    const found = new Map<string, CameraArea>()
    for (const { groupId, groupName } of cameras.value) {
      const id = String(groupId ?? '')
      if (!id) continue
      const area = found.get(id) ?? { id, name: groupName || '区域', cameraCount: 0 }
      found.set(id, { ...area, cameraCount: area.cameraCount + 1 })
    }
    return [...found.values()]
  })

  return {
    cameras,
    areas,
    isLoading: computed(() => loading.value !== undefined),
    /** The list has not been loaded; `cameras` may still hold the one on the screen. */
    isMissing: computed(() => !known.value.length),
    /** Whether the list has the camera on the screen, and so need not be loaded. */
    isKnown: () => known.value.some(({ id }) => isSame(id, cameraId.value)),
    current: computed(() => cameras.value.find(({ id }) => isSame(id, cameraId.value))),
    take,
    load,
  }
}
