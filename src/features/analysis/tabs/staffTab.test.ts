/*
 * Checks the staff tab of the analysis page: opening and closing a person, the links behind the
 * figures, missing or failed details and the long press. The tests tap names and figures as
 * printed and count the requests for details to see when an answer is used again. A prepared
 * answer has to be set before the tap that asks for it.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, openApp, place, pressBack, see, sees, tap, until } from '@tools/screen'

const openStaff = async () => {
  await openApp({ as: 'manager', at: '/pages/home/performanceAnalysis/index' })
  await tap('员工分析')
  await see('陈晓雨')
}
const details = () => club.sentTo('/sysUserAnalysisDetails').map(({ body }) => body as Record<string, unknown>)

test('one person is open at a time, and asked for again only when another was', async () => {
  await openStaff()
  await tap('陈晓雨')
  await see('会员出勤率')
  expect(details()[0]).toMatchObject({ saleId: 1002, sysUserId: 1001, storeId: 101, positionType: 2, dateType: 2 })
  expect(details()[0]).not.toHaveProperty('sysUserIdList')
  await tap('陈晓雨')
  await gone('会员出勤率')
  await tap('陈晓雨')
  await see('会员出勤率')
  const { refreshPages } = await import('@/shared/composables/pageLoaders')
  await refreshPages()
  expect(sees('会员出勤率')).toBe(true)
  // One request has served two openings and a refresh of the page.
  expect(details()).toHaveLength(1)
  await tap('罗杰')
  await until(() => details().length === 2)
  await until(() => document.querySelectorAll('[aria-expanded="true"]').length === 1)
  await tap('陈晓雨')
  // Only the last person's details are kept: opening somebody else in between makes the first one
  // cost a new request.
  await until(() => details().length === 3)
})

test('a figure leads to the list that it counts', async () => {
  await openStaff()
  await tap('私人教练')
  await tap('林可心')
  const box = await see('有效私教会员')
  // Reads the first run of digits in the tile, so the test holds for whatever number the club
  // gives, as long as the list reports the same total.
  const counted = Number(/\d+/.exec(box.closest('button')!.textContent)![0])
  await tap('有效私教会员')
  await see('林可心数据分析')
  await see(`共 ${counted} 人`)
  await pressBack()
  await tap('已售节课')
  await see('购买节数')
  // The courseType of 1 selects the second kind of goods, which is the one with the column 购买节数.
  expect(place().query).toMatchObject({ sysUserId: '1003', navId: '1', courseType: '1', storeId2: '101' })
})

test('figures that are missing count as zeros; a lost answer leaves the person closed', async () => {
  await openStaff()
  const mend = club.fail('/sysUserAnalysisDetails')
  await tap('陈晓雨')
  await see('网络异常，请重试')
  expect(sees('会员出勤率')).toBe(false)
  mend()
  // One group with nothing but a proportion covers both gaps at once: whole groups that are
  // missing, and a group without its trends.
  club.answer('/sysUserAnalysisDetails', { code: 0, info: { memberTransform: { proportion: 28.571 } } })
  await tap('陈晓雨')
  await see('会员出勤率')
  const boxes = [...document.querySelectorAll('.figures > *')].map((box) => box.textContent.replace(/\s/g, ''))
  // The slice leaves out the sales tile, whose amount comes from the person's row and not from
  // this answer.
  expect(boxes.slice(1, 6)).toEqual([
    '已售卡数0环+0.00%同+0.00%',
    '会员出勤率0.00%环+0.00%同+0.00%',
    '会籍卡新办转化率28.57%环+0.00%同+0.00%',
    '会籍卡复购率0.00%环+0.00%同+0.00%',
    '跟进潜客0',
  ])
  // The fourth tile is the conversion rate, the only group that was sent; its two absent trends
  // are marked as falling.
  expect(document.querySelectorAll('.figures > :nth-child(4) .fall')).toHaveLength(2)
})

test('a long press on a figure shows all of it and leads nowhere', async () => {
  club.answer('/performanceAnalysis/sysUserPerformance', {
    code: 0,
    page: { list: [{ sysUser: { id: 5, nickName: '王珂' }, sysUserId: 5, payPrice: 12345.678 }] },
  })
  await openApp({ as: 'manager', at: '/pages/home/performanceAnalysis/index' })
  await tap('员工分析')
  await see('¥12345.678')
  await tap('王珂')
  const figure = await see('1.23万')
  // The pointer stays down for 600 ms to count as a long press. The click after its release is
  // what a browser would send as well, and it must not open the sales tab as a short tap would.
  // The full amount is cut and not rounded: 12345.678 gives 12345.67.
  figure.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  await vi.advanceTimersByTimeAsync(600)
  await see('12345.67元')
  figure.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }))
  figure.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  await vi.advanceTimersByTimeAsync(500)
  expect(place().route).toBe('/pages/home/performanceAnalysis/index')
})
