/*
 * Exercises the log editor from opening to saving: choosing a lesson number, merging typed values
 * with an existing log or a template, keeping drafts, and surviving slow, failed or refused
 * requests. The demo club serves as back end, and its fail, delay and answer decide how a request
 * ends; the function each returns puts things right again. Drafts live in the store under one key
 * per course, so the tests read that key to see what was kept, taken or thrown away. Numbers such
 * as 1200 for lesson 12 are written into logs beforehand to show whose content is on the screen.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { LoggedMovement } from '@/api/trainingLogs'
import { store, stored } from '@/platform/storage'
import { trained } from '@demo/training/movements'
import { choose, club, gone, lookAway, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const COURSE = 200013
/**
 * The spread comes last, so a test can replace the course or countLog given here.
 */
const at = (query: Record<string, string | number>) =>
  `/pages/home/trainingPlan/logEdit?${new URLSearchParams({ mCourseId: COURSE, countLog: 36, ...query } as never)}`

/**
 * Searches anew at each call, so it follows a log that gets another number. Despite the assertion
 * it yields undefined while there is none, and some tests wait on just that.
 */
const logAt = (num: number) => club.logs.find((log) => log.memberCourseId === COURSE && log.num === num)!
/**
 * Part of a path is enough: TrainingLogNo finds both addTrainingLogNo and updateTrainingLogNo, in
 * the order they were sent.
 */
const sent = (path: string) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)
const value = async (label: string) => ((await see(label)) as HTMLInputElement).value
/**
 * Polls, because values arrive after a request. The label stands unquoted in the selector, so it
 * must not contain a blank; for one like 第1组 kg use value.
 */
const holds = (label: string, text: string) =>
  until(() => document.querySelector<HTMLInputElement>(`[placeholder=${label}]`)?.value === text, `no “${text}”`)
const TEMPLATE = { templateId: 0, templateName: '臀腿力量进阶' }
// The id is looked up by name before each test and written into the shared object. Spread TEMPLATE
// inside a test, since at module level it would still give 0.
beforeEach(() => {
  const templates = club.templateFolders.flatMap((folder) => folder.templates)
  TEMPLATE.templateId = templates.find(({ name }) => name === TEMPLATE.templateName)!.id
})
/**
 * Returns once the log of this number has been asked for, not once it has come. Follow it with
 * answered wherever the content matters.
 */
async function turn(num: number) {
  await choose('请选择节数', `第${num}节`)
  await until(() => sent('trainingLogByNum').some((one) => one.num === num))
}
const answered = () => until(() => !document.querySelector('[aria-busy=true]'))
/** A booked lesson of the course that has no log yet. */
const freeBooking = () =>
  club.classes
    .flatMap(({ bookings }) => bookings)
    .filter(({ holdingId, signStatus }) => holdingId === COURSE && signStatus !== 3)
    .find(({ id }) => !club.logs.some(({ appointmentId }) => appointmentId === id))!

/** Gives the demo club's log of a lesson other content. */
async function write(num: number, consume: number) {
  // The result is dropped: the call is made for what it leaves on the log, as the next line relies
  // on content being there.
  const { logAnswer } = await import('@demo/training/trainingLogs')
  logAnswer(club, logAt(num))
  Object.assign(logAt(num).content!, { consume })
}

/** The same for a lesson whose log still waits for a booking. */
async function prepare(num: number, consume: number) {
  // A log that is not ended and has no booking is one that a booked lesson can still take over.
  Object.assign(logAt(num), { isEnd: 0, appointmentId: undefined })
  await write(num, consume)
}

