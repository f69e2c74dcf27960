import { type ApiResponse, done, LoginExpired } from '@/api/request'
import { ask, toast } from '@/platform/overlays'
import { usePage } from '@/platform/pages'
import { logMistake } from '@/shared/lib/logMistake'
import type { VoucherPlatform } from './platforms'

const UNKNOWN = '网络异常，请到核销记录查看是否已开单'

/**
 * Sends the order of one voucher. When nobody answers it may have been made all the same: from then on the form sends
 * nothing more, and the records tell what went through.
 */
export function useVoucherOnce() {
  const page = usePage()
  let isUnknown = false

  return {
    isUnknown: () => isUnknown,
    async showRecords({ checkType }: VoucherPlatform) {
      if (await ask({ text: UNKNOWN, yes: '查看核销记录' }))
        await page.replace('/pages/home/meiTuan/list', { checkType })
    },
    /** `hasCome` tells the back end's answer from one without what was asked for. */
    async send<Info>(order: () => Promise<ApiResponse<Info>>, hasCome: (info: Info) => unknown = () => true) {
      const answer = await order().catch((error: unknown) => {
        if (error instanceof LoginExpired) throw error
        logMistake(error)
      })
      isUnknown = !answer || answer.code === undefined || (answer.code == 0 && !hasCome(answer.info))
      if (answer && !isUnknown) return (await done(answer)).info
      toast(UNKNOWN, { duration: 4000 })
      throw undefined
    },
  }
}
