export type { default as Hls } from 'hls.js'

/** Large, and needed by few: loaded when a stream is about to come. */
export const loadHls = async () => (await import('hls.js/light')).default