test('a new log is filled from a template, saved once and left', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  const { open } = await import('@/platform/pages')
  await see('常用功能')
  await open('/pages/home/trainingPlan/logEdit', { mCourseId: COURSE, countLog: 17, numList: '1,2,3', ...TEMPLATE })
  await see('杠铃深蹲')
  await tap('完成')
  await see('请选择课次！')
  await turn(17)
  await answered()
  await type('第1组 kg', '42,5')
  await type('请输入', '')
  await tap('完成')
  // the home screen has stored that he wants to be asked
  await see('填写完成，是否保存为模板')
  // Tapped twice in a row, yet the list of requests expected below has one entry, so the second
  // tap must not save again.
  await tap('取消', { times: 2 })
  await see('保存成功！')
  await see('常用功能')
  // The emptied field goes out in two forms, as an empty text under consume and as 0 under
  // consumme.
  expect(sent('TrainingLogNo')).toMatchObject([
    {
      mCourseId: String(COURSE),
      num: 17,
      isEnd: 0,
      consume: '',
      consumme: 0,
      targetMuscle: '臀部+腿部',
      name: '臀腿力量进阶',
      trainingTemplateId: String(TEMPLATE.templateId),
      stageList: [{ type: 1, name: '热身' }, { type: 2 }, { type: 3 }, { type: 4 }],
    },
  ])
  const [{ movementList }] = sent('TrainingLogNo') as { movementList: { groupList: object[] }[] }[]
  // A plain comma parts the numbers of a set, as in 30,12. One typed by hand is therefore sent as
  // the full-width comma, and 42,5 arrives as 42，5.
  expect(JSON.stringify(movementList)).toContain('42，5')
})

test('the form always belongs to the lesson shown', async () => {
  // This booking has no log, so the editor may tie it to one of the waiting lessons or to a new
  // log.
  const { id } = freeBooking()
  for (const num of [12, 13, 14]) await write(num, num * 100)
  await openApp({ as: 'coach', at: at({ bandAppointmentId: id, useNumList: '12,13,14,30' }) })
  await type('请输入', '77')

  // Both answers are held and come together after the second choice. Lesson 13 was chosen last, so
  // its 1300 must win over the 1200 of lesson 12.
  const release = club.delay('trainingLogByNum')
  await turn(12)
  await turn(13)
  await tap('不保留')
  // nothing is saved while a log is loading
  await tap('完成')
  release()
  await holds('请输入', '1300')
  expect(await value('请选择节数')).toBe('第13节')

  const works = club.fail('trainingLogByNum')
  await turn(14)
  await see('网络异常，请重试')
  works()
  // Number and content change together or not at all: as lesson 14 could not be loaded, both still
  // show lesson 13.
  expect([await value('请选择节数'), await value('请输入')]).toEqual(['第13节', '1300'])

  // Lesson 30 has no log, so the 77 that gave way to the log of lesson 13 comes back into the
  // form.
  await turn(30)
  await holds('请输入', '77')
  await answered()
  await tap('完成')
  await see('保存成功！')
  expect(sent('TrainingLogNo')).toMatchObject([{ num: 30, consume: 77, appointmentId: String(id) }])
  // An id would mean that the log of lesson 13, shown before, is overwritten instead of a new one
  // being added.
  expect(sent('TrainingLogNo')[0]).not.toHaveProperty('id')
})

