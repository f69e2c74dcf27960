import { isIphone } from '@/platform/device'

export type { default as Hls } from 'hls.js'

/** The stream player is large and few people need it, so it is loaded when a stream is about to play. */
export const loadHls = async () => (await import('hls.js/light')).default

/** Loads the player while the stream's address is being asked for. If this fails, playing loads it again. */
export function prepareStreams() {
  if (!isIphone()) loadHls().catch(() => {})
}
