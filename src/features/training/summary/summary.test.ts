/*
 * Plays through the page on which a coach sums up a lesson, from the first missing field to the
 * poster that follows a saved summary. Most tests prepare a log in the simulated club, open the
 * page with the query built from it, hold back or break single requests, and then compare what was
 * sent with what the club has stored. Much of it concerns timing: late logs, photos still
 * uploading, pages left during a submission and answers that get lost. A log's content has to be
 * set before its page is opened, since the form is filled from it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { trained } from '@demo/training/movements'
import { club, choose, givePictures, gone, openApp, place, see, sees, tap, type, until } from '@tools/screen'

beforeEach(() => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
})

const SENT = '/updateTrainingLogNo'
const LOGS = '/trainingLogByNum'

/** A lesson whose log has no summary yet, and the query with which the schedule opens it. */
function lesson() {
  // The number has to be above 1 because some tests switch to the lesson before this one, num - 1.
  const log = club.logs.findLast(({ appointmentId, isEnd, num }) => appointmentId && !isEnd && num > 1)!
  const { id: logId, num, memberCourseId: mCourseId, appointmentId } = log
  return { log, query: { isSummary: true, appointmentId, mCourseId, isEnd: 0, logId, num } }
}
/**
 * Each value becomes text on its way into the address, so true arrives as 'true' and 0 as '0'.
 */
const at = (query: object) =>
  `/pages/home/trainingPlan/logEditSummary?${new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)]))}`

const bodyOf = (path: string) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)

test('a lesson is closed with all that its summary needs, and its poster follows', async () => {
  const { log, query } = lesson()
  await openApp({ as: 'coach', at: at(query) })
  await see(`第${log.num}节`)
  const send = () => tap('提交并生成分享图')
  // The order of the pairs matters: a submission names just the first thing that is missing, and
  // each remedy lets the next one get one step further.
  for (const [problem, mend] of [
    ['请选择完成度！', () => choose('请选择完成度', '90%')],
    ['请选择课堂氛围！', () => choose('请选择课堂氛围', '非常好')],
    ['请选择运动强度！', () => choose('请选择运动强度', '70%')],
    ['请先填写课后小结！', () => type('本次课总体完成情况怎么样？', '减脂50%&塑形+')],
  ] as const) {
    await send()
    await see(problem)
    await mend()
  }
  // Two characters repeated 50 times make exactly 100, the limit that the message names, and all
  // of them have to be in the movement that is sent.
  await type('完成训练动作时出现什么问题？', '很好'.repeat(50))
  await see('最多输入100个字')
  // With the upload failing, the submission stops at the photo, and the summary itself must not go
  // out.
  const arrives = club.fail('/uploadHead')
  givePictures(new File(['a class'], 'class.jpg', { type: 'image/jpeg' }))
  await tap('添加图片')
  await tap('提交并生成分享图')
  await see('网络异常，请重试')
  await see('上传失败')
  arrives()
  // The retry is held at the upload while the button is tapped twice. Nothing may be sent before
  // the photo is there, and afterwards there must be one request, not two.
  const release = club.delay('/uploadHead')
  await tap('提交并生成分享图', { times: 2 })
  await see('提交中...')
  expect(bodyOf(SENT)).toHaveLength(0)
  release()
  await until(() => place().route === '/pages/home/trainingPlan/logShare')
  expect(place().query).toEqual({ logId: String(log.id), appointmentId: String(log.appointmentId) })
  const [sent, ...more] = bodyOf(SENT)
  expect(more).toEqual([])
  // The chosen texts go out as codes: 90% as 90, 非常好 as 10 and 70% as 70.
  expect(sent).toMatchObject({
    id: log.id,
    num: log.num,
    isEnd: 1,
    completion: 90,
    classAtmosphere: 10,
    classStrength: 70,
    summary: '减脂50%&塑形+',
    trainingImg: expect.stringContaining('.jpg') as string,
  })
  expect((sent.movementList as { describe: string }[])[0].describe).toHaveLength(100)
  expect(club.logs.find(({ id }) => id === log.id)!.isEnd).toBe(1)
})

