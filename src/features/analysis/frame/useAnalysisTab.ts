import { computed, onActivated, ref, shallowRef } from 'vue'
import type { DashboardFilter } from '@/api/analysis'
import type { Id, Named } from '@/api/types'
import { stored } from '@/platform/storage'
import { endOfDay } from '@/shared/lib/dates'
import { pickScope } from '../scope/pickScope'
import { usePeriodChoice } from './usePeriodChoice'

interface Scope {
  /** Empty for all stores, and when people are chosen. */
  storeId: Id
  storeName: string
  /** Whether the figures are those of people, not of stores. */
  isOfStaff: boolean
  /** Whether only chosen people count, not all. */
  isOwnChoice: boolean
  sysUserIdList: Id[]
}

/**
 * Period and scope of one tab of the dashboard, for an AnalysisHead. `load` asks for all that the tab shows: each time
 * the tab comes into sight, which takes the period back to this month, and after every choice.
 */
export function useAnalysisTab({ key, load }: { key: string; load: () => unknown }) {
  const choice = usePeriodChoice()
  const scope = shallowRef<Scope>({
    storeId: '',
    storeName: '',
    isOfStaff: false,
    isOwnChoice: false,
    sysUserIdList: [],
  })
  const stores = ref<Named[]>([])

  function start() {
    choice.reset()
    const list = stored('storeList')
    stores.value = Array.isArray(list) ? list : []
    void load()
  }
  onActivated(start)

  function confirmPeriod() {
    const isAccepted = choice.confirm()
    if (isAccepted) void load()
    return isAccepted
  }

  function chooseStore(storeId: Id, storeName: string) {
    scope.value = { storeId, storeName, isOfStaff: false, isOwnChoice: false, sysUserIdList: [] }
    void load()
  }

  function chooseAllStaff() {
    scope.value = { ...scope.value, storeId: '', isOfStaff: true, isOwnChoice: false, sysUserIdList: [] }
    void load()
  }

  /** The figures stay as they are until people have been picked, also when the picker is left without a choice. */
  async function chooseStaff() {
    scope.value = { ...scope.value, storeId: '', isOfStaff: true, isOwnChoice: true }
    const sysUserIdList = await pickScope(key)
    if (!sysUserIdList) return
    scope.value = { ...scope.value, storeId: '', isOfStaff: true, sysUserIdList }
    void load()
  }

  return {
    choice,
    scope,
    stores,
    scopeText: computed(() => (scope.value.isOfStaff ? '自定义' : scope.value.storeName || '全部')),
    confirmPeriod,
    chooseStore,
    chooseAllStaff,
    chooseStaff,
    /** What every request of the tab sends. */
    filter(): DashboardFilter & { sysUserId: Id; sysUserIdList: Id[] } {
      const { dateType, start, end } = choice.period.value
      return {
        storeId: scope.value.storeId,
        brandId: stored('brandId') ?? '',
        sysUserId: stored('userId') ?? '',
        dateType,
        startTime: `${start} 00:00:00`,
        endTime: endOfDay(end),
        sysUserIdList: scope.value.sysUserIdList,
      }
    },
  }
}
export type AnalysisTab = ReturnType<typeof useAnalysisTab>
