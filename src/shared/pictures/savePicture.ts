import { whenIdle } from '@/platform/chunks'
import { fileFromDataUrl, saveToAlbum } from '@/platform/files'
import { download } from '@/platform/http'
import { pageInFront } from '@/platform/pages'
import { fetchDrawing, pictureOf } from '@/platform/snapshot'
import { logMistake } from '@/shared/lib/logMistake'

/** For pages that can be saved as pictures: loads the code that draws them before it is needed. */
export const prepareDrawing = () => whenIdle(() => void fetchDrawing().catch(() => undefined))

type Source = HTMLElement | File | string

async function fileOf(source: Source, name: string, width?: number) {
  if (source instanceof File) return source
  if (typeof source !== 'string') return pictureOf(source, { name, width })
  // an empty address would load the app itself
  if (!source) throw new Error('the picture has no address')
  if (source.startsWith('data:')) return fileFromDataUrl(source, `${name}.png`)
  const { status, file } = await download(source, source.split(/[?#]/)[0].split('/').at(-1) || name)
  if (status !== 200) throw new Error(`the picture answers ${status}`)
  return file
}

/**
 * Saves a part of the page, a file or the picture at an address into the phone's album, and says how that went.
 * False if it failed, and also if the part has left the page: then nothing is said.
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
    /** Shows a tick above the toast. */
    mark?: 'done'
    /** The part's real width, if the screen shows it in another size. */
    width?: number
  } = {},
) {
  const page = pageInFront()
  const endWaiting = page.loading(saving)
  try {
    const file = await fileOf(source, name, width)
    if (!file) return false
    await saveToAlbum(file)
    page.toast(saved, { mark })
    return true
  } catch (error) {
    logMistake(error)
    page.toast(failed)
    return false
  } finally {
    endWaiting()
  }
}

/** Saves several pictures at once, and returns those that could not be loaded. */
export async function savePictures<Picture extends { url: string }>(pictures: Picture[]) {
  const page = pageInFront()
  const endWaiting = page.loading('保存中...')
  const keep = async ({ url }: Picture, place: number) =>
    saveToAlbum((await fileOf(url, `picture-${place + 1}`)) as File)
  const ends = await Promise.allSettled(pictures.map(keep))
  endWaiting()
  const failed = pictures.filter((_, place) => ends[place].status === 'rejected')
  const saved = pictures.length - failed.length
  const partly = saved ? `已保存${saved}张，${failed.length}张失败` : '保存失败！'
  page.toast(failed.length ? partly : '保存成功！')
  return failed
}
