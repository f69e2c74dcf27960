import { computed, reactive, shallowReactive, shallowRef, watch } from 'vue'
import { isGone, refuseTaps, stack, topPage, type PageOnStack } from './stack'

/** What OverlayHost draws. Only this file changes it. */
export const overlays = {
  toast: shallowRef<Toast>(),
  waitings: reactive<Waiting[]>([]),
  questions: shallowReactive<OpenQuestion[]>([]),
}

const isInFront = (page?: PageOnStack) => !page || page === topPage()
/** Whose words a page's are, once another one lies over it: the customer's, or else its title. */
const ownerOf = (page: PageOnStack) => page.owner() || page.row.title || '上一页'

// Toasts: one at a time, and the newest of the page in front at once. What a page says from elsewhere has the name of whose
// it is, and waits until it can be read.

interface Toast {
  text: string
  mark?: 'done'
  /** The page that it keeps taps away from. */
  masked?: PageOnStack
  /** A page that lies elsewhere: it says whose it is, so it can be read over any page, and waits until it can be. */
  from?: PageOnStack
  duration: number
}
let toastTimer: ReturnType<typeof setTimeout> | undefined
/** In milliseconds. The club's own words may fill three lines. */
const timeToRead = (text: string) => Math.max(2000, text.length * 120)

/** What says whose it is, and has not been read in full yet. */
let later: Toast[] = []
function show(toast = later.shift()) {
  clearTimeout(toastTimer)
  overlays.toast.value = toast
  if (toast) toastTimer = setTimeout(() => show(), toast.duration)
}

export interface Saying {
  duration?: number
  /** The page takes no taps meanwhile. */
  mask?: boolean
  mark?: 'done'
  /** Whose it is, where the page is about several people or things. */
  owner?: string
}

/**
 * What a page says, for `usePage` and `pageInFront`. It takes the place of the toast and of the page's waiting marks before
 * it. When the page is no longer in front it says whose it is, and changes nothing about the page that is.
 */
export function toastFrom(
  page: PageOnStack | undefined,
  text: string,
  { duration = timeToRead(text), mask = false, mark, owner }: Saying = {},
) {
  if (!text) return
  waitingsOf(page).forEach(end)
  const said = overlays.toast.value
  const isNamed = !isInFront(page) || Boolean(owner && page?.hasManyDeeds)
  const named = page ? `${owner || ownerOf(page)}：${text}` : text
  if (isNamed) {
    later.push({ text: named, mark, from: page, duration: timeToRead(named) })
    if (!said) show()
  } else {
    if (said?.from) later.unshift(said)
    show({ text, mark, masked: mask ? page : undefined, duration })
  }
}

/** For a page whose successes would seem to undo what has been done since. What went wrong there is still to be read. */
export function hush(page?: PageOnStack) {
  const isUndone = (toast?: Toast) => page && toast?.from === page && toast.mark
  later = later.filter((toast) => !isUndone(toast))
  if (isUndone(overlays.toast.value)) show()
}

/** What has been done, for as long as it takes to read it: whoever awaits this then leaves the page. */
export function toastAndWaitFrom(page: PageOnStack, text: string, time = 1500, owner?: string) {
  toastFrom(page, text, { duration: time, mask: true, mark: 'done', owner })
  return new Promise<void>((resolve) => setTimeout(resolve, time))
}

/** For what concerns the app wherever the person is. */
export const toastAboutApp = (text: string, saying?: Saying) => toastFrom(undefined, text, saying)

/** What stood there when the person last tapped or went back. */
let saidBefore: Toast | undefined

/** For every tap, before anything answers it. */
export function heedTap() {
  saidBefore = overlays.toast.value
  setTimeout(() => (saidBefore = undefined))
}

/** For whatever a tap opens or begins: older words would seem to speak of it. What the app itself does leaves them. */
export function endOldToast() {
  if (saidBefore && saidBefore === overlays.toast.value && !saidBefore.from) show()
}

// Waiting marks: each belongs to its page, and masks it.

interface Waiting {
  text: string
  /** The id of the page that it belongs to; before the first page it has none. */
  page?: number
}
/** A page's own waiting marks; nobody else's tasks lie over it. */
export const waitingsOf = (page?: PageOnStack) => overlays.waitings.filter((one) => one.page === page?.id)

/** Nothing on the page takes a tap but the way back. */
export const isMasked = (page: PageOnStack) =>
  overlays.toast.value?.masked === page || waitingsOf(page).length > 0 || page.formsUnderWay.value > 0

function end(waiting: Waiting) {
  const place = overlays.waitings.indexOf(waiting)
  if (place >= 0) overlays.waitings.splice(place, 1)
}

/**
 * Masks its page at once, and is drawn there a moment later, once no toast lies over it. Whoever leaves the page leaves it
 * behind. Gives back what closes this one and nothing else.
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

// Questions: one at a time, over its own page.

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

interface OpenQuestion extends Question {
  /** The page that asks; what the app itself asks has none. */
  page?: PageOnStack
  /** With nothing when neither answer is taken. */
  answer: (yes?: boolean) => void
}

/** What leaves no choice is not for its page alone: it is to be read, wherever the person is. */
const isToRead = ({ no }: Pick<Question, 'no'>) => no === null

/** The app's own lie over every page, and so do words to read whose page is not in front; all others wait for their page. */
const liesOverAll = ({ page, no }: OpenQuestion) => !page || (isToRead({ no }) && !isInFront(page))
export const questionInFront = computed(() => {
  const { questions } = overlays
  const found = questions.find(liesOverAll) ?? questions.find(({ page }) => page === topPage())
  return found && !isInFront(found.page) ? { ...found, title: ownerOf(found.page!) } : found
})
watch(questionInFront, refuseTaps, { flush: 'sync' })

/** Nobody answers for a page that has gone. */
watch(
  stack,
  (pages) => {
    const isLeft = ({ page }: OpenQuestion) => page !== undefined && !pages.includes(page)
    for (const question of overlays.questions.filter(isLeft)) if (!isToRead(question)) question.answer()
  },
  { flush: 'sync' },
)

/** For `ask` of `usePage` and `pageInFront`. */
export const askFrom = (page: PageOnStack | undefined, question: Question) =>
  new Promise<boolean | undefined>((resolve) => {
    if (isGone(page) && !isToRead(question)) return resolve(undefined)
    const open: OpenQuestion = {
      ...question,
      page,
      answer(yes) {
        const place = overlays.questions.indexOf(open)
        if (place >= 0) overlays.questions.splice(place, 1)
        resolve(yes)
      },
    }
    overlays.questions.push(open)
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
