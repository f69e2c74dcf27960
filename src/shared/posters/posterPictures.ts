import { imageHost, posterPictures } from '@/api/settings'
import { dataUrlOf } from '@/platform/files'
import { download } from '@/platform/http'
import man from '@/shared/look/art/face-man.svg'
import woman from '@/shared/look/art/face-woman.svg'

/** For members without a picture. */
export const DEFAULT_AVATAR_OSS = { woman: posterPictures.woman || woman, man: posterPictures.man || man }

/** It lies in the address itself or beside the app. */
export const isAtHand = (src: string) => /^(data:|\/)/i.test(src)

/** Whether a page that shows it may also draw it. */
export const isCorsSafeImageUrl = (src = '') =>
  isAtHand(src) ||
  (imageHost !== '' && ['http', 'https'].some((way) => src.toLowerCase().startsWith(`${way}://${imageHost}/`)))

/** The picture itself as a data URL; the address as it came where it cannot be had, or not in time. */
export async function resolvePosterImageSrc(url?: string | null, timeoutMs = 5000): Promise<string> {
  if (!url || !/^https?:/i.test(url)) return url || ''
  const fetched = download(url, 'picture', { timeout: timeoutMs })
    .then(({ status, file }) => (status === 200 && file.size ? dataUrlOf(file) : url))
    .catch(() => url)
  // the download's own limit starts anew with every piece that comes
  return Promise.race([fetched, new Promise<string>((resolve) => setTimeout(() => resolve(url), timeoutMs))])
}
