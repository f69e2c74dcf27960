/*
 * Plays the back end for `usePagedList` and checks which pages it asks for, which rows it shows
 * and how its status moves. `openList` collects the requests in `asked` in the order they go out,
 * and a test answers or fails one by its index, so answers can come late or out of order. Calls on
 * such a list stay unawaited, since they settle only after an answer that the test itself gives.
 */
import { expect, it, vi } from 'vitest'
import { NoAnswer } from '@/platform/http'
import { usePagedList } from './usePagedList'

const members = (...names: string[]) => ({ code: 0, info: { list: names.map((fullName) => ({ fullName })) } })
type Answer = ReturnType<typeof members>

/** A list of two rows a page, each request of which is answered by hand. */
function openList(only?: (row: { fullName: string }) => boolean, more: object = {}) {
  const asked: { page: number; answer: (answer: Answer) => Promise<unknown>; fail: () => Promise<unknown> }[] = []
  // A timer fires after the pending promise callbacks, so whoever awaits `answer` or `fail` finds
  // rows and status up to date.
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  const list = usePagedList(
    (page) =>
      new Promise<Answer>((resolve, reject) =>
        asked.push({
          page,
          answer: (answer) => (resolve(answer), settled()),
          fail: () => (reject(new NoAnswer()), settled()),
        }),
      ),
    { limit: 2, only, ...more },
  )
  const names = () => list.rows.map((row) => row.fullName).join('')
  return { list, asked, names }
}

it('adds page after page until a short one', async () => {
  const { list, asked, names } = openList()
  expect([asked[0].page, list.status]).toEqual([1, 'loading'])
  await asked[0].answer(members('陈', '赵'))
  void list.next()
  // The call before has already set 'loading', and `next` acts only on 'more' or 'paused': no
  // second request for page 2.
  void list.next()
  expect(asked.map(({ page }) => page)).toEqual([1, 2])
  await asked[1].answer(members('顾'))
  void list.next()
  expect([names(), list.status, asked.length]).toEqual(['陈赵顾', 'noMore', 2])
})

it('keeps rows and page after a failure and asks again only when told to', async () => {
  const { list, asked, names } = openList()
  await asked[0].answer(members('陈', '赵'))
  void list.next()
  await asked[1].fail()
  void list.next()
  expect([names(), list.status, asked.length]).toEqual(['陈赵', 'failed', 2])
  void list.retry()
  expect(asked[2].page).toBe(2)
  // A refused answer has to count as a failure; taken for a page, its empty list would end the
  // list with 'noMore'.
  await asked[2].answer({ ...members(), code: 500 })
  expect([names(), list.status]).toEqual(['陈赵', 'failed'])
})

it('drops the answer to an older search', async () => {
  const { list, asked, names } = openList()
  await asked[0].answer(members('陈', '赵'))
  void list.next()
  void list.reload()
  expect([asked[2].page, names()]).toEqual([1, '陈赵'])
  await asked[2].answer(members('沈'))
  // Page 2 of the older search comes last; joined, it would put 顾 and 欧 behind 沈.
  await asked[1].answer(members('顾', '欧'))
  expect([names(), list.status]).toEqual(['沈', 'noMore'])

  void list.clearAndLoad()
  expect([names(), list.isEmpty]).toEqual(['', false])
  await asked[3].answer(members())
  expect([list.isEmpty, list.status]).toEqual([true, 'noMore'])
})

it('keeps the rows of an older choice until the new ones come, and not if none come', async () => {
  const { list, asked, names } = openList()
  await asked[0].answer(members('陈'))
  void list.reloadOrClear()
  expect(names()).toBe('陈')
  await asked[1].answer(members('沈'))
  void list.reloadOrClear()
  expect(names()).toBe('沈')
  // The page that failed is the first, so `reloadOrClear` clears rows and answer; after `reload`
  // alone 沈 would stay.
  await asked[2].fail()
  expect([names(), list.answer, list.status]).toEqual(['', undefined, 'failed'])
})

