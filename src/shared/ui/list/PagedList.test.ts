/*
 * Mounts the list component over usePagedList with scripted answers and reads the drawn rows and
 * words back from the DOM. drawList builds a small app whose loader takes one answer per request,
 * so the order of the answers decides what each first load, retry, next or reload meets.
 */
import { expect, it, onTestFinished } from 'vitest'
import { createApp, h } from 'vue'
import { usePagedList } from '@/shared/composables/usePagedList'
import PagedList from './PagedList.vue'

/** Draws a list with two rows a page. `undefined` among the answers stands for a failure. */
async function drawList(answers: (string[] | undefined)[], props: { rowKey?: (row: string) => unknown } = {}) {
  const load = async () => {
    const info = answers.shift()
    // An empty array is truthy and passes as an empty page; only `undefined`, or a request beyond
    // the last answer, fails here.
    if (!info) throw undefined
    return { info }
  }
  const screen = document.createElement('main')
  // A timer runs after the promise callbacks that are already waiting, so the load and Vue's
  // redraw come first.
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  let list!: ReturnType<typeof usePagedList<{ info: string[] }, string>>
  const app = createApp({
    setup() {
      list = usePagedList(load, { limit: 2 })
      const row = ({ row }: { row: string }) => h('label', [row, h('input')])
      return () => h(PagedList<string>, { list, ...props }, { default: row })
    },
  })
  app.mount(screen)
  onTestFinished(() => app.unmount())
  await settled()
  return { list, screen, settled }
}

it('shows rows, a failure and an empty list as what they are, and a tap tries again', async () => {
  const answers = [undefined, ['陈思远', '赵一诺'], undefined, ['顾念慈', '沈亦舟'], []]
  const { list, screen, settled } = await drawList(answers)
  const words = () => screen.textContent.replace(/\s/g, '')
  const retry = () => (screen.querySelector('button')!.click(), settled())
  expect(words()).toBe('加载失败，点击重试')
  await retry()
  expect(words()).toBe('陈思远赵一诺')
  await list.next()
  await settled()
  expect(words()).toBe('陈思远赵一诺加载失败，点击重试')
  await retry()
  expect(words()).toBe('陈思远赵一诺顾念慈沈亦舟')
  await list.reload()
  await settled()
  expect(words()).toBe('暂无内容')
})

it('keeps what stands in a row with that row, and a row that comes twice stands twice', async () => {
  const answers = [
    ['周年券', '生日券'],
    ['新客券', '周年券', '周年券'],
  ]
  const { list, screen, settled } = await drawList(answers, { rowKey: (row) => row })
  const rows = () =>
    [...screen.querySelectorAll('label')].map((row) => row.textContent + row.querySelector('input')!.value)
  // Typed into the DOM and held in no state, so the mark survives only if Vue moves the same
  // element.
  screen.querySelector('input')!.value = '！'
  await list.reload()
  await settled()
  // 周年券 moves from first to second place with its mark; its double is a new row with an empty
  // input.
  expect(rows()).toEqual(['新客券', '周年券！', '周年券'])
})
