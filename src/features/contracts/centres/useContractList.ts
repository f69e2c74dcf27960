/*
 * Joins the filters, the paged loading and the ways out of a contract list, so that both centres
 * differ only in the request they pass in. The loader reads the current filters whenever it asks
 * for a page; changing them therefore means replacing the value first and reloading afterwards.
 */
import { shallowRef } from 'vue'
import type { ListedContract, sysUserForContracts } from '@/api/contracts'
import { NothingCame } from '@/api/request'
import { open, usePage } from '@/platform/pages'
import { usePagedList } from '@/shared/composables/usePagedList'
import { isTransferContractItem } from '@/shared/transfers/memberTransfer'
import { type ContractFilters, contractFilterQuery, defaultContractFilters } from './contractFilter'

/** The list of both contract centres. It loads again whenever its page is shown: contracts may have been signed. */
export function useContractList(load: typeof sysUserForContracts) {
  const page = usePage()
  const filters = shallowRef(defaultContractFilters())
  const contracts = usePagedList((page, limit) => load({ ...contractFilterQuery(filters.value), page, limit }), {
    starts: false,
    // An answer without a page is treated as a failure, while a page without records is an empty
    // list.
    rows({ page }) {
      if (!page) throw new NothingCame()
      return page.records ?? []
    },
  })
  page.on('show', contracts.reloadQuietly)
  page.on('pull', contracts.reload)

  function narrow(chosen: ContractFilters) {
    // Must happen before the reload, which builds its query from this value. The ref is shallow,
    // so the whole object has to be replaced.
    filters.value = chosen
    return contracts.reloadOrClear()
  }

  function openTransfer({ id, transferApplyId }: ListedContract, more: { mode?: 'sign' } = {}) {
    // With an application id the transfer is opened by that id and a missing contract id becomes
    // an empty string; without one the contract id alone has to find it.
    const record = transferApplyId ? { id: transferApplyId, memberContractId: id ?? '' } : { memberContractId: id }
    return open('/pages/memberTransfer/detail', { ...record, ...more })
  }

  function openRow(row: ListedContract) {
    // A transfer has its own detail page and would not fit the contract preview.
    if (isTransferContractItem(row)) return openTransfer(row)
    const { id, approvalStatus } = row
    return open('/pages/Contract/index', { pageType: 'preview', approvalStatus, memberContractId: id })
  }

  return { filters, contracts, narrow, openRow, openTransfer }
}
