import { onMounted, onScopeDispose, readonly, ref, type Ref } from 'vue'
import { usePage } from './pages'

export type CameraSide = 'front' | 'back'

const facing: Record<CameraSide, string> = { front: 'user', back: 'environment' }

/**
 * Shows what the camera sees in a `<video muted playsinline>` that fills its box, from the page's first drawing to its
 * end, and never while the page is out of sight. It hears nothing.
 */
export function useCameraPreview(video: Readonly<Ref<HTMLVideoElement | undefined>>, first: CameraSide = 'back') {
  const page = usePage()
  const status = ref<'starting' | 'on' | 'missing'>('starting')
  let side = first
  let stream: MediaStream | undefined
  /** Counts the starts: a camera may come when another one has been asked for, or when the page has gone. */
  let newest = 0

  const close = (opened?: MediaStream) => opened?.getTracks().forEach((track) => track.stop())
  function stop() {
    newest++
    close(stream)
    stream = undefined
  }

  async function start() {
    stop()
    const picture = video.value
    if (!picture) return
    const own = newest
    const lose = () => {
      if (own !== newest) return
      stop()
      status.value = 'missing'
    }
    status.value = 'starting'
    try {
      const opened = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: facing[side], width: { ideal: 1920 }, height: { ideal: 1080 } },
      })
      if (own !== newest) return close(opened)
      stream = opened
      // another app may take the camera away
      for (const track of opened.getTracks()) track.addEventListener('ended', lose)
      picture.srcObject = opened
      await picture.play()
      if (own === newest) status.value = 'on'
    } catch {
      lose()
    }
  }

  let isPaused = false
  page.on('hide', () => {
    isPaused = true
    stop()
  })
  page.on('show', () => {
    if (isPaused) void start()
    isPaused = false
  })
  onMounted(start)
  onScopeDispose(stop)

  return {
    /** 'missing': there is none, or it may not be used. */
    status: readonly(status),
    /** Asks for the camera again. */
    start,
    /** From the front to the back, or the other way round. */
    turn() {
      side = side === 'front' ? 'back' : 'front'
      return start()
    },
    /** What is seen just now, as a JPEG; nothing without a picture. */
    async still(name: string, quality: number): Promise<File | undefined> {
      const { videoWidth = 0, videoHeight = 0, clientWidth = 0, clientHeight = 0 } = video.value ?? {}
      if (status.value !== 'on' || !videoWidth || !clientWidth) return undefined
      const scale = Math.max(clientWidth / videoWidth, clientHeight / videoHeight)
      const [width, height] = [clientWidth / scale, clientHeight / scale]
      const canvas = document.createElement('canvas')
      canvas.width = Math.round(width)
      canvas.height = Math.round(height)
      const [left, top] = [(videoWidth - width) / 2, (videoHeight - height) / 2]
      canvas.getContext('2d')!.drawImage(video.value!, left, top, width, height, 0, 0, canvas.width, canvas.height)
      const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
      return picture ? new File([picture], name, { type: picture.type }) : undefined
    },
  }
}
