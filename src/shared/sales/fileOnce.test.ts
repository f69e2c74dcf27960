/*
 * Runs `useFileOnce` with mocked contract requests and fake time. `file` and `lost` play the
 * server: both note the time they were given, but `lost` gives no answer. `filed` builds a listed
 * application from that time, and `applications` puts such rows where `fileOnce` searches.
 * `openForm` replaces the form by a new one, which no longer has what the old one kept for itself.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { staffSelectContract, sysUserForContracts } from '@/api/contracts'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { overlays, questionInFront } from '@/platform/overlays'
import { makePage, pageKey, stack } from '@/platform/stack'
import { wasCodeShown } from '@/shared/codes/useMemberCode'
import { useFileOnce } from './fileOnce'

vi.mock('@/api/contracts', () => ({ staffSelectContract: vi.fn(), sysUserForContracts: vi.fn() }))
vi.mock('@/shared/codes/useMemberCode', () => ({ wasCodeShown: vi.fn(() => false) }))

const goods = { goodsType: 1, id: 12, name: '年卡' }
const sale = { memberId: 0, memberName: '李思远', goods, price: '2980.5', form: { remark: '早班' } }

/** The time in the text of the last application. */
let sentAt: string
/**
 * The time is noted before the failure, so `filed` can still build the application as if it had
 * arrived.
 */
const lost = (at: string) => {
  sentAt = at
  return Promise.reject(new NoAnswer())
}
/**
 * Answers 32, while `filed` has 31 unless told otherwise: the id in a result shows whether
 * something new was filed or an earlier try was found.
 */
const file = vi.fn((at: string) => {
  sentAt = at
  return Promise.resolve({ code: 0, info: 32 })
})

/** A filed application. `payTime` is wrong on purpose, as from a server in another time zone. */
const filed = (form: object = {}, more: object = {}) => ({
  id: 31,
  goodsName: '年卡',
  approvalStatus: 2,
  payTime: '2001-01-01 10:00:00',
  ...more,
  json: JSON.stringify({ memberId: String(sale.memberId), repairTime: sentAt, ...form }),
})
/**
 * `list` runs at each search, so its rows carry the time that was sent by then, not the one known
 * when the test set them up.
 */
const applications = (list: () => object[]) =>
  vi
    .mocked(sysUserForContracts)
    .mockImplementation(() => Promise.resolve({ code: 0, info: null, page: { records: list() } } as never))
/**
 * Makes the next search fail too. After a lost answer the try then stays open, and `fileOnce`
 * rejects with `NoAnswer`.
 */
const unreachable = () => vi.mocked(sysUserForContracts).mockRejectedValueOnce(new NoAnswer())

const { page } = makePage('/pages/openOrder/Membership/open', {}, { title: '', load: vi.fn() }, {})
const app = createApp({}).provide(pageKey, page)
let form = effectScope()
let fileOnce: ReturnType<typeof useFileOnce>
function openForm(...options: Parameters<typeof useFileOnce>) {
  form.stop()
  form = effectScope()
  // `runWithContext` lets `usePage` find the provided page without a component, and the scope ties
  // what the form sets up to `form.stop()`.
  fileOnce = app.runWithContext(() => form.run(() => useFileOnce(...options)))!
}

beforeEach(() => {
  vi.useFakeTimers()
  // This forgets calls but keeps implementations, so a list from an earlier test stays until
  // `applications` sets another.
  vi.clearAllMocks()
  // another member each time, so that unanswered writes of earlier tests do not count
  sale.memberId++
  stack.value = [page]
  openForm()
})

it('after a lost answer the application is told by its text, at once and at the next try', async () => {
  // Application 30 comes first and differs only in its time, so taking the first one of these
  // goods would give the wrong id.
  applications(() => [filed({ repairTime: '2020-01-01 10:00:00' }, { id: 30 }), filed()])
  expect(await fileOnce(sale, lost)).toMatchObject({ id: 31 })
  openForm()
  unreachable()
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  expect(await fileOnce(sale, file)).toMatchObject({ id: 31 })
  expect(file).not.toHaveBeenCalled()
})

