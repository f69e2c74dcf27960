import { upLoadFile } from '@/api/uploads'
import { onBackground, onForeground } from '@/platform/device'
import { sharePicture } from '@/platform/share'
import { isSame } from '@/shared/lib/isSame'
import { logMistake } from '@/shared/lib/logMistake'

const LONGEST_WAIT = 15_000

/** "late" after 15 seconds. Time in the background does not count: people look for a chat in WeChat meanwhile. */
function inTime<Answer>(work: Promise<Answer>): Promise<Answer | 'late'> {
  const ends: (() => void)[] = []
  const tooLate = new Promise<'late'>((resolve) => {
    let left = LONGEST_WAIT
    let since = 0
    let timer: ReturnType<typeof setTimeout>
    const goOn = () => {
      clearTimeout(timer)
      since = Date.now()
      timer = setTimeout(() => resolve('late'), left)
    }
    const rest = () => {
      clearTimeout(timer)
      left -= Date.now() - since
    }
    goOn()
    ends.push(onForeground(goOn), onBackground(rest), () => clearTimeout(timer))
  })
  return Promise.race([work, tooLate]).finally(() => ends.forEach((end) => end()))
}

/** Uploads the picture. Returns its address, or why there is none. */
async function uploaded(picture: File): Promise<{ url: string } | { trouble: string }> {
  const answer = await inTime(
    upLoadFile(picture).catch((error: unknown) => {
      logMistake(error)
      return undefined
    }),
  )
  if (answer === 'late') return { trouble: '图片上传超时，请重试' }
  if (!answer) return { trouble: '分享失败！' }
  const { code, msg, info, success, url = info?.url } = answer as typeof answer & { success?: boolean; url?: string }
  return url && (isSame(code, 0) || success) ? { url } : { trouble: msg || '图片上传失败' }
}

/**
 * Sends a picture to a WeChat chat or the timeline. If WeChat does not take the file, it is uploaded and sent by
 * its address; `upload` is called around that. Returns what went wrong, or nothing.
 */
export async function sharePosterImage(
  picture: File,
  to: 'chat' | 'timeline',
  upload: <Answer>(work: () => Promise<Answer>) => Promise<Answer>,
) {
  const first = await inTime(sharePicture(picture, to))
  if (first === 'sent') return undefined
  if (first === 'cancelled') return '已取消分享'
  const stored = await upload(() => uploaded(picture))
  if ('trouble' in stored) return stored.trouble
  const second = await inTime(sharePicture(stored.url, to))
  if (second === 'sent') return undefined
  return { late: '调起微信超时，请重试', cancelled: '已取消分享', failed: '分享失败！', missing: '分享失败！' }[second]
}
