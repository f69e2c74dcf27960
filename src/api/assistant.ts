import { NoAnswer } from '@/platform/http'
import { at, callService } from './request'
import type { Id } from './types'

// The assistant's data have rules of their own: no toast, no end of the login, nothing added to what is sent.

export interface AiStatus {
  policy?: {
    enabled?: boolean
    storeIds?: Id[]
    limits?: { perMinute: number; perDay: number }
  }
  stores?: { name: string }[]
  /** A credential is in force; its text cannot be read again. */
  hasToken?: boolean
  version?: number | string
  endpoints?: { id: Id; name: string; meaning: string }[]
}
/** The prompt, with the credential in it. */
export interface AiSkill {
  installText?: string
}

/** A reset ends every credential before it. */
export interface SkillRequest {
  version: AiStatus['version']
  reset: boolean
}

interface Told<Info> {
  code: number | string | null
  msg: string
  message: string
  info: Info
}
async function call<Info>(path: string, data?: object): Promise<Info> {
  const method = data ? 'POST' : 'GET'
  const { status, body: told } = await callService<Told<Info>>(path, data, { method, timeout: 20_000 }).catch(
    (error) => {
      if (!(error instanceof NoAnswer)) throw error
      throw Object.assign(new NoAnswer(error), {
        message: '网络异常，请刷新状态；若凭证已签发但未收到提示词，可明确重置后重新领取',
      })
    },
  )
  const message = told.msg || told.message || '服务暂不可用，请稍后重试'
  // something in between has answered: nobody knows what became of it
  if (status !== 200 || (told.code ?? '') === '') throw Object.assign(new NoAnswer(), { message })
  if (Number(told.code) !== 0) throw new Error(message)
  return told.info as Info
}

export const aiStatus = () => call<AiStatus | undefined>(at`/staff/aiData/status`)
export const aiSkill = (version: AiStatus['version'], reset: boolean) =>
  call<AiSkill | undefined>(at`/staff/aiData/skill`, { version, reset } satisfies SkillRequest)
export const aiRevoke = () => call<unknown>(at`/staff/aiData/revoke`, {})