// Each row breaks one condition of the search in `fileOnce`, so nothing is found and the next try
// files.
it.each([
  ['did not arrive', () => []],
  ['is not the one of another buyer', () => [filed({ memberId: 800 })]],
  ['has been rejected since', () => [filed({}, { approvalStatus: 0 })]],
  ['is not an older one', () => [filed({ repairTime: '2020-01-01 10:00:00' })]],
  ['is not one without a form', () => [{ ...filed(), json: '' }]],
])('an application that %s is filed again, with the text that it had', async (_, rows) => {
  applications(rows)
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  const first = sentAt
  // A time taken anew would now be five seconds later; the equal text shows that the first one was
  // kept.
  await vi.advanceTimersByTimeAsync(5000)
  expect(await fileOnce(sale, file)).toMatchObject({ id: 32 })
  expect(sentAt).toBe(first)
})

it('one that was rejected long ago and is filed again is found among those of its buyer', async () => {
  applications(() => [filed()])
  vi.mocked(staffSelectContract).mockResolvedValue({ code: 0, info: '{"memberName":"李思远"}' })
  expect(await fileOnce({ ...sale, memberContractId: 31, memberName: '周子墨' }, lost)).toMatchObject({ id: 31 })
  // The form now names another buyer, so the search goes by the name in the stored application,
  // and not by the goods as for a new sale.
  expect(sysUserForContracts).toHaveBeenCalledWith({ page: 1, limit: 20, keyword: '李思远' })
})

it('a rejected one that a form has filed again without an answer is no second one in the next form', async () => {
  const corrected = { ...sale, memberContractId: 31 }
  vi.mocked(staffSelectContract).mockResolvedValue({ code: 0, info: '{"memberName":"李思远"}' })
  applications(() => [filed()])
  unreachable()
  await expect(fileOnce(corrected, lost)).rejects.toBeInstanceOf(NoAnswer)
  openForm()
  // Not awaited yet: it goes on only when the notice has been answered. As a rejected application
  // is being corrected, even a new form is told that the first one counts, and is not asked about
  // a second.
  const again = fileOnce(corrected, file)
  await vi.waitFor(() => expect(overlays.questions[0]?.text).toBe('上次的申请已提交成功，本次未再提交'))
  overlays.questions[0].answer(true)
  expect(await again).toMatchObject({ id: 31 })
  expect(file).not.toHaveBeenCalled()
})

it('an answer without an id is as good as lost', async () => {
  applications(() => [filed()])
  const empty = (at: string) => {
    sentAt = at
    return Promise.resolve({ code: 0, info: null as never })
  }
  expect(await fileOnce(sale, empty)).toMatchObject({ id: 31 })
})

it('a refusal and a success leave nothing to look for', async () => {
  // A refusal is a definite answer, unlike a lost one. So the next call files without a search,
  // and so does the one after the success.
  await expect(fileOnce(sale, () => Promise.resolve({ code: 500, info: 0 }))).rejects.toBeUndefined()
  await fileOnce(sale, file)
  await fileOnce(sale, file)
  expect(sysUserForContracts).not.toHaveBeenCalled()
  expect(file).toHaveBeenCalledTimes(2)
})

/** He has only tried again, and does not want one more. */
async function declineAnother(filing: Promise<unknown>) {
  // Both outcomes become words at once, so the rejection that follows the refusal is already
  // handled when it comes.
  const end = filing.then(
    () => 'went on',
    () => 'stopped',
  )
  // Searched by its text, since another notice may stand before it.
  const another = () => overlays.questions.find(({ text }) => /^李思远的申请已提交成功.*再提交一份吗/.test(text ?? ''))
  await vi.waitFor(() => expect(another()).toBeDefined())
  another()!.answer(false)
  expect(await end).toBe('stopped')
}

it('whoever leaves the form while it files is told on the next page, and until then a new form knows of it', async () => {
  applications(() => [filed({}, { memberName: '李思远' })])
  const sent = fileOnce(sale, file)
  // The page is left before the answer is in. The notice then stays open while a new form files
  // the same sale, which is why that form asks about a second one.
  stack.value = []
  await vi.waitFor(() => expect(questionInFront.value?.text).toContain('申请已提交'))
  stack.value = [page]
  openForm()
  await declineAnother(fileOnce(sale, file))
  expect(file).toHaveBeenCalledTimes(1)
  overlays.questions[0].answer()
  await sent
})

