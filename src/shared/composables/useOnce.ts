import { type Coded, done, isRefused, LoginExpired, quietly, type Voice, voiceOf } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import type { pageInFront } from '@/platform/pages'
import { ownPage } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import {
  awaitWrite,
  digest,
  forgetWrite,
  heardOf,
  isMineHere,
  isStillRunning,
  newWrite,
  type Plain,
  type UnreadWrite,
  unreadWrites,
} from '@/shared/session/unreadWrites'

// The life of a write, from the tap until the person has read how it ended:
//
// 1. `itsTurn`: it waits for what was confirmed before and does or changes the same. The same once more is told to wait.
// 2. `madeBefore`: an earlier try whose end nobody has read is looked for at the club. What that has made counts now.
// 3. `send`: else it goes out. As long as no answer comes the club is asked, too, whether it has arrived.
// 4. The page says how it ended, and it is forgotten. Until then the next try goes on from 2.
//
// It is remembered in `underWay` until its request has ended, for the order; in its form (`own`), where the same once more
// is the same try; and on the phone (`unreadWrites`), for other forms, other tabs and the app after a reload.

type Deed = [kind: string, ...subject: unknown[]]
type Nothing = undefined | null | false

interface Write<Answer, Made, Mark extends Plain> {
  /**
   * What is done, by a name that no other write has, and the ids of whom or what it concerns. Nothing that changes belongs
   * here, neither what the write itself lowers nor what a correction alters: only the same deed is another try.
   */
  deed: Deed
  /** For one write about several people or things: their ids. Each is a deed of its own, so lists that overlap wait too. */
  each?: readonly unknown[]
  /** What deeds of other names change as well, such as 'power': they are sent in the order in which they were confirmed. */
  changes?: readonly string[]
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
   * a removal take `removalSigns`. Left out where nobody can tell, and a second time does no harm.
   */
  find?: (mark: Mark, voice: Voice) => Promise<Made | Nothing>
  /**
   * For what may not stand there twice, when an earlier try turns out to have arrived, but other things were filled in
   * since: brings its record to those, or tells the person how it stands, or answers `SEND_THIS_TOO`. With `tell` also
   * when the same was filled in by another form: that may be a second one on purpose. With it, another deed of the same
   * kind from the same form corrects the one before. `isOwn` tells whether this form has sent the earlier try.
   */
  change?: (made: Made, voice: Voice, isOwn: boolean) => Promise<NoInfer<Answer> | typeof SEND_THIS_TOO | void>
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
  find: async (wasThere: boolean) => wasThere && !(await isThere()),
})

/** For a record that cannot be changed: `what` stands as it was filled in at first. */
export const tellEarlierCounts = ({ ask }: Pick<ReturnType<typeof pageInFront>, 'ask'>, what: string) =>
  ask({ text: `上次的${what}已提交成功，本次未再提交`, yes: '知道了', no: null })

interface Attempt {
  /** The deeds, and what they change. */
  touched: string[]
  /** What it sends, or the earlier try that it has found. */
  write: UnreadWrite
  /** The person has been told how it ended: from now on the same is meant anew. */
  isRead?: boolean
  /** May go on after a sign of the write has been found. */
  request?: Promise<unknown>
  /** Others wait for this: its request has ended, or has taken too long. */
  turn: Promise<unknown>
}
const underWay = new Set<Attempt>()

/** A request that runs for so long is looked for, and again after the same time. */
const BETWEEN_LOOKS = 15_000
/** A look without an answer has an end, so that another one can follow. */
const LONGEST_LOOK = 20_000
/** Nobody waits longer to hear that there was no answer, or that the same is under way already. */
const LONGEST_WAIT = 5000
/** What has been confirmed since waits no longer for a request; a photo may take as long. */
const LONGEST_TURN = 60_000

async function noAnswerAfter(time: number): Promise<never> {
  await pause(time)
  throw new NoAnswer()
}
const settled = (work: Promise<unknown>) => Promise.allSettled([work]).then(() => true)

/** Whoever tries again means the same, even if he has heard of its end by then, or has opened the form anew. */
function tellToWait(write: UnreadWrite): never {
  awaitWrite(write)
  throw new StillUnderWay()
}

/** What was confirmed before comes first. Whoever does the same once more does not wait so long. */
async function itsTurn(before: Attempt[], content: string) {
  const last = before.at(-1)
  if (last?.write.content !== content) await Promise.all(before.map(({ turn }) => turn))
  else if (!last.isRead && !(await Promise.race([settled(last.turn), pause(LONGEST_WAIT)]))) tellToWait(last.write)
}

/** Whether the person has sent this within the last minutes, and has not been told yet what became of it. */
export const hasTried = (deed: Deed) =>
  unreadWrites().some(({ deeds, isSent }) => isSent && deeds.includes(digest(deed)))

/**
 * For writes that must not be carried out twice. It ends as `done` does: a refusal has been shown, and stops the work there.
 * Where an earlier try was carried out, or this one without an answer, what `find` gives stands for the answer.
 */
