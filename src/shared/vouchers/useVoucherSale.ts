import type { ApiResponse } from '@/api/request'
import type { Id } from '@/api/types'
import type { Redemption } from '@/api/vouchers'
import { usePage } from '@/platform/pages'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import type { VoucherPlatform } from './platforms'
import { openSale, saleOf, type VoucherSale } from './voucherSale'

/** For a form that makes a contract or an order of a voucher, of which there is one only. */
export function useVoucherSale() {
  const page = usePage()
  const once = useOnce()
  let hasTried = false

  return {
    /** True when it was sold before, by whatever form: then that sale is opened. `refiled` is the contract that is filed again. */
    async wasSold(platform: VoucherPlatform, voucher: Redemption, refiled?: Id) {
      // after an own try without an answer `sell` finds it, and goes on as after one
      const sale = hasTried ? undefined : await saleOf(platform, voucher)
      if (!sale || (refiled && isSame(sale.contract?.id, refiled))) return false
      await openSale(page, sale, { wantsToSell: true })
      return true
    },
    /** `found` reads from the sale what the lost answer would have told. */
    async sell<Info>(
      platform: VoucherPlatform,
      voucher: Redemption,
      send: () => Promise<ApiResponse<Info>>,
      found: (sale: VoucherSale) => Info | undefined,
    ): Promise<Info> {
      hasTried = true
      const { info } = await once({
        deed: ['voucherSale', platform.checkType, voucher.id],
        send,
        async find(_, ask) {
          const sale = await saleOf(platform, voucher, ask)
          const info = sale && found(sale)
          return info === undefined ? undefined : { info }
        },
      })
      return info
    },
  }
}
