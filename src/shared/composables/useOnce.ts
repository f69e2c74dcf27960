import { getCurrentScope, hasInjectionContext, inject, onScopeDispose } from 'vue'
import { type ApiResponse, done, isRefused, LoginExpired, quietly } from '@/api/request'
import { pageKey } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'

type Coded = Pick<ApiResponse, 'code'>

interface Write<Answer, Made, Known> {
  /** All that makes it this write and no other one, as the person has filled it in. */
  content: unknown
  /** Asked before the first try, where only this tells the new record from an equal older one: the ids there are. */
  known?: () => Promise<Known>
  send: () => Promise<Answer>
  /** What a try without an answer has left at the club, told by its content or its state; nothing if it never arrived. */
  find: (known: Known) => Promise<Made | undefined>
  /**
   * Brings that record to what was filled in since; nothing comes back where it has to stay as it is. Without `change`
   * another content is another record.
   */
  change?: (made: Made) => Promise<Answer | void>
}

interface Try {
  form: symbol
  route?: string
  content: string
  known: unknown
  find: () => Promise<unknown>
  /** On the clock of `performance`, which nobody sets. */
  sentAt: number
}

/** Tries whose outcome the person has not heard of. */
const unheard = new Set<Try>()

/** For so long an equal form that is filled in anew is taken for another try, and later for another record. */
const SAME_DEED = 180_000
/** Nobody waits longer to hear that there was no answer. */
const LONGEST_LOOK = 5000

/**
 * For one kind of write that must not be carried out twice. When nobody answers it is looked for at once, and again
 * before the next try; where it was carried out, what `find` gives stands for the answer, and all goes on as after one.
 */
export function useOnce() {
  const form = Symbol('form')
  const route = hasInjectionContext() ? inject(pageKey, undefined)?.route : undefined
  let isLeft = false
  if (getCurrentScope()) onScopeDispose(() => (isLeft = true))

  return async function once<Answer extends Coded, Made = Answer, Known = undefined>(
    write: Write<Answer, Made, Known>,
  ): Promise<Answer | Made> {
    const content = JSON.stringify(write.content)
    const isNew = ({ sentAt }: Try) => performance.now() - sentAt < SAME_DEED
    const earlier = [...unheard].find((one) =>
      one.content === content
        ? one.form === form || (one.route === route && isNew(one))
        : one.form === form && write.change,
    )
    if (earlier) {
      const made = (await earlier.find()) as Made | undefined
      if (made !== undefined) {
        const changed = earlier.content === content ? undefined : await write.change!(made)
        const answer = changed ? await done(changed) : made
        unheard.delete(earlier)
        return answer
      }
    }

    const known = (earlier ? earlier.known : await write.known?.()) as Known
    const own: Try = { form, route, content, known, find: () => write.find(known), sentAt: performance.now() }
    if (earlier) unheard.delete(earlier)
    unheard.add(own)
    let answer: Answer | Made
    try {
      const sent = await write.send()
      if (isRefused(sent)) unheard.delete(own)
      answer = await done(sent)
    } catch (error) {
      if (!unheard.has(own) || error instanceof LoginExpired) throw error
      const look = quietly(own.find).catch(logMistake) as Promise<Made | undefined>
      const made = await Promise.race([look, pause(LONGEST_LOOK)])
      if (made === undefined) throw error
      answer = made
    }
    // whoever left before has not heard of it, and may fill in the same once more
    if (!isLeft) unheard.delete(own)
    return answer
  }
}
