import { randomId } from './randomId'
import { store, stored } from './storage'

export interface PushPayload {
  /** Names the screen to open. */
  page?: string
  content?: string
  [key: string]: unknown
}

export interface PushMessage {
  /** The record, or its JSON text. */
  payload?: PushPayload | string
  title?: string
  /** "receive": it reached the running app past the system's notification service. */
  type?: string
  /** The part that Apple's notification service adds. */
  aps?: unknown
}

declare module './storage' {
  interface StoredValues {
    browserPushId: string
  }
}
declare global {
  interface WindowEventMap {
    pushmessage: CustomEvent<PushMessage>
    pushtap: CustomEvent<PushMessage>
  }
}

/** This device's address in the push service; a browser, which has none, keeps one that it made up. */
export function askPushClientId(): Promise<string> {
  // whoever shares the page's storage may have written something else there
  const known: unknown = stored('browserPushId')
  if (typeof known === 'string' && known) return Promise.resolve(known)
  const id = randomId()
  store('browserPushId', id)
  return Promise.resolve(id)
}

function hear(name: 'pushmessage' | 'pushtap', run: (message: PushMessage) => void) {
  const listener = (event: CustomEvent<PushMessage>) => run(event.detail)
  addEventListener(name, listener)
  return () => removeEventListener(name, listener)
}
/** A message has reached the running app. In a browser it comes as the window's event `pushmessage`. */
export const onPushMessage = (run: (message: PushMessage) => void) => hear('pushmessage', run)
/** The person has tapped a notification. */
export const onPushTap = (run: (message: PushMessage) => void) => hear('pushtap', run)

/** The entrance for whoever brings messages to the open app. */
export const deliverPush = (message: PushMessage) => dispatchEvent(new CustomEvent('pushmessage', { detail: message }))

/** A notification made by the app itself. Nothing appears where the person or the browser allows none. */
export async function notifyLocally({
  title = '',
  content = '',
  payload,
}: {
  title?: string
  content?: string
  payload: string
}) {
  try {
    if ((await Notification.requestPermission()) !== 'granted') return
    const notice = new Notification(title, { body: content })
    notice.onclick = () => {
      window.focus()
      dispatchEvent(new CustomEvent('pushtap', { detail: { title, payload } }))
    }
  } catch {
    // browsers on phones know the word and refuse the deed
  }
}
