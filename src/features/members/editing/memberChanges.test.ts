/*
 * Drives the real pages for adding a prospect and for editing a member, and checks both what the
 * screen says and what the club receives. Requests to the club can be held, failed or answered
 * otherwise through functions that also return the way to end this, so a test decides when an
 * answer comes. New members stand first in `club.members`, which is why the tests read index 0
 * after adding and index 1 for the member they edit. Where order matters, the hold or failure is
 * set up before the tap that sends the request.
 */
import { expect, test, vi } from 'vitest'
import { choose, club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const sent = (path: string) => club.sentTo(path).map(({ body }) => body as Record<string, unknown>)

/**
 * Needs a screen that offers the button, and a number that passes the check. It returns once the
 * form stands there, so callers can fill it in at once.
 */
async function addProspect(mobile: string) {
  await tap('添加潜客')
  await type('请输入手机号', mobile)
  await tap('下一步')
  await see('完善信息')
}

test('only a whole mobile number that is new to the store becomes a prospect', async () => {
  await openApp({ as: 'sales', at: '/pages/member/addMember/addMember' })
  // Ten digits, then eleven that begin with 12, then ten digits with blanks between them: length,
  // prefix and characters are each tried.
  for (const wrong of ['1381234567', '12812345678', '138 1234 567']) {
    await type('请输入手机号', wrong)
    await tap('下一步')
    await see('请输入正确的电话号码')
    // Without this wait the next round could find the message of the round before and pass without
    // a check of its own.
    await gone('请输入正确的电话号码')
  }
  // Looked at before the first well-formed number is typed: a malformed one must be refused
  // without asking the club.
  expect(club.sentTo('/selectMemberExits')).toEqual([])
  await type('请输入手机号', club.members[0].mobile)
  await tap('下一步')
  await see('该手机号已是本店会员')
})

test('a check that ends after the person has gone back opens no form', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await tap('添加潜客')
  await type('请输入手机号', '13812345678')
  const release = club.delay('/selectMemberExits')
  await tap('下一步')
  await tap('返回')
  await see('常用功能')
  release()
  // Pages are loaded by `import()`. If the late answer did open the form, it might still be
  // loading, and the look below would miss it.
  await vi.dynamicImportSettled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(sees('完善信息')).toBe(false)
})

test('a prospect is added with the coach who was chosen, not with the one who was signed in', async () => {
  await openApp({ as: 'allround', at: '/pages/index/index' })
  await see('添加潜客')
  // Held before the form opens, so that the data of the signed-in person arrives only after a
  // coach was picked by hand. It may then fill the empty salesperson but must leave the coach
  // alone.
  const release = club.delay('/querySysUserInfo')
  await addProspect('13812345678')
  await tap('跟进教练')
  await tap('林可心')
  await see('林可心')
  release()
  await see('吴昊')
  await tap('完成')
  await see('请填写会员真实姓名')
  // `%`, `&` and `+` change their meaning in an address or an encoded form, so this name shows
  // whether the text arrives unharmed.
  await type('请输入姓名', '减脂50%&塑形+')
  await tap('来源渠道')
  await tap('抖音')
  await tap('女')
  // The second tap of the pair must send nothing: the list expected below holds exactly one
  // request.
  await tap('完成', { times: 2 })
  await see('添加成功！')
  await see('常用功能')
  expect(sent('/saveMember')).toEqual([
    {
      appVerNum: expect.anything(),
      clientType: expect.anything(),
      fullName: '减脂50%&塑形+',
      mobile: '13812345678',
      storeId: 101,
      sex: 0,
      source: 4,
      sourceName: '抖音',
      salesId: 1006,
      salesName: '吴昊',
      coachId: 1003,
      coachName: '林可心',
    },
  ])
})

