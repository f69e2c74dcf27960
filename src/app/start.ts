import { followLogin, ownPerson } from '@/api/session'
import { goOn } from '@/platform/anew'
import { leaveApp, lockPortrait, onForeground } from '@/platform/device'
import { startPages } from '@/platform/pages'
import { stored } from '@/platform/storage'
import { APP_Launch, readPhone } from '@/shared/session/launch'
import { checkDevice } from '@/shared/session/oneDevice'
import { pages } from './registry'

export function start() {
  goOn()
  followLogin()
  void lockPortrait()
  if (stored('ConsentAgreement')) APP_Launch()
  void readPhone()
  void checkDevice()
  onForeground(() => void checkDevice())
  return startPages({
    pages,
    entry: '/pages/LaunchPage/LaunchPage',
    home: '/pages/index/index',
    isSignedIn: () => Boolean(stored('token')),
    person: ownPerson,
    leaveApp,
  })
}