export function useOnce() {
  const page = ownPage()
  /** Sent by this form, whose person has not been told yet what became of them. */
  const own = new Set<UnreadWrite>()

  function forget(write: UnreadWrite) {
    own.delete(write)
    forgetWrite(write)
  }

  /** Earlier tries of these deeds; without any, of the form's last write that this one may correct. */
  function earlierTries(deeds: string[], before: UnreadWrite[], correctedKind?: string) {
    const all = new Map([...unreadWrites(), ...before, ...own].filter(isMineHere).map((one) => [one.id, one]))
    const same = [...all.values()].filter((one) => one.deeds.some((deed) => deeds.includes(deed)))
    return same.length ? same : [...own].filter((one) => isMineHere(one) && one.kind === correctedKind).slice(-1)
  }

  async function carryOut<Answer extends Coded, Made, Mark extends Plain>(
    write: Write<Answer, Made, Mark>,
    attempt: Attempt,
    attemptsBefore: Attempt[],
    voice: Voice,
  ): Promise<Answer | Made> {
    const mine = attempt.write
    const before = attemptsBefore.map((one) => one.write)
    const { kind, deeds, content } = mine
    const tries = earlierTries(deeds, before, write.change && kind)

    const find = async (sent: UnreadWrite, voice: Voice) =>
      // another store's lists tell nothing
      isMineHere(sent) && Promise.race([write.find?.(sent.mark as Mark, voice), noAnswerAfter(LONGEST_LOOK)])
    const findMine = () => quietly((voice) => find(mine, voice)).catch(logMistake)

    /** What an earlier try has made, if nothing need be sent any more. */
    async function madeBefore() {
      for (const earlier of tries) {
        // a choice that takes the place of another one is sent, whatever the club has now
        const counts = write.change || (earlier === tries.at(-1) && earlier.content === content)
        const made = counts && earlier.isSent && (await voice((voice) => find(earlier, voice)))
        if (made) {
          const isOwn = own.has(earlier)
          const isSameTry = earlier.content === content && (isOwn || !write.tell)
          const changed = isSameTry ? undefined : await voice(async (voice) => write.change?.(made, voice, isOwn))
          if (changed === SEND_THIS_TOO) continue
          attempt.write = earlier
          return changed ? done(changed) : made
        }
        // `itsTurn` has waited for those before it
        if (isStillRunning(earlier) && (write.change || !before.includes(earlier))) tellToWait(earlier)
      }
    }

    async function send() {
      // the same try keeps its mark: whichever request arrives is then recognised
      const sameTry = tries.find((one) => own.has(one) && one.content === content)
      const mark = (sameTry ? sameTry.mark : await voice(async (voice) => write.mark?.(voice))) as Mark
      tries.forEach(forget)
      heardOf(mine, { mark, isSent: true })
      own.add(mine)
      const answer = await voice((voice) => write.send(mark, voice))
      if (isRefused(answer)) own.delete(mine)
      return done(answer)
    }
    /** For an answer that does not come. */
    async function foundMeanwhile(answering: Promise<Answer>) {
      for (;;) {
        await pause(BETWEEN_LOOKS)
        if (!mine.isRunning) return answering
        const made = mine.isSent && (await findMine())
        if (made) return made
      }
    }

    const made = await madeBefore()
    if (made) return made
    heardOf(mine, { isRunning: true })
    const signs = setInterval(() => heardOf(mine), BETWEEN_LOOKS)
    try {
      const answering = send()
      attempt.request = settled(answering)
      return await Promise.race([answering, foundMeanwhile(answering)])
    } catch (error) {
      const isOpen = own.has(mine) && !(error instanceof LoginExpired)
      const made = isOpen && (await Promise.race([findMine(), pause(LONGEST_WAIT)]))
      if (!made) throw error
      return made
    } finally {
      clearInterval(signs)
      heardOf(mine, { isRunning: false })
    }
  }

  return async function once<Answer extends Coded, Made = Answer, Mark extends Plain = undefined>(
    write: Write<Answer, Made, Mark>,
  ) {
    const voice = voiceOf(page)
    const { deed, each, changes = [] } = write
    const deeds = each ? each.map((one) => digest([...deed, one])) : [digest(deed)]
    const mine = newWrite({ kind: deed[0], deeds, content: digest([deed, each, write.content]) })
    const touched = [...deeds, ...changes]
    const before = [...underWay].filter((one) => one.touched.some((it) => touched.includes(it)))

    const unread = before.filter(({ isRead }) => !isRead)
    const begin = itsTurn(before, mine.content)
    const end = begin.then(() => carryOut(write, attempt, unread, voice))
    const requestEnd = settled(end).then(() => attempt.request)
    const turn = settled(begin).then(() => Promise.race([requestEnd, pause(LONGEST_TURN)]))
    const attempt: Attempt = { touched, write: mine, turn }
    underWay.add(attempt)
    void requestEnd.then(() => underWay.delete(attempt))

    const answer = await end.catch((error: unknown) => {
      // never sent, or refused
      if (!own.has(mine)) forgetWrite(mine)
      throw error
    })
    await write.tell?.()
    attempt.isRead = true
    if (attempt.write === mine && mine.isAwaited) own.delete(mine)
    else forget(attempt.write)
    return answer
  }
}
