import { readFile } from 'node:fs/promises'
import { join } from 'node:path'

// Six seconds of a lobby, repeated for ever. All pieces are the same except for their time stamps.
const SECONDS = 6
const TICKS_A_SECOND = 10_240

const picture = (name: string) => readFile(join(import.meta.dirname, '../pictures', name))
export const still = () => picture('lobby.jpg')

/** The playlist at this moment. It ends if the picture `lasts` for a time; a live one does not. */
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

/** A file of the stream that began at `begun`; undefined if there is no such file. */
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
