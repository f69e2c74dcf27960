import { LoginExpired } from '@/api/request'
import { NoAnswer } from '@/platform/http'

/** For whoever catches all that a loader can throw. What a request rejects with is bad luck and no mistake of ours. */
export function logMistake(error: unknown) {
  if (error !== undefined && !(error instanceof NoAnswer) && !(error instanceof LoginExpired)) console.error(error)
}
