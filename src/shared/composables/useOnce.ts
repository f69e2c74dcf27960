import { getCurrentScope, onScopeDispose } from 'vue'
import { aloud, type Ask, type Coded, done, isRefused, LoginExpired, quietly } from '@/api/request'
import { StillUnderWay } from '@/platform/http'
import type { pageInFront } from '@/platform/pages'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import {
  digest,
  forgetWrite,
  heardOf,
  isMineHere,
  keepWrite,
  type Plain,
  type UnreadWrite,
  unreadWrites,
} from '@/shared/session/unreadWrites'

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
   * Looks for a sign that the write was carried out: the record as it was to become, or one that was not there before. For
   * a removal take `removalSigns`. What this asks for after an `await` goes through `ask`. Left out where nobody can tell,
   * and a second time does no harm.
   */
  find?: (mark: Mark, ask: Ask) => Promise<Made | undefined>
  /**
   * When an earlier try turns out to have arrived, but other things were filled in since: brings its record to those, or
   * tells the person how it stands. With it, another deed of the same kind from the same form corrects the one before.
   */
  change?: (made: Made) => Promise<NoInfer<Answer> | void>
  /** In place of `change`, for a record that cannot be changed: takes it back, and then this one is sent. */
  takeBack?: (made: Made) => Promise<unknown>
}

/** `mark` and `find` of a write that takes something away: that it is missing is a sign only if it stood there right before. */
export const removalSigns = (isThere: () => Promise<boolean>) => ({
  mark: isThere,
  find: async (wasThere: boolean) => (wasThere && !(await isThere())) || undefined,
})

/** For a record that cannot be changed: `what` was carried out as it was filled in at first. */
export const tellEarlierCounts = ({ ask }: Pick<ReturnType<typeof pageInFront>, 'ask'>, what: string) =>
  ask({ text: `上次的${what}已成功，此后修改的内容未包含在内`, yes: '知道了', no: null })

/** Writes that are being carried out or looked for just now, by their deed. */
const underWay = new Map<string, Promise<unknown>>()

/** A request that runs for so long is looked for, and again after the same time. */
const BETWEEN_LOOKS = 15_000
/** Another tab, or the app before it was loaded anew, may still be sending what was last heard of within this time. */
const LATEST_SIGN = 20_000
/** Nobody waits longer to hear that there was no answer. */
const LONGEST_WAIT = 5000

/**
 * For writes that must not be carried out twice. It ends as `done` does: a refusal has been shown, and stops the work there.
 * What leaves the phone is remembered there until the person has read what became of it. When nobody answers it is looked for at once, and again before the same deed is sent once more, by this
 * form or a later one; where it was carried out, what `find` gives stands for the answer.
 */
export function useOnce() {
  /** Sent by this form, whose person has not been told yet what became of them. */
  const own = new Set<UnreadWrite>()
  let isLeft = false
  if (getCurrentScope()) onScopeDispose(() => (isLeft = true))

  function forget(write: UnreadWrite) {
    own.delete(write)
    forgetWrite(write)
  }

  async function carryOut<Answer extends Coded, Made, Mark extends Plain>(
    write: Write<Answer, Made, Mark>,
    deed: string,
  ): Promise<Answer | Made> {
    const [kind] = write.deed
    const content = digest([write.deed, write.content])
    const find = async (sent: UnreadWrite, ask: Ask) =>
      // another store's lists tell nothing
      isMineHere(sent) ? write.find?.(sent.mark as Mark, ask) : undefined
    const findQuietly = (sent: UnreadWrite) => quietly((ask) => find(sent, ask)).catch(logMistake)

    const owned = [...own].filter(isMineHere)
    const earlier =
      [...owned, ...unreadWrites()].find((one) => one.deed === deed) ??
      ((write.change ?? write.takeBack) && owned.find((one) => one.kind === kind))
    if (earlier) {
      const made = await find(earlier, aloud)
      const isCorrected = earlier.content !== content
      if (made === undefined) {
        if (earlier.isRunning && Date.now() - earlier.time < LATEST_SIGN) throw new StillUnderWay()
      } else if (isCorrected && write.takeBack) await write.takeBack(made)
      else {
        const changed = isCorrected ? await write.change?.(made) : undefined
        const answer = changed ? await done(changed) : made
        forget(earlier)
        return answer
      }
    }

    // the same try keeps its mark: whichever request arrives is then recognised
    const isSameTry = earlier && own.has(earlier) && earlier.content === content
    const mark = (isSameTry ? earlier.mark : await write.mark?.()) as Mark
    if (earlier) forget(earlier)
    const sent = keepWrite({ kind, deed, content, mark })
    own.add(sent)

    const answering = (async () => {
      const answer = await write.send(mark)
      if (isRefused(answer)) forget(sent)
      return done(answer)
    })()
    async function foundMeanwhile() {
      for (;;) {
        await pause(BETWEEN_LOOKS)
        if (!sent.isRunning) return answering
        heardOf(sent)
        const made = await findQuietly(sent)
        if (made !== undefined) return made
      }
    }

    let answer: Answer | Made
    try {
      answer = await Promise.race([answering, foundMeanwhile()])
    } catch (error) {
      const wasRefused = !own.has(sent)
      if (wasRefused || error instanceof LoginExpired) throw error
      const made = await Promise.race([findQuietly(sent), pause(LONGEST_WAIT)])
      if (made === undefined) throw error
      answer = made
    } finally {
      heardOf(sent, false)
    }
    // whoever left before has not read of it, and may fill in the same once more
    if (!isLeft) forget(sent)
    return answer
  }

  return async function once<Answer extends Coded, Made = Answer, Mark extends Plain = undefined>(
    write: Write<Answer, Made, Mark>,
  ) {
    const deed = digest(write.deed)
    const running = underWay.get(deed)
    if (running) await Promise.race([running, pause(LONGEST_WAIT)])
    if (underWay.has(deed)) throw new StillUnderWay()
    const call = carryOut(write, deed)
    underWay.set(
      deed,
      call.catch(() => {}).finally(() => underWay.delete(deed)),
    )
    return call
  }
}
