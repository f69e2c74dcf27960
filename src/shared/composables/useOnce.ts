import { type Voice, voiceOf, type Coded, done, isRefused, LoginExpired, quietly } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import type { pageInFront } from '@/platform/pages'
import { ownPage } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import {
  digest,
  forgetWrite,
  heardOf,
  isMineHere,
  isRecent,
  isStillRunning,
  keepWrite,
  newest,
  type Plain,
  type UnreadWrite,
  unreadWrites,
} from '@/shared/session/unreadWrites'

type Deed = [kind: string, ...subject: unknown[]]

interface Write<Answer, Made, Mark extends Plain> {
  /**
   * What is done, and the ids of whom or what it concerns. Nothing that changes belongs here, neither what the write itself
   * lowers nor what a correction alters: only the same deed ever waits for an earlier try.
   */
  deed: Deed
  /** For one write about several people or things: their ids. Each is a deed of its own, so lists that overlap wait too. */
  each?: readonly unknown[]
  /** All that was filled in or chosen. What differs from an earlier try corrects it, and is sent once that one has ended. */
  content?: unknown
  /**
   * What the club's record will be known by: the second or the number that it is sent under, or the ids that are there
   * before. It is kept on the phone, and holds all that `find` needs to know of the try.
   */
  mark?: (voice: Voice) => Mark | Promise<Mark>
  /** Uploads belong in here or in `mark`: the deed is then known from the first tap. */
  send: (mark: Mark, voice: Voice) => Promise<Answer>
  /**
   * Looks for a sign that the write was carried out: the record as it was to become, or one that was not there before. For
   * a removal take `removalSigns`. What this asks for after an `await` goes through `voice`. Left out where nobody can tell,
   * and a second time does no harm.
   */
  find?: (mark: Mark, voice: Voice) => Promise<Made | undefined>
  /**
   * When an earlier try turns out to have arrived, but other things were filled in since: brings its record to those, or
   * tells the person how it stands, or answers `SEND_THIS_TOO`. With it, another deed of the same kind from the same form
   * corrects the one before.
   */
  change?: (made: Made, voice: Voice) => Promise<NoInfer<Answer> | typeof SEND_THIS_TOO | void>
  /**
   * For what would cost money a second time: says how it ended, in words that stay until they are read. Only then is the
   * write forgotten. What needs no such care says it with a toast afterwards.
   */
  tell?: () => unknown
}

/** The earlier try stands or has been taken back, and this write is sent as well. */
export const SEND_THIS_TOO = 'still to send'

/** `mark` and `find` of a write that takes something away: that it is missing is a sign only if it stood there right before. */
export const removalSigns = (isThere: () => Promise<boolean>) => ({
  mark: isThere,
  find: async (wasThere: boolean) => (wasThere && !(await isThere())) || undefined,
})

/** For a record that cannot be changed: `what` was carried out as it was filled in at first. */
export const tellEarlierCounts = ({ ask }: Pick<ReturnType<typeof pageInFront>, 'ask'>, what: string) =>
  ask({ text: `上次的${what}已成功，此后修改的内容未包含在内`, yes: '知道了', no: null })

/** A write that this app is working on, from the first tap on. */
interface Attempt {
  content: string
  ended: Promise<unknown>
  sent?: UnreadWrite
}
const underWay = new Map<string, Attempt>()
/**
 * What the person was made to wait for. He means the same when he tries again within some minutes, even if he has heard of
 * its end by then, or has opened the form anew.
 */
const awaited = new Set<Pick<Attempt, 'sent'>>()

/** A request that runs for so long is looked for, and again after the same time. */
const BETWEEN_LOOKS = 15_000
/** A look without an answer has an end, so that another one can follow. */
const LONGEST_LOOK = 20_000
/** Nobody waits longer to hear that there was no answer, or that the same is under way already. */
const LONGEST_WAIT = 5000
/** Whoever has filled in something else since waits until that can be sent, as long as a photo may take. */
const LONGEST_UPLOAD = 60_000

async function noAnswerAfter(time: number): Promise<never> {
  await pause(time)
  throw new NoAnswer()
}

/** Whether the person has sent this within the last minutes, and has not been told yet what became of it. */
export const hasTried = (deed: Deed) =>
  unreadWrites().some(({ deeds, isSent }) => isSent && deeds.includes(digest(deed)))

/**
 * For writes that must not be carried out twice. It ends as `done` does: a refusal has been shown, and stops the work there.
 * What leaves the phone is remembered there until the person has been told what became of it. When nobody answers it is
 * looked for at once, and again before the same deed is sent once more, by this form or a later one; where it was carried
 * out, what `find` gives stands for the answer.
 */
