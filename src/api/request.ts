import { NoAnswer, send, type Sending } from '@/platform/http'
import { toastFrom } from '@/platform/overlays'
import { open } from '@/platform/pages'
import { type PageOnStack, topPage } from '@/platform/stack'
import { stored } from '@/platform/storage'
import { expireSession } from './session'
import { baseLocation, baseUrl } from './settings'

/** What the back end says to everything. Some endpoints answer in keys of their own beside these. */
export interface ApiResponse<Info = unknown> {
  code?: number | string
  msg?: string
  info: Info
  page?: unknown
}

/** The login has ended; the way back to the login page is already under way. */
export class LoginExpired extends Error {
  override name = 'LoginExpired'
  readonly auth = true
}

/** An answer has come, but not with what it was asked for. */
export class NothingCame extends Error {
  override name = 'NothingCame'
}

/** Thrown when the person has already read why. It is no error, which tells it from all else that can go wrong. */
export const ALREADY_SHOWN = undefined

const TEN_MINUTES = 600_000

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The version fields lead every record; a caller's own field of that name wins and keeps its place. */
const withVersion = (data: Record<string, unknown>) => ({
  appVerNum: stored('appVerNum') ?? '',
  clientType: stored('clientType') ?? '',
  ...data,
})

/** Whether there are words to show: also with the text "0", which refuses nothing for `isRefused`. */
const hasWords = (code: unknown) => code !== undefined && code !== null && code !== 0 && code !== ''

export interface Coded {
  code?: number | string | null
}
/** The back end has said no, in words that the person has read. */
export const isRefused = ({ code }: Coded) => Number(code ?? 0) !== 0

/**
 * The answer of what has been done. Rejects after a refusal, with `ALREADY_SHOWN` since it has been shown, and after an answer
 * without a code, which comes from something else than the back end.
 */
export async function done<Answer extends Coded>(sent: Promise<Answer> | Answer): Promise<Answer> {
  const answer = await sent
  if (answer.code === undefined || answer.code === null) throw new NoAnswer()
  if (isRefused(answer)) throw ALREADY_SHOWN
  return answer
}
/** What an answer was asked for; rejects as `done` does. */
export const infoOf = async <Info>(sent: Promise<ApiResponse<Info>> | ApiResponse<Info>) => (await done(sent)).info
/** For what cannot be shown, or changed, without it: an answer that lacks it fails too. */
export async function neededInfoOf<Info>(sent: Promise<ApiResponse<Info>> | ApiResponse<Info>) {
  const info = await infoOf(sent)
  if (!info) throw new NothingCame()
  return info
}

const BUSY = '网络繁忙，请稍后重试!'

/** What a person reads of a refusal. The club may say nothing at all; an `info` that holds something else is for the caller. */
export function refusalIn(
  answer: Coded & { msg?: unknown; info?: unknown },
  { ifSilent = BUSY, texts = [answer.msg, answer.info] } = {},
) {
  const words = texts.find((text): text is string => typeof text === 'string' && text !== '')
  return words ?? (isRefused(answer) && !Object.keys(answer.info ?? {}).length ? ifSilent : '')
}

/**
 * Whose words refusals are. Work that goes on after an `await` sends its requests through this, `voice(() => endpoint(…))`:
 * they are then shown, or not, as the first one's.
 */
export type Voice = <T>(send: (voice: Voice) => T) => T

/** For work that a person waits for: nothing is kept from him. */
export const aloud: Voice = (send) => send(aloud)

/** Who asks, which decides where a refusal is read, and whether it is. */
interface Asker {
  mayShow: () => boolean
  /** Without one it is the page in front. */
  page?: PageOnStack
  /** Whose record it is, where the page is about several. */
  owner?: string
  /** Nobody waits for it: a refusal without words then says nothing. */
  isUnasked?: boolean
}
let asker: Asker = { mayShow: () => true }

const speakAs = (one: Asker) => {
  const voice: Voice = (send) => {
    const before = asker
    asker = one
    try {
      return send(voice)
    } finally {
      asker = before
    }
  }
  return voice
}

/**
 * A refusal of what `work` asks for is shown if `isWanted` says so when it comes. That holds until its first `await`; all
 * that comes after one it asks for through `voice`.
 */
export function shownWhile<T>(isWanted: () => boolean, work: (voice: Voice) => T): T {
  const { mayShow } = asker
  return speakAs({ ...asker, mayShow: () => mayShow() && isWanted() })(work)
}
/** What `work` asks for, unasked by the person, fails without a word. */
export const quietly = <T>(work: (voice: Voice) => T) => shownWhile(() => false, work)
/** For what the app asks for by itself, and what may be refused as a matter of course: only the club's own words are shown. */
export const unasked = <T>(send: () => T) => speakAs({ ...asker, isUnasked: true })(() => send())
/**
 * The answer to what the club may refuse without a word to the person: the refusal says something to the caller alone. A
 * server in trouble has not answered.
 */
