import { inject, provide, ref, watch, type InjectionKey } from 'vue'

interface TabActions {
  resetData: () => void
  reachBottom?: () => void
  becameCurrent?: () => void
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
  const tabs = { pageIndex, count, actions, currentTab, resetTab: () => currentTab()?.resetData() }
  provide(tabsKey, tabs)
  return tabs
}

export const useTabs = () => inject(tabsKey)!

/** A tab loads when it is made, and again when the home screen comes back into sight while it is the current one. */
export function useTab(tab: number, own: TabActions) {
  const { actions, count, pageIndex } = useTabs()
  actions[tab] = own
  watch(count, (times) => {
    if (times > 1 && pageIndex.value === tab) own.resetData()
  })
  watch(pageIndex, (current) => {
    if (current === tab) own.becameCurrent?.()
  })
  own.resetData()
}