test.each(['保留', '不保留'])(
  'what was typed before the lesson was chosen lies over its log, though a wrong one was tapped first: %s',
  async (atWrongOne) => {
    for (const num of [12, 13]) await prepare(num, num * 100)
    const bench = { ...trained(club, '杠铃平板卧推', '30,12', '35,10'), type: 1, typeName: '热身' }
    const rower = { ...trained(club, '划船机', '10'), type: 1, typeName: '热身' }
    // The bench press is also added by hand below, the rower is not. That way the merge has one
    // movement in common and one of the log's own.
    Object.assign(logAt(13).content!, { targetMuscle: '核心', movementList: [bench, rower] })
    await openApp({ as: 'coach', at: at({ bandAppointmentId: freeBooking().id, useNumList: '12,13' }) })
    await type('请输入', '77')
    await choose('+ 添加动作', '杠铃平板卧推', '完成（已选 1）')
    await type('第1组 kg', '42')
    await tap('完成')
    await see('请选择课次！')

    await turn(12)
    await see('第12节已有训练日志，将此次编辑保留？')
    // Closing the question without an answer undoes the choice: the number is blank again and the
    // typed 77 stays.
    await pressBack()
    await answered()
    expect([await value('请选择节数'), await value('请输入')]).toEqual(['', '77'])
    // Lesson 12 is the wrong one. Kept input shows 77 over its log, declined input shows its own
    // 1200.
    await choose('请选择节数', '第12节', atWrongOne)
    await holds('请输入', atWrongOne === '保留' ? '77' : '1200')
    await choose('请选择节数', '第13节', '保留')
    await answered()
    // Whatever was answered for lesson 12, the input typed before it is laid over lesson 13: 77
    // replaces 1300 and 42 replaces 30, while the rower that was not touched stays.
    expect([await value('请输入'), await value('第1组 kg'), sees('划船机')]).toEqual(['77', '42', true])
    await tap('完成')
    await see('保存成功！')
    const [{ movementList, ...log }] = sent('TrainingLogNo') as { movementList: LoggedMovement[] }[]
    expect(log).toMatchObject({ id: logAt(13).id, num: 13, consume: 77, targetMuscle: '核心' })
    // The movement that both sides have appears once, and the typed weight is the one that counts.
    expect(movementList.map(({ movementsName }) => movementsName)).toEqual(['杠铃平板卧推', '划船机'])
    expect(movementList[0].groupList[0].value).toMatch(/^42,/)
  },
)

test('a field shows what the log holds, also when that is not offered', async () => {
  const log = logAt(14)
  // The stored muscles are a combination and the states are numbers; the fields must show texts
  // for both.
  log.content = { targetMuscle: '背部+肩部', sleepStatus: 2, eatStatus: 3 }
  await openApp({ as: 'coach', at: at({ logId: log.id, num: 14 }) })
  await tap('编辑')
  for (const [field, text] of [
    ['目标肌群', '背部+肩部'],
    ['睡眠情况', '一般'],
    ['饮食情况', '适中'],
  ])
    await holds(field, text)
  await choose('睡眠情况', '很好')
  await tap('保存')
  await see('保存成功！')
  // Only the sleep was changed, from 2 to 4. The other two go back with the values they had, the
  // states as text.
  expect(sent('TrainingLogNo')).toMatchObject([{ targetMuscle: '背部+肩部', sleepStatus: '4', eatStatus: '3' }])
})

test('an existing log can be changed only when it has come', async () => {
  const { id } = logAt(14)
  const works = club.fail('trainingLogByNum')
  await openApp({ as: 'coach', at: at({ logId: id, num: 14, numList: '1,2,14' }) })
  await see('加载失败，点击重试')
  // Without the log's content there is nothing to edit, so the button must wait until the retry
  // has succeeded.
  expect(sees('编辑')).toBe(false)
  works()
  await tap('加载失败，点击重试')
  await tap('编辑')
  await choose('请选择节数', '第20节')
  await tap('保存')
  await see('保存成功！')
  // Moving a log to lesson 20 keeps its id, so the same log is renumbered and no second one
  // appears.
  expect(sent('TrainingLogNo')).toMatchObject([{ id, num: 20, isEnd: 0 }])
  expect(logAt(20).id).toBe(id)
})

test('a log without a number opens as it is', async () => {
  // The log may belong to another course, so the query below brings its own mCourseId.
  const log = club.logs.find(({ num }) => num === 0)!
  const query = { mCourseId: log.memberCourseId, logId: log.id, num: 30 }
  await openApp({ as: 'coach', at: at(query) })
  await see('第30节')
  await see('第1组')
})

test('a log for a booking is added, then tied to it; one whose answer was lost is not added again', async () => {
  const booking = freeBooking()
  // `isSummary` stands for a lesson that has begun
  const query = { bandLog: 'true', appointmentId: booking.id, isSummary: 'true' }
  await openApp({ as: 'coach', at: at({ ...query, numList: '1' }) })
  await turn(30)
  await answered()
  // With 'after' the club carries the request out but the answer is lost. The editor must find
  // that out by itself, since both requests may be sent just once.
  for (const path of ['addTrainingLogNo', 'updateTrainingLogNo']) club.fail(path, 'after')
  await tap('完成')
  await see('保存成功！')
  for (const path of ['addTrainingLogNo', 'updateTrainingLogNo']) expect(club.sentTo(path)).toHaveLength(1)
  expect(logAt(30)).toMatchObject({ appointmentId: booking.id, isEnd: 0 })
})

