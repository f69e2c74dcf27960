import { getCurrentScope, onScopeDispose } from 'vue'
import { aloud, type ApiResponse, type Ask, done, isRefused, LoginExpired, quietly } from '@/api/request'
import { StillUnderWay } from '@/platform/http'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import {
  digest,
  forgetWrite,
  isOfHere,
  keepWrite,
  newWrite,
  type Plain,
  type UnreadWrite,
  unreadWrites,
} from '@/shared/session/unreadWrites'

type Coded = Pick<ApiResponse, 'code'>

interface Write<Answer, Made, Mark extends Plain> {
  /** What is done, and whom or what it concerns: only the same deed ever waits for an earlier try. */
  deed: [kind: string, ...subject: unknown[]]
  /** All else that was filled in, for a write with `change`. */
  content?: unknown
  /**
   * What the club's record will be known by: the second or the number that it is sent under, or the ids that are there
   * before. It is kept with the deed, and holds all that `find` needs to know of the try.
   */
  mark?: () => Mark | Promise<Mark>
  send: (mark: Mark) => Promise<Answer>
  /**
   * A sign that the write was carried out: the record as it was to become, or one that was not there before. That
   * something is missing is a sign only where it stood right before. What this asks for after an `await` goes through
   * `ask`. Left out where nobody can tell, and a second time does no harm.
   */
  find?: (mark: Mark, ask: Ask) => Promise<Made | undefined>
  /**
   * For what was filled in since an earlier try that turns out to have arrived: brings its record to that, or tells the
   * person how it stands. With it, another deed of the same kind from the same form corrects the one before.
   */
  change?: (made: Made) => Promise<NoInfer<Answer> | void>
}

/** Requests that still run, by the write's id. */
const underWay = new Map<string, Promise<unknown>>()

/** A request that runs for so long is looked for, and again after the same time. */
const BETWEEN_LOOKS = 15_000
/** Nobody waits longer to hear that there was no answer. */
const LONGEST_LOOK = 5000

/**
 * For writes that must not be carried out twice. What leaves the phone is remembered there until the person has read what
 * became of it. When nobody answers it is looked for at once, and again before the same deed is sent once more, by this
 * form or a later one; where it was carried out, what `find` gives stands for the answer.
 */
export function useOnce() {
  /** Sent from here, and not read yet. */
  const own = new Set<UnreadWrite>()
  let isLeft = false
  if (getCurrentScope()) onScopeDispose(() => (isLeft = true))

  function forget(write: UnreadWrite) {
    own.delete(write)
    forgetWrite(write)
  }

  return async function once<Answer extends Coded, Made = Answer, Mark extends Plain = undefined>(
    write: Write<Answer, Made, Mark>,
  ): Promise<Answer | Made> {
    const [kind] = write.deed
    const deed = digest(write.deed)
    const content = digest([write.deed, write.content])
    // another store's lists tell nothing
    const find = async (sent: UnreadWrite, ask: Ask) =>
      isOfHere(sent) ? write.find?.(sent.mark as Mark, ask) : undefined
    const look = (sent: UnreadWrite) => quietly((ask) => find(sent, ask)).catch(logMistake)

    const owned = [...own].filter(isOfHere)
    const earlier =
      [...owned, ...unreadWrites()].find((one) => one.deed === deed) ??
      (write.change && owned.find((one) => one.kind === kind))
    if (earlier) {
      await Promise.race([underWay.get(earlier.id), pause(LONGEST_LOOK)])
      const isRunning = underWay.has(earlier.id)
      const made = await find(earlier, aloud)
      if (made !== undefined) {
        const changed = earlier.content === content ? undefined : await write.change?.(made)
        const answer = changed ? await done(changed) : made
        forget(earlier)
        return answer
      }
      if (isRunning) throw new StillUnderWay()
    }

    const isSameTry = earlier && own.has(earlier) && earlier.content === content
    const mark = (isSameTry ? earlier.mark : await write.mark?.()) as Mark
    if (earlier) forget(earlier)
    const sent = newWrite({ kind, deed, content, mark })
    own.add(sent)
    keepWrite(sent)

    const answering = (async () => {
      const answer = await write.send(mark)
      if (isRefused(answer)) forget(sent)
      return done(answer)
    })()
    const ended = answering.catch(() => {}).finally(() => underWay.delete(sent.id))
    underWay.set(sent.id, ended)
    async function foundMeanwhile() {
      for (;;) {
        await pause(BETWEEN_LOOKS)
        if (!underWay.has(sent.id)) return answering
        keepWrite(sent)
        const made = await look(sent)
        if (made === undefined) continue
        underWay.delete(sent.id)
        return made
      }
    }

    let answer: Answer | Made
    try {
      answer = await Promise.race([answering, foundMeanwhile()])
    } catch (error) {
      if (!own.has(sent) || error instanceof LoginExpired) throw error
      keepWrite(sent)
      const made = await Promise.race([look(sent), pause(LONGEST_LOOK)])
      if (made === undefined) throw error
      answer = made
    }
    // whoever left before has not read of it, and may fill in the same once more
    if (isLeft) keepWrite(sent)
    else forget(sent)
    return answer
  }
}
