import { LoginExpired, NothingCame, ALREADY_SHOWN } from '@/api/request'
import { NoAnswer } from '@/platform/http'

/** For `catch`: logs mistakes of the app, but not that an answer did not come or that the login has ended. */
export function logMistake(error: unknown) {
  const isBadLuck = [NoAnswer, NothingCame, LoginExpired].some((kind) => error instanceof kind)
  if (error !== ALREADY_SHOWN && !isBadLuck) console.error(error)
}