test('a log that was written anew from its booking is not replaced by the first one, whose answer comes late', async () => {
  const booking = freeBooking()
  await openApp({
    as: 'coach',
    at: at({ bandLog: 'true', appointmentId: booking.id, isSummary: 'true', numList: '1' }),
  })
  await turn(30)
  await answered()
  const release = club.delay('addTrainingLogNo')
  await tap('完成')
  // The club already has the log while its answer is still held back, which leaves time to change
  // it behind the editor's back.
  await until(() => logAt(30))
  await choose('返回', '离开')
  await see('常用功能')
  Object.assign(logAt(30), { appointmentId: booking.id, content: { consume: 500 } })
  release()
  await see('保存成功！')
  // toEqual shows that the late answer led to no update: anything the first version had would turn
  // up beside consume.
  expect(logAt(30).content).toEqual({ consume: 500 })
})

test('whoever leaves a new log can keep it', async () => {
  const key = `log-draft-${COURSE}` as const
  const query = { numList: '1', getStorageData: 'true' }
  await openApp({ as: 'coach', at: at(query) })
  await type('请输入', '88')
  await turn(21)
  await pressBack()
  await see('将此次编辑保留？')
  // The first press brings the question, the second closes it and stays in the editor.
  await pressBack()
  await gone('将此次编辑保留？')
  await tap('返回')
  // The real storage is taken before the stub replaces it, because the stub still reads from it.
  // Writing fails as on a full phone, and the person must remain on the page with his input.
  const [disk, setItem] = [
    localStorage,
    () => {
      throw new DOMException('full', 'QuotaExceededError')
    },
  ]
  vi.stubGlobal('localStorage', { getItem: (key: string) => disk.getItem(key), setItem })
  await tap('保留')
  await see('手机存储空间不足，请清理后重试')
  vi.unstubAllGlobals()
  await choose('返回', '保留')
  await see('常用功能')
  expect(stored(key)).toMatchObject({ num: 21, targetForm: { consume: 88 } })

  // some pages do not say which lessons have logs, so the editor has to ask
  const listed = club.delay('trainingLogList')
  // Without countLog the editor has to fetch the list of logs itself. The template in the query
  // must not lie over the draft, whose 88 is expected below.
  await openApp({ at: at({ ...query, ...TEMPLATE }).replace('countLog=36', '') })
  await tap('请选择节数')
  await see('加载中…')
  listed()
  await pressBack()
  const shown = async () => [await value('请选择节数'), await value('请输入')]
  await holds('请选择节数', '第21节')
  club.fail('trainingLogByNum')
  await choose('请选择节数', '第22节')
  await see('网络异常，请重试')
  // Lesson 22 failed to load, so the draft's lesson and content stay. The stored copy is gone by
  // now, as the editor holds it.
  expect(await shown()).toEqual(['第21节', '88'])
  expect(stored(key)).toBeUndefined()
})

test('a kept log opens from the schedule as well, and nothing empty takes its place', async () => {
  const key = `log-draft-${COURSE}` as const
  const query = { numList: '1', bandLog: 'true', appointmentId: freeBooking().id }
  await openApp({ as: 'coach', at: at(query) })
  await type('请输入', '88')
  await choose('返回', '保留')
  await see('常用功能')
  // This query has no getStorageData, yet the draft for the course is found.
  await openApp({ at: at(query) })
  await holds('请输入', '88')
  await choose('返回', '保留')
  await see('常用功能')
  // Leaving once more without typing has to store the 88 again and not an empty form.
  expect(stored(key)).toMatchObject({ targetForm: { consume: 88 } })

  // with a template whose loading fails
  club.fail('selectTrainingTemplate')
  // The template does not arrive here. That must not cost the draft, which is still there after
  // leaving.
  await openApp({ at: at({ ...query, ...TEMPLATE }) })
  await see('网络异常，请重试')
  await choose('返回', '保留')
  await see('常用功能')
  expect(stored(key)).toMatchObject({ targetForm: { consume: 88 } })
})

