import { dataUrlOf } from './files'
import { download } from './http'

const LONGEST_WAIT = 2500
/** In pixels. */
const LARGEST_CANVAS = 16_777_216

/**
 * What a picture does without, since copying it takes most of the time: variables, which have done their work, whatever
 * moves, and what "left" and "top" say as well.
 */
const UNSEEN =
  /^(--|animation|transition|scroll|overscroll|timeline|view-|offset|anchor|contain|will-change|cursor|touch|user-select|pointer|app-region|break|orphans|widows|page)|(^|-)(block|inline)(-|$)/

const within = (work: Promise<unknown>) =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT))])

async function settled(picture: HTMLImageElement) {
  if (picture.complete) return
  await new Promise((resolve) => {
    picture.addEventListener('load', resolve, { once: true })
    picture.addEventListener('error', resolve, { once: true })
  })
}

/** Ahead of the first picture, so that nobody waits for it then. */
export const fetchDrawing = () => import('modern-screenshot')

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
    width,
    scale = 2,
    type = 'image/png',
    name = 'picture',
  }: {
    /** The element's real width, where the screen shows it smaller or larger. */
    width?: number
    scale?: number
    type?: 'image/png' | 'image/jpeg'
    name?: string
  } = {},
): Promise<File | undefined> {
  const [{ domToBlob }] = await Promise.all([
    fetchDrawing(),
    within(document.fonts.ready),
    within(Promise.all([...element.querySelectorAll('img')].map(settled))),
  ])
  if (!element.isConnected) return undefined
  const seen = element.getBoundingClientRect()
  const zoom = width ? width / seen.width : 1
  const size = { width: seen.width * zoom, height: seen.height * zoom }
  const looks = getComputedStyle(element)
  const ground = looks.backgroundColor
  const { visibility } = element.style
  // in a covered page everything is hidden, and the drawing would come out empty
  element.style.visibility = 'visible'
  try {
    const blob = await domToBlob(element, {
      ...size,
      // a longer one comes out empty on iPhones
      scale: Math.min(scale, Math.sqrt(LARGEST_CANVAS / (size.width * size.height))),
      type,
      quality: 0.9,
      // a clear ground would turn black in a JPEG
      backgroundColor: ground === 'rgba(0, 0, 0, 0)' ? '#fff' : ground,
      fetchFn: embedded,
      includeStyleProperties: [...looks].filter((property) => !UNSEEN.test(property)),
    })
    // a phone that cannot write the type asked for writes a PNG
    const ending = blob.type === 'image/jpeg' ? 'jpg' : 'png'
    return element.isConnected ? new File([blob], `${name}.${ending}`, { type: blob.type }) : undefined
  } finally {
    element.style.visibility = visibility
  }
}