test('channels that did not come are asked for again by the row, and what is missing comes into sight', async () => {
  // The spy keeps the element of each call in `mock.contexts`, which later tells which rows were
  // brought into sight and in what order.
  const shown = vi.spyOn(Element.prototype, 'scrollIntoView')
  // With no data on the signed-in person nobody is filled in as a follower, so the form has to ask
  // for one.
  club.answer('/querySysUserInfo', { code: 0, info: null })
  const restore = club.fail('/sourceList')
  await openApp({ as: 'sales', at: '/pages/member/addMember/improveInformation?mobile=13812345678' })
  await until(() => club.sentTo('/querySysUserInfo').length)
  await tap('来源渠道')
  await see('加载失败，点击重试')
  await tap('关闭')
  restore()
  await tap('来源渠道')
  await tap('抖音')
  await tap('完成')
  await see('请选择跟进会籍或跟进教练')
  await tap('跟进会籍')
  await tap('吴昊')
  await type('请输入姓名', '')
  await tap('完成')
  await see('请填写会员真实姓名')
  expect(shown.mock.contexts.map((row) => (row as HTMLElement).textContent)).toEqual([
    expect.stringContaining('跟进会籍'),
    expect.stringContaining('姓名'),
  ])
})

test('what the brand knows of the person stands in the form', async () => {
  // The prospect will belong to store 101. A person known in store 102 therefore passes the check
  // for members of this store, but his data can be offered.
  const known = club.members.find(({ storeId }) => storeId === 102)!
  await openApp({ as: 'allround', at: '/pages/index/index' })
  await addProspect(known.mobile)
  await see(known.fullName)
  await see(known.birthday)
})

test('a prospect who was added without an answer is added once, as last filled in, and found by the sales form', async () => {
  await openApp({ as: 'sales', at: '/pages/openOrder/Select/selectMember' })
  await tap('新增潜客')
  await type('请输入手机号', '13812345678')
  await tap('下一步')
  await see('陈晓雨')
  await type('请输入姓名', '苏醒')
  await tap('来源渠道')
  await tap('抖音')
  // The prospect is stored but the answer is lost, and the lookup by mobile number fails too, so
  // the form cannot find out yet that the first attempt arrived.
  const mend = [club.fail('/saveMember', 'after'), club.fail('/buyByMember')]
  await tap('完成')
  await see('网络异常，请重试')
  for (const restore of mend) restore()
  // The stored record now lacks these two values. Completing it must cope with null, which
  // `memberRecord` turns into an empty text for `idCard`.
  Object.assign(club.members[0], { idCard: null, birthday: null })
  await type('请输入姓名', '苏醒醒')
  await tap('跟进教练')
  await tap('林可心')
  await tap('完成')
  await see('添加成功！')
  await until(() => place().route === '/pages/openOrder/Select/selectMember')
  await see('苏醒醒')
  await gone('王雨桐')
  // The second tap finds the prospect instead of adding another. The name and the coach changed in
  // between still arrive: the coach by one assignment, while the salesperson is the same as before
  // and needs none.
  expect(sent('/saveMember')).toHaveLength(1)
  expect(club.members[0]).toMatchObject({ mobile: '13812345678', fsaleId: 1002, fcoachId: 1003 })
  expect([sent('/distributionFsale').length, sent('/distributionFcoach').length]).toEqual([0, 1])
})

test('another store’s member does not vouch for a prospect who never arrived', async () => {
  const known = club.members.find(({ storeId }) => storeId === 102)!
  await openApp({ as: 'sales', at: '/pages/index/index' })
  await addProspect(known.mobile)
  await see(known.fullName)
  // This time nothing is stored. The number is still found in store 102, and taking that for
  // success would lose the prospect, so the next attempt has to add him to store 101.
  const mend = club.fail('/saveMember')
  await choose('来源渠道', '抖音', '完成')
  await see('网络异常，请重试')
  mend()
  await tap('完成')
  await see('添加成功！')
  expect(club.members[0]).toMatchObject({ mobile: known.mobile, storeId: 101 })
})

