import type { ApiResponse } from '@/api/request'
import type { Context } from 'hono'

/** A refusal by the club. The app shows its text. */
class Refusal extends Error {
  constructor(
    message: string,
    readonly code: number | string,
    readonly more: object,
  ) {
    super(message)
  }
}

/** The app has sent something that the back end does not know. This is a mistake in the app, so it is logged. */
class WrongCall extends Error {}

/** A function of `src/api`. Its type says what its endpoint is sent, and what that answers. */
type ApiFunction = (...sent: never[]) => Promise<unknown>
/** The whole answer: some functions only return its `info`. */
type Whole<Answer> = Answer extends ApiResponse ? Answer : ApiResponse<Answer>
type AnswerTo<Asked extends ApiFunction> = Whole<Awaited<ReturnType<Asked>>>
/** Fields beside `info` in the answer, which a few endpoints have. */
type Beside<Asked extends ApiFunction> = Omit<AnswerTo<Asked>, 'code' | 'msg' | 'info'>

/**
 * The answer after success. What it holds is checked against the app's function for this endpoint:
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

/** Refuses a request with a text for the person. `more` holds further fields of the answer. */
export function refuse(msg: string, code: number | string = 500, more: object = {}): never {
  throw new Refusal(msg, code, more)
}

export function wrongCall(msg: string): never {
  throw new WrongCall(msg)
}

/** The object that a function of `src/api` sends. Its other arguments become a part of the path. */
type SentBy<Asked> = Asked extends (...sent: infer Sent) => unknown ? Extract<Sent[number], object> : Asked
/** The fields of a query, which are all text. */
export type AsQuery<Fields> = { [Field in keyof Fields]: string }
/** Fields that the app sends with every request. */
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
 * The body of a POST request. It fails if one of the named fields is missing; these have to be fields of the app's
 * function for this endpoint:
 *
 *   const { memberId, tabIds } = await needs<typeof api.addMemberTab>(c, 'memberId', 'tabIds')
 *
 * If the function makes the object itself, or there is none in `src/api`, give the object's type instead.
 */
export async function needs<Asked extends object>(c: Context, ...fields: (keyof SentBy<Asked> | VersionField)[]) {
  if (c.req.method === 'GET') wrongCall('a GET has no body: needsQuery reads it')
  const sent = await bodyOf(c)
  check(sent, fields)
  return sent as SentBy<Asked>
}

/** The query of a GET request, checked like a body by `needs`. All its values are text. */
export function needsQuery<Asked extends object>({ req }: Context, ...fields: (keyof SentBy<Asked> | VersionField)[]) {
  if (req.method !== 'GET') wrongCall('only a GET is asked by its query: needs reads a body')
  const sent = req.query()
  check(sent, fields)
  return sent as AsQuery<SentBy<Asked>>
}

/** One page of the rows, counted from 1. With a limit of -1 it has all of them. */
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
  // only the path and the reason are logged, since bodies and headers hold passwords and tokens
  console.error(`demo club: ${req.method} ${req.path}: ${wasWrong ? error.message : (error.stack ?? error.message)}`)
  return Response.json({ code: wasWrong ? status : 500, msg: error.message }, { status: wasWrong ? status : 500 })
}
