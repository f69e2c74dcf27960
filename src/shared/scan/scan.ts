import { infoOf, isRefused, LoginExpired } from '@/api/request'
import { isSignMemberGrouping } from '@/api/signIns'
import { scanMemberActivityRecord } from '@/api/tickets'
import type { EventName, News } from '@/platform/events'
import { pageInFront, type Route } from '@/platform/pages'
import { scanCode } from '@/platform/scanner'
import { useBusy } from '@/shared/composables/useBusy'
import { hasTried } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { readScannedText } from '@/shared/lib/scannedText'
import { CHECK_APP_PERMISSION } from '@/shared/session/appPermission'

declare module '@/platform/events' {
  interface Events {
    /** Tells the page of a training that a scanned code has opened it. */
    TrainingCodeScanned: undefined
  }
}

type Page = ReturnType<typeof pageInFront>

async function checkTicket(text: string, page: Page) {
  const { id, activityId, memberId } = readScannedText(text)
  const info = await infoOf(scanMemberActivityRecord({ id, activityId, memberId }))
  // whoever has just verified it himself without an answer confirms it there once more, and reads that it worked
  const isOpen = isSame(info?.code, 0) || hasTried(['ticket', id, activityId, memberId])
  if (isOpen) await page.open('/pages/activity/detail', { id, memberId, activityId })
  else await page.open('/pages/activity/verifyStatus', { status: 2, msg: info?.msg })
}

async function signGroupIn(text: string, page: Page) {
  const { id: planId, groupClassId, signNumber } = readScannedText(text)
  const id = planId || groupClassId
  const answer = await isSignMemberGrouping({ groupingPlanId: id }).catch((error: unknown) => {
    if (error instanceof LoginExpired) page.toast(error.message)
    throw error
  })
  if (isRefused(answer)) return page.toast(`签到失败:${answer.msg ?? ''}`)
  const info = await infoOf(answer)
  if (!info?.isAuthority) await page.open('/pages/teamPrivateSign/comfirmStatus', { tips: '请联系门店开通签到权限' })
  else if (isSame(info.coachIsSigned, 0)) await page.open('/pages/teamPrivateSign/comfirmSign', { id, signNumber })
  else await page.open('/pages/teamPrivateSign/comfirmStatus', { tips: '课程已完成签到' })
}

/** Opens a page with the code's own query, which is not decoded. */
const openWithQuery =
  <N extends EventName = never>(route: Route, tell?: News<N>) =>
  (text: string, page: Page) =>
    page.openTarget(`${route}?${text.split('?')[1] ?? ''}`, tell)

/** Only this code has an encoded address in its query. */
function signGroupClass(text: string, page: Page) {
  const { groupClassId, temSignImgUrl } = readScannedText(text)
  return page.open('/pages/global/groupSign/groupSign', { groupClassId, temSignImgUrl: decoded(temSignImgUrl) })
}

function decoded(text?: string) {
  try {
    return text && decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The codes that the app knows, each by a text that it contains. The first one that fits counts. */
const ways: [mark: string, follow: (text: string, page: Page) => Promise<unknown>][] = [
  ['staffAdmin:verify', checkTicket],
  ['teamPrivate:verify', signGroupIn],
  ['training:activities', openWithQuery('/pages/home/TrainingData/sign', ['TrainingCodeScanned'])],
  ['GiftPackGoods:Open', openWithQuery('/pages/giftPack/activate')],
  ['/pages/Admin/courseSign/courseSign', signGroupClass],
]

const scanning = useBusy()

/** For every scan button. Unknown codes do nothing. */
export const SCAN_CODE = () =>
  scanning.run(async () => {
    if (!(await CHECK_APP_PERMISSION({ tips: "需要申请您的相机/相册权限用于'扫一扫'识别功能" }))) return
    const scan = await scanCode()
    if (scan?.kind !== 'QR_CODE') return
    const way = ways.find(([mark]) => scan.text.includes(mark))
    if (!way) return
    const page = pageInFront()
    const endLoading = page.loading()
    await way[1](scan.text, page).finally(endLoading)
  })