test('a kept log that has arrived all the same is found when its lesson is chosen, and is no colleague’s', async () => {
  const key = `log-draft-${COURSE}` as const
  const query = { bandAppointmentId: freeBooking().id, useNumList: '12' }
  await prepare(12, 1200)
  // The draft is for lesson 12, whose log the club already has: the case of a save that did get
  // through.
  const draft = { targetForm: { consume: 88 }, typeList: [], num: 12 }
  store(key, draft as never)
  await openApp({ as: 'coach', at: at({ ...query, cantEdit: 'true' }) })
  expect(await value('请输入')).toBe('')
  await type('请输入', '1')
  await choose('返回', '保留')
  await see('常用功能')
  // With cantEdit the draft is neither shown nor replaced, though this person typed something and
  // chose to keep it.
  expect(stored(key)).toEqual(draft)

  await openApp({ at: at(query) })
  await holds('请输入', '88')
  // Content comes back but the number does not, because lesson 12 has a log now and has to be
  // chosen again, with the question about it.
  await tap('完成')
  await see('请选择课次！')
  await choose('请选择节数', '第12节', '保留')
  await answered()
  await choose('完成', '取消')
  await see('保存成功！')
  // The 88 went into the existing log by an update; nothing was added.
  expect([logAt(12).content!.consume, sent('addTrainingLogNo')]).toEqual([88, []])
})

test('a kept log that gave way to another one on the screen is still there the next time', async () => {
  const key = `log-draft-${COURSE}` as const
  store(key, { targetForm: { consume: 88 }, typeList: [], num: '' } as never)
  await openApp({ as: 'coach', at: at({ bandAppointmentId: freeBooking().id, useNumList: '12' }) })
  await holds('请输入', '88')
  expect(stored(key)).toBeUndefined()
  // Putting the app in the background writes the draft back to the store; the returned function
  // brings the app to the front again.
  const comeBack = lookAway()
  expect(stored(key)).toBeTruthy()
  comeBack()
  await turn(12)
  await tap('不保留')
  await answered()
  await tap('返回')
  await see('常用功能')
  // The log of lesson 12 took the form over, but the declined 88 was held on to and is stored on
  // leaving.
  expect(stored(key)).toMatchObject({ targetForm: { consume: 88 } })
})

test('a new log outlives the app that the phone ends in the background, and comes back for nobody who did not want it', async () => {
  const key = `log-draft-${COURSE}` as const
  const here = at({ numList: '1' })
  await openApp({ as: 'coach', at: here })
  const look = lookAway()
  // Nothing has been typed yet, so there is nothing to keep.
  expect(stored(key)).toBeUndefined()
  look()
  await type('请输入', '88')
  // Not coming back and opening the app anew stands for the phone having ended it.
  lookAway()
  await openApp({ at: here })
  await holds('请输入', '88')

  // Goes away and returns at once. The stored copy is removed on the return, so that declining it
  // afterwards leaves nothing behind.
  lookAway()()
  expect(stored(key)).toBeUndefined()
  await choose('返回', '不保留')
  await see('常用功能')
  expect(stored(key)).toBeUndefined()

  // one that is saved while the app is in the background is no draft any more
  await openApp({ at: here })
  await turn(30)
  await answered()
  await type('请输入', '99')
  const release = club.delay('addTrainingLogNo')
  await choose('完成', '取消')
  await until(() => club.sentTo('addTrainingLogNo').length)
  lookAway()
  expect(stored(key)).toBeTruthy()
  release()
  await until(() => logAt(30))
  // The app is still in the background here, so the saving itself must remove the copy, not the
  // return.
  await until(() => !stored(key))
})

