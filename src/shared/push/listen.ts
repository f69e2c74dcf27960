import { platformName } from '@/platform/device'
import { pagesArrived } from '@/platform/pages'
import { notifyLocally, onPushMessage, onPushTap, type PushMessage } from '@/platform/push'
import { stored } from '@/platform/storage'
import { logMistake } from '@/shared/lib/logMistake'
import { JS_NavTo, readPayload } from './notices'

/** On iOS, shows a message as a notification if the system has not done so. */
function showNotification({ aps, type, title, payload }: PushMessage) {
  const record = readPayload(payload)
  if (aps || type !== 'receive' || !record || !stored('token')) return
  void notifyLocally({ title, content: record.content, payload: JSON.stringify(record) })
}

let turn: Promise<unknown> = Promise.resolve()

/** Opens a message's page. Several messages may come at once, so each waits until the page before it is there. */
const openPage = ({ payload = {} }: PushMessage) => {
  turn = turn
    .then(pagesArrived)
    .then(() => JS_NavTo(payload))
    .catch(logMistake)
}

/** On iOS a message opens its page when it is tapped, on other phones as soon as it arrives. */
export function listenToPush() {
  if (platformName() === 'ios') {
    onPushTap(openPage)
    onPushMessage(showNotification)
  } else onPushMessage(openPage)
}
