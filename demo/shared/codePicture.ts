/*
 * Draws a text as a QR code and packs it into a PNG by hand: the grid becomes rows of grey pixels,
 * which are compressed and wrapped in chunks.
 */
import { crc32, deflateSync } from 'node:zlib'
import { encode } from 'uqr'

const number = (value: number) => {
  const bytes = Buffer.alloc(4)
  bytes.writeUInt32BE(value)
  return bytes
}

/**
 * The length counts only the content, while the checksum covers the name as well.
 */
function chunk(name: string, content: Buffer) {
  const body = Buffer.concat([Buffer.from(name), content])
  return Buffer.concat([number(content.length), body, number(crc32(body))])
}

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
const EIGHT_BITS_OF_GREY = Buffer.from([8, 0, 0, 0, 0])

/** The text as a QR code: a PNG in base64, with about the width that was asked for. */
export function codePicture(text: string, width: number) {
  const { size, data } = encode(text, { ecc: 'M', border: 0 })
  // Whole pixels per module keep the edges sharp: width 200 with 33 modules gives 6, so 198
  // pixels.
  const dot = Math.max(1, Math.floor(width / size))
  const lines = data.flatMap((row) => {
    // Each PNG row starts with a filter byte; 0 means unfiltered.
    const line = Buffer.from([0, ...row.flatMap((isDark) => Array<number>(dot).fill(isDark ? 0 : 255))])
    return Array<Buffer>(dot).fill(line)
  })
  const head = Buffer.concat([number(size * dot), number(size * dot), EIGHT_BITS_OF_GREY])
  return Buffer.concat([
    SIGNATURE,
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(Buffer.concat(lines))),
    chunk('IEND', Buffer.alloc(0)),
  ]).toString('base64')
}
