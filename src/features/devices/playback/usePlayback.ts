import { computed, ref, watch } from 'vue'
import type { PlayRequest } from '@/api/equipmentVideo'
import { usePage } from '@/platform/pages'
import { refuseTaps } from '@/platform/stack'
import { stored } from '@/platform/storage'
import { isSame } from '@/shared/lib/isSame'
import { prepareStreams } from '../hls'
import { useChannel } from './useChannel'
import { usePlaySession } from './usePlaySession'
import { useRecordedDay } from './useRecordedDay'
import { useStoreCameras } from './useStoreCameras'

export type Playback = ReturnType<typeof usePlayback>

/** The playback page: a camera of the store, live or from a second of its recordings. */
export function usePlayback() {
  const page = usePage<'/pages/home/monitor/videoPlayback'>()
  const storeId = ref(String(stored('storeId') ?? ''))
  const cameraId = ref(page.query.cameraId ?? '')
  const mode = ref<PlayRequest['mode']>('live')
  /** The line below the picture, which says what happened last. */
  const message = ref('')
  const isBusy = ref(false)

  const session = usePlaySession({ storeId, cameraId, message })
  const channel = useChannel(cameraId, session)
  const store = useStoreCameras(storeId, cameraId, () => channel.detail.value?.channel?.name)
  /** Whether camera, mode, day and time are locked. */
  const isClosed = computed(() => session.isLocked.value || isBusy.value || channel.isLoading.value)
  const day = useRecordedDay({
    cameraId,
    message,
    isBusy,
    isClosed: () => isClosed.value,
    isReady: () => channel.isReady.value,
  })

  async function check() {
    if (!session.isLocked.value) message.value = ''
    // without a camera in the address, the store's list chooses its first one
    if (!cameraId.value) await store.load()
    const isReady = await channel.load()
    if (!isReady || session.isLocked.value) return
    void channel.snap()
    if (mode.value === 'playback') await day.load()
  }

  function show(id: string) {
    if (isClosed.value || !id || id === cameraId.value) return
    cameraId.value = id
    session.forget()
    day.forget()
    void check()
  }
  const place = computed(() => store.cameras.value.findIndex(({ id }) => isSame(id, cameraId.value)))
  const neighbour = (step: number) => (place.value < 0 ? undefined : store.cameras.value[place.value + step])

  function setMode(next: PlayRequest['mode']) {
    if (isClosed.value || next === mode.value) return
    mode.value = next
    if (next === 'playback') void day.load()
  }

  function play() {
    if (isClosed.value || !channel.isReady.value) return
    const isRecorded = mode.value === 'playback'
    prepareStreams()
    void session.play(mode.value, isRecorded ? day.instant.value : undefined)
  }

  page.on('hide', session.leave)
  // start and stop are the same button: a second tap would undo the first
  watch(session.isLocked, refuseTaps)
  // scrolls up to the picture when it starts
  watch(session.playUrl, (address) => address && page.scrollTo(0))

  /** Loads the list of cameras; if none is shown yet, also the state of the first one. */
  const listCameras = () => (cameraId.value ? store.load() : check())

  void session.restore()
  store.take()
  if (!store.isKnown()) void store.load()
  void check()

  return {
    cameraId,
    mode,
    message,
    isBusy,
    isClosed,
    session,
    channel,
    store,
    day,
    neighbour,
    listCameras,
    check,
    show,
    setMode,
    play,
  }
}
