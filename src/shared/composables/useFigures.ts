import { shallowRef } from 'vue'
import { isAskedQuietly } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { toastFrom } from '@/platform/overlays'
import { ownPage } from '@/platform/stack'
import { type Loaded, useAnswer } from './useAnswer'
import { useWaiting } from './useWaiting'

/**
 * The figures for what a person has chosen: a period, a kind, somebody. Those before stay until the new ones have come,
 * and after a failure `filter` tells of them again, so no figure ever stands under another choice.
 */
export function useFigures<Filter extends object, Info>(
  first: Filter,
  load: (filter: Filter) => Loaded<Info>,
  /** Words over the page meanwhile. */
  { waiting }: { waiting?: string } = {},
) {
  const page = ownPage()
  const masked = waiting === undefined ? undefined : useWaiting(waiting)
  const filter = shallowRef(first)

  const answer = useAnswer(async () => {
    const asked = filter.value
    const isUnasked = isAskedQuietly()
    try {
      const figures = await (masked ? masked(() => load(asked)) : load(asked))
      return { figures, filter: asked }
    } catch (error) {
      // the choice is about to turn back, which nobody would understand
      if (error instanceof NoAnswer && answer.info && asked === filter.value && !isUnasked)
        toastFrom(page, '网络异常，请重试')
      throw error
    }
  })

  async function reload() {
    await answer.reload()
    if (answer.info) filter.value = answer.info.filter
  }

  return {
    /** What is chosen; changed by `choose` alone. */
    get filter() {
      return filter.value
    },
    get info() {
      return answer.info?.figures
    },
    get status() {
      return answer.status
    },
    /** Those of another choice are on their way: without `waiting`, what still stands is drawn as `behind`. */
    get isOutdated() {
      return !!answer.info && answer.info.filter !== filter.value
    },
    choose(change: Partial<Filter>) {
      filter.value = { ...filter.value, ...change }
      return reload()
    },
    reload,
    retry: answer.retry,
  }
}