test.each([
  ['his draft goes once it is saved', '保存成功！', false],
  ['the next one that he has kept stays', '保存成功！', true],
  ['his draft stays when it is refused', '课程已过期', false],
])('a log that is being sent is kept when he leaves: %s', async (_, words, isNext) => {
  const isRefused = words === '课程已过期'
  const key = `log-draft-${COURSE}` as const
  await openApp({ as: 'coach', at: at({ numList: '1' }) })
  await turn(30)
  await answered()
  const release = club.delay('addTrainingLogNo')
  // The refusal is set while the request is held, so it is what the person gets after he has left.
  if (isRefused) club.answer('addTrainingLogNo', { code: 500, msg: words })
  await tap('完成')
  await see('提交中...')
  await choose('返回', '等待结果')
  await gone('正在提交，离开后仍会继续，要离开吗？')
  await choose('返回', '离开')
  await see('常用功能')
  const draft = stored(key)!
  expect(draft).toMatchObject({ num: 30 })
  // Stands for another draft of the same course, kept while the first save was still under way.
  const next = { ...draft, num: 31 }
  if (isNext) store(key, next)
  release()
  await see(words)
  expect(Boolean(logAt(30))).toBe(!isRefused)
  // A finished save may remove its own draft alone: number 31 stays, number 30 goes, and after a
  // refusal number 30 stays too.
  expect(stored(key)).toEqual(isNext ? next : isRefused ? draft : undefined)
})

test.each(['before', 'after'])(
  'what is typed %s a lesson with a log is chosen is kept until it is saved',
  async (when) => {
    const key = `log-draft-${COURSE}` as const
    await prepare(12, 1200)
    const query = { bandAppointmentId: freeBooking().id, useNumList: '12' }
    await openApp({ as: 'coach', at: at(query) })
    if (when === 'before') await type('请输入', '77')
    // The question comes up only if something was typed before; otherwise the log simply loads.
    await choose('请选择节数', '第12节', ...(when === 'before' ? ['保留'] : []))
    await answered()
    await type('请输入', '77')
    const release = club.delay('updateTrainingLogNo')
    const mend = club.answer('updateTrainingLogNo', { code: 500, msg: '课程已过期' })
    await tap('完成')
    await choose('返回', '离开')
    await see('常用功能')
    release()
    await see('课程已过期')
    // The number is stored blank, not as 12, because that lesson has a log and must be chosen
    // anew. The typed 77 is what counts.
    expect(stored(key)).toMatchObject({ num: '', targetForm: { consume: 77 } })
    mend()

    await openApp({ at: at(query) })
    await holds('请输入', '77')
    await choose('请选择节数', '第12节', '保留')
    await answered()
    await choose('完成', '取消')
    await see('保存成功！')
    // The second attempt reaches lesson 12, and with that the draft has done its duty.
    expect([logAt(12).content!.consume, stored(key)]).toEqual([77, undefined])
  },
)

test('a save that hangs holds back no other lesson', async () => {
  await openApp({ as: 'coach', at: at({ numList: '1' }) })
  await turn(30)
  await answered()
  // The answer is not released at all, so the save of lesson 30 is pending to the end.
  club.delay('addTrainingLogNo')
  await tap('完成')
  await see('提交中...')
  await choose('返回', '离开')
  await see('常用功能')
  const { open } = await import('@/platform/pages')
  // Opened within the running app and not by openApp, so that the hanging save lives on beside the
  // new editor.
  await open('/pages/home/trainingPlan/logEdit', { mCourseId: String(COURSE), countLog: '36', numList: '1' })
  await turn(31)
  await answered()
  expect(sees('提交中...')).toBe(false)
  await choose('完成', '取消')
  await see('保存成功！')
  expect(logAt(31)).toBeTruthy()
})

