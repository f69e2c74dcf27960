/*
 * Mounts the list on the real `usePagedList` with two rows a page and reads its text after each
 * load. A load takes the next scripted answer, so the order of retries, `next` and `again` has to
 * match that of the answers.
 */
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import { usePagedList } from '@/shared/composables/usePagedList'
import PagedList from './PagedList.vue'

it('shows rows, a failure and an empty list as what they are, and a tap tries again', async () => {
  const answers = [undefined, ['陈思远', '赵一诺'], undefined, ['顾念慈', '沈亦舟'], []]
  const load = async () => {
    const info = answers.shift()
    // Undefined plays a failed load. The empty array at the end is truthy and passes as a page
    // without rows.
    if (!info) throw undefined
    return { info }
  }
  const screen = document.createElement('main')
  const words = () => screen.textContent.replace(/\s/g, '')
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  const retry = () => (screen.querySelector('button')!.click(), settled())
  let list!: ReturnType<typeof usePagedList<{ info: string[] }, string>>
  const app = createApp({
    setup() {
      list = usePagedList(load, { limit: 2 })
      return () => h(PagedList<string>, { list }, { default: ({ row }: { row: string }) => h('p', row) })
    },
  })
  app.mount(screen)
  await settled()
  expect(words()).toBe('加载失败，点击重试')
  await retry()
  expect(words()).toBe('陈思远赵一诺')
  await list.next()
  await settled()
  // A failed second page keeps the rows of the first, and the retry below continues from there.
  expect(words()).toBe('陈思远赵一诺加载失败，点击重试')
  await retry()
  expect(words()).toBe('陈思远赵一诺顾念慈沈亦舟')
  await list.again()
  await settled()
  expect(words()).toBe('暂无内容')
  app.unmount()
})
