/*
 * Checks the comparison of two body tests, first as plain calculations and then through the
 * running app, where it becomes a poster to save or share. The phone's drawing, album and WeChat
 * functions are replaced by mocks, so a test decides when a picture arrives and what WeChat
 * answers. Most page tests enter through openComparison, which walks from the member's profile;
 * the one about failed loading goes straight to the address. Time limits are tested by moving fake
 * timers, so the order of taps, waits and late answers matters.
 */
import { beforeEach, expect, it, test, vi } from 'vitest'
import { testsOf } from '@demo/bodytests/bodyTests'
import { club, gone, lookAway, openApp, pressBack, see, sees, tap, until } from '@tools/screen'
import { listedTest } from '@/shared/bodytests/useTwoTests'
import { changeOf, comparedRows } from './compareTests'

/**
 * The mock factories below are moved above the imports, so the functions they use must be hoisted
 * as well or they would not exist yet.
 */
const phone = vi.hoisted(() => ({
  pictureOf: vi.fn(),
  saveToAlbum: vi.fn(),
  sharePicture: vi.fn(),
  isWeChatShareSupported: vi.fn(),
}))
vi.mock('@/platform/snapshot', () => ({ pictureOf: phone.pictureOf, fetchDrawing: () => Promise.resolve() }))
// The other exports stay real; only saving is replaced.
vi.mock('@/platform/files', async (original) => ({ ...(await original<object>()), saveToAlbum: phone.saveToAlbum }))
vi.mock('@/platform/share', async (original) => ({ ...(await original<object>()), ...phone }))

// a member who comes every day, and has a card and three courses
const REGULAR = 20012
/**
 * Stands for a call that gets no answer, so that only a time limit can end the wait.
 */
const never = () => new Promise<never>(() => {})

beforeEach(() => {
  // A reset drops recorded calls and set results alike, so the defaults must be set again after
  // it.
  for (const each of Object.values(phone)) each.mockReset()
  phone.pictureOf.mockImplementation(() => Promise.resolve(new File(['poster'], '体测对比数据.jpg')))
  phone.isWeChatShareSupported.mockReturnValue(true)
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('')
})

async function openProfile() {
  await openApp({ as: 'manager', at: `/pages/member/memberList/memberDetail?id=${REGULAR}` })
  await tap('体测记录')
}

/** Opens the comparison from the member's list of tests, where his other tests differ by their time alone. */
async function openComparison() {
  // The demo tests come newest first. The second one is skipped, so the two chosen are not
  // neighbours in the list.
  const [newest, , old] = testsOf(club, REGULAR)
  await openProfile()
  await tap('制作对比图')
  await tap(newest.recordTime)
  await tap(old.recordTime)
  await tap('生成对比数据')
  await see('制作对比数据')
  return { newest, old }
}

/**
 * Takes the two newest tests and goes straight to the poster, without the list having loaded
 * anything before it.
 */
async function openFromList() {
  const [{ id: afterId }, { id: beforeId }] = testsOf(club, REGULAR)
  const at = `memberId=${REGULAR}&beforeId=${beforeId}&afterId=${afterId}`
  await openApp({ as: 'manager', at: `/pages/home/trainingPlan/physical/physicalSharePoster?${at}` })
}

// The last row needs decimal arithmetic: 1.15 - 1 is exactly 0.15 and rounds to "0.2", whereas
// binary numbers give slightly less than 0.15 and would end as "0.1".
it.each([
  [65.2, 63.1, '2.1', false],
  ['65.2', '63.1', '2.1', false],
  [60, 60, '0.0', true],
  [1, 1.15, '0.2', true],
])('from %s to %s is a change of %s', (before, after, by, isUp) => {
  expect(changeOf(before, after)).toEqual({ by, isUp })
})

// tests by hand leave out most values, and lists write a 0 for them
it.each([
  [undefined, 8.6],
  [8.6, null],
  ['0.0', 8.6],
])('from %s to %s there is no change to tell of', (before, after) => {
  expect(changeOf(before, after)).toBeUndefined()
})

// Each test has a value that the other lacks, so no row may drop out: rows are paired by position,
// and a shorter list on one side would compare different indexes.
it('compares the weight and eleven indexes, whatever a test lacks', () => {
  const before = { id: 1, type: 2, recordTime: '', weight: '61.8', weightGrade: '标准' }
  const rows = comparedRows({ before, after: { id: 2, type: 1, recordTime: '', vfi: 5, vfiGrade: '正常' } })
  expect(rows).toHaveLength(12)
  expect(rows[0]).toMatchObject({
    name: '体重',
    before: { value: '61.8', grade: '标准' },
    after: { value: '--', grade: '' },
    change: undefined,
  })
  expect(rows[11]).toMatchObject({ name: '内脏脂肪', unit: '', after: { value: '5.0', grade: '正常' } })
})

// 64.35 is stored as a binary number slightly below itself, so the built-in toFixed would give
// "64.3". Both places must round the decimal value, or list and poster would disagree.
it('rounds a weight as the list of tests does', () => {
  const test = { id: 1, type: 1, recordTime: '', weight: 64.35 }
  const [{ after }] = comparedRows({ before: test, after: test })
  expect(after.value).toBe('64.4')
  expect(listedTest(test).weight).toBe('64.4')
})

test('a test of the profile opens as a report that names the member', async () => {
  const [newest] = testsOf(club, REGULAR)
  await openProfile()
  await tap(newest.recordTime)
  await see('体测详情')
  await see(club.members.find(({ id }) => id === REGULAR)!.fullName)
  await see('基础代谢')
})

