/** "missing": no WeChat here, nor anything in its place. */
export type Shared = 'sent' | 'cancelled' | 'failed' | 'missing'

/** A browser offers its own list of apps, WeChat among them on a phone. */
async function offer(data: ShareData): Promise<Shared> {
  if (!navigator.share || navigator.canShare?.(data) === false) return 'missing'
  try {
    await navigator.share(data)
    return 'sent'
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? 'cancelled' : 'failed'
  }
}

export const shareLink = ({
  title,
  text,
  address,
}: {
  title: string
  text: string
  address: string
  picture?: string
}) => offer({ title, text, url: address })

/** Pictures go to WeChat from the phone's app alone: no browser can put one into a chat or the timeline. */
export const isWeChatShareSupported: () => boolean = () => false
/** A file, or the address of a picture. */
export const sharePicture: (picture: File | string, to: 'chat' | 'timeline') => Promise<Shared> = () =>
  Promise.resolve('missing')

export interface MiniProgramCard {
  title: string
  picture: string
  /** The mini program's id and the page in it. */
  program: string
  path: string
  version: 'release' | 'trial' | 'develop'
  /** Opens where the receiver's WeChat cannot show the card. */
  address: string
}
/** Only the phone's app can send one. */
export const shareMiniProgram: (card: MiniProgramCard) => Promise<Shared> = () => Promise.resolve('missing')
