import type { ApiResponse } from '@/api/request'
import type { Context } from 'hono'

/** The club says no in words of its own, which the app shows. */
class Refusal extends Error {
  constructor(
    message: string,
    readonly code: number | string,
    readonly more: object,
  ) {
    super(message)
  }
}

/** The app sent what the back end does not know: a fault of the app, so it is told loudly. */
class WrongCall extends Error {}

/** A function of `src/api`: it asks one endpoint, and its type names what that is sent and what it answers. */
type ApiFunction = (...sent: never[]) => Promise<unknown>
/** Some hand on nothing but the `info`. */
type Whole<Answer> = Answer extends ApiResponse ? Answer : ApiResponse<Answer>
type AnswerTo<Asked extends ApiFunction> = Whole<Awaited<ReturnType<Asked>>>
/** What stands beside `info` at the top of the body, where a few endpoints answer. */
type Beside<Asked extends ApiFunction> = Omit<AnswerTo<Asked>, 'code' | 'msg' | 'info'>

/**
 * `ok()` says that it is done. Whatever more there is to say has to be what the app's function for the endpoint names:
 *
 *   import type * as api from '@/api/memberProfile'
 *   return ok<typeof api.queryMemberInfo>({ fullName, … })
 */
export function ok(): Response
export function ok<Asked extends ApiFunction = () => Promise<null>>(
  info: AnswerTo<Asked>['info'],
  ...more: object extends Beside<Asked> ? [more?: Beside<Asked>] : [more: Beside<Asked>]
): Response
export function ok(info: unknown = null, more: object = {}) {
  return Response.json({ code: 0, msg: '', info, ...more })
}

/** `more` stands beside the words where an endpoint says more about its no. */
export function refuse(msg: string, code: number | string = 500, more: object = {}): never {
  throw new Refusal(msg, code, more)
}

export function wrongCall(msg: string): never {
  throw new WrongCall(msg)
}

/** The object that the function takes; what else it takes goes into the path. */
type SentBy<Asked> = Asked extends (...sent: infer Sent) => unknown ? Extract<Sent[number], object> : Asked
/** As it comes in a query: all of it text. */
export type AsQuery<Fields> = { [Field in keyof Fields]: string }
/** They come with every request. */
type VersionField = 'appVerNum' | 'clientType'

async function bodyOf({ req }: Context): Promise<object> {
  const type = req.header('content-type') ?? ''
  if (type.includes('form')) return req.parseBody()
  const text = await req.text()
  try {
    return text ? (JSON.parse(text) as object) : {}
  } catch {
    return wrongCall('the body is no JSON')
  }
}

function check(sent: object, fields: PropertyKey[]) {
  const missing = fields.filter((field) => ((sent as Record<PropertyKey, unknown>)[field] ?? null) === null)
  if (missing.length) wrongCall(`missing: ${missing.join(', ')}`)
}

/**
 * The body of a POST; without one of the fields named here the call is refused. They have to be what the app's function for
 * the endpoint sends:
 *
 *   const { memberId, tabIds } = await needs<typeof api.addMemberTab>(c, 'memberId', 'tabIds')
 *
 * Where that function makes the object itself, or none of `src/api` sends it, the object's type stands in its place.
 */
export async function needs<Asked extends object>(c: Context, ...fields: (keyof SentBy<Asked> | VersionField)[]) {
  if (c.req.method === 'GET') wrongCall('a GET has no body: needsQuery reads it')
  const sent = await bodyOf(c)
  check(sent, fields)
  return sent as SentBy<Asked>
}

/** What a GET asks for in its query, as `needs` reads a body. It comes as text, whatever the app's function takes. */
export function needsQuery<Asked extends object>({ req }: Context, ...fields: (keyof SentBy<Asked> | VersionField)[]) {
  if (req.method !== 'GET') wrongCall('only a GET is asked by its query: needs reads a body')
  const sent = req.query()
  check(sent, fields)
  return sent as AsQuery<SentBy<Asked>>
}

/** One page of the rows, counted from 1; a limit of -1 asks for all of them. */
export function paged<Row>(rows: Row[], page: unknown = 1, limit: unknown = 10) {
  const size = Number(limit)
  const start = (Number(page) - 1) * size
  return { list: size < 0 ? rows : rows.slice(start, start + size), totalCount: rows.length }
}

export const notFound = (c: Context) => answerTo(new WrongCall('no such endpoint'), c, 404)

export function answerTo(error: Error, { req }: Context, status = 400) {
  if (error instanceof Refusal) {
    return Response.json({ code: error.code, msg: error.message, info: null, ...error.more })
  }
  const wasWrong = error instanceof WrongCall
  // path and reason only: bodies and headers hold passwords and tokens
  console.error(`demo club: ${req.method} ${req.path}: ${wasWrong ? error.message : (error.stack ?? error.message)}`)
  return Response.json({ code: wasWrong ? status : 500, msg: error.message }, { status: wasWrong ? status : 500 })
}