// The double tap gives one save, and the next tap a second one from the same picture: two saves,
// one drawing. The other style needs its own drawing, which makes three saves and two drawings.
test('two tests of the profile become a picture, drawn once for each style', async () => {
  const { newest, old } = await openComparison()
  await see(newest.recordTime)
  await tap('保存图片', { times: 2 })
  await see('保存成功！')
  await tap('保存图片')
  await until(() => phone.saveToAlbum.mock.calls.length === 2)
  expect(phone.pictureOf).toHaveBeenCalledOnce()
  await tap('样式二')
  await see(old.recordTime.slice(0, 10))
  await see(newest.weight < old.weight ? '轻了' : '重了')
  await tap('保存图片')
  await until(() => phone.saveToAlbum.mock.calls.length === 3)
  expect(phone.pictureOf).toHaveBeenCalledTimes(2)
})

// The tap on save is what loads the lost tests again after recovery; nobody taps the retry text.
// The failed attempt must not reach pictureOf, hence the single call at the end.
test('without both tests nothing is drawn, and the next tap asks for them again', async () => {
  const recover = club.fail('/memberBodyTestDetail')
  await openFromList()
  await see('加载失败，点击重试')
  await tap('保存图片')
  await see('绘制失败，请重试')
  recover()
  await tap('保存图片')
  await see('保存成功！')
  await see('较上一次')
  expect(phone.pictureOf).toHaveBeenCalledOnce()
})

// The member's request fails while the tests are held back. His failure must not stop the poster,
// but drawing may not start before the tests are there.
test('a tap waits for the tests, and for the member whatever comes of him', async () => {
  club.fail('/queryMemberInfo')
  const release = club.delay('/memberBodyTestDetail')
  await openFromList()
  await tap('保存图片')
  await see('请稍等...')
  expect(phone.pictureOf).not.toHaveBeenCalled()
  release()
  await see('保存成功！')
})

test('a drawing that is late still arrives, but not in place of another style or after its page', async () => {
  await openComparison()
  // Starts a drawing that stays open, lets its 15 seconds run out and returns the function that
  // delivers the picture afterwards.
  const draw = async () => {
    let end!: (picture: File) => void
    // Earlier calls are cleared, so the wait below ends only when this drawing has really started.
    phone.pictureOf.mockClear().mockReturnValueOnce(new Promise<File>((resolve) => (end = resolve)))
    await tap('保存图片')
    await see('请稍等...')
    await until(() => phone.pictureOf.mock.calls.length)
    await vi.advanceTimersByTimeAsync(15_000)
    await see('绘制超时，请重试')
    return () => end(new File([], 'late.jpg'))
  }
  const first = await draw()
  first()
  await see('保存成功！')
  await tap('样式二')
  const second = await draw()
  await tap('样式一')
  second()
  await tap('样式二')
  const third = await draw()
  await pressBack()
  third()
  await vi.advanceTimersByTimeAsync(1000)
  // Only the first late picture is saved. The second came while the other style was showing, the
  // third after the page was left.
  expect(phone.saveToAlbum).toHaveBeenCalledOnce()
})

// A first "failed" leads to one upload and a second try with the uploaded picture; "sent" and
// "cancelled" end the matter without an upload.
test.each([
  ['what WeChat takes', ['sent'], '分享成功！', 0],
  ['what the person gives up', ['cancelled'], '已取消分享', 0],
  ['a file that WeChat refuses', ['failed', 'sent'], '分享成功！', 1],
  ['a picture that WeChat refuses', ['failed', 'failed'], '分享失败！', 1],
])('%s', async (_, outcomes, words, uploads) => {
  for (const outcome of outcomes) phone.sharePicture.mockResolvedValueOnce(outcome)
  await openComparison()
  await tap('分享朋友圈')
  await see(words)
  expect(club.sentTo('/uploadHead')).toHaveLength(uploads)
  expect(phone.sharePicture.mock.lastCall?.[1]).toBe('timeline')
})

// The 60 seconds away do not use up the limit, so there is still one call. After the return 15
// seconds lead on to the upload, which has its own 15 seconds. The second tap is given 31 seconds,
// enough for two such waits in a row.
test('WeChat has 15 seconds to answer, not counting those in which the person looks for a chat', async () => {
  phone.sharePicture.mockImplementation(never)
  await openComparison()
  await tap('转发好友')
  await until(() => phone.sharePicture.mock.calls.length)
  const comeBack = lookAway()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(phone.sharePicture).toHaveBeenCalledOnce()
  comeBack()
  const answer = club.delay('/uploadHead')
  await vi.advanceTimersByTimeAsync(15_000)
  await see('正在分享...')
  await vi.advanceTimersByTimeAsync(15_000)
  await see('图片上传超时，请重试')
  answer()
  await gone('图片上传超时，请重试')
  await tap('转发好友')
  await vi.advanceTimersByTimeAsync(31_000)
  await see('调起微信超时，请重试')
})

// The page is gone before WeChat answers, yet the result is still told to the person.
test('a poster on its way to WeChat outlives its page', async () => {
  let answer!: (outcome: string) => void
  phone.sharePicture.mockReturnValue(new Promise((resolve) => (answer = resolve)))
  await openComparison()
  await tap('转发好友')
  await until(() => phone.sharePicture.mock.calls.length)
  await pressBack()
  await gone('制作对比数据')
  answer('sent')
  await see('分享成功！')
})

// The refusal has to come before any waiting notice, as there is nothing to wait for.
test('a browser saves posters and cannot send them', async () => {
  phone.isWeChatShareSupported.mockReturnValue(false)
  await openComparison()
  await tap('转发好友')
  await see('请先保存图片，或在员工 App 中分享到微信')
  expect(sees('请稍等...')).toBe(false)
})