test('whoever has no birthday yet is about thirty where the wheels begin', async () => {
  // The year counts, not the day: 2027 less 30 is 1997, and the wheels begin at its first of
  // January.
  vi.setSystemTime('2027-03-10T12:00:00')
  await openApp({ as: 'sales', at: '/pages/member/addMember/improveInformation?mobile=13812345678' })
  await tap('生日')
  await tap('确定')
  await see('1997-01-01')
})

const editor = '/pages/member/memberList/memberInfo'

test('a tag given in between costs no typed change', async () => {
  await openApp({ as: 'manager', at: `${editor}?id=20002` })
  await type('真实姓名', '李思')
  // The letter is dropped while typing, so the age goes out as "34".
  await type('年龄', '3x4')
  await tap('加标签')
  await tap('增肌')
  await see('添加成功')
  await tap('关闭')
  await see('增肌')
  await tap('保存', { times: 2 })
  await see('保存成功！')
  // Two quick taps make one request. It carries the whole record, with an empty text for the
  // missing identity number, not just the two fields that were typed.
  expect(sent('/updateMemberInfo')).toHaveLength(1)
  expect(club.members[1]).toMatchObject({ id: 20002, fullName: '李思' })
  expect(sent('/updateMemberInfo')[0]).toMatchObject({
    id: 20002,
    age: '34',
    idCard: '',
    mobile: club.members[1].mobile,
  })
})

test('a tag that is given after its panel was closed stands in the form all the same', async () => {
  await openApp({ as: 'manager', at: `${editor}?id=20002` })
  await tap('加标签')
  await see('增肌')
  const release = club.delay('/addMemberTab')
  await tap('增肌')
  // The panel may close only when the request is under way; otherwise the test would not show an
  // answer that comes after closing.
  await until(() => sent('/addMemberTab').length)
  await pressBack()
  await gone('可选标签')
  release()
  await see('添加成功')
  await see('增肌')
})

test('an age that never arrived is not saved, though the form works one out by itself', async () => {
  await openApp({ as: 'manager', at: `${editor}?id=20002` })
  await type('年龄', '34')
  const mend = club.fail('/updateMemberInfo')
  await tap('保存')
  await see('网络异常，请重试')
  mend()
  await tap('保存')
  await see('保存成功！')
  // A failed save must not count as stored. The second request has to carry the typed age again,
  // not a value the form derived.
  expect(sent('/updateMemberInfo').map(({ age }) => age)).toEqual(['34', '34'])
})

/** Changes a member's field. The answer comes when the given function is called. */
async function saveSlowly(field: string, text: string) {
  // Starting from the detail page matters: callers go back to it and open the form a second time
  // while the first change is still held.
  await openApp({ as: 'manager', at: '/pages/member/memberList/memberDetail?id=20002' })
  await tap('更多资料')
  await type(field, text)
  const release = club.delay('/updateMemberInfo')
  await tap('保存')
  await until(() => sent('/updateMemberInfo').length)
  return release
}

test('while a member is being saved his form takes no change, the way back is open, and what is filled in anew waits for it', async () => {
  const release = await saveSlowly('备注', '膝盖旧伤')
  expect(await see('请填写会员备注')).toHaveProperty('readOnly', true)
  await tap('返回')
  await tap('更多资料')
  await type('备注', '减脂50%&塑形+')
  await tap('保存')
  // Ten seconds are ample for a second request to slip out. It must wait, since the first one
  // could otherwise arrive later and overwrite it.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sent('/updateMemberInfo')).toHaveLength(1)
  // From here a change can be stored while its answer fails, and yet success has to be announced
  // for the second text.
  club.fail('/updateMemberInfo', 'after')
  release()
  await until(() => club.members[1].remark === '减脂50%&塑形+')
  await see('保存成功！')
  expect(sent('/updateMemberInfo')).toHaveLength(2)
})