export function useOnce() {
  const page = ownPage()
  /** Sent by this form, whose person has not been told yet what became of them. */
  const own = new Set<UnreadWrite>()

  function forget(write: UnreadWrite) {
    own.delete(write)
    forgetWrite(write)
  }
  /** Whoever tries again has been answered now; those who wait for `told` have not. */
  function forgetEarlier(write: UnreadWrite, told?: Attempt) {
    forget(write)
    for (const one of awaited) if (one !== told && one.sent?.id === write.id) awaited.delete(one)
  }

  /** Earlier tries of these deeds; without any, of the form's last write that this one may correct. */
  function earlierTries(deeds: string[], correctedKind?: string) {
    const waitedFor = [...awaited].flatMap(({ sent }) => (sent ? newest(sent) : [])).filter(isRecent)
    const all = new Map([...unreadWrites(), ...waitedFor, ...own].filter(isMineHere).map((one) => [one.id, one]))
    const same = [...all.values()].filter((one) => one.deeds.some((deed) => deeds.includes(deed)))
    return same.length ? same : [...own].filter((one) => isMineHere(one) && one.kind === correctedKind).slice(-1)
  }

  async function carryOut<Answer extends Coded, Made, Mark extends Plain>(
    write: Write<Answer, Made, Mark>,
    deeds: string[],
    attempt: Attempt,
    voice: Voice,
  ): Promise<[answer: Answer | Made, of: UnreadWrite]> {
    const [kind] = write.deed
    const { content } = attempt
    const tries = earlierTries(deeds, write.change && kind)

    const find = async (sent: UnreadWrite, voice: Voice) =>
      // another store's lists tell nothing
      isMineHere(sent) ? Promise.race([write.find?.(sent.mark as Mark, voice), noAnswerAfter(LONGEST_LOOK)]) : undefined
    const findQuietly = (sent: UnreadWrite) => quietly((voice) => find(sent, voice)).catch(logMistake)

    /** What an earlier try has made, if nothing need be sent any more. */
    async function madeBefore() {
      for (const earlier of tries) {
        const made = earlier.isSent ? await voice((voice) => find(earlier, voice)) : undefined
        if (made === undefined) {
          if (!isStillRunning(earlier)) continue
          awaited.add({ sent: earlier })
          throw new StillUnderWay()
        }
        const changed =
          earlier.content === content ? undefined : await voice(async (voice) => write.change?.(made, voice))
        if (changed === SEND_THIS_TOO) continue
        const answer = changed ? await done(changed) : made
        return { answer, earlier }
      }
    }

    async function sendFrom(sent: UnreadWrite) {
      // the same try keeps its mark: whichever request arrives is then recognised
      const sameTry = tries.find((one) => own.has(one) && one.content === content)
      const mark = (sameTry ? sameTry.mark : await voice(async (voice) => write.mark?.(voice))) as Mark
      tries.forEach((one) => forgetEarlier(one))
      heardOf(sent, { mark, isSent: true })
      own.add(sent)
      const answer = await voice((voice) => write.send(mark, voice))
      if (isRefused(answer)) forget(sent)
      return done(answer)
    }
    /** For an answer that does not come. */
    async function foundMeanwhile(sent: UnreadWrite, answering: Promise<Answer>) {
      for (;;) {
        await pause(BETWEEN_LOOKS)
        if (!sent.isRunning) return answering
        const made = sent.isSent ? await findQuietly(sent) : undefined
        if (made !== undefined) return made
      }
    }

    const before = await madeBefore()
    if (before) {
      // whoever waits for this try means the same, and looks for the same record
      attempt.sent = before.earlier
      return [before.answer, before.earlier]
    }
    const sent = (attempt.sent = keepWrite({ kind, deeds, content }))
    const signs = setInterval(() => heardOf(sent), BETWEEN_LOOKS)
    try {
      const answering = sendFrom(sent)
      return [await Promise.race([answering, foundMeanwhile(sent, answering)]), sent]
    } catch (error) {
      const isOver = !own.has(sent)
      if (isOver) forgetWrite(sent)
      if (isOver || error instanceof LoginExpired) throw error
      const made = await Promise.race([findQuietly(sent), pause(LONGEST_WAIT)])
      if (made === undefined) throw error
      return [made, sent]
    } finally {
      clearInterval(signs)
      heardOf(sent, { isRunning: false })
    }
  }

  return async function once<Answer extends Coded, Made = Answer, Mark extends Plain = undefined>(
    write: Write<Answer, Made, Mark>,
  ) {
    const voice = voiceOf(page)
    const deeds = write.each ? write.each.map((one) => digest([...write.deed, one])) : [digest(write.deed)]
    const content = digest([write.deed, write.each, write.content])
    const before = [...new Set(deeds.flatMap((deed) => underWay.get(deed) ?? []))]
    const allBefore = Promise.all(before.map(({ ended }) => ended)).then(() => true)
    const attempt: Attempt = { content, ended: allBefore }
    async function inTurn() {
      if (before.length) {
        before.forEach((one) => awaited.add(one))
        const longest = before.some((one) => one.content === content) ? LONGEST_WAIT : LONGEST_UPLOAD
        if (!(await Promise.race([allBefore, pause(longest)]))) throw new StillUnderWay()
      }
      return carryOut(write, deeds, attempt, voice)
    }
    for (const deed of deeds) underWay.set(deed, attempt)
    const call = inTurn()
    attempt.ended = Promise.allSettled([allBefore, call]).then(() => {
      for (const deed of deeds) if (underWay.get(deed) === attempt) underWay.delete(deed)
    })
    const [answer, unread] = await call
    await write.tell?.()
    forgetEarlier(unread, attempt)
    return answer
  }
}
