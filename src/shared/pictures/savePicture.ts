import { fileFromDataUrl, saveToAlbum } from '@/platform/files'
import { download } from '@/platform/http'
import { loading, toast } from '@/platform/overlays'
import { whenIdle } from '@/platform/programs'
import { fetchDrawing, pictureOf } from '@/platform/snapshot'
import { logMistake } from '@/shared/lib/logMistake'

/** For pages whose parts are saved as pictures: the program comes ahead of the tap that needs it. */
export const prepareDrawing = () => whenIdle(() => void fetchDrawing().catch(() => undefined))

type Source = HTMLElement | File | string

async function fileOf(source: Source, name: string, width?: number) {
  if (source instanceof File) return source
  if (typeof source !== 'string') return pictureOf(source, { name, width })
  // an empty address is that of the app itself
  if (!source) throw new Error('the picture has no address')
  if (source.startsWith('data:')) return fileFromDataUrl(source, `${name}.png`)
  const { status, file } = await download(source, source.split(/[?#]/)[0].split('/').at(-1) || name)
  if (status !== 200) throw new Error(`the picture answers ${status}`)
  return file
}

/**
 * Puts a part of the page, a file or what lies at an address into the phone's album, and says how that went. False as
 * well when the part has left the page meanwhile: then there is nobody to tell.
 */
export async function savePicture(
  source: Source,
  {
    saving = '保存中...',
    saved = '保存成功！',
    failed = '保存失败！',
    name = 'picture',
    mark,
    width,
  }: {
    saving?: string
    saved?: string
    failed?: string
    name?: string
    /** Stands above the words of success. */
    mark?: 'done'
    /** Its own, for a part that the screen shows smaller or larger than it is. */
    width?: number
  } = {},
) {
  const endWaiting = loading(saving)
  try {
    const file = await fileOf(source, name, width)
    if (!file) return false
    await saveToAlbum(file)
    toast(saved, { mark })
    return true
  } catch (error) {
    logMistake(error)
    toast(failed)
    return false
  } finally {
    endWaiting()
  }
}

/** Several of them side by side; it has gone well when all of them have. */
export async function savePictures(addresses: string[]) {
  const endWaiting = loading('保存中...')
  const keep = async (address: string, place: number) =>
    saveToAlbum((await fileOf(address, `picture-${place + 1}`)) as File)
  const ends = await Promise.allSettled(addresses.map(keep))
  endWaiting()
  toast(ends.every(({ status }) => status === 'fulfilled') ? '保存成功！' : '保存失败！')
}
