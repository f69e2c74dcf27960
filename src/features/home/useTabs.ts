import { inject, provide, ref, watch, type InjectionKey } from 'vue'

interface TabActions {
  /** Loads what it shows: when it is made, and in front for another job. */
  resetData?: () => void
  reachBottom?: () => void
  /** It is in front again. `isOld`: another page, which may have changed what it shows, was open since it last asked. */
  becameCurrent: (isOld: boolean) => void
}

const tabsKey: InjectionKey<Tabs> = Symbol('tabs')
export type Tabs = ReturnType<typeof createTabs>

/** Which tab of the home screen is in front, and what each of them does. */
export function createTabs(firstTab: number) {
  const pageIndex = ref(firstTab)
  /** How often the home screen has been shown. */
  const count = ref(0)
  const actions: Record<number, TabActions> = {}
  const currentTab = () => actions[pageIndex.value]
  const tabs = { pageIndex, count, actions, currentTab, resetTab: () => currentTab()?.resetData?.() }
  provide(tabsKey, tabs)
  return tabs
}

/** Makes a tab known to the home screen, and tells it when it is in front again. */
export function useTab(tab: number, own: TabActions) {
  const tabs = inject(tabsKey, undefined)
  // the messages stand on a page of their own, too
  if (!tabs) return
  const { actions, count, pageIndex } = tabs
  actions[tab] = own
  /** The home screen's count when the tab last asked. Its first time is no return from another page. */
  let askedAt = Math.max(count.value, 1)
  watch([pageIndex, count], ([current, times], [before]) => {
    const isOld = times > askedAt
    if (current !== tab || (current === before && !isOld)) return
    askedAt = times
    own.becameCurrent(isOld)
  })
  own.resetData?.()
}
