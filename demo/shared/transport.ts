import { type Login, signIn } from '../account/login'
import { type Club, openClub } from '../club'

export interface SentRequest {
  method: string
  path: string
  query: Record<string, string>
  /** Parsed JSON, a form's fields in their order, or the text as it was. */
  body: unknown
  headers: Record<string, string>
}

/** A club that the app under test talks to; what `fail` and `answer` give back ends them. */
export interface ReachableClub extends Club {
  /** Every request that left, oldest first. */
  requests: SentRequest[]
  /** What was sent to one path: `sentTo('/auth/login')`. */
  sentTo(path: string): SentRequest[]
  /** A login without the login page; its `token` is what the app would have stored. */
  signIn(account: string): Login
  /** Nobody answers, though after the handler ran the write stands. */
  fail(path: string, when?: 'before' | 'after'): () => void
  /** The write stands, but neither its answer comes nor any of the look-ups after it. */
  lose(path: string, ...lookUps: string[]): () => void
  /** Holds back the answer to the next such request until the given function is called. */
  delay(path: string): () => void
  /** A body of the test's own; a text is sent as it is. */
  answer(path: string, body: unknown, status?: number): () => void
  /** What is still under way gets no answer. */
  cutOff(): void
  /** Cuts off for good, and gives `fetch` back. */
  leave(): void
}

type Rule = { path: string } & (
  | { kind: 'before' }
  | { kind: 'after'; handled?: () => void }
  | { kind: 'delay'; released: Promise<void> }
  | { kind: 'answer'; body: unknown; status: number }
)

const isAt = (path: string, wanted: string) => `${path}/`.includes(`${wanted}/`)

function readBody(body: unknown) {
  if (body instanceof FormData) return Object.fromEntries(body.entries())
  if (typeof body !== 'string') return undefined
  try {
    return JSON.parse(body) as unknown
  } catch {
    return body
  }
}

// a header carries the bytes of its text
const readHeaders = (headers: Headers) =>
  Object.fromEntries([...headers].map(([name, value]) => [name, Buffer.from(value, 'latin1').toString('utf8')]))

/** The club ignores a request that is given up, so the caller has to be told here. */
function givenUp(signal?: AbortSignal | null) {
  return new Promise<never>((_, reject) => {
    const stop = () => reject(new DOMException('The request was given up', 'AbortError'))
    if (signal?.aborted) stop()
    signal?.addEventListener('abort', stop)
  })
}

/** Puts a club in the place of the network: `const club = useClub()`, and `club.leave()` in the end. */
export function useClub(club: Club = openClub()): ReachableClub {
  const network = globalThis.fetch
  const requests: SentRequest[] = []
  const rules = new Set<Rule>()
  let line = 0

  const add = (rule: Rule) => {
    rules.add(rule)
    return () => void rules.delete(rule)
  }

  async function answerTo(url: URL, init: RequestInit) {
    const mine = line
    const found = [...rules].filter(({ path }) => isAt(url.pathname, path))
    const held = found.find((rule) => rule.kind === 'delay')
    if (held) rules.delete(held)
    const lost = found.find((rule) => rule.kind === 'before' || rule.kind === 'after')
    const canned = found.findLast((rule) => rule.kind === 'answer')
    if (lost?.kind === 'before') throw new TypeError('Failed to fetch')
    const response = canned
      ? new Response(typeof canned.body === 'string' ? canned.body : JSON.stringify(canned.body), {
          status: canned.status,
        })
      : await club.app.fetch(new Request(url.href, { ...init, signal: undefined }))
    if (lost) lost.handled?.()
    await held?.released
    if (lost) throw new TypeError('Failed to fetch')
    // an app that has been left behind must not go on in the next one
    return mine === line ? response : new Promise<never>(() => {})
  }

  globalThis.fetch = (input, init = {}) => {
    const url = new URL(input instanceof Request ? input.url : input, location.origin)
    requests.push({
      method: init.method ?? 'GET',
      path: url.pathname,
      query: Object.fromEntries(url.searchParams),
      body: readBody(init.body),
      headers: readHeaders(new Headers(init.headers)),
    })
    return Promise.race([answerTo(url, init), givenUp(init.signal)])
  }

  return Object.assign(club, {
    requests,
    sentTo: (path: string) => requests.filter((request) => isAt(request.path, path)),
    signIn(account: string) {
      const person = club.staff.find((person) => person.account === account)
      if (!person) throw new Error(`nobody in the demo club is called ${account}`)
      return signIn(club, person, '')
    },
    fail: (path: string, when: 'before' | 'after' = 'before') => add({ kind: when, path }),
    lose(path: string, ...lookUps: string[]) {
      const ends = [
        add({
          kind: 'after',
          path,
          handled: () => ends.push(...lookUps.map((one) => add({ kind: 'before', path: one }))),
        }),
      ]
      return () => {
        for (const end of ends) end()
      }
    },
    delay(path: string) {
      let release = () => {}
      add({ kind: 'delay', path, released: new Promise((resolve) => (release = resolve)) })
      return () => release()
    },
    answer: (path: string, body: unknown, status = 200) => add({ kind: 'answer', path, body, status }),
    cutOff: () => void line++,
    leave() {
      line++
      globalThis.fetch = network
    },
  })
}
