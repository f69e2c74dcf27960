import { dataUrlOf } from './files'
import { download } from './http'

const LONGEST_WAIT = 2500

const within = (work: Promise<unknown>) =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT))])

async function settled(picture: HTMLImageElement) {
  if (picture.complete) return
  await new Promise((resolve) => {
    picture.addEventListener('load', resolve, { once: true })
    picture.addEventListener('error', resolve, { once: true })
  })
}

/** A picture of another host would spoil the canvas, so its content is fetched first; false leaves a gap in its place. */
async function embedded(address: string) {
  if (!address.startsWith('http')) return false
  try {
    const { status, file } = await download(address, 'picture', { timeout: 8000 })
    return status === 200 && dataUrlOf(file)
  } catch {
    return false
  }
}

/**
 * Draws a part of the page as it stands there. Undefined when the part has left the page meanwhile; rejects when it
 * cannot be drawn.
 */
export async function pictureOf(
  element: HTMLElement,
  {
    scale = 2,
    type = 'image/png',
    name = 'picture',
  }: { scale?: number; type?: 'image/png' | 'image/jpeg'; name?: string } = {},
): Promise<File | undefined> {
  const [{ domToBlob }] = await Promise.all([
    import('modern-screenshot'),
    within(document.fonts.ready),
    within(Promise.all([...element.querySelectorAll('img')].map(settled))),
  ])
  if (!element.isConnected) return undefined
  const ground = getComputedStyle(element).backgroundColor
  const { visibility } = element.style
  // in a covered page everything is hidden, and the drawing would come out empty
  element.style.visibility = 'visible'
  try {
    const blob = await domToBlob(element, {
      scale,
      type,
      quality: 0.9,
      // a clear ground would turn black in a JPEG
      backgroundColor: ground === 'rgba(0, 0, 0, 0)' ? '#fff' : ground,
      fetchFn: embedded,
    })
    return element.isConnected
      ? new File([blob], `${name}.${type === 'image/png' ? 'png' : 'jpg'}`, { type })
      : undefined
  } finally {
    element.style.visibility = visibility
  }
}
