import { platformName } from '@/platform/device'
import { pagesArrived } from '@/platform/pages'
import { notifyLocally, onPushMessage, onPushTap, type PushMessage } from '@/platform/push'
import { stored } from '@/platform/storage'
import { logMistake } from '@/shared/lib/logMistake'
import { JS_NavTo, readPayload } from './notices'

/** On iOS: what did not come through the system's own notifications becomes one here. */
function showNotification({ aps, type, title, payload }: PushMessage) {
  const record = readPayload(payload)
  if (aps || type !== 'receive' || !record || !stored('token')) return
  void notifyLocally({ title, content: record.content, payload: JSON.stringify(record) })
}

let turn: Promise<unknown> = Promise.resolve()

/** Several messages often come at once, and any may come during a move: each page waits for the one before it. */
const openPage = ({ payload = {} }: PushMessage) => {
  turn = turn
    .then(pagesArrived)
    .then(() => JS_NavTo(payload))
    .catch(logMistake)
}

/** iOS opens a message's page when it is tapped, everything else as soon as it arrives. */
export function listenToPush() {
  if (platformName() === 'ios') {
    onPushTap(openPage)
    onPushMessage(showNotification)
  } else onPushMessage(openPage)
}
