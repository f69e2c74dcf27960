import { layOver } from './layers'

const LONGEST_SIDE = 1920
/** Smaller pictures go as they are: drawing them anew would only cost sharpness. */
const SMALL = 1_000_000
/** Safari drops a download when the next one follows at once. */
const BETWEEN_DOWNLOADS = 500

/** The pictures that the person chose, none when he left without one. Phone photos come smaller than they were taken. */
export async function choosePictures({
  count = 1,
  from = 'both',
}: { count?: number; from?: 'album' | 'camera' | 'both' } = {}): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.multiple = count > 1 && from !== 'camera'
  // only phones heed it; a computer offers its files
  if (from === 'camera') input.setAttribute('capture', 'environment')
  input.hidden = true
  // Safari forgets an input that stands in no document
  document.body.append(input)
  const chosen = await new Promise<File[]>((resolve) => {
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
  })
  input.remove()
  return Promise.all(chosen.slice(0, count).map((file) => compressPicture(file)))
}

/** An element draws a photo upright in every browser, and one too large for `decode` as well. */
const loadPicture = (address: string) =>
  new Promise<HTMLImageElement>((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve(picture)
    picture.onerror = reject
    picture.src = address
  })

/** A JPEG with its longer side shortened; the file itself where that would not make it smaller or it cannot be drawn. */
async function compressPicture(file: File, { quality = 0.8, above = SMALL } = {}): Promise<File> {
  if (file.size <= above || file.type === 'image/gif') return file
  const address = fileAddress(file)
  try {
    const picture = await loadPicture(address)
    const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(picture.width * scale)
    canvas.height = Math.round(picture.height * scale)
    const pen = canvas.getContext('2d')!
    // JPEG has no transparency and would turn it black
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const smaller = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
    if (!smaller || smaller.size >= file.size) return file
    return new File([smaller], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' })
  } catch {
    return file
  } finally {
    freeAddress(address)
  }
}

/** An address that an image element can show, until `freeAddress` lets go of the file. */
export const fileAddress = (file: File) => URL.createObjectURL(file)
export const freeAddress = (address: string) => URL.revokeObjectURL(address)

/** From a canvas, or the back end's picture behind "data:image/png;base64,". Throws for any other text. */
export function fileFromDataUrl(dataUrl: string, name: string): File {
  const [, type, data] = /^data:([^;,]*)[^,]*;base64,(.*)$/s.exec(dataUrl) ?? []
  if (!data) throw new Error('not a file in base64')
  return new File([Uint8Array.from(atob(data), (sign) => sign.charCodeAt(0))], name, { type })
}

export const dataUrlOf = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error!)
    reader.readAsDataURL(file)
  })

/** Shows pictures over the whole screen, beginning with the one numbered `start`; resolves when they are closed. */
export async function previewPictures(addresses: string[], start = 0) {
  if (!addresses.length) return
  const view = await import('./PicturesView.vue')
  await layOver(view.default, { addresses, start })
}

let nextDownload: Promise<unknown> = Promise.resolve()

/** Into the phone's album; a browser downloads the file under its name. Rejects when the phone refuses. */
export async function saveToAlbum(file: File) {
  const turn = nextDownload
  nextDownload = turn.then(() => new Promise((resolve) => setTimeout(resolve, BETWEEN_DOWNLOADS)))
  await turn
  const link = document.createElement('a')
  link.href = fileAddress(file)
  link.download = file.name
  link.click()
  // the browser reads the file after the click
  setTimeout(() => freeAddress(link.href), 60_000)
}