// The first two set a signature in the listed row, once as a number and once as text. The last
// lets ten minutes go by.
it.each([
  ['the member has signed', () => applications(() => [filed({}, { memberIsSign: 1 })])],
  ['the approver has signed', () => applications(() => [filed({}, { managerIsSign: '1' })])],
  ['its code has been shown', () => vi.mocked(wasCodeShown).mockReturnValueOnce(true)],
  ['some minutes have passed', () => vi.advanceTimersByTimeAsync(600_000)],
])('the next honest sale of the same goods is filed where of the unanswered one %s', async (_, happen) => {
  applications(() => [filed()])
  unreachable()
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  // A new form matters here: the old one still has the sale as `sent`, and would accept the
  // application even if it was signed.
  openForm()
  await happen()
  expect(await fileOnce(sale, file)).toMatchObject({ id: 32 })
})

it('whoever was made to wait for the same sale hears of it, though its member has signed meanwhile', async () => {
  let answer: (filed: { code: number; info: number }) => void
  const first = fileOnce(sale, (at) => {
    sentAt = at
    return new Promise((resolve) => (answer = resolve))
  })
  openForm()
  // The expectation is attached before time moves on, so the rejection does not go unhandled. It
  // also marks the second form as waiting, and for that reason the signed application still counts
  // for it below.
  const isToldToWait = expect(fileOnce(sale, file)).rejects.toBeInstanceOf(StillUnderWay)
  await vi.advanceTimersByTimeAsync(5000)
  await isToldToWait
  answer!({ code: 0, info: 31 })
  await first
  applications(() => [filed({}, { memberName: '李思远', memberIsSign: 1 })])
  await declineAnother(fileOnce(sale, file))
  expect(file).not.toHaveBeenCalled()
})

// The kind of goods and `apart` are part of what identifies a sale, so the open try is not taken
// for this one, though the listed application has the same goods name.
it.each([
  ['other goods of the same name', { goods: { ...goods, goodsType: 2 } }],
  ['the same goods for another company', { apart: 7 }],
])('%s are a sale of their own', async (_, other) => {
  applications(() => [filed()])
  unreachable()
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  openForm()
  expect(await fileOnce({ ...sale, ...other }, file)).toMatchObject({ id: 32 })
})

it('what was changed after a try that had been carried out is not in it, and the person reads so', async () => {
  applications(() => [filed()])
  unreachable()
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  const changed = fileOnce({ ...sale, form: { remark: '晚班' } }, file)
  await vi.waitFor(() => expect(overlays.questions[0]?.text).toContain('本次未再提交'))
  overlays.questions[0].answer(true)
  // The result has the remark of the first try, '早班', because that is what was filed; '晚班' was
  // never sent.
  expect(await changed).toEqual({ id: 31, memberName: '李思远', form: { remark: '早班' } })
  expect(file).not.toHaveBeenCalled()
})

it.each([
  ['提交', true, 1],
  ['暂不提交', false, 0],
])('of a lost one the next customer’s form says whose it was: %s', async (_, isWanted, filedNow) => {
  applications(() => [filed({}, { memberName: '李思远' })])
  unreachable()
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  // The found application belongs to another member than 800, so the form asks. A yes files again
  // and gives 32; a no rejects, which becomes undefined here.
  const next = fileOnce({ ...sale, memberName: '萧然', memberId: 800 }, file).catch(() => undefined)
  await vi.waitFor(() => expect(overlays.questions[0]?.text).toMatch(/^李思远的申请已提交成功.*为萧然提交/))
  overlays.questions[0].answer(isWanted)
  expect(await next).toEqual(isWanted ? { id: 32, memberName: '萧然', form: sale.form } : undefined)
  expect(file).toHaveBeenCalledTimes(filedNow)
})

it('a text without a time tells nothing: then it is the application that was not there before', async () => {
  openForm({ hasTime: false })
  const morning = filed({ repairTime: undefined }, { id: 30 })
  applications(() => [morning])
  // Application 30 is listed before the sending and again after it, so it is not taken for the
  // lost one. In the next search 31 is new and has the same goods name, so it is.
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  applications(() => [{ ...morning, id: 31 }, morning])
  expect(await fileOnce(sale, file)).toMatchObject({ id: 31 })
  expect(file).not.toHaveBeenCalled()
})
