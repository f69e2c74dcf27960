import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import type { MemberSport } from '@/api/sport'
import type { Id, Named, Row } from '@/api/types'
import type { SystemInfo } from '@/platform/device'
import { store } from '@/platform/storage'

/** State that outlives a page but not a restart: the current store, and records handed from page to page. */
export const useCentral = defineStore('central', () => {
  // Nothing in the app reads these, since storage has the same; their names are known outside.
  const systemInfo = shallowRef<SystemInfo>()
  const hasBottomLine = shallowRef(false)
  const statusBarHeight = shallowRef(0)
  const storeId = shallowRef<Id | null>(null)
  const storeName = shallowRef('')
  const storeList = shallowRef<Named[]>([])

  const depositData = shallowRef<Row>({})
  const motionData = shallowRef<Partial<MemberSport>>({})
  const logTemplateData = shallowRef<Named | null>(null)

  function setStoreData(current: { storeId?: Id; storeName?: string }) {
    storeId.value = current.storeId ?? null
    storeName.value = current.storeName ?? ''
    // the name first: other tabs of the browser show it as soon as the id changes
    store('storeName', current.storeName)
    store('storeId', current.storeId)
  }

  function forgetStore() {
    storeId.value = ''
    storeName.value = ''
    storeList.value = []
    store('storeId', undefined)
    store('storeName', undefined)
  }

  return {
    systemInfo,
    hasBottomLine,
    statusBarHeight,
    storeId,
    storeName,
    storeList,
    depositData,
    motionData,
    logTemplateData,
    setStoreData,
    forgetStore,
    setSystemInfo: (info: SystemInfo) => void (systemInfo.value = info),
    setBottomLine: (has: boolean) => void (hasBottomLine.value = has),
    setStatusBarHeight: (height: number) => void (statusBarHeight.value = height),
    SET_DEPOSIT_DATA: (deposit: Row = {}) => void (depositData.value = deposit),
    SET_MOTION_DATA: (row: Partial<MemberSport> = {}) => void (motionData.value = row),
    SET_LOG_TEMPLATE_DATA: (template: Named | null) => void (logTemplateData.value = template),
  }
})
