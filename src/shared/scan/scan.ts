import { LoginExpired } from '@/api/request'
import { isSignMemberGrouping } from '@/api/signIns'
import { scanMemberActivityRecord } from '@/api/tickets'
import { loading, toast } from '@/platform/overlays'
import { open, openTarget, type Route } from '@/platform/pages'
import { scanCode } from '@/platform/scanner'
import { useBusy } from '@/shared/composables/useBusy'
import { readScannedText } from '@/shared/lib/scannedText'
import { CHECK_APP_PERMISSION } from '@/shared/session/appPermission'

async function checkTicket(text: string) {
  const { id, activityId, memberId } = readScannedText(text)
  const { code, info } = await scanMemberActivityRecord({ id, activityId, memberId })
  if (code != 0) return
  if (info?.code == 0) await open('/pages/activity/detail', { id, memberId, activityId })
  else await open('/pages/activity/verifyStatus', { status: 2, msg: info?.msg })
}

async function signGroupIn(text: string) {
  const { id: planId, groupClassId, signNumber } = readScannedText(text)
  const id = planId || groupClassId
  const { code, msg, info } = await isSignMemberGrouping({ groupingPlanId: id }).catch((error: unknown) => {
    if (error instanceof LoginExpired) toast(error.message)
    throw error
  })
  if (code != 0) return toast(`签到失败:${msg ?? ''}`)
  if (!info?.isAuthority) await open('/pages/teamPrivateSign/comfirmStatus', { tips: '请联系门店开通签到权限' })
  else if (info.coachIsSigned == 0) await open('/pages/teamPrivateSign/comfirmSign', { id, signNumber })
  else await open('/pages/teamPrivateSign/comfirmStatus', { tips: '课程已完成签到' })
}

/** Hands the code's query on as it stands. */
const openWithQuery = (route: Route) => (text: string) => openTarget(`${route}?${text.split('?')[1] ?? ''}`)

/** The codes that the app knows, by what they contain; the first that fits decides. */
const ways: [mark: string, follow: (text: string) => Promise<unknown>][] = [
  ['staffAdmin:verify', checkTicket],
  ['teamPrivate:verify', signGroupIn],
  ['training:activities', openWithQuery('/pages/home/TrainingData/sign')],
  ['GiftPackGoods:Open', openWithQuery('/pages/giftPack/activate')],
  ['/pages/Admin/courseSign/courseSign', openWithQuery('/pages/global/groupSign/groupSign')],
]

const scanning = useBusy()

/** For every scan button. A code that is not ours does nothing. */
export const SCAN_CODE = () =>
  scanning.run(async () => {
    if (!(await CHECK_APP_PERMISSION({ tips: "需要申请您的相机/相册权限用于'扫一扫'识别功能" }))) return
    const scan = await scanCode()
    if (scan?.kind !== 'QR_CODE') return
    const way = ways.find(([mark]) => scan.text.includes(mark))
    if (!way) return
    const endLoading = loading()
    await way[1](scan.text).finally(endLoading)
  })
