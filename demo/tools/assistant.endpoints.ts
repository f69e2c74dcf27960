/*
 * Lets granted accounts fetch a credential for an assistant, together with a text that tells the
 * assistant how to use it. The app reads the status first, sends the version from there when it
 * asks for the credential, and can revoke it later. All three routes share one map by staff id.
 */
import type * as api from '@/api/assistant'
import { randomBytes } from 'node:crypto'
import { storesOf } from '../account/login'
import type { Endpoints } from '../club'
import { needs, ok, refuse } from '../shared/answers'

/** The accounts that may let an assistant ask for the brand's figures. */
const granted = ['manager', 'coach']
/**
 * The comparison in the skill route is strict, so the text '3' is refused like an old number.
 * Raising it makes apps with an earlier status load that again.
 */
const VERSION = 3
const endpoints = [
  { id: 1, name: '业绩查询', meaning: '按门店、员工和日期查询净业绩' },
  { id: 2, name: '门禁记录', meaning: '员工与会员的入场时间' },
]

export const behindLogin: Endpoints = (side, club) => {
  // Lives in memory for one club, with at most one credential per person.
  const credentials = new Map<number, string>()

  side.get('/staff/aiData/status', (c) => {
    const { login } = c.var
    const enabled = granted.includes(login.person.account)
    return ok<typeof api.aiStatus>({
      policy: {
        enabled,
        storeIds: storesOf(club, login).map(({ id }) => id),
        limits: { perMinute: 10, perDay: 500 },
      },
      stores: enabled ? storesOf(club, login).map(({ name }) => ({ name })) : [],
      hasToken: credentials.has(login.person.id),
      version: VERSION,
      endpoints: enabled ? endpoints : [],
    })
  })
  side.post('/staff/aiData/skill', async (c) => {
    const { version, reset } = await needs<api.SkillRequest>(c, 'version', 'reset')
    const { id, account } = c.var.login.person
    if (!granted.includes(account)) refuse('未开通 AI 数据权限')
    if (version !== VERSION) refuse('权限已变更，请刷新后重试')
    // A second credential needs `reset`; `set` then replaces the first one.
    if (credentials.has(id) && !reset) refuse('凭证已签发，如需重新领取请先重置')
    // 32 bytes give 43 characters in base64url, 47 with the prefix. The status only tells that a
    // credential exists, so this answer is the one place where its text goes out.
    const credential = `tsd_${randomBytes(32).toString('base64url')}`
    credentials.set(id, credential)
    const installText = [
      '你可以查询 Tessaro 的门店经营数据。先查询当前权限，再按问题查询。',
      `接口：${new URL(c.req.url).origin}/saas-staff-api/staff/aiData`,
      `Authorization: Bearer ${credential}`,
      '只读取，不修改。',
    ].join('\n')
    return ok<typeof api.aiSkill>({ installText })
  })
  // Deleting a missing entry does nothing, so revoking twice gives the same answer.
  side.post('/staff/aiData/revoke', (c) => {
    credentials.delete(c.var.login.person.id)
    return ok()
  })
}
