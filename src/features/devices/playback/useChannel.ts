import { computed, onScopeDispose, ref, type Ref, shallowRef } from 'vue'
import { type CameraDetail, fetchCameraDetail, fetchCameraSnapshot, VideoError } from '@/api/equipmentVideo'
import { validateSnapshotDataUrl } from '@/api/videoChecks'
import { isSame } from '@/shared/lib/isSame'

const states: unknown[] = ['ready', 'unbound', 'disabled', 'unavailable']
const NOT_REACHED = '连接视频服务失败，请稍后重试。'

/** Whether the camera that is shown can be watched, and how it looks at this moment. */
export function useChannel(cameraId: Ref<string>, session: { isLocked: Ref<boolean>; playUrl: Ref<string> }) {
  const detail = shallowRef<CameraDetail>()
  const problem = ref('')
  const isLoading = ref(false)
  const snapshot = shallowRef({ picture: '', time: '' })
  const isSnapping = ref(false)
  /** Marks the latest request for the channel's state; answers to older ones are dropped. */
  let asked: symbol | undefined
  let snapping: symbol | undefined
  let isGone = false
  onScopeDispose(() => {
    isGone = true
    asked = snapping = undefined
  })

  const isReady = computed(() => detail.value?.status === 'ready')

  function dropSnapshot() {
    snapping = undefined
    isSnapping.value = false
    snapshot.value = { picture: '', time: '' }
  }

  /** Loads the camera's state. True if it can be watched now. */
  async function load() {
    const id = cameraId.value
    if (!id || isGone) return false
    const own = (asked = Symbol(id))
    detail.value = undefined
    problem.value = ''
    dropSnapshot()
    isLoading.value = true
    try {
      const answer = await fetchCameraDetail(id)
      if (asked !== own) return false
      if (!isSame(answer?.cameraId, id) || !states.includes(answer?.status)) throw new VideoError('')
      detail.value = answer
    } catch (error) {
      if (asked !== own) return false
      problem.value = (error instanceof VideoError && error.rejected && error.message) || NOT_REACHED
    }
    isLoading.value = false
    return isReady.value
  }

  /** Shows the camera's last still picture; with `isNew` it takes another. After a failure the old one stays. */
  async function snap(isNew = false) {
    if (isSnapping.value || !isReady.value || session.isLocked.value) return
    const own = (snapping = Symbol())
    isSnapping.value = true
    const answer = await fetchCameraSnapshot(cameraId.value, isNew).catch(() => undefined)
    if (snapping !== own) return
    isSnapping.value = false
    const picture = validateSnapshotDataUrl(answer?.imageDataUrl)
    const time = /T(\d\d:\d\d:\d\d)/.exec(String(answer?.capturedAt))?.[1] ?? ''
    if (picture && !session.playUrl.value) snapshot.value = { picture, time }
  }

  return {
    detail,
    problem,
    isLoading,
    isReady,
    /** Why the camera can or cannot be watched, in words. */
    state: computed(() => {
      if (problem.value || detail.value?.message) return problem.value || detail.value!.message!
      return cameraId.value ? '正在读取通道详情…' : '未选择监控通道'
    }),
    snapshot,
    isSnapping,
    load,
    snap,
  }
}
