import { expect, test, vi } from 'vitest'
import { club, openApp, place, see, sees, tap, type, until } from '@tools/screen'
import { accounts } from '../accounts'
import type { Login } from './login'
import { noticesOn } from './notices'
import { codesOf } from './scans'

const payloadsFor = (login: Login) =>
  new Set([0, -1, -2, -3].flatMap((day) => noticesOn(club, login, day)).flatMap(({ pageParam }) => pageParam ?? []))

test('between them the messages to a coach lead to every screen that a message can open', () => {
  const pages = [...payloadsFor(club.signIn('coach'))].map((payload) => (JSON.parse(payload) as { page: string }).page)
  expect(new Set(pages).size).toBe(8)
})

test.each(accounts.map(({ account }) => account))('what is sent to %s leads to something', async (as) => {
  await openApp({ as, at: '/pages/index/index' })
  await see('常用功能')
  const [{ back }, { deliverPush }] = await Promise.all([import('@/platform/pages'), import('@/platform/push')])
  const deadEnds: string[] = []
  for (const payload of payloadsFor([...club.logins.values()].at(-1)!)) {
    deliverPush({ payload })
    await until(() => place().route !== '/pages/index/index')
    await vi.advanceTimersByTimeAsync(500)
    await until(() => !document.querySelector('[aria-busy=true], .is-masking'))
    if (sees('暂无内容')) deadEnds.push(payload)
    back()
    await see('常用功能')
  }
  expect(deadEnds).toEqual([])
})

test.each([
  ['活动票券', '确认核销', '核销成功'],
  ['小团体课签到', '立即确认', '签到成功'],
  ['礼包', '确认激活', '激活成功！'],
  ['团课签到', '立即确认', '签课成功'],
])('the code called %s can be used', async (name, button, words) => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  for (const step of ['扫一扫', '确定']) await tap(step)
  await type('输入或粘贴码的内容', codesOf(club).find(([what]) => what === name)![1])
  for (const step of ['确定', button]) await tap(step)
  await see(words)
})
