import { imageHost, posterPictures } from '@/api/settings'
import { dataUrlOf } from '@/platform/files'
import { download } from '@/platform/http'
import man from '@/shared/look/art/face-man.svg'
import woman from '@/shared/look/art/face-woman.svg'

/** The pictures for members who have none. */
export const DEFAULT_AVATAR_OSS = { woman: posterPictures.woman || woman, man: posterPictures.man || man }

/** Whether a picture needs no other host: it is a data URL or lies beside the app. */
export const isAtHand = (src: string) => /^(data:|\/)/i.test(src)

/** Whether a picture may be drawn, and not only shown: its host has to allow that. */
export const isCorsSafeImageUrl = (src = '') =>
  isAtHand(src) ||
  (imageHost !== '' && ['http', 'https'].some((way) => src.toLowerCase().startsWith(`${way}://${imageHost}/`)))

/** The picture as a data URL. If it cannot be loaded, or not in time, its address stays as it is. */
export async function resolvePosterImageSrc(url?: string | null, timeoutMs = 5000): Promise<string> {
  if (!url || !/^https?:/i.test(url)) return url || ''
  const fetched = download(url, 'picture', { timeout: timeoutMs })
    .then(({ status, file }) => (status === 200 && file.size ? dataUrlOf(file) : url))
    .catch(() => url)
  // the download's own time limit starts anew with every piece that comes
  return Promise.race([fetched, new Promise<string>((resolve) => setTimeout(() => resolve(url), timeoutMs))])
}
