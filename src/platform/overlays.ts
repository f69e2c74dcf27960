import { computed, reactive, shallowRef, watch } from 'vue'
import { refuseTaps, stack, topPage, type PageOnStack } from './stack'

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
  /** In milliseconds: most answers come sooner, and a mark that only flashes disturbs. */
  drawnAfter: number
  /** The id of the page that it belongs to; before the first page it has none. */
  page?: number
}
interface OpenQuestion extends Question {
  /** The id of the page that asks; what the app itself asks has none. */
  page?: number
  /** With nothing when neither answer is taken. */
  answer: (yes?: boolean) => void
}

/** What OverlayHost draws. Only this file changes it. */
export const overlays = {
  toast: shallowRef<Toast>(),
  waitings: reactive<Waiting[]>([]),
  questions: reactive<OpenQuestion[]>([]),
}

let toastTimer: ReturnType<typeof setTimeout> | undefined
/** In milliseconds. The club's own words may fill three lines. */
const timeToRead = (text: string) => Math.max(2000, text.length * 120)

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
  { duration = timeToRead(text), mask = false, mark }: { duration?: number; mask?: boolean; mark?: 'done' } = {},
) {
  if (!text) return
  waitingsOf(topPage()).forEach(end)
  overlays.toast.value = { text, mask, mark }
  clearTimeout(toastTimer)
  toastTimer = setTimeout(() => (overlays.toast.value = undefined), duration)
}

/** What has been done, for as long as it takes to read it: whoever awaits this then leaves the page. */
export function toastAndWait(text: string, time = 1500, mark: 'done' | undefined = 'done') {
  toast(text, { duration: time, mask: true, mark })
  return new Promise<void>((resolve) => setTimeout(resolve, time))
}

/** What stood there when the person last tapped or went back. */
let saidBefore: Toast | undefined

/** For every tap, before anything answers it. */
export function heedTap() {
  saidBefore = overlays.toast.value
  setTimeout(() => (saidBefore = undefined))
}

/** For whatever a tap opens or begins: older words would seem to speak of it. What the app itself does leaves them. */
export function endOldToast() {
  if (saidBefore && saidBefore === overlays.toast.value) overlays.toast.value = undefined
}

/**
 * Masks its page at once, and is drawn there a moment later, once no toast lies over it. Whoever leaves the page leaves it
 * behind. Gives back what closes this one and nothing else.
 */
export function loading(text = '', page = topPage(), drawnAfter = 300) {
  const waiting: Waiting = reactive({ text, page: page?.id, drawnAfter })
  overlays.waitings.push(waiting)
  return Object.assign(
    () => end(waiting),
    /** For work whose progress is known. */
    { say: (words: string) => void (waiting.text = words) },
  )
}

/** The app's own lie over every page; those of a page wait while another one lies over it. */
export const questionInFront = computed(
  () =>
    overlays.questions.find(({ page }) => page === undefined) ??
    overlays.questions.find(({ page }) => page === topPage()?.id),
)
watch(questionInFront, refuseTaps, { flush: 'sync' })

/** Nobody answers for a page that has gone. Where there was no choice, the words are still to be read. */
function endLeftQuestions() {
  for (const question of [...overlays.questions]) {
    if (question.page === undefined || stack.value.some(({ id }) => id === question.page)) continue
    if (question.no === null) question.page = undefined
    else question.answer()
  }
}
watch(stack, endLeftQuestions, { flush: 'sync' })

/** For `ask` of `usePage` and `pageInFront`. */
export const askFrom = (page: PageOnStack | undefined, question: Question) =>
  new Promise<boolean | undefined>((resolve) => {
    const open: OpenQuestion = {
      ...question,
      page: page?.id,
      answer(yes) {
        const place = overlays.questions.indexOf(open)
        if (place >= 0) overlays.questions.splice(place, 1)
        resolve(yes)
      },
    }
    overlays.questions.push(open)
    endLeftQuestions()
    endOldToast()
  })

/** For what concerns the app wherever the person is: an update, his login, a permission. A tap beside it does nothing. */
export const askAboutApp = (question: Question) => askFrom(undefined, question)

/** The back key and Esc belong to the question in front. One without a choice stays until it is read. */
export function dismissQuestion() {
  const question = questionInFront.value
  if (question?.no !== null) question?.answer()
  return question !== undefined
}
