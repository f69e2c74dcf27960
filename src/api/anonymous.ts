import { NoAnswer, queryText, send } from '@/platform/http'
import { baseUrl } from './settings'

// Neither of these belongs to the staff side: they carry no login, so its end is none of their business.

export const STAFF_PRIVACY_POLICY = 3
export const STAFF_USER_AGREEMENT = 5

interface Agreement {
  /** Markup, written by people on the back end. */
  content: string
}
interface AgreementAnswer {
  code?: number | string
  info?: Agreement
}

export async function getProtocolInfo(type: number): Promise<Agreement> {
  const { status, body } = await send({
    method: 'GET',
    url: `${baseUrl}/saas-member-api/member/myinfo/protocolInfo/${type}`,
    headers: { 'content-type': 'application/json' },
    timeout: 15_000,
  })
  const { code, info } = (body ?? {}) as AgreementAnswer
  if (status === 200 && Number(code) === 0 && info?.content) return info
  throw new Error('协议内容暂不可用')
}

export interface CodeToEncrypt {
  password: string
}
/** An SMS code is encrypted by the back end, unlike a password. */
export async function encryptCode(password: string) {
  const { body } = await send({
    method: 'POST',
    url: `${baseUrl}/management-api/auth/encrypt`,
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    body: queryText({ password } satisfies CodeToEncrypt),
  })
  const { passwordEnc } = (body ?? {}) as { passwordEnc?: string }
  if (!passwordEnc) throw new NoAnswer()
  return passwordEnc
}
