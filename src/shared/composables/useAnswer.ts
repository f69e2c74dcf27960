import { ref, shallowRef } from 'vue'
import { type ApiResponse, quietly, type Voice } from '@/api/request'
import { logMistake } from '@/shared/lib/logMistake'
import { latest } from './latest'
import { useOwnRefusals, registerLoader } from './pageLoaders'

/** 'failed' until it is asked for again; what came once stays 'there'. */
export type AnswerStatus = 'loading' | 'there' | 'failed'
/** What a loader brings: never the whole answer of an endpoint, but what `infoOf` or `done` takes out of it. */
export type Loaded<Info> = Promise<Info extends ApiResponse ? never : Info>
export type Answered<Info = unknown> = ReturnType<typeof useAnswer<Info>>

/**
 * One record of the back end, with a way to ask again after a failure. Without `starts` it waits for `reload`. A refusal is
 * shown only while its page is in front, and never by `reloadQuietly`; after an `await` in `load` that holds for what is
 * asked through `voice`: `voice(() => endpoint(…))`.
 */
export function useAnswer<Info>(load: (voice: Voice) => Loaded<Info>, { starts = true } = {}) {
  const info = shallowRef<Info>()
  const status = ref<AnswerStatus>('loading')
  const isOutdated = ref(false)

  const fromPage = useOwnRefusals()
  const loadNewest = latest(
    () => fromPage(load),
    (loaded) => {
      info.value = loaded
      status.value = 'there'
      hasFailed = isOutdated.value = false
    },
  )

  let hasFailed = false
  let askedAt = Infinity
  async function askAgain() {
    askedAt = performance.now()
    if (status.value !== 'there') status.value = 'loading'
    hasFailed = false
    try {
      await loadNewest()
    } catch (error) {
      hasFailed = true
      if (status.value === 'loading') status.value = 'failed'
      logMistake(error)
    }
  }
  let asking = starts ? askAgain() : Promise.resolve()
  /** Asks again; what is shown stays until the answer, and after a failure. */
  const reload = () => (asking = askAgain())

  /** Asks about something else; what is shown stays, pale, until the answer, and goes if none comes. */
  async function reloadOrClear() {
    isOutdated.value = info.value !== undefined
    await reload()
    if (!hasFailed) return
    isOutdated.value = false
    info.value = undefined
    status.value = 'failed'
  }

  /** Asks about something else, where what is shown would be read as the answer: it goes at once. */
  function clearAndLoad() {
    isOutdated.value = false
    info.value = undefined
    status.value = 'loading'
    return reload()
  }

  /** Asks again without anybody seeing that it waits or fails. Does nothing before the first time. */
  async function reloadQuietly() {
    if (askedAt === Infinity) return
    askedAt = performance.now()
    await asking
    await quietly(loadNewest).catch(logMistake)
  }
  const retry = registerLoader({ hasFailed: () => hasFailed, load: reload, reloadQuietly, askedAt: () => askedAt })

  return {
    get info() {
      return info.value
    },
    get status() {
      return status.value
    },
    /** What is shown still belongs to what was chosen before. */
    get isOutdated() {
      return isOutdated.value
    },
    reload,
    reloadOrClear,
    clearAndLoad,
    reloadQuietly,
    /** Settles when nothing is on its way any more, whatever came of it. */
    answered: () => asking,
    /** For the person's tap after a failure. */
    retry,
  }
}
