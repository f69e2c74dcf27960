import { reactive, shallowRef } from 'vue'
import { refuseTaps, topPage, type PageOnStack } from './stack'

export interface Question {
  title?: string
  text: string
  /** The confirming button's words. */
  yes?: string
  /** The other button's words; `null` leaves it out. */
  no?: string | null
  /** The confirming button removes or ends something. */
  isGrave?: boolean
}

interface Toast {
  text: string
  mask: boolean
  mark?: 'done'
}
interface Waiting {
  text: string
  /** The id of the page that it belongs to; before the first page it has none. */
  page?: number
}
interface OpenQuestion extends Question {
  answer: (yes: boolean) => void
  /** The back key, or a tap beside a question that may stay open. */
  close: () => void
  mayStayOpen?: true
}

/** What OverlayHost draws. Only this file changes it. */
export const overlays = {
  toast: shallowRef<Toast>(),
  waitings: reactive<Waiting[]>([]),
  questions: reactive<OpenQuestion[]>([]),
}

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A page's own waiting marks; nobody else's tasks lie over it. */
export const waitingsOf = (page?: PageOnStack) => overlays.waitings.filter((one) => one.page === page?.id)

/** Nothing on the page takes a tap but the way back. */
export const isMasked = (page: PageOnStack) =>
  overlays.toast.value?.mask || waitingsOf(page).length > 0 || page.formsUnderWay.value > 0

function end(waiting: Waiting) {
  const place = overlays.waitings.indexOf(waiting)
  if (place >= 0) overlays.waitings.splice(place, 1)
}

/** Takes the place of the toast and of the page's waiting marks before it. */
export function toast(
  text: string,
  { duration = 2000, mask = false, mark }: { duration?: number; mask?: boolean; mark?: 'done' } = {},
) {
  if (!text) return
  waitingsOf(topPage()).forEach(end)
  overlays.toast.value = { text, mask, mark }
  clearTimeout(toastTimer)
  toastTimer = setTimeout(() => (overlays.toast.value = undefined), duration)
}

/** What stood there when the person last tapped or went back. */
let saidBefore: Toast | undefined

/** For every tap, before anything answers it. */
export function heedTap() {
  saidBefore = overlays.toast.value
  setTimeout(() => (saidBefore = undefined))
}

/** For whatever a tap opens or begins: older words would seem to speak of it. What the app itself does leaves them. */
export function endOlderWords() {
  if (saidBefore && saidBefore === overlays.toast.value) overlays.toast.value = undefined
}

/**
 * Masks its page at once, and is drawn there once no toast lies over it. Whoever leaves the page leaves it behind. Gives
 * back what closes this one and nothing else.
 */
export function loading(text = '', page = topPage()) {
  const waiting: Waiting = reactive({ text, page: page?.id })
  overlays.waitings.push(waiting)
  return Object.assign(
    () => end(waiting),
    /** For work whose progress is known. */
    { say: (words: string) => void (waiting.text = words) },
  )
}

function put<Answer>(question: Question & { mayStayOpen?: true }, unanswered: Answer, page?: PageOnStack) {
  return new Promise<boolean | Answer>((resolve) => {
    const end = (answer: boolean | Answer) => {
      const place = overlays.questions.indexOf(open)
      if (place < 0) return
      overlays.questions.splice(place, 1)
      page?.hooks.unload.delete(open.close)
      refuseTaps()
      resolve(answer)
    }
    const open: OpenQuestion = { ...question, answer: end, close: () => end(unanswered) }
    overlays.questions.push(open)
    page?.hooks.unload.add(open.close)
    endOlderWords()
    refuseTaps()
  })
}

export const ask = (question: Question) => put(question, false)

/**
 * About the page in front, also while it waits for an answer. Undefined when the back key, a tap beside it or the end of
 * that page has closed it: then neither answer is taken.
 */
export const askOnPage = (question: Question) => put({ ...question, mayStayOpen: true }, undefined, topPage())

/** The system's back key belongs to the open question; one without a second button stays. */
export function dismissQuestion() {
  const question = overlays.questions[0]
  if (question && question.no !== null) question.close()
  return question !== undefined
}

export function dismissAllQuestions() {
  for (const question of [...overlays.questions]) question.close()
}
