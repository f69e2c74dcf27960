import { computed, inject, nextTick, onMounted, onScopeDispose, provide, readonly, ref } from 'vue'
import { NothingCame, voiceOf } from '@/api/request'
import { saveToAlbum } from '@/platform/files'
import { loading, toastFrom } from '@/platform/overlays'
import { isWeChatShareSupported } from '@/platform/share'
import { pictureOf } from '@/platform/snapshot'
import { pageKey } from '@/platform/stack'
import type { Answered } from '@/shared/composables/useAnswer'
import { useWaiting } from '@/shared/composables/useWaiting'
import { logMistake } from '@/shared/lib/logMistake'
import { prepareDrawing } from '@/shared/pictures/savePicture'
import { waitsForKey } from './PosterPicture.vue'
import { POSTER_WIDTH } from './PosterSheet.vue'
import { sharePosterImage } from './sharePosterImage'

export type PosterWay = 'chat' | 'timeline' | 'album'
export type Poster = ReturnType<typeof usePoster>

const LONGEST_DRAWING = 20_000

interface PosterPlan {
  /** The file name of a saved picture. */
  name: string
  /** Must change with whatever the poster shows: the picture is drawn once for each key. */
  key: () => string
  /** Without this answer there is nothing to draw. */
  needs: Answered
  /** The drawing waits for this answer too, but can do without it. */
  awaits: Answered
}

/** A part of the page as a picture. It is drawn once, and can then be saved or sent to WeChat any number of times. */
export function usePoster({ name, key, needs, awaits }: PosterPlan) {
  const page = inject(pageKey, undefined)
  const element = ref<HTMLElement>()
  const isBusy = ref(false)
  const whileUploading = useWaiting('正在分享...')
  let kept: { key: string; picture: File } | undefined
  /** Counts the taps, so that a picture is only used for the tap that asked for it. */
  let lastTap = 0

  const coming = new Set<Promise<unknown>>()
  provide(waitsForKey, (picture) => {
    coming.add(picture)
    void picture.finally(() => coming.delete(picture))
  })
  onMounted(prepareDrawing)
  onScopeDispose(() => {
    lastTap++
    kept = undefined
  })

  async function allCame() {
    if (needs.status === 'failed') await needs.retry()
    await Promise.all([needs.answered(), awaits.answered()])
    if (needs.status === 'failed') throw new NothingCame()
    await nextTick()
    await Promise.all(coming)
    await nextTick()
  }

  /** Draws the poster. Undefined after a failure, or if another tap has followed. */
  async function draw(tap: number) {
    let isLate = false
    const endWaiting = loading('请稍等...', page)
    const giveUp = (words: string) => {
      endWaiting()
      if (tap !== lastTap) return
      isBusy.value = false
      toastFrom(page, words)
    }
    const timer = setTimeout(() => {
      isLate = true
      giveUp('绘制超时，请重试')
    }, LONGEST_DRAWING)
    try {
      await allCame()
      if (isLate || tap !== lastTap) return undefined
      const drawnKey = key()
      const picture = await pictureOf(element.value!, { width: POSTER_WIDTH, scale: 3, type: 'image/jpeg', name })
      const isCurrent = key() === drawnKey
      if (!picture || tap !== lastTap || (isLate && !isCurrent)) return undefined
      if (isCurrent) kept = { key: drawnKey, picture }
      return picture
    } catch (error) {
      logMistake(error)
      if (!isLate) giveUp('绘制失败，请重试')
    } finally {
      clearTimeout(timer)
      endWaiting()
    }
  }

  async function deliver(picture: File, way: PosterWay) {
    if (way !== 'album') {
      const trouble = await sharePosterImage(picture, way, (work) => whileUploading(() => voiceOf(page)(work)))
      return trouble ? toastFrom(page, trouble) : toastFrom(page, '分享成功！', { mark: 'done' })
    }
    try {
      await saveToAlbum(picture)
      toastFrom(page, '保存成功！', { mark: 'done' })
    } catch (error) {
      logMistake(error)
      toastFrom(page, '保存失败，请检查相册权限')
    }
  }

  async function send(way: PosterWay) {
    if (way !== 'album' && !isWeChatShareSupported()) return toastFrom(page, '请先保存图片，或在员工 App 中分享到微信')
    if (isBusy.value) return
    isBusy.value = true
    const tap = ++lastTap
    const picture = kept?.key === key() ? kept.picture : await draw(tap)
    if (picture) {
      // the picture may have come after the button was free again
      isBusy.value = true
      await deliver(picture, way)
    }
    if (tap === lastTap) isBusy.value = false
  }

  /** 'loading' until both answers have come, so that the poster appears as a whole. */
  const status = computed(() => (needs.status === 'there' && awaits.status === 'loading' ? 'loading' : needs.status))

  return { element, status, retry: needs.retry, isBusy: readonly(isBusy), send }
}