export async function mayRefuse<Answer extends Coded>(send: () => Promise<Answer>) {
  try {
    const answer = await quietly(send)
    return isRefused(answer) ? answer : await done(answer)
  } catch (error) {
    throw error === ALREADY_SHOWN ? new NoAnswer() : error
  }
}
/** For a loader that shows how it waits. */
export const isAskedQuietly = () => !asker.mayShow()
/** Refusals are then read as this page's, wherever the person is, unless somebody else is known to ask. */
export const voiceOf = (page: PageOnStack | undefined, owner?: string) =>
  speakAs({ ...asker, page: asker.page ?? page, owner: asker.owner ?? owner })

/** Gives back what shows the refusal of a request that is sent now. */
function refusing() {
  const { mayShow, owner, page = topPage() } = asker
  return (words: string) => mayShow() && toastFrom(page, words, { owner })
}

/** For what is refused on the phone already, as the club would refuse it. */
export const showRefusal = (words: string) => refusing()(words)

/**
 * Every ordinary call to the back end. A refusal is shown and still answers: `done` ends the work there.
 * It rejects with `NoAnswer`, with `LoginExpired`, or with `ALREADY_SHOWN` when the server is in trouble.
 */
export async function request<T extends object = ApiResponse>(
  url = '',
  data: unknown = {},
  type = 'GET',
  header: Record<string, string> = {},
): Promise<T> {
  const showFailure = refusing()
  const { isUnasked } = asker
  const token = stored('token') ?? ''
  const record = isRecord(data) ? withVersion(data) : data
  const isGet = type.toUpperCase() === 'GET'
  const { status, body } = await send({
    method: type,
    url: baseUrl + url,
    headers: { Loginname: stored('loginName') ?? '', ...header, ...(token && { authorization: token }) },
    ...(isGet ? { query: isRecord(record) ? record : {} } : { body: record }),
    timeout: TEN_MINUTES,
  })
  const answer = isRecord(body) ? body : {}
  if (status === 401 || (status === 200 && Number(answer.code) === 401)) {
    expireSession(token)
    throw new LoginExpired(typeof answer.msg === 'string' && answer.msg ? answer.msg : '登录状态已过期，请重新登录')
  }
  if (status !== 200) {
    showFailure(BUSY)
    throw ALREADY_SHOWN
  }
  if (body === null) throw new NoAnswer()
  if (hasWords(answer.code)) showFailure(refusalIn(answer, { ifSilent: isUnasked ? '' : BUSY }))
  return body as T
}

/** One path of the staff side; every value in it is encoded as one segment. */
export const at = (parts: TemplateStringsArray, ...values: unknown[]) =>
  baseLocation + String.raw({ raw: parts }, ...values.map(segment))

// A bare "." or ".." would climb in the path however it is written, so it is encoded twice and found by nobody.
function segment(value: unknown) {
  const text = encodeURIComponent(String(value))
  return /^\.{1,2}$/.test(text) ? text.replaceAll('.', '%252E') : text
}

export const get = <T extends object = ApiResponse>(path: string, data?: object) => request<T>(path, data, 'GET')
export const post = <T extends object = ApiResponse>(path: string, data?: unknown) => request<T>(path, data, 'POST')

/**
 * For a service with rules of its own: the login goes with the request and nothing else is added. The caller says what an
 * answer means, and with `token` whose login has ended.
 */
export async function callService<Body>(
  path: string,
  data: object | undefined,
  { method = 'POST', ...more }: Pick<Sending, 'timeout' | 'keepalive'> & { method?: string },
) {
  const token = stored('token') ?? ''
  const { status, body } = await send({
    method,
    url: baseUrl + path,
    headers: { authorization: token, Loginname: stored('loginName') ?? '' },
    ...(method === 'GET' ? { query: { ...data } } : { body: data }),
    ...more,
  })
  return { status, body: (isRecord(body) ? body : {}) as Partial<Body>, token }
}

/** Sends one file. Unlike `request` it rejects on a refusal, and a refused login does not end here. */
export async function uploadRequest<T extends object = ApiResponse>(
  url = '',
  file: File,
  data: Record<string, unknown> = {},
  name = 'file',
): Promise<T> {
  const showFailure = refusing()
  const token = stored('token')
  if (!token) {
    void open('/pages/login/login')
    throw new LoginExpired('登录状态已过期，请重新登录')
  }
  const form = new FormData()
  for (const [key, value] of Object.entries(withVersion(data))) if (value !== undefined) form.append(key, String(value))
  form.append(name, file)
  const { body } = await send({ method: 'POST', url: baseUrl + url, headers: { Authorization: token }, body: form })
  if (body === '') return {} as T
  if (typeof body === 'string') throw new SyntaxError('the answer to an upload is no JSON')
  const answer: Coded & { msg?: unknown } = isRecord(body) ? body : {}
  if (isRefused(answer)) {
    showFailure(refusalIn(answer, { texts: [answer.msg] }))
    throw ALREADY_SHOWN
  }
  return body as T
}