test('what is added while a template is on its way stays', async () => {
  const release = club.delay('selectTrainingTemplate')
  await openApp({ as: 'coach', at: at({ numList: '1', ...TEMPLATE }) })
  const add = async (name: string) => {
    await tap('+ 添加动作')
    await tap(name)
  }
  await type('请输入', '77')
  await add('杠铃平板卧推')
  await tap('完成（已选 1）')
  await see('热身(1)')
  await add('杠铃上斜卧推')
  release()
  // Gives the template time to arrive while the picker for the second movement is open, with the
  // first one already counted in its choice.
  await vi.advanceTimersByTimeAsync(100)
  await tap('完成（已选 2）')
  await see('杠铃深蹲')
  // two were added, and the template has one more in this stage
  await see('热身(3)')
  expect([sees('杠铃平板卧推'), sees('杠铃上斜卧推'), await value('请输入')]).toEqual([true, true, '77'])
})

test('a finished log can become a template', async () => {
  // Set by hand, because this test opens the editor directly and does not pass the home screen,
  // which would store it.
  store('templateFlag', '1')
  await openApp({ as: 'coach', at: at({ numList: '1', ...TEMPLATE }) })
  await see('杠铃深蹲')
  await turn(30)
  await answered()
  await tap('完成')
  await see('填写完成，是否保存为模板')
  await tap('确认')
  await until(() => place().route.includes('addTemplateList'))
  const { id } = logAt(30)
  const { trainingTemplateLog, movementList, ...ids } = place().query as Record<string, string>
  expect(ids).toMatchObject({ savePlanId: String(id), mCourseId: String(COURSE) })
  expect(JSON.parse(trainingTemplateLog)).toMatchObject({
    targetMuscle: '臀部+腿部',
    stageList: [{ name: '热身' }, {}, {}, {}],
  })
  // The template gets the same movements that were sent for the log, not a second reading of the
  // form.
  expect(JSON.parse(movementList)).toEqual(sent('addTrainingLogNo')[0].movementList)

  await pressBack()
  await turn(31)
  await answered()
  await tap('完成')
  await tap('取消')
  await see('保存成功！')
  // Back in the editor, the next log must become one of its own; the saved log of lesson 30 keeps
  // its id.
  expect([logAt(30).id, logAt(31).id === id]).toEqual([id, false])
})

test('stages get names that tell them apart, and go with their movements', async () => {
  await openApp({ as: 'coach', at: at({ numList: '1', ...TEMPLATE }) })
  // The card's element is held on to, to tell later whether it is still the same one in the
  // document.
  const squat = await see('杠铃深蹲')
  const { overlays } = await import('@/platform/overlays')
  await tap('+ 新增训练阶段')
  const named = async (name: string) => {
    await type('请输入阶段名称（1-20字）', name)
    await tap('确定')
  }
  // The names fail in turn for being blank, for having 21 characters where 20 are allowed, and for
  // matching an existing stage once the blanks around 冷身 are cut off.
  for (const [name, problem] of [
    ['  ', '请输入阶段名称'],
    ['长'.repeat(21), '阶段名称不能超过20个字'],
    [' 冷身 ', '阶段名称不能重复'],
  ]) {
    await named(name)
    expect(overlays.toast.value?.text).toBe(problem)
  }
  await named(' 放松 ')
  await see('放松')
  // this is the button of the first stage
  await tap('+ 添加动作')
  await tap('杠铃平板卧推')
  await tap('完成（已选')
  await see('热身(2)')
  await tap('删除')
  await see('该阶段下已有训练动作，删除后将一并移除，确定删除吗？')
  // Removes the first stage with its two movements; the squat belongs to another stage and has to
  // remain.
  await tap('确定')
  await gone('热身(2)')
  // the page would jump if the cards that stay were made anew
  expect(squat.isConnected).toBe(true)
})

test('a log in which only the template was chosen is saved only once that has arrived', async () => {
  const template = club.templateFolders
    .flatMap(({ templates }) => templates)
    .find(({ name }) => name === '臀腿力量进阶')!
  const { log, stageList, movementList } = template
  const summary = { completion: 0, classAtmosphere: 0, classStrength: 0 }
  // The log already holds what the template would bring, so after choosing it the template's id is
  // the one difference that makes the log worth saving.
  Object.assign(logAt(14), { content: { ...log, ...summary, stageList, movementList } })
  await openApp({ as: 'coach', at: at({ logId: logAt(14).id, num: 14 }) })
  await choose('编辑', '选择训练模板')
  await tap(template.name)
  await see('预计消耗')
  await answered()
  const mend = club.fail('updateTrainingLogNo')
  await tap('保存')
  // A failed save must not count as done, or the second tap would find nothing to send.
  await see('网络异常，请重试')
  mend()
  await tap('保存')
  await see('保存成功！')
  expect(logAt(14).content).toMatchObject({ trainingTemplateId: template.id })
})

