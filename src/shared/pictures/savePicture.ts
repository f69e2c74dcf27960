import { fileFromDataUrl, saveToAlbum } from '@/platform/files'
import { download } from '@/platform/http'
import { loading, toast } from '@/platform/overlays'
import { pictureOf } from '@/platform/snapshot'
import { logMistake } from '@/shared/lib/logMistake'

type Source = HTMLElement | File | string

async function fileOf(source: Source, name: string, width?: number) {
  if (source instanceof File) return source
  if (typeof source !== 'string') return pictureOf(source, { name, width })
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
    width,
  }: {
    saving?: string
    saved?: string
    failed?: string
    name?: string
    /** Its own, for a part that the screen shows smaller or larger than it is. */
    width?: number
  } = {},
) {
  const endWaiting = loading(saving)
  try {
    const file = await fileOf(source, name, width)
    if (!file) return false
    await saveToAlbum(file)
    toast(saved)
    return true
  } catch (error) {
    logMistake(error)
    toast(failed)
    return false
  } finally {
    endWaiting()
  }
}