test('another lesson brings its own log, and none that is late stays in its place', async () => {
  const { log, query } = lesson()
  const other = log.num - 1
  await openApp({ as: 'coach', at: at({ ...query, editSummary: true, usedIsEndNum: other }) })
  await see('训练动作')
  // From here on the logs are held back, so both changes of lesson are made while their answers
  // are outstanding. The page ends on the lesson it began with.
  const release = club.delay(LOGS)
  await choose(`第${log.num}节`, `第${other}节`)
  await choose(`第${other}节`, `第${log.num}节`)
  // One request comes from opening the page and one from each of the two choices.
  await until(() => bodyOf(LOGS).length === 3)
  // This tap falls while the log is still loading, and the check further down shows that it sent
  // nothing.
  await tap('提交并生成分享图')
  release()
  await tap('请选择完成度')
  await see('60%')
  expect(bodyOf(SENT)).toHaveLength(0)
  expect(sees(`第${log.num}节`)).toBe(true)
  // With editSummary the lessons on offer come from the query, so the list of logs is not asked
  // for.
  expect(club.sentTo('/trainingLogList')).toHaveLength(0)
})

test('what was written before another lesson was chosen lies over its log, whose sets stay', async () => {
  const { log, query } = lesson()
  const other = club.logs.find(
    ({ memberCourseId, num }) => memberCourseId === log.memberCourseId && num === log.num - 1,
  )!
  // Both logs hold the same movement with different sets, so the weight on the screen tells whose
  // sets were kept: 40 belongs to the first lesson and 60 to the other.
  for (const [one, sets] of [
    [log, '40,12'],
    [other, '60,8'],
  ] as const)
    one.content = { movementList: [{ ...trained(club, '杠铃深蹲', sets), type: 1, typeName: '热身' }] }
  await openApp({ as: 'coach', at: at({ ...query, editSummary: true, usedIsEndNum: other.num }) })
  await type('本次课总体完成情况怎么样？', '很好')
  await type('完成训练动作时出现什么问题？', '膝盖内扣')
  await choose(`第${log.num}节`, `第${other.num}节`)
  await see(`第${other.num}节已有训练日志，将此次编辑保留？`)
  await tap('保留')
  const held = () =>
    ['本次课总体完成情况怎么样？', '完成训练动作时出现什么问题？', '第1组 kg'].map(
      async (label) => ((await see(label)) as HTMLInputElement).value,
    )
  // The fields are read only after the question has closed. They then show the typed words, but
  // the 60 kg of the newly chosen lesson.
  await gone('保留')
  expect(await Promise.all(held())).toEqual(['很好', '膝盖内扣', '60'])
})

test('a written summary is read, and without it nothing can be sent', async () => {
  const log = club.logs.findLast(({ isEnd }) => isEnd)!
  // The failure is set up before the page opens, so that the very first load runs into it.
  const mend = club.fail(LOGS)
  const { id: logId, num, memberCourseId: mCourseId, appointmentId } = log
  const query = { isSummary: true, appointmentId, mCourseId, isEnd: 1, logId, num }
  await openApp({ as: 'coach', at: at(query) })
  await see('加载失败，点击重试')
  expect([sees('生成分享图'), sees('选择训练模板')]).toEqual([false, false])
  mend()
  await tap('加载失败，点击重试')
  await see('课后总结详情')
  await see('生成分享图')
  // The same finished log opened with isManage can be read but offers no poster.
  await openApp({ at: at({ ...query, isManage: true }) })
  await see('课后总结详情')
  await gone('生成分享图')
})

test('choices that are no longer offered are shown as they stand', async () => {
  const { log, query } = lesson()
  // These stored codes have to come out as 75%, 不错 and 中高, even where the pickers no longer list
  // them.
  log.content = { completion: 75, classAtmosphere: 3, classStrength: 2 }
  await openApp({ as: 'coach', at: at(query) })
  for (const text of ['75%', '不错', '中高']) await see(text)
})

test('a half-written summary is dropped only by whoever says so, and is no draft of the log', async () => {
  const { query } = lesson()
  await openApp({ as: 'coach', at: at(query) })
  const words = '本次课总体完成情况怎么样？'
  await type(words, '很好')
  await choose('返回', '继续填写')
  await gone('继续填写')
  await choose('返回', '放弃')
  await see('常用功能')
  const { stored } = await import('@/platform/storage')
  // The words given up must not turn up under the key where the editor of the whole log keeps its
  // draft for this course.
  expect(stored(`log-draft-${query.mCourseId}`)).toBeUndefined()

  // The second visit types nothing, so the way back leads home without a question.
  await openApp({ at: at(query) })
  await see(words)
  await tap('返回')
  await see('常用功能')
})

