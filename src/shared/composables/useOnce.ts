import { ALREADY_SHOWN, type Coded, done, isRefused, LoginExpired, quietly, type Voice, voiceOf } from '@/api/request'
import { NoAnswer, StillUnderWay } from '@/platform/http'
import { hush } from '@/platform/overlays'
import type { pageInFront } from '@/platform/pages'
import { isGone, ownPage, type PageOnStack } from '@/platform/stack'
import { logMistake } from '@/shared/lib/logMistake'
import { pause } from '@/shared/lib/pause'
import { currentStoreId } from '@/shared/session/current'
import {
  digest,
  forgetWrite,
  heardOf,
  isMineHere,
  isStillRunning,
  newWrite,
  type Plain,
  setAwaited,
  type UnreadWrite,
  unreadWrites,
} from '@/shared/session/unreadWrites'

// The life of a write, from the tap until the person has read how it ended. `once` has its steps in this order:
//
// 1. `itsTurn`: it waits for what was confirmed before and does or changes the same thing.
// 2. `madeBefore`: an earlier try whose end nobody has read is looked for at the club. What that has made counts now.
// 3. `sendAndLook`: else it goes out. As long as no answer comes the club is asked, too, whether it has arrived.
// 4. The page says how it ended, and it is forgotten. Until then the next try goes on from 2.
//
// It is remembered in `underWay` until its request has ended, for the order; in its form (`own`), where the same once more
// is the same try; and on the phone (`unreadWrites`), for other forms, other tabs and the app after a reload.

type Deed = [kind: string, ...subject: unknown[]]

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
  find?: (mark: Mark, voice: Voice) => Promise<Made | undefined | null | false>
  /**
   * For what may not stand there twice. Comes when an earlier try turns out to have arrived, but other things were filled
   * in since; with `tell` also when another form has sent the same, as that may be a second one on purpose. It brings the
   * record to what is wanted now, or tells the person how it stands, or answers `SEND_THIS_TOO`. `isOwn` tells whether
   * this form has sent the earlier try. With `change`, another deed of the same kind corrects the form's last one, too.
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

/** A write that this app has yet to send, or is sending. */
interface Turn {
  write: UnreadWrite
  /** Its deeds, and what they change. */
  touched: readonly string[]
  /** Comes with the end of its request, or when others have waited for long enough. */
  end: Promise<void>
  page?: PageOnStack
  /** A newer write of the same has been told meanwhile. */
  isOld?: boolean
}
/** In the order of the taps. */
const underWay = new Set<Turn>()

const overlap = (some: readonly string[], others: readonly string[]) => some.some((one) => others.includes(one))

/** A request that runs for so long is looked for, and again after the same time. */
const BETWEEN_LOOKS = 15_000
/** A look without an answer has an end, so that another one can follow. */
const LONGEST_LOOK = 20_000
/** Nobody waits longer to hear that there was no answer, or that the same is under way already. */
const LONGEST_WAIT = 5000
/** What has been confirmed since waits for a request at most as long as a photo may take. */
const LONGEST_TURN = 60_000

async function noAnswerAfter(time: number, Trouble = NoAnswer): Promise<never> {
  await pause(time)
  throw new Trouble()
}

/** Whether the person has sent this within the last minutes, and has not been told yet what became of it. */
export const hasTried = (deed: Deed) =>
  unreadWrites().some(({ deeds, isSent }) => isSent && deeds.includes(digest(deed)))

/** Whether it has been confirmed here, and its request has not ended. */
export const isUnderWay = (deed: Deed) => [...underWay].some(({ write }) => write.deeds.includes(digest(deed)))

/**
 * For writes that must not be carried out twice. It ends as `done` does: a refusal has been shown, and stops the work there.
 * Where an earlier try was carried out, or this one without an answer, what `find` gives stands for the answer.
 */