/** Opens the log of a booked lesson from its class, as coaches do. */
async function openFromClass() {
  const { id } = freeBooking()
  // The class page is addressed by coach and start time, so both are taken from the class that
  // holds the booking.
  const { startTime, sysUserId } = club.classes.find(({ bookings }) => bookings.some((one) => one.id === id))!
  const lesson = new URLSearchParams({ typeId: '1', id: `${COURSE}`, sysUserId: `${sysUserId}`, startTime })
  await openApp({ as: 'coach', at: `/pages/home/appoint/appointDetail?${lesson}` })
  await tap('训练日志')
  return startTime
}

test('a log that is opened from a booking tells when that was made and when it begins', async () => {
  const startTime = await openFromClass()
  await see('课次')
  await see(`上课时间：${startTime}`)
  expect(sees('预约时间：--')).toBe(false)
  // this lesson's log still waits for a booking
  await turn(14)
  await answered()
  // Choosing lesson 14 loads a log without a booking, but the start time still comes from the
  // booking the editor was opened for.
  expect(sees(`上课时间：${startTime}`)).toBe(true)
})

test('a booking that calls the member by his nickname does not rename him', async () => {
  // This answer carries both a nickname and a booking time. The time must reach the editor, the
  // nickname must not replace the member's name.
  club.answer('appointmentDetail', { code: 0, info: { nickName: '跑步的猫', appointTime: '2027-01-02 10:11' } })
  await openFromClass()
  await see('2027-01-02 10:11')
  expect(sees('跑步的猫')).toBe(false)
})

test('a class shows that its log has been written, though the editor was left before', async () => {
  // those without a booking could take this one
  club.logs = club.logs.filter(({ memberCourseId, appointmentId }) => memberCourseId !== COURSE || appointmentId)
  await openFromClass()
  await tap('是')
  await turn(30)
  await answered()
  // Holds the save back, so that the person is already on the class page again when the log gets
  // written.
  const release = club.delay('trainingLogByNum')
  await tap('完成')
  await choose('返回', '离开')
  await see('预约详情')
  // Lets the class page finish its own loading first, so that the button can disappear only
  // because of the save that ends later.
  await vi.advanceTimersByTimeAsync(1000)
  release()
  await see('保存成功！')
  await gone('训练日志')
})

test('a lesson of a course that runs for a time, whose booking counts no lessons, has numbers for its log', async () => {
  // Courses without a total run for a time, so the lesson numbers cannot be derived from a count.
  const monthly = club.holdings.filter(({ total }) => total === undefined).map(({ id }) => id)
  const { startTime, sysUserId, bookings } = club.classes.find(
    ({ kind, bookings: [first] }) =>
      kind === 1 && monthly.includes(first?.holdingId ?? 0) && !club.logs.some((log) => log.appointmentId === first.id),
  )!
  const [{ holdingId: id }] = bookings
  // Clearing the course's logs leaves lesson 2 free and no older log that could take this booking.
  club.logs = club.logs.filter(({ memberCourseId }) => memberCourseId !== id)
  const lesson = new URLSearchParams({ typeId: '1', id: `${id}`, sysUserId: `${sysUserId}`, startTime })
  await openApp({ as: 'coach', at: `/pages/home/appoint/appointDetail?${lesson}` })
  await choose('训练日志', '是', '请选择节数', '第2节')
  await answered()
  await tap('完成')
  await see('保存成功！')
  // The new log has the chosen number and is tied to the booking it was opened from.
  expect(club.logs.at(-1)).toMatchObject({ memberCourseId: id, num: 2, appointmentId: bookings[0].id })
})
