import { type ApiResponse, done, LoginExpired } from '@/api/request'
import { NoAnswer } from '@/platform/http'
import { toast } from '@/platform/overlays'

/**
 * The answer to something that must not be done twice; nothing when nobody told what became of it, which the person has
 * read. Rejects after a refusal, as `done` does.
 */
export async function outcomeOf<Answer extends ApiResponse>(sent: Promise<Answer>): Promise<Answer | undefined> {
  let answer: Answer
  try {
    answer = await sent
    if (answer.code === undefined || answer.code === null) throw new NoAnswer()
  } catch (error) {
    if (error instanceof LoginExpired) throw error
    if (error instanceof NoAnswer) toast('网络异常，请重试')
    return undefined
  }
  return done(answer)
}
