import { onScopeDispose, ref, shallowRef } from 'vue'
import { setBoundCamerasCache } from '@/api/boundCameras'
import { type BoundCamera, type CameraArea, fetchBoundCameras, VideoError } from '@/api/equipmentVideo'
import type { Id } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'
import { currentStoreId } from '@/shared/session/current'

interface Known {
  storeId: Id
  /** Undefined until the cameras have come. */
  totalCount?: number
  groups: CameraArea[]
  cameras: BoundCamera[]
}

const listed = <Row>(rows: Row[] | undefined) => (Array.isArray(rows) ? rows : [])

/** The cameras of the current store. They are also stored for the playback page, which then shows them at once. */
export function useChannels() {
  const storeId = ref(currentStoreId())
  const nothing = (): Known => ({ storeId: storeId.value, groups: [], cameras: [] })
  const known = shallowRef(nothing())
  const error = ref('')
  /** What started the request that is under way. */
  const asking = ref<'button' | 'pull'>()
  let isGone = false
  onScopeDispose(() => (isGone = true))

  /** Stores the cameras for the playback page. Repeated before it opens: another page may have stored other ones. */
  const handOver = () => setBoundCamerasCache(known.value)

  const loadNewest = latest(
    (storeId: Id) => fetchBoundCameras(storeId === '' ? {} : { storeId }),
    (answer, asked) => {
      if (isGone) return
      const cameras = listed(answer?.cameras)
      known.value = {
        storeId: answer?.storeId ?? asked,
        totalCount: Number(answer?.totalCount) || cameras.length,
        groups: listed(answer?.groups),
        cameras,
      }
      handOver()
    },
  )

  async function load(by: 'button' | 'pull' = 'button') {
    asking.value = by
    error.value = ''
    try {
      await loadNewest(storeId.value)
    } catch (failure) {
      error.value = (failure instanceof VideoError && failure.message) || '监控通道加载失败，请稍后重试'
      if (!(failure instanceof VideoError)) logMistake(failure)
    }
    asking.value = undefined
  }

  /** Loads the cameras of the current store if it has changed. True if it has. */
  function followStore() {
    const now = currentStoreId()
    if (isSame(now, storeId.value)) return false
    storeId.value = now
    known.value = nothing()
    void load()
    return true
  }

  void load()
  return { known, error, asking, load, followStore, handOver }
}
