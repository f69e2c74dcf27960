export interface Sending {
  method: string
  url: string
  headers?: Record<string, string>
  query?: Record<string, unknown>
  /** A record or list goes as JSON; a text and a form go as they are. */
  body?: unknown
  timeout?: number
  /** The request outlives the page that sends it. */
  keepalive?: boolean
}

export interface Answer {
  status: number
  /** The parsed JSON, or the text where it is none. */
  body: unknown
}

/** Nobody answered: no network, refused, or too late. It carries no words for the user. */
export class NoAnswer extends Error {
  override name = 'NoAnswer'
  constructor(cause?: unknown) {
    super('', { cause })
  }
}

/** Not sent: the same was before, and may still arrive. */
export class StillUnderWay extends NoAnswer {}

const USUAL_TIMEOUT = 60_000

export function queryText(query: Record<string, unknown>) {
  return Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&')
}

// fetch refuses characters above 255, and an account name may be Chinese
const headerText = (value: string) =>
  /^[ -~]*$/.test(value) ? value : String.fromCharCode(...new TextEncoder().encode(value))

/** `read` may call `goOn` to start the time limit anew. */
async function fetchWithin<T>(
  sending: Sending,
  read: (response: Response, goOn: () => void) => Promise<T>,
): Promise<T> {
  const { method, query, body, timeout = USUAL_TIMEOUT, keepalive } = sending
  const headers = new Headers()
  for (const [name, value] of Object.entries(sending.headers ?? {})) headers.set(name, headerText(value))
  const isRaw = body === undefined || typeof body === 'string' || body instanceof FormData
  if (!isRaw && !headers.has('content-type')) headers.set('content-type', 'application/json')
  const search = query ? queryText(query) : ''
  const url = search ? `${sending.url}${sending.url.includes('?') ? '&' : '?'}${search}` : sending.url
  const stop = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const wait = () => {
    clearTimeout(timer)
    timer = setTimeout(() => stop.abort(), timeout)
  }
  wait()
  try {
    const response = await fetch(url, {
      method: method.toUpperCase(),
      headers,
      body: isRaw ? (body as BodyInit | undefined) : JSON.stringify(body),
      signal: stop.signal,
      keepalive,
    })
    return await read(response, wait)
  } catch (error) {
    throw new NoAnswer(error)
  } finally {
    clearTimeout(timer)
  }
}

let isHeldBack = () => false
/** What is sent while this holds never leaves, and nobody who waits for an answer goes on. */
export const holdBackWhile = (holds: () => boolean) => void (isHeldBack = holds)
const never = () => new Promise<never>(() => {})

export async function send(sending: Sending): Promise<Answer> {
  if (isHeldBack()) return never()
  const answer = fetchWithin(sending, async (response) => {
    const text = await response.text()
    try {
      return { status: response.status, body: JSON.parse(text) as unknown }
    } catch {
      return { status: response.status, body: text }
    }
  })
  await answer.catch(() => {})
  return isHeldBack() ? never() : answer
}

/**
 * The whole file; `tell` hears how much has come and, where the server says so, of how much. A large file may take as
 * long as it needs: the time limit counts from the last piece that came.
 */
export const download = (
  url: string,
  name: string,
  { timeout, tell }: { timeout?: number; tell?: (received: number, total: number | undefined) => void } = {},
): Promise<{ status: number; file: File }> =>
  fetchWithin({ method: 'GET', url, timeout }, async (response, goOn) => {
    const total = Number(response.headers.get('content-length')) || undefined
    const parts: BlobPart[] = []
    let received = 0
    const reader = response.body?.getReader()
    while (reader) {
      const { done, value } = await reader.read()
      if (done) break
      goOn()
      parts.push(value)
      received += value.length
      tell?.(received, total)
    }
    return {
      status: response.status,
      file: new File(parts, name, { type: response.headers.get('content-type') ?? '' }),
    }
  })
