import { ref, shallowRef } from 'vue'
import { ALREADY_SHOWN, isRefused, quietly, type Voice } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { logMistake } from '@/shared/lib/logMistake'
import { rowsOf, type RowIn } from '@/shared/lib/rowsOf'
import { latest } from './latest'
import { useOwnRefusals, registerLoader } from './pageLoaders'

/** 'more' waits for the person to reach the end, 'paused' and 'failed' for a tap. */
export type ListStatus = 'more' | 'paused' | 'loading' | 'noMore' | 'failed'

interface Options<Answer, Row, Question> {
  /** How many rows a page has, 10 if not told: a shorter one is the last. `Infinity` for a list that comes whole. */
  limit?: number
  /** Where the rows lie, if not in one of the usual places. */
  rows?: (answer: Answer) => Row[]
  /** Leaves the other rows out. Where none of a page's rows fit, the next page is loaded at once. */
  only?: (row: Row) => boolean
  /** How many there are in all, where the answer tells: the list then ends with the last of them. */
  total?: (answer: Answer) => number | undefined
  /** What tells its rows apart: one that comes again takes its old place. */
  key?: (row: Row) => unknown
  /**
   * For what is typed and does not search by itself: what the first page asks for. `load` gets it for every page that
   * belongs to those rows, whatever has been typed since.
   */
  question?: () => Question
  /** `false`: nothing is asked before `reload` or `clearAndLoad`. */
  starts?: boolean
}

export type PagedRows<Row> = ReturnType<typeof usePagedList<object, Row>>

/**
 * The rows of a list that comes in pages, counted from 1. `load` reads the filters each time that it is called. A refusal
 * is shown only while the list's page is in front, and never by `reloadQuietly`; after an `await` in `load` that holds for
 * what is asked through `voice`: `voice(() => endpoint(…))`.
 */
export function usePagedList<Answer extends object, Row = RowIn<Answer>, Question = undefined>(
  load: (page: number, limit: number, voice: Voice, question: Question) => Promise<Answer>,
  {
    limit = 10,
    rows: find = rowsOf as (answer: Answer) => Row[],
    only = () => true,
    total = () => undefined,
    key,
    question = () => undefined as Question,
    starts = true,
  }: Options<Answer, Row, Question> = {},
) {
  const rows = shallowRef<Row[]>([])
  const answer = shallowRef<Answer>()
  const status = ref<ListStatus>('noMore')
  const isEmpty = ref(false)
  const isOutdated = ref(false)
  /** The page that is asked for next. */
  let page = 1
  /** How many pages the rows on the screen come from. */
  let pagesShown = 0
  /** How many rows have come, those left out included. */
  let taken = 0

  function join(found: Row[]) {
    if (!key) return [...rows.value, ...found]
    const joined = new Map([...rows.value, ...found].map((row) => [key(row), row]))
    return [...joined.values()]
  }

  function show(loaded: Answer, number: number) {
    const found = find(loaded)
    answer.value = loaded
    if (number === 1) rows.value = []
    const before = number === 1 ? 0 : taken
    const joined = join(found)
    taken = before + (key ? joined.length - rows.value.length : found.length)
    rows.value = joined.filter(only)
    const all = total(loaded)
    const isLast = all ? taken >= all : found.length < limit
    // asked for by itself, a page that brings nothing would be asked for without end
    status.value = isLast ? 'noMore' : taken === before ? 'paused' : 'more'
    isEmpty.value = rows.value.length === 0 && status.value !== 'more'
    isOutdated.value = false
    pagesShown = number
    page = number + 1
  }

  const fromPage = useOwnRefusals()
  async function bring(number: number, asked: Question) {
    const answer = await fromPage((voice) => load(number, limit, voice, asked))
    // what is no record comes from something else than the back end
    if (!answer || typeof answer !== 'object') throw new NoAnswer()
    if (isRefused(answer)) throw ALREADY_SHOWN
    return answer
  }

  /** What the rows on the screen were asked for by. */
  let shown: Question
  const loadNewest = latest(
    async (from: number, to: number) => {
      const asked = from === 1 ? question() : shown
      const numbers = Array.from({ length: to - from + 1 }, (_, place) => from + place)
      return { asked, answers: await Promise.all(numbers.map((number) => bring(number, asked))) }
    },
    ({ asked, answers }, from) => {
      shown = asked
      for (const [place, answer] of answers.entries()) {
        show(answer, from + place)
        if (status.value === 'noMore') return
      }
    },
  )

  let asking = Promise.resolve()
  let askedAt = Infinity
  /** How often a further page has been asked for. */
  let turns = 0

  async function turnTo(next: number) {
    page = next
    if (next > 1) turns++
    askedAt = performance.now()
    status.value = 'loading'
    const own = loadNewest(next, next)
    asking = own.catch(() => {})
    try {
      await own
    } catch (error) {
      status.value = 'failed'
      logMistake(error)
    }
    // without rows there is no end to reach
    if (!rows.value.length) await goOn()
  }
  async function goOn() {
    if (status.value === 'more') await turnTo(page)
  }
  /** At the end of the rows, or by a tap where that brought nothing. */
  const next = () => (status.value === 'paused' ? turnTo(page) : goOn())

  /** Asks from the first page; the rows stay until the answer. */
  const reload = () => turnTo(1)

  function clear() {
    isOutdated.value = false
    pagesShown = 0
    rows.value = []
    answer.value = undefined
    isEmpty.value = false
  }

  /** Asks from the first page, where the rows would be read as the answer to what was just chosen: they go at once. */
  function clearAndLoad() {
    clear()
    return reload()
  }

  /** Asks from the first page; the rows stay, pale, until the new ones have come, and go if none come. */
  async function reloadOrClear() {
    isOutdated.value = rows.value.length > 0
    await reload()
    if (status.value === 'failed' && page === 1) clear()
  }

  /**
   * Asks once more for all pages that have come: rows and place stay, and nobody sees whether it fails. Where none have
   * come it asks for the first one.
   */
  async function reloadQuietly(): Promise<void> {
    askedAt = performance.now()
    await asking
    if (!pagesShown) return reload()
    const turn = turns
    await quietly(() => loadNewest(1, pagesShown)).catch(logMistake)
    // a further page has been joined to the old rows
    if (turn !== turns) return reloadQuietly()
    if (!rows.value.length) await goOn()
  }

  if (starts) void reload()
  const retry = registerLoader({
    hasFailed: () => status.value === 'failed',
    load: () => turnTo(page),
    reloadQuietly: async () => pagesShown && reloadQuietly(),
    askedAt: () => askedAt,
  })

  return {
    get rows() {
      return rows.value
    },
    /** The newest answer whole, for the totals beside its rows; `clearAndLoad` takes it away with them. */
    get answer() {
      return answer.value
    },
    get status() {
      return status.value
    },
    /** The rows still belong to what was chosen before. */
    get isOutdated() {
      return isOutdated.value
    },
    /** An answer has come and had no rows. */
    get isEmpty() {
      return isEmpty.value
    },
    reload,
    clearAndLoad,
    reloadOrClear,
    reloadQuietly,
    next,
    retry,
  }
}