export function useOnce() {
  const page = ownPage()
  /** Sent by this form, whose person has not been told yet what became of them. */
  const own = new Set<UnreadWrite>()

  /** Earlier tries of the same deeds; without any, the form's last write of this kind, if this one may correct it. */
  function earlierTries({ deeds, kind }: UnreadWrite, mayCorrect: boolean) {
    // the form's own ones outlast those on the phone, and take the place of their copies there
    const all = [...new Map([...unreadWrites(), ...own].map((one) => [one.id, one])).values()].filter(isMineHere)
    const same = all.filter((one) => overlap(one.deeds, deeds))
    return same.length || !mayCorrect ? same : all.filter((one) => own.has(one) && one.kind === kind).slice(-1)
  }

  return async function once<Answer extends Coded, Made = Answer, Mark extends Plain = undefined>(
    write: Write<Answer, Made, Mark>,
  ) {
    const voice = voiceOf(page)
    const { deed, each, changes = [] } = write
    const deeds = each ? each.map((one) => digest([...deed, one])) : [digest(deed)]
    const content = digest([deed, each, write.content])
    const mine = newWrite({ kind: deed[0], deeds, content })
    /** Which write the answer belongs to: this one, or an earlier try that has been found. */
    let answered = mine
    let request: Promise<Answer> | undefined

    const touched = [...deeds, ...changes]
    const before = [...underWay].filter((one) => overlap(one.touched, touched))
    let endTurn = () => {}
    const turn: Turn = { page, write: mine, touched, end: new Promise((resolve) => (endTurn = resolve)) }
    underWay.add(turn)

    /** What was confirmed before comes first. Whoever does the same once more does not wait so long. */
    async function itsTurn() {
      // whoever waits for a try has yet to look for it, even if its own page has told by then how it ended
      for (const one of before) if (overlap(one.write.deeds, deeds)) setAwaited(one.write)
      const last = before.at(-1)
      if (last?.write.content !== content) await Promise.all(before.map(({ end }) => end))
      // once it has been found at the club, nobody need wait for its request
      else if (last.write.isRunning) await Promise.race([last.end, noAnswerAfter(LONGEST_WAIT, StillUnderWay)])
      void pause(LONGEST_TURN).then(endTurn)
    }

    const find = async (sent: UnreadWrite, voice: Voice) =>
      // another store's lists tell nothing
      isMineHere(sent) && Promise.race([write.find?.(sent.mark as Mark, voice), noAnswerAfter(LONGEST_LOOK)])
    const findMine = () => quietly((voice) => find(mine, voice)).catch(logMistake)

    /** What an earlier try has made, if nothing need be sent any more. */
    async function madeBefore(tries: UnreadWrite[]) {
      for (const earlier of write.change ? tries : tries.slice(-1)) {
        const isSame = earlier.content === content
        // another choice takes the place of the last one, whatever the club has now
        const isReplaced = !isSame && !write.change
        const made = !isReplaced && earlier.isSent && (await voice((voice) => find(earlier, voice)))
        if (made) {
          const isOwn = own.has(earlier)
          const isAnotherTry = isSame && (isOwn || !write.tell)
          const changed = !isAnotherTry && (await voice((voice) => write.change?.(made, voice, isOwn)))
          if (changed === SEND_THIS_TOO) continue
          answered = earlier
          return changed ? done(changed) : made
        }
        // for what this tab sends another choice has waited already
        const hasWaited = isReplaced && before.some((one) => one.write.id === earlier.id)
        if (isStillRunning(earlier) && !hasWaited) {
          setAwaited(earlier)
          throw new StillUnderWay()
        }
      }
    }

    async function send(tries: UnreadWrite[]) {
      // the same try keeps its mark: whichever request arrives is then recognised
      const sameTry = tries.find((one) => own.has(one) && one.content === content)
      const mark = (sameTry ? sameTry.mark : await voice((voice) => write.mark?.(voice))) as Mark
      // what still runs is forgotten by its own page, once that has told how it ended
      for (const one of tries.filter((one) => !isStillRunning(one))) {
        own.delete(one)
        forgetWrite(one)
      }
      heardOf(mine, { mark, isSent: true })
      own.add(mine)
      const answer = await voice((voice) => write.send(mark, voice))
      if (isRefused(answer)) own.delete(mine)
      return done(answer)
    }

    /** Looks for it again and again, until it is found or its request has ended. */
    async function foundMeanwhile(answering: Promise<Answer>) {
      for (;;) {
        await pause(BETWEEN_LOOKS)
        if (!mine.isRunning) return answering
        const made = mine.isSent && (await findMine())
        if (made) return made
      }
    }

    async function sendAndLook(tries: UnreadWrite[]) {
      // another store may have been chosen while it waited
      heardOf(mine, { storeId: String(currentStoreId()) })
      // other tabs tell by these that it still runs
      const signs = setInterval(() => heardOf(mine), BETWEEN_LOOKS)
      try {
        request = send(tries)
        return await Promise.race([request, foundMeanwhile(request)])
      } catch (error) {
        const mayHaveArrived = own.has(mine) && !(error instanceof LoginExpired)
        const made = mayHaveArrived && (await Promise.race([findMine(), pause(LONGEST_WAIT)]))
        if (!made) throw error
        return made
      } finally {
        clearInterval(signs)
        heardOf(mine, { isRunning: false })
      }
    }

    async function carryOut() {
      try {
        await itsTurn()
        const tries = earlierTries(mine, Boolean(write.change))
        return (await madeBefore(tries)) || (await sendAndLook(tries))
      } catch (error) {
        // never sent, or refused
        if (!own.has(mine)) forgetWrite(mine)
        throw error
      } finally {
        // a second one on purpose need not wait for the request of a first one that has been found
        void Promise.allSettled([write.tell ? undefined : request]).then(() => {
          endTurn()
          underWay.delete(turn)
        })
      }
    }
    const answer = await carryOut()
    await write.tell?.()
    // the words of another page would seem to undo this
    for (const one of before.filter((one) => one.page !== page)) {
      hush(one.page)
      one.isOld ||= overlap(one.write.deeds, deeds)
    }
    own.delete(answered)
    // somebody who was told to wait for this has yet to find it
    if (!mine.isAwaited) forgetWrite(answered)
    // whoever has left reads of the newest one only
    if (turn.isOld && !write.tell && isGone(page)) throw ALREADY_SHOWN
    return answer
  }
}