it('goes on by itself while a page has only rows that are left out', async () => {
  const { list, asked, names } = openList(({ fullName }) => fullName !== '陈')
  // Two rows fill the limit of 2, so the status is 'more', but none is left to show: page 2 is
  // asked for without `next`.
  await asked[0].answer(members('陈', '陈'))
  expect([asked.length, list.isEmpty, list.status]).toEqual([2, false, 'loading'])
  await asked[1].answer(members('陈', '赵'))
  expect([names(), list.status, asked.length]).toEqual(['赵', 'more', 2])
  void list.clearAndLoad()
  await asked[2].answer(members('陈'))
  expect([list.isEmpty, list.status]).toEqual([true, 'noMore'])
})

it('waits when told to', () => {
  const load = vi.fn()
  const list = usePagedList(load, { starts: false })
  // Before a first load the status is 'noMore', so `next` asks nothing; `isEmpty` stays false
  // because no answer has come.
  void list.next()
  expect([load.mock.calls.length, list.isEmpty]).toEqual([0, false])
})

it('ends with the last of all rows, puts one that comes again in its old place, and asks on only when told to', async () => {
  const { list, asked, names } = openList(undefined, {
    total: () => 4,
    key: ({ fullName }: { fullName: string }) => fullName[0],
  })
  await asked[0].answer(members('陈一', '赵一'))
  void list.next()
  // 赵二 has the key of 赵一 and replaces it: still 2 rows of 4, nothing gained, hence 'paused'. With
  // a total, a short page does not end the list.
  await asked[1].answer(members('赵二'))
  expect([names(), list.status]).toEqual(['陈一赵二', 'paused'])
  void list.next()
  await asked[2].answer(members('顾一', '沈一'))
  expect([names(), list.status]).toEqual(['陈一赵二顾一沈一', 'noMore'])
})

it('refreshes all pages that have come at once, and nobody sees a refresh that fails', async () => {
  const { list, asked, names } = openList()
  await asked[0].answer(members('陈', '赵'))
  void list.next()
  await asked[1].answer(members('顾', '欧'))
  void list.reloadQuietly()
  // `reloadQuietly` first awaits the load before it; without this turn `asked[2]` would not exist
  // yet.
  await Promise.resolve()
  expect([names(), list.status]).toEqual(['陈赵顾欧', 'more'])
  await asked[2].answer(members('新', '陈'))
  expect(names()).toBe('陈赵顾欧')
  await asked[3].answer(members('赵', '顾'))
  expect([names(), list.status]).toEqual(['新陈赵顾', 'more'])

  void list.reloadQuietly()
  await Promise.resolve()
  // a further page meanwhile would stand behind the old rows
  void list.next()
  // Page 3 was asked for during this refresh, so the refresh starts over once page 3 is there, now
  // for three pages: requests 7 to 9.
  await asked[4].fail()
  await asked[6].answer(members('欧'))
  expect(asked.slice(4).map(({ page }) => page)).toEqual([1, 2, 3, 1, 2, 3])
  await asked[7].fail()
  expect([names(), list.status]).toEqual(['新陈赵顾欧', 'noMore'])

  void list.reloadQuietly()
  await Promise.resolve()
  // other rows are as new as can be
  void list.clearAndLoad()
  await asked[13].answer(members('沈'))
  await asked[10].fail()
  expect([names(), asked.length]).toEqual(['沈', 14])
})

it('asks for further pages as for the rows on the screen, whatever has been typed since', async () => {
  let typed = '陈'
  const load = vi.fn((_page: number, _limit: number, _ask: unknown, word: string) =>
    Promise.resolve(members(word, word)),
  )
  const list = usePagedList(load, { limit: 2, question: () => typed, starts: false })
  const asked = () => load.mock.calls.splice(0).map(([page, , , word]) => page + word)
  await list.reload()
  typed = '赵'
  await list.next()
  expect(asked()).toEqual(['1陈', '2陈'])
  // Fails page 1 of the refresh: its 赵 is not taken over, and page 3 is still asked for with 陈,
  // like the rows shown.
  load.mockRejectedValueOnce(new NoAnswer())
  await list.reloadQuietly()
  await list.next()
  expect(asked()).toEqual(['1赵', '2赵', '3陈'])
  await list.reloadQuietly()
  await list.next()
  expect(asked()).toEqual(['1赵', '2赵', '3赵', '4赵'])
})
