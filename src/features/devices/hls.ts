import { isIphone } from '@/platform/device'

export type { default as Hls } from 'hls.js'

/** Large, and needed by few: loaded when a stream is about to come. */
export const loadHls = async () => (await import('hls.js/light')).default

/** While a stream is still being asked for; whoever plays it asks again. */
export function prepareStreams() {
  if (!isIphone()) loadHls().catch(() => {})
}