test('a summary is not left unasked while its photo is on its way, and goes with it', async () => {
  const { log, query } = lesson()
  // All required fields are already filled, which leaves the photo as the only unsaved thing.
  log.content = { completion: 90, classAtmosphere: 10, classStrength: 70, summary: '很好' }
  await openApp({ as: 'coach', at: at(query) })
  await see('70%')
  const arrives = club.delay('/uploadHead')
  givePictures(new File(['a class'], 'class.jpg', { type: 'image/jpeg' }))
  await tap('添加图片')
  await see('上传中...')
  await choose('返回', '继续填写')
  await tap('提交并生成分享图')
  // Leaving does not cancel the submission: once the upload is released, the summary is still
  // sent, with the picture in it.
  await choose('返回', '离开')
  await see('常用功能')
  arrives()
  await see('保存成功！')
  expect(bodyOf(SENT)).toMatchObject([{ isEnd: 1, trainingImg: expect.stringContaining('.jpg') as string }])
})

test('a summary that hangs holds back no other one', async () => {
  const [first, next] = club.logs.filter(({ appointmentId, isEnd, num }) => appointmentId && !isEnd && num > 1)
  await openApp({ as: 'coach', at: '/pages/index/index' })
  const { open } = await import('@/platform/pages')
  for (const log of [first, next]) {
    log.content = { completion: 90, classAtmosphere: 10, classStrength: 70, summary: '很好' }
    const { id: logId, num, memberCourseId: mCourseId, appointmentId } = log
    await see('常用功能')
    const query = { isSummary: 'true', appointmentId, mCourseId, isEnd: 0, logId, num }
    await open('/pages/home/trainingPlan/logEditSummary', query as never)
    await see('70%')
    expect(sees('提交中...')).toBe(false)
    // The release function is dropped on purpose, so the first summary stays unanswered to the end
    // of the test while the second has to get through to its poster.
    if (log === first) club.delay(SENT)
    await tap('提交并生成分享图')
    if (log === first) await choose('返回', '离开')
  }
  await until(() => place().route === '/pages/home/trainingPlan/logShare')
  expect(place().query).toMatchObject({ logId: String(next.id) })
})

/** Opens a lesson's summary that lacks only its words, and writes them. */
async function write(log: (typeof club.logs)[number], words: string) {
  const { open } = await import('@/platform/pages')
  await see('常用功能')
  const { id: logId, num, memberCourseId: mCourseId, appointmentId } = log
  const query = { isSummary: 'true', appointmentId, mCourseId, isEnd: 0, logId, num }
  await open('/pages/home/trainingPlan/logEditSummary', query as never)
  await see('70%')
  await type('本次课总体完成情况怎么样？', words)
}
/**
 * Prepares a log that lacks only its words and starts on the home page, where write expects to be.
 * The member's name is found by way of the course: the log names a holding, and the holding names
 * the member.
 */
async function openHome() {
  const { log } = lesson()
  log.content = { completion: 90, classAtmosphere: 10, classStrength: 70 }
  await openApp({ as: 'coach', at: '/pages/index/index' })
  const { memberId } = club.holdings.find(({ id }) => id === log.memberCourseId)!
  return { log, name: club.members.find(({ id }) => id === memberId)!.fullName }
}
/**
 * Callers hold back /uploadHead first. Otherwise the submission might be finished before the way
 * back is taken, and the question with 离开 would not come up.
 */
async function sendWithPhoto() {
  givePictures(new File(['a class'], 'class.jpg', { type: 'image/jpeg' }))
  await tap('添加图片')
  await tap('提交并生成分享图')
  await choose('返回', '离开')
}

