import { readFile } from 'node:fs/promises'
import { join } from 'node:path'

// Six seconds of a lobby, over and over: each piece is the same, but for the time that it says it stands at.
const SECONDS = 6
const TICKS_A_SECOND = 10_240

const picture = (name: string) => readFile(join(import.meta.dirname, '../pictures', name))
export const still = () => picture('lobby.jpg')

/** The list of what can be played at this moment; a picture that `lasts` ends, a live one does not. */
function listOf(begun: number, lasts = Infinity) {
  const pieces = Math.ceil(lasts / SECONDS)
  const end = Math.min(Math.floor((Date.now() - begun) / 1000 / SECONDS) + 3, pieces)
  const first = Math.max(end - 4, 0)
  return [
    ...['#EXTM3U', '#EXT-X-VERSION:7', `#EXT-X-TARGETDURATION:${SECONDS}`, `#EXT-X-MEDIA-SEQUENCE:${first}`],
    '#EXT-X-MAP:URI="start.mp4"',
    ...Array.from({ length: end - first }, (_, n) => `#EXTINF:${SECONDS},\n${first + n}.m4s`),
    ...(end === pieces ? ['#EXT-X-ENDLIST'] : []),
  ].join('\n')
}

/** Each file of a stream that began at that moment; `undefined` for a name that is none. */
export async function streamFile(name: string, begun: number, lasts?: number) {
  if (name === 'index.m3u8') {
    return new Response(listOf(begun, lasts), { headers: { 'content-type': 'application/vnd.apple.mpegurl' } })
  }
  const bytes = await picture('lobby.mp4')
  const pieceAt = bytes.indexOf('moof') - 4
  if (name === 'start.mp4') return new Response(bytes.subarray(0, pieceAt))
  const [, place] = /^(\d{1,9})\.m4s$/.exec(name) ?? []
  if (!place) return undefined
  const piece = bytes.subarray(pieceAt, bytes.indexOf('mfra') - 4)
  piece.writeBigUInt64BE(BigInt(Number(place) * SECONDS * TICKS_A_SECOND), piece.indexOf('tfdt') + 8)
  return new Response(piece)
}
