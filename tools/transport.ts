import { type Login, signIn } from '../demo/account/login'
import { type Club, openClub } from '../demo/club'
import { members } from '../demo/members/members.past'

export interface SentRequest {
  method: string
  path: string
  query: Record<string, string>
  /** Parsed JSON, the fields of a form in their order, or else the text. */
  body: unknown
  headers: Record<string, string>
}

/** The club that an app under test talks to. `fail`, `lose` and `answer` return a function that ends their effect. */
export interface ReachableClub extends Club {
  /** Every request that was sent, the oldest first. */
  requests: SentRequest[]
  /** The requests to one path, as `sentTo('/auth/login')`. */
  sentTo(path: string): SentRequest[]
  /** Signs in without the login page. The app would have stored the returned `token`. */
  signIn(account: string): Login
  /** Requests get no answer. With 'after' they are carried out all the same. */
  fail(path: string, when?: 'before' | 'after'): () => void
  /** Writes are carried out, but their answers and those of the look-ups afterwards are lost. */
  lose(path: string, ...lookUps: string[]): () => void
  /** Holds back the answer to the next such request until the given function is called. */
  delay(path: string): () => void
  /** Answers with this body. A text is sent as it is. */
  answer(path: string, body: unknown, status?: number): () => void
  /** Requests that are still running get no answer. */
  cutOff(): void
  /** Cuts everything off for good, and restores `fetch`. */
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

// headers carry the text as bytes, one for each character
const readHeaders = (headers: Headers) =>
  Object.fromEntries([...headers].map(([name, value]) => [name, Buffer.from(value, 'latin1').toString('utf8')]))

/** Rejects when the caller aborts the request, since the club itself ignores that. */
function givenUp(signal?: AbortSignal | null) {
  return new Promise<never>((_, reject) => {
    const stop = () => reject(new DOMException('The request was given up', 'AbortError'))
    if (signal?.aborted) stop()
    signal?.addEventListener('abort', stop)
  })
}

/** The name of the first member has to survive addresses, searches, headers and storage. */
function openForTests() {
  const [first, ...others] = members()
  return openClub({ members: [{ ...first, fullName: "张·O'Neil%&+#", nickName: '#仔🏋️' }, ...others] })
}

/** Replaces the network by a club: `const club = useClub()`, and at the end `club.leave()`. */
export function useClub(): ReachableClub {
  const club = openForTests()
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
    // an app from an earlier test must not go on during the next one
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
