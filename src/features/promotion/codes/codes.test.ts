/*
 * Plays the deposit and promotion pages against a simulated club. Taps and typing drive the app,
 * club.sentTo reads the requests that left it, and actAsMember pays by code from the member's
 * side, so that the card, the code and the booking can be compared. A fault set by club.fail lasts
 * until the returned function is called, which lets a test see the error first and the retry after
 * it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '@/platform/storage'
import { actAsMember } from '@demo/shared/memberPhone'
import { choose, club, openApp, see, sees, tap, type, until } from '@tools/screen'

/**
 * vi.mock is moved above the imports, so the mocks that its factories use must be made earlier
 * still, by vi.hoisted.
 */
const phone = vi.hoisted(() => ({ pictureOf: vi.fn(), saveToAlbum: vi.fn() }))
vi.mock('@/platform/snapshot', () => ({ pictureOf: phone.pictureOf, fetchDrawing: () => Promise.resolve() }))
vi.mock('@/platform/files', async (original) => ({ ...(await original<object>()), saveToAlbum: phone.saveToAlbum }))

beforeEach(() => phone.pictureOf.mockResolvedValue(new File(['card'], 'card.png')))

const scenes = (path: string) => club.sentTo(path).map(({ body }) => (body as { scene: string }).scene)
/**
 * A deposit's scene is JSON, unlike those of promotion codes, which are compared below as plain
 * text.
 */
const asked = () => scenes('/common/generateQrReturnKey').map((scene) => JSON.parse(scene) as { price: unknown })

test('a deposit is paid by code: the sum on the card is the sum that the member pays', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('定金预收')
  await tap('填写金额并生成收款码')
  await see('请输入收款金额')
  expect([sees('¥0'), sees('打开微信扫一扫')]).toEqual([false, false])
  await type('请输入', '5')
  await type('收款金额', '50')
  await until(() => asked().length === 2)
  expect(asked().at(-1)).toEqual({ price: '50', id: 702, sysUserId: 1001, sysUserName: '敏姐', storeId: 101 })
  await see('小程序码')
  await type('收款金额', '250')
  await see('该金额暂不能收款，点击重试')
  // The code made for 50 must not stand under a sum of 250, or a member would pay the wrong one.
  expect(sees('小程序码')).toBe(false)
  await tap('保存图片')
  await see('保存失败')
  expect(phone.saveToAlbum).not.toHaveBeenCalled()
  await type('收款金额', '88')
  await tap('保存图片')
  await see('保存成功')
  actAsMember(club, '支付')
  // The 88 typed above is booked as 8_800, a hundredfold.
  expect(club.deposits.paid.at(-1)).toMatchObject({ offerId: 702, price: 8_800, sysUserId: 1001 })
  await openApp({ at: '/pages/mine/deposit/detail?id=702' })
  await tap('今日')
  await see('888')
})

test('a code for a deposit serves many members, tells each that he has paid, and ends with its offer', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/deposit/list' })
  await tap('生成收款码')
  await see('小程序码')
  // Hides the mocks of the same name: here it fetches the member's page as text.
  const phone = async () => (await fetch('/demo/member/1')).text()
  expect(await phone()).toContain('待支付')
  actAsMember(club, '支付')
  expect(await phone()).toContain('支付成功，已付1笔')
  actAsMember(club, '支付')
  expect(await phone()).toContain('支付成功，已付2笔')
  // A code made before the end must stop working too, both on the member's page and for paying.
  club.deposits.offers[0].ends = '2026-01-01 23:59:00'
  expect(await phone()).toContain('该定金已结束，不能收款')
  expect(() => actAsMember(club, '支付')).toThrow('该定金已结束')
  await openApp({ at: '/pages/mine/deposit/list' })
  await tap('生成收款码')
  await see('该定金已结束，不能收款，点击重试')
})

test('today’s figures and buyers never stand under those of all time', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/deposit/list' })
  await tap('查看详情')
  await see('周敏')
  const lost = club.fail('/staff/prepay/prepayJoinMemberList')
  await tap('今日')
  await see('加载失败，点击重试')
  lost()
  await tap('加载失败，点击重试')
  await see('实收金额(元)')
  expect(club.sentTo('/staff/prepay/prepayJoinMemberList').at(-1)!.body).toMatchObject({ limit: -1, type: 1 })
  await tap('会员')
  await see('会员姓名')
  await openApp({ as: 'coach', at: '/pages/mine/deposit/detail?id=701' })
  await see('会员姓名')
  expect(sees('员工')).toBe(false)
})

test('a poster leads to what it names, and is not saved without its code', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await tap('推广码')
  await see('请选择类型')
  await choose('选择类型', '体验课')
  await tap('保存图片')
  await see('请选择页面')
  await choose('选择页面', '一对一私教体验')
  await type('体验节数', '12')
  // By the scene of 体验课: t=2, store 101, coach 1003, item 821 and the 12 as typed.
  await until(() => scenes('/common/generateQr').at(-1) === 't=2&st=101&s=1003&i=821&n=12')
  // Choosing again what is already chosen must not cost the card its code: the picture is still
  // saved afterwards.
  for (const row of ['选择类型', '选择页面']) {
    await tap(row)
    // a popup that has just opened takes no taps
    await vi.advanceTimersByTimeAsync(400)
    document.querySelector<HTMLElement>(`[aria-label="${row}"] [aria-selected="true"]`)!.click()
  }
  await tap('保存图片')
  await see('保存成功！')

  await choose('选择类型', '活动')
  // The code of the 体验课 must go as soon as the kind changes, before another page is chosen.
  expect(sees('小程序码')).toBe(false)
  await choose('选择页面', '春季开放日（已结束）')
  await see('活动已结束，不能推广，点击重试')
  await tap('保存图片')
  await see('保存失败！')

  await choose('选择类型', '问卷调查')
  await choose('选择页面', '课程满意度')
  await until(() => scenes('/common/generateQr').at(-1) === 'q=832&sid=101&sys=1003')
  expect(club.sentTo('/common/generateQr').at(-1)!.body).toMatchObject({
    check_path: false,
    brandId: expect.anything(),
  })
  await tap('转发到微信')
  await see('可点击「保存图片」，把问卷小程序码图片发给客户')
})

test('a poster is drawn also where the phone has kept a number as the name of the store', async () => {
  await openApp({ as: 'coach', at: '/pages/index/index' })
  await see('推广码')
  // The cast lets a number past the type, since storage can hold one whatever the types say.
  store('storeName', 7007 as never)
  await tap('推广码')
  await see('请选择类型')
  await see('7007')
})
