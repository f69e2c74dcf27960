import { randomId } from '@/platform/randomId'
import { isRelease, playbackOrigin } from './settings'

interface Address {
  protocol: string
  hostname: string
  origin: string
  pathname: string
  search: string
  hash: string
}

const ADDRESS = /^(https?):\/\/([A-Za-z\d.-]+|\[[A-Fa-f\d:]+\])(?::([1-9]\d{0,4}))?(\/[^?#]*)?(\?[^#]*)?(#[^]*)?$/
const hasOddCharacter = (text: string) =>
  text !== text.trim() || [...text].some((sign) => sign <= ' ' || sign === '\x7f' || sign === '\\')

/** Stricter than the browser's own reader, which mends what it gets and would let a doubtful address pass. */
function parseStrictHttpUrl(text: string): Address | undefined {
  const [, scheme, name, port, pathname = '/', search = '', hash = ''] =
    (!hasOddCharacter(text) && ADDRESS.exec(text)) || []
  const host = name?.toLowerCase()
  if (!host || host === '.' || host.includes('..') || Number(port) > 65_535) return undefined
  const isUsualPort = port === { http: '80', https: '443' }[scheme]
  return {
    protocol: `${scheme}:`,
    hostname: host,
    origin: `${scheme}://${host}${port && !isUsualPort ? `:${port}` : ''}`,
    pathname,
    search,
    hash,
  }
}

const STREAM = /^\/play\/[\w-]{16,64}\/[\w-]{43}\/index\.m3u8$/

/** A stream's address as it is, if it is one of the playback service's own. No other may reach a player. */
export function validatePlayUrl(text: unknown, allowedOrigin = playbackOrigin): string {
  const address = typeof text === 'string' ? parseStrictHttpUrl(text) : undefined
  const allowed = parseStrictHttpUrl(allowedOrigin)
  const isOwnMachine = !isRelease && ['127.0.0.1', 'localhost'].includes(address?.hostname ?? '')
  const isSound =
    address &&
    allowed &&
    allowed.pathname + allowed.search + allowed.hash === '/' &&
    address.origin === allowed.origin &&
    address.search + address.hash === '' &&
    (address.protocol === 'https:' || isOwnMachine) &&
    STREAM.test(address.pathname)
  if (!isSound) throw new Error('播放地址校验失败，请停止会话后联系管理员。')
  return text as string
}

const JPEG = /^data:image\/jpeg;base64,[A-Za-z\d+/=]+$/

/** A snapshot's data as they are, or nothing when they are no picture that may be drawn. */
export const validateSnapshotDataUrl = (text: unknown) =>
  typeof text === 'string' && text.length >= 32 && text.length <= 900_000 && JPEG.test(text) ? text : ''

/** What makes the wish for a session repeatable. */
export const generateRequestId = randomId

const EIGHT_HOURS = 28_800_000

/** "2026-03-01": the day that it is in Beijing at that instant, wherever the phone is. */
export const chinaDate = (instant: Date | number = Date.now()) =>
  new Date(Number(instant) + EIGHT_HOURS).toISOString().slice(0, 10)