test('a change that hangs for over a minute has no words of its own once the next one has been saved', async () => {
  const release = await saveSlowly('备注', '膝盖旧伤')
  await tap('返回')
  await tap('更多资料')
  await type('备注', '减脂50%&塑形+')
  await tap('保存')
  // nor can anybody see meanwhile that the first one has arrived
  const restore = club.fail('/memberInfo')
  await vi.advanceTimersByTimeAsync(59_000)
  restore()
  await see('保存成功！')
  await gone('保存成功！')
  release()
  // A message that shows only briefly could come and go before a single look at the end, so the
  // screen is looked at every 100 ms, twenty times.
  for (let waited = 0; waited < 2000; waited += 100) {
    await vi.advanceTimersByTimeAsync(100)
    expect(sees('保存成功！')).toBe(false)
  }
})

test('a form that was opened before an earlier change arrived keeps that change', async () => {
  // The spread copies the record before the change, so what happens to the member afterwards does
  // not alter it.
  const asItWas = { code: 0, info: { ...club.members[1] } }
  const release = await saveSlowly('真实姓名', '李思')
  await tap('返回')
  const arrives = club.answer('/memberInfo', asItWas)
  await tap('更多资料')
  await type('备注', '膝盖旧伤')
  arrives()
  await tap('保存')
  release()
  await see('保存成功！')
  await until(() => club.members[1].remark)
  // The second form was filled from the old record. Sending that back whole would restore the old
  // name; only the remark may be new.
  expect(club.members[1]).toMatchObject({ fullName: '李思', remark: '膝盖旧伤' })
})

test('a sex that is none of the choices stays readable until one is taken', async () => {
  // 9 stands for neither choice, so the form has to show a text for it without selecting one.
  Object.assign(club.members[1], { sex: 9 })
  await openApp({ as: 'manager', at: `${editor}?id=20002` })
  await see('未知')
  await tap('女', { within: '性别' })
  await gone('未知')
  await tap('保存')
  await see('保存成功！')
  expect(club.sentTo('/updateMemberInfo').at(-1)!.body).toMatchObject({ sex: 0 })
})

test('a record that has not loaded is never saved', async () => {
  const restore = club.fail('/memberInfo')
  await openApp({ as: 'manager', at: `${editor}?id=20002` })
  await see('加载失败，点击重试')
  // The club answers again before the tap on save, so a failing connection is not what keeps the
  // request away.
  restore()
  await tap('保存')
  await tap('加载失败，点击重试')
  await see('真实姓名')
  expect(club.sentTo('/updateMemberInfo')).toEqual([])
})

test('a buyer is completed before the order form gets him', async () => {
  await openApp({ as: 'sales', at: `${editor}?id=20002&pageType=OpenOrderSelectMember` })
  const { listen } = await import('@/platform/events')
  // Both events go into one list, which also fixes their order: first the buyer, then the mobile
  // number.
  const heard: unknown[] = []
  listen('OpenOrderSelectMember', (buyer) => heard.push(buyer))
  listen('OpenOrderSelectAddMember', (mobile) => heard.push(mobile))
  // Each round saves, reads the one thing that is missing and fills it in, so the next save gets
  // as far as the following field.
  for (const [problem, field, text] of [
    ['请填写身份证号', '身份证号', '330101199001011234'],
    ['请选择紧急联系人', '紧急联系人', '李母'],
    ['请选择紧急联系人方式', '紧急联系人方式', '13800000000'],
  ]) {
    await tap('保存')
    await see(problem)
    await type(field, text)
  }
  await tap('保存')
  await see('保存成功！')
  const { id, fullName, mobile } = club.members[1]
  // the page was opened by its address, so closing it leads to the home screen
  await see('常用功能')
  // The whole list is compared, so the three refused saves must have sent no event either.
  expect(heard).toEqual([{ id, fullName }, mobile])
})
