/*
 * Follows a credential for the AI assistant from its prompt to its revocation. First the binding
 * command is checked on plain texts, then the page is played through with requests that fail, hang
 * or are refused. The point throughout is when the prompt may stay on the screen and when it has
 * to go.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { club, openApp, pressBack, see, sees, tap, until } from '@tools/screen'
import { bindingCommand } from './useAssistant'

/**
 * vi.mock is moved above the imports, so the function its factory uses has to be hoisted as well.
 */
const phone = vi.hoisted(() => ({ copyText: vi.fn() }))
vi.mock('@/platform/device', async (original) => ({ ...(await original<object>()), copyText: phone.copyText }))
beforeEach(() => phone.copyText.mockResolvedValue(true))

const credential = `tsd_${'a'.repeat(43)}`

// The prefix must be followed by exactly 43 characters: one more or one fewer gives no command,
// nor does a small "a" in the header's name.
test.each([
  [`Authorization:\tBearer  ${credential}\n结束`, `绑定 ${credential}`],
  [`Authorization: Bearer ${credential}`, `绑定 ${credential}`],
  [`Authorization: Bearer ${credential}b`, ''],
  [`Authorization: Bearer ${credential.slice(0, -1)} `, ''],
  [`authorization: Bearer ${credential}`, ''],
  [undefined, ''],
])('%j binds by %j', (text, command) => expect(bindingCommand(text)).toBe(command))

test('a prompt is issued once, stays while its page is in front, and is gone afterwards', async () => {
  await openApp({ as: 'coach', at: '/pages/setting/setting' })
  await tap('AI 数据助手')
  await tap('生成我的 AI 提示词', { times: 2 })
  // The credential is issued by now, so failing to read the status must not take the prompt away.
  const find = club.fail('/staff/aiData/status')
  await tap('复制 AI 提示词')
  await see('已复制，请粘贴到自己的助手')
  const prompt = phone.copyText.mock.lastCall![0] as string
  expect(prompt).toContain('Authorization: Bearer tsd_')
  await tap('复制企微绑定指令')
  expect(phone.copyText.mock.lastCall![0]).toBe(bindingCommand(prompt))
  find()
  expect(club.sentTo('/staff/aiData/skill')).toHaveLength(1)
  expect(JSON.stringify({ ...localStorage })).not.toContain('tsd_')

  await pressBack()
  await tap('AI 数据助手')
  await see('已保存的提示词或既有凭证可继续正常使用')
  expect(sees('复制 AI 提示词')).toBe(false)
  await tap('撤销我的凭证')
  await tap('确定')
  await see('生成我的 AI 提示词')
})

test('a credential that was revoked without an answer is gone with its prompt', async () => {
  await openApp({ as: 'coach', at: '/pages/mine/aiData/index' })
  await tap('生成我的 AI 提示词')
  await see('复制 AI 提示词')
  // Revoked, but unanswered: the status read afterwards shows no credential, so this counts as
  // success and no error appears.
  club.fail('/staff/aiData/revoke', 'after')
  await tap('撤销我的凭证')
  await tap('确定')
  await see('生成我的 AI 提示词')
  expect([sees('复制 AI 提示词'), sees('网络异常')]).toEqual([false, false])
})

test('whoever left before a credential could not be revoked is told so', async () => {
  await openApp({ as: 'coach', at: '/pages/setting/setting' })
  await tap('AI 数据助手')
  await tap('生成我的 AI 提示词')
  await see('复制 AI 提示词')
  // Holds the refusal back until the page has been left; the message then has to name the page it
  // came from.
  const answer = club.delay('/staff/aiData/revoke')
  club.answer('/staff/aiData/revoke', { code: 500, msg: '系统繁忙' })
  await tap('撤销我的凭证')
  await tap('确定')
  await pressBack()
  answer()
  await see('AI 数据助手：系统繁忙')
})

test('a prompt whose reset nobody has answered for is no longer handed on', async () => {
  await openApp({ as: 'coach', at: '/pages/mine/aiData/index' })
  await tap('生成我的 AI 提示词')
  await see('复制 AI 提示词')
  // An error page in HTML does not tell whether the reset took place, so the old prompt may be
  // void and is dropped.
  club.answer('/staff/aiData/skill', '<h1>502 Bad Gateway</h1>', 502)
  await tap('重置凭证并重新领取')
  await tap('确定')
  await see('服务暂不可用，请稍后重试')
  expect(sees('复制 AI 提示词')).toBe(false)
})

test('a status that cannot be read leaves a prompt in hand, with the reason above it', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/aiData/index' })
  await see('生成我的 AI 提示词')
  const find = club.fail('/staff/aiData/status')
  await tap('生成我的 AI 提示词')
  await see('网络异常，请刷新状态；若凭证已签发但未收到提示词，可明确重置后重新领取')
  await tap('重试')
  // One request on opening, one after issuing and one for the retry.
  await until(() => club.sentTo('/staff/aiData/status').length === 3)
  await see('复制 AI 提示词')
  find()
  await openApp({ as: 'sales', at: '/pages/mine/aiData/index' })
  await see('未开通')
})
