import { expect, it } from 'vitest'
import { createApp, defineComponent, nextTick } from 'vue'
import { startPages, type PageRow, type Route } from './pages'
import PageStack from './PageStack.vue'
import { stack } from './stack'

const routes = ['/pages/index/index', '/pages/setting/setting', '/pages/setting/AboutUs'] as const satisfies Route[]
const shown = () => stack.value.map(({ route }) => route)

async function pressBack() {
  history.back()
  for (let turn = 0; turn < 6; turn++) {
    await nextTick()
    await new Promise((resolve) => setTimeout(resolve, 5))
  }
}

// on its own, since only the first pages after a load have others below them that the app has not opened
it('after a reload the browser leads back through the pages that lay below, to the lowest', async () => {
  createApp(PageStack).mount(document.createElement('div'))
  routes.forEach((route, at) => history.pushState({ page: at + 1, at, route, query: {} }, '', `#${route}`))
  const row: PageRow = { title: '', load: () => Promise.resolve({ default: defineComponent(() => () => '') }) }
  const [home, settings, about] = routes
  await startPages({
    pages: Object.fromEntries(routes.map((route) => [route, row])),
    entry: home,
    home,
    isSignedIn: () => true,
    person: () => '1001',
    leaveApp: () => {},
  })
  expect(shown()).toEqual([about])
  await pressBack()
  expect(shown()).toEqual([settings])
  await pressBack()
  expect([shown(), location.hash]).toEqual([[home], `#${home}`])
})