test('newer words stand, though those before them waited for a photo, and the photo stays', async () => {
  const { log } = await openHome()
  await write(log, '很好')
  const arrives = club.delay('/uploadHead')
  await sendWithPhoto()
  await write(log, '膝盖要当心')
  await tap('提交并生成分享图')
  // Even ten seconds of simulated time must not let the newer words overtake the older ones, which
  // wait for their photo.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(bodyOf(SENT)).toEqual([])
  arrives()
  await until(() => place().route === '/pages/home/trainingPlan/logShare')
  const trainingImg = expect.stringContaining('.jpg') as string
  // Both summaries arrive in the order in which they were written. The second carries the photo as
  // well, although none was picked on that visit.
  expect(bodyOf(SENT)).toMatchObject([
    { summary: '很好', trainingImg },
    { summary: '膝盖要当心', trainingImg },
  ])
})

test('whoever left is told whose summary was not saved, as its photo did not arrive', async () => {
  const { log, name } = await openHome()
  await write(log, '很好')
  const arrives = club.delay('/uploadHead')
  // The upload is first held back and then fails, so the failure comes when the page has already
  // been left.
  club.fail('/uploadHead', 'after')
  await sendWithPhoto()
  arrives()
  await see('图片上传失败，当时填写的内容没有保存')
  // The message has to name the member, because the form it speaks of is no longer on the screen,
  // and it replaces the general network error.
  expect([sees(name), sees('网络异常'), bodyOf(SENT)]).toEqual([true, false, []])
})

test('a lesson that was closed with other words is no sign that these have arrived', async () => {
  const { log } = await openHome()
  await write(log, '膝盖要当心')
  // The lesson is closed with other words while the form is still open. After the failed request,
  // a closed log alone must not pass for success, so the error is shown and the second submission
  // has to write the new words.
  Object.assign(log, { isEnd: 1, content: { ...log.content, summary: '很好' } })
  const mend = club.fail(SENT)
  await tap('提交并生成分享图')
  await see('网络异常，请重试')
  mend()
  await tap('提交并生成分享图')
  await until(() => place().route === '/pages/home/trainingPlan/logShare')
  expect(club.logs.find(({ id }) => id === log.id)!.content).toMatchObject({ summary: '膝盖要当心' })
})

test('a summary that was written without an answer is not moved to the next lesson', async () => {
  const { log, query } = lesson()
  log.content = { completion: 90, classAtmosphere: 10, classStrength: 70, summary: '很好' }
  // The total of the course serves as the number of its last lesson.
  const next = club.holdings.find(({ id }) => id === log.memberCourseId)!.total!
  await openApp({ as: 'coach', at: at({ ...query, editSummary: true, usedIsEndNum: next }) })
  await see('70%')
  // Neither the answer to the summary nor a look at the logs gets through, so the page cannot find
  // out whether the first submission was written.
  const answered = club.lose(SENT, LOGS)
  await tap('提交并生成分享图')
  await see('网络异常，请重试')
  answered()
  await choose(`第${log.num}节`, `第${next}节`)
  await until(() => bodyOf(LOGS).at(-1)?.num === next)
  await see('请选择完成度')
  await choose('请选择完成度', '90%')
  await choose('请选择课堂氛围', '非常好')
  await choose('请选择运动强度', '70%')
  await type('本次课总体完成情况怎么样？', '膝盖要当心')
  await tap('提交并生成分享图')
  await see('该预约已有训练日志')
  // The booking already has its summary, so the second attempt is refused and the log keeps its
  // own number and words.
  expect(club.logs.find(({ id }) => id === log.id)).toMatchObject({ num: log.num, content: { summary: '很好' } })
})

test('a summary whose answer is lost is written, and its poster follows', async () => {
  const { log, query } = lesson()
  // the back end may send codes as texts
  log.content = { completion: '90' }
  await openApp({ as: 'coach', at: at(query) })
  // The summary is written but its answer fails. The page still has to reach the poster, with one
  // request in all and the log closed.
  club.fail(SENT, 'after')
  await see('90%')
  await choose('请选择课堂氛围', '非常好')
  await choose('请选择运动强度', '70%')
  await type('本次课总体完成情况怎么样？', '很好')
  await tap('提交并生成分享图')
  await until(() => place().route === '/pages/home/trainingPlan/logShare')
  expect([bodyOf(SENT).length, club.logs.find(({ id }) => id === log.id)!.isEnd]).toEqual([1, 1])
})
