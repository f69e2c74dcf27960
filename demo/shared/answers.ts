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

/** A function of `src/api`: it asks one endpoint, and its type names what that answers. */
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

type Sent = Record<string, unknown>

async function read({ req }: Context): Promise<Sent> {
  if (req.method === 'GET') return req.query()
  const type = req.header('content-type') ?? ''
  if (type.includes('form')) return req.parseBody()
  const text = await req.text()
  try {
    return text ? (JSON.parse(text) as Sent) : {}
  } catch {
    return wrongCall('the body is no JSON')
  }
}

/** What was sent, as query, JSON or form; without one of the fields named here the call is refused. */
export async function needs<Fields extends object = Sent>(
  c: Context,
  ...fields: NoInfer<keyof Fields & string>[]
): Promise<Fields> {
  const sent = await read(c)
  const missing = fields.filter((field) => sent[field] === undefined || sent[field] === null)
  if (missing.length) wrongCall(`missing: ${missing.join(', ')}`)
  return sent as Fields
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
