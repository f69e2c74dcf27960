import { whenIdle } from '@/platform/chunks'
import { fileFromDataUrl, saveToAlbum } from '@/platform/files'
import { download } from '@/platform/http'
import { loading, toast } from '@/platform/overlays'
import { fetchDrawing, pictureOf } from '@/platform/snapshot'
import { logMistake } from '@/shared/lib/logMistake'

/** For pages whose parts are saved as pictures: the chunk that draws comes ahead of the tap that needs it. */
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
    /** A tick above the words of success. */
    mark?: 'done'
    /** The part's real width, where the screen shows it smaller or larger. */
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

/** Several of them side by side; gives back those that could not be had. */
export async function savePictures<Picture extends { url: string }>(pictures: Picture[]) {
  const endWaiting = loading('保存中...')
  const keep = async ({ url }: Picture, place: number) =>
    saveToAlbum((await fileOf(url, `picture-${place + 1}`)) as File)
  const ends = await Promise.allSettled(pictures.map(keep))
  endWaiting()
  const failed = pictures.filter((_, place) => ends[place].status === 'rejected')
  const saved = pictures.length - failed.length
  const partly = saved ? `已保存${saved}张，${failed.length}张失败` : '保存失败！'
  toast(failed.length ? partly : '保存成功！')
  return failed
}
