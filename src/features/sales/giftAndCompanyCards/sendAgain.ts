import { ALREADY_SHOWN, quietly } from '@/api/request'
import { NoAnswer } from '@/platform/http'

/** Sends what an earlier try may have carried out: a refusal is not shown, since it may say just that. */
export async function sendAgain<Answer>(send: () => Promise<Answer>) {
  try {
    return await quietly(send)
  } catch (error) {
    // a server in trouble has not been shown either
    throw error === ALREADY_SHOWN ? new NoAnswer() : error
  }
}
