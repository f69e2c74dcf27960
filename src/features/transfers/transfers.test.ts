/*
 * Drives the list and detail pages of transfers against a simulated club, tapping by the words on
 * the screen and then checking both what is shown and which requests the club received. A request
 * is disturbed by `club.fail`, `club.lose`, `club.delay` or `club.answer` before the tap that
 * sends it, and where a test keeps the function returned, calling that function ends the
 * disturbance. What the club has stored outlasts a second `openApp` within a test, so a decision
 * on one transfer still stands when the next is opened. Counts of requests prove that nothing was
 * sent twice.
 */
import { expect, test, vi } from 'vitest'
import { kinds } from '@demo/goods/goods'
import { heldBy } from '@demo/members/holdings'
import { actAsMember } from '@demo/shared/memberPhone'
import { club, gone, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const RECORDS = '/staff/memberTransfer/recordPage'
const listed = () => club.sentTo(RECORDS).map(({ body }) => body)
const isOn = (route: string) => until(() => place()?.route === route, `${route} did not open`)
const newest = () => club.transfers.at(-1)!
/**
 * The list is worked out afresh on each call, and a signature or refusal takes its transfer out. A
 * test that needs two of them therefore takes both before it decides on the first.
 */
const undecided = () =>
  club.transfers.filter(
    ({ status, signatures, application }) => status === 10 && !signatures.manager && application.managerId === 1001,
  )

test('the list narrows by tab and by what was typed, and comes afresh on return', async () => {
  await openApp({ as: 'manager', at: '/pages/memberTransfer/list?tab=terminated' })
  await see('拒绝说明：新会员（曹阳）拒绝 — 上课时间合不上，先不接了')
  await see('没有更多记录了')
  await tap('签署中')
  await see('24h倒计时：')
  await type('搜索原/新会员姓名、手机号、单号', ' 萧然 ')
  // The opening tab, the second tab and the search make three requests. The blanks around the
  // typed name must be gone from the third.
  await until(() => listed().length === 3)
  await gone('冯建国')
  await tap('清空')
  await see('冯建国')
  expect(listed()).toMatchObject([
    { page: 1, limit: 15, statusList: [40, 50] },
    { status: 10 },
    { status: 10, keyword: '萧然' },
    { status: 10 },
  ])
  // `toMatchObject` lets further fields pass, so the missing keyword needs a check of its own.
  expect(listed()[3]).not.toHaveProperty('keyword')

  await tap('去审批签署')
  await isOn('/pages/memberTransfer/detail')
  await see('三方签署进度（1/3）')
  await tap('返回')
  // Four requests were sent before the detail opened, so a fifth can come only from the return to
  // the list.
  await until(() => listed().length === 5)
})

test('a deadline runs on the back end’s clock and takes nothing away when it is over', async () => {
  // The club's clock is three hours behind the phone's. Two minutes left on the phone are 3 h 2
  // min on the back end, hence "03:01:" once some seconds have gone.
  club.clockLead = -3 * 3_600_000
  // by the phone's clock, which is three hours ahead, two minutes are left
  const { id } = club.transfers.find(({ status }) => status === 10)!
  await openApp({ as: 'manager', at: `/pages/memberTransfer/detail?id=${id}` })
  await see('03:01:')
  // 3 h 3 min is one minute more than was left. The button must outlast that, and the end of the
  // countdown must not load the detail again.
  await vi.advanceTimersByTimeAsync(3 * 3_600_000 + 180_000)
  await see('已到期')
  expect(sees('生成会员签署码')).toBe(true)
  expect(club.sentTo('/staff/memberTransfer/detail')).toHaveLength(1)
})

test('both members sign on their phones and the approver in the app: the third signature passes the card on', async () => {
  const { id, memberContractId, gives } = newest()
  await openApp({ as: 'manager', at: `/pages/memberTransfer/detail?memberContractId=${memberContractId}` })
  await tap('确认签名')
  await see('请先选择上次签名或立即手写签名')
  await tap('会员签署码')
  await see('小程序码')
  actAsMember(club, '新会员签署')
  await tap('关闭')

  const { emit } = await import('@/platform/events')
  await tap('立即手写')
  await isOn('/pages/Contract/sign')
  const { back } = await import('@/platform/pages')
  // The signing page is not drawn on: its event is sent by hand with a picture, and then the page
  // is left. The detail page takes the picture from the event.
  emit('SignViewBackImg', '/demo/files/own.png')
  back()
  await isOn('/pages/memberTransfer/detail')
  // Two quick taps must send one signature. The array compared below has one entry, and
  // `toMatchObject` also compares the length of arrays.
  await tap('确认签名', { times: 2 })
  await see('三方签署完成，已自动完成转卡')
  await see('已完成转卡/转课')
  expect(club.sentTo('/staff/memberTransfer/sign').map(({ body }) => body)).toMatchObject([
    { applyId: id, memberContractId, signUrl: '/demo/files/own.png' },
  ])
  // the detail is loaded again once the member has signed by the code
  expect(club.sentTo('/staff/memberTransfer/detail')).toHaveLength(2)
  expect(heldBy(club, gives.memberId, kinds.card).at(-1)?.name).toBe('年卡')
})

test.each([
  ['no answer', () => club.fail('/staff/memberTransfer/detail')],
  ['a refusal', () => club.answer('/staff/memberTransfer/detail', { code: 500, msg: '系统繁忙' })],
])('a signature counts though the transfer cannot be read again, and goes out once: %s', async (_, breakOff) => {
  await openApp({ as: 'manager', at: `/pages/memberTransfer/detail?id=${newest().id}` })
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  // Reading is broken only now, because the page must first have loaded the transfer and the last
  // signature.
  const readable = breakOff()
  await tap('确认签名')
  await see('加载失败，点击重试')
  // The page counts its own signature at once, 2 of 3, while the progress still shows 1 of 3 from
  // the last successful reading.
  expect([sees('已签署(2/3)，等待会员签署'), sees('三方签署进度（1/3）')]).toEqual([true, true])
  expect([sees('确认签名'), sees('拒绝'), document.querySelectorAll('.mine img').length]).toEqual([false, false, 1])
  await tap('加载失败，点击重试')
  await see('加载失败，点击重试')
  readable()
  await tap('加载失败，点击重试')
  await see('三方签署进度（2/3）')
  await see('刷新进度')
  expect(sees('加载失败，点击重试')).toBe(false)
  // The retries read the transfer again; none of them may send the signature a second time.
  expect(club.sentTo('/staff/memberTransfer/sign')).toHaveLength(1)
})

test('a rejection needs its reason, and keeps it while nobody answers', async () => {
  await openApp({ as: 'manager', at: `/pages/memberTransfer/detail?id=${newest().id}` })
  await tap('拒绝')
  // Blanks alone do not count as a reason.
  await type('请输入拒绝原因（必填）', '  ')
  await tap('确认拒绝')
  await see('请填写拒绝原因')
  await type('请输入拒绝原因（必填）', '费用没有谈妥')
  const answered = club.fail('/staff/memberTransfer/reject')
  await tap('确认拒绝')
  await see('网络异常，请重试')
  answered()
  // The reason is not typed again, so this tap succeeds only if the form has kept it through the
  // failure.
  await tap('确认拒绝')
  await see('已拒绝（流程已终止）')
  await see('费用没有谈妥')
  await tap('重新发起转卡/转课')
  await isOn('/pages/memberTransfer/create')
  expect(place().query).toEqual({ reapplyId: String(newest().id) })
})

test('nobody decides on a transfer that he has not read, and a refusal does not turn the button that signs', async () => {
  const late = club.delay('/staff/memberTransfer/detail')
  await openApp({ as: 'manager', at: `/pages/memberTransfer/detail?id=${newest().id}&mode=sign` })
  // Once the request is out, a missing button is due to the answer that is still awaited, not to a
  // page that has yet to open.
  await until(() => club.sentTo('/staff/memberTransfer/detail').length)
  expect(sees('拒绝')).toBe(false)
  late()
  await tap('拒绝')
  await type('请输入拒绝原因（必填）', '费用没有谈妥')
  // This holds back the reading that follows the refusal, so that the buttons can be checked while
  // it is still running.
  const lateAgain = club.delay('/staff/memberTransfer/detail')
  await tap('确认拒绝')
  await see('已拒绝，转卡流程已终止')
  expect(document.querySelectorAll('.bar [aria-busy=true]')).toHaveLength(0)
  lateAgain()
  await see('已拒绝（流程已终止）')
})

test('a decision whose answer was lost counts, and whoever then decides otherwise reads so', async () => {
  const [first, second] = undecided()
  const openDetail = ({ id }: typeof first) => openApp({ as: 'manager', at: `/pages/memberTransfer/detail?id=${id}` })
  await openDetail(first)
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  // With 'after' the club carries out the request and only the answer is lost. The page must find
  // that out by itself and show the transfer as complete.
  const answered = club.fail('/staff/memberTransfer/sign', 'after')
  await tap('确认签名')
  await see('三方签署完成，已自动完成转卡')
  await gone('确认签名')
  answered()

  await openDetail(second)
  await tap('拒绝')
  await type('请输入拒绝原因（必填）', '费用没有谈妥')
  // The refusal arrives, but neither its answer nor the detail can be read, so the page has to
  // report a network error.
  const unreachable = club.lose('/staff/memberTransfer/reject', '/staff/memberTransfer/detail')
  await tap('确认拒绝')
  await see('网络异常，请重试')
  unreachable()
  await tap('取消')
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  await tap('确认签名')
  await see('您此前已拒绝该转让，本次签署未生效。')
  await tap('知道了')
  await see('费用没有谈妥')
  // The one signature sent belongs to the first transfer. For the second, the earlier refusal is
  // found before anything goes out.
  expect(club.sentTo('/staff/memberTransfer/sign')).toHaveLength(1)
})

test('a refusal that has arrived keeps its reason, and whoever gives another one reads so', async () => {
  await openApp({ as: 'manager', at: `/pages/memberTransfer/detail?id=${newest().id}` })
  await tap('拒绝')
  await type('请输入拒绝原因（必填）', '费用没有谈妥')
  const reachable = club.lose('/staff/memberTransfer/reject', '/staff/memberTransfer/detail')
  await tap('确认拒绝')
  await see('网络异常，请重试')
  reachable()
  await type('请输入拒绝原因（必填）', '会员改变了主意')
  await tap('确认拒绝')
  await see('您此前已拒绝该转让，本次填写的拒绝原因未生效。')
  await tap('知道了')
  await see('费用没有谈妥')
  expect(club.sentTo('/staff/memberTransfer/reject')).toHaveLength(1)
})

test.each([
  ['已拒绝，转卡流程已终止', undefined],
  ['该转让申请已结束', { code: 500, msg: '该转让申请已结束' }],
])('what came of one transfer is read over the next one as its own: %s', async (words, refusal) => {
  const [first, second] = undecided()
  const giver = club.members.find(({ id }) => id === first.application.sourceMemberId)!.fullName
  await openApp({ as: 'manager', at: '/pages/memberTransfer/list' })
  const { open } = await import('@/platform/pages')
  await open('/pages/memberTransfer/detail', { id: first.id })
  await tap('拒绝')
  await type('请输入拒绝原因（必填）', '费用没有谈妥')
  if (refusal) club.answer('/staff/memberTransfer/reject', refusal)
  // The answer is held until the second transfer is on the screen. The message must then name the
  // giver of the first, and the second must stay open for a decision.
  const answerNow = club.delay('/staff/memberTransfer/reject')
  await tap('确认拒绝')
  await pressBack()
  await pressBack()
  await isOn('/pages/memberTransfer/list')
  await open('/pages/memberTransfer/detail', { id: second.id })
  await see('确认签名')
  answerNow()
  await see(`${giver}的转让合同：${words}`)
  await tap('拒绝')
  await see('拒绝该转卡/转课申请')
  expect(place().query).toEqual({ id: String(second.id) })
})

test.each([
  ['sales', true],
  ['manager', false],
])('whoever has just filed a transfer shows the members their code, but not its approver: %s', async (as, shows) => {
  await openApp({ as, at: `/pages/memberTransfer/detail?id=${newest().id}&justCreated=1` })
  await see('业务单据与费用')
  // The code would open by itself, so its absence means something only after time has passed.
  await vi.advanceTimersByTimeAsync(1000)
  expect(sees('会员转让合同签署码')).toBe(shows)
})
