import { askPushClientId } from '@/platform/push'
import { store, stored } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The agreements have been accepted. Before that, nothing about the device is read. */
    ConsentAgreement: true
    /** This device's id at the push service. */
    clientId: string
  }
}

const PATIENCE = 5000

let asking: Promise<string> | undefined

function known() {
  const id = stored('clientId')
  return typeof id === 'string' ? id.trim() : ''
}

/** The device's id for push messages, or an empty text; never fails. A late id is used the next time. */
export async function getPushClientId(): Promise<string> {
  if (!stored('ConsentAgreement')) return ''
  if (known()) return known()
  return (asking ??= new Promise<string>((resolve) => {
    const timer = setTimeout(() => resolve(known()), PATIENCE)
    const finish = (id: string) => {
      clearTimeout(timer)
      if (id.trim()) store('clientId', id.trim())
      resolve(known())
    }
    Promise.resolve()
      .then(askPushClientId)
      .then(finish, () => finish(''))
  }).finally(() => (asking = undefined)))
}
