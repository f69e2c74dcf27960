import { LoginExpired, NothingCame, ALREADY_SHOWN } from '@/api/request'
import { NoAnswer } from '@/platform/http'

/** For whoever catches all that a loader can throw. What comes or does not come is no mistake of ours. */
export function logMistake(error: unknown) {
  const isBadLuck = [NoAnswer, NothingCame, LoginExpired].some((kind) => error instanceof kind)
  if (error !== ALREADY_SHOWN && !isBadLuck) console.error(error)
}
