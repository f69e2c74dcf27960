import { setTimeout as pause } from 'node:timers/promises'
import type { Page } from 'playwright-core'

/** Milliseconds until the screen was drawn: by the clock, and of the main thread's own. */
export interface Time {
  clock: number
  work: number
}
export type Tab = Awaited<ReturnType<typeof openTab>>

const LONGEST = 30_000
/** The app leaves the first three seconds to the person. */
const PROGRAMS_COME = 3000

/** How the page tells the bench. */
declare const drawn: (clock: string) => void

/**
 * Runs in the page: tells once a frame with all the words has been drawn. In a list that grows they are looked for in its
 * last row only, or the looking would grow too.
 */
function tellWhenDrawn(words: string[], start: number, place = 'body') {
  const sight = new MutationObserver(() => {
    const text = [...document.querySelectorAll(place)].pop()?.textContent ?? ''
    if (!words.every((word) => text.includes(word))) return
    sight.disconnect()
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => drawn(String(performance.now() - start))
      port2.postMessage(0)
    })
  })
  sight.observe(document, { childList: true, subtree: true, characterData: true })
}

/** Runs in the page. */
function press(text: string) {
  const all = [...document.querySelectorAll<HTMLElement>('button, span')]
  all.find((element) => element.textContent.trim() === text)!.click()
}

/** One tab that loads everything afresh and says what it took. Nothing but the page itself runs in it meanwhile. */
export async function openTab(page: Page, root: string) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Page.enable')
  await devtools.send('Runtime.enable')
  await devtools.send('Runtime.addBinding', { name: 'drawn' })
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })

  const run = (expression: string) => devtools.send('Runtime.evaluate', { expression })
  const watch = (words: string[], start: string, place = 'body') =>
    `(${tellWhenDrawn})(${JSON.stringify(words)}, ${start}, '${place}')`

  async function metric(name: string) {
    const { metrics } = await devtools.send('Performance.getMetrics')
    return metrics.find((metric) => metric.name === name)!.value
  }
  const worked = async () => (await metric('TaskDuration')) * 1000

  async function clockOf(begin: () => Promise<unknown>, words: string[]) {
    let late: NodeJS.Timeout | undefined
    const told = new Promise<number>((resolve, reject) => {
      late = setTimeout(() => reject(new Error(`${page.url()} did not show ${words.join(', ')}`)), LONGEST)
      devtools.once('Runtime.bindingCalled', ({ payload }) => resolve(Number(payload)))
    })
    await begin()
    return told.finally(() => clearTimeout(late))
  }

  async function act(expression: string, words: string[], place?: string): Promise<Time> {
    const before = await worked()
    const clock = await clockOf(() => run(`${watch(words, 'performance.now()', place)}; ${expression}`), words)
    return { clock, work: (await worked()) - before }
  }

  let loads = 0
  let programsCome = 0
  /** How much the page has asked for. The devtools would tell too, but at a price for each request. */
  const asked = async () => Number((await run(`performance.getEntriesByType('resource').length`)).result.value)

  return {
    run,
    /** Milliseconds of the main thread's own since the page was loaded. */
    worked,
    /** Until nothing more is asked for, also not the programs of the app's other pages. */
    async settled() {
      await pause(Math.max(programsCome - Date.now(), 0))
      for (let before = -1, now = 0; before !== now; before = now, now = await asked()) await pause(1200)
    },

    slowDown: (rate: number) => devtools.send('Emulation.setCPUThrottlingRate', { rate }),

    /** From the start of the load until the words stand on the screen. */
    async load(address: string, ...words: string[]): Promise<Time> {
      const url = new URL(address, root)
      // an address that differs only behind "#" would not load anew
      url.search = String(++loads)
      const { identifier } = await devtools.send('Page.addScriptToEvaluateOnNewDocument', { source: watch(words, '0') })
      const clock = await clockOf(() => devtools.send('Page.navigate', { url: url.href }), words)
      await devtools.send('Page.removeScriptToEvaluateOnNewDocument', { identifier })
      programsCome = Date.now() + PROGRAMS_COME
      // counted anew with each load
      return { clock, work: await worked() }
    },

    press: (text: string) => run(`(${press})(${JSON.stringify(text)})`),

    /** From the tap on a text until the words stand on the screen. */
    tap: (text: string, ...words: string[]) => act(`(${press})(${JSON.stringify(text)})`, words),

    /** From the change of the address, behind its "#", until the words stand on the screen. */
    turnTo: (address: string, ...words: string[]) => act(`location.hash = ${JSON.stringify(address)}`, words),

    /** From the top page's end in sight until the words stand on the screen. */
    scroll: (...words: string[]) =>
      act(`document.querySelector('main > :last-child > *').scrollTo(0, 1e6)`, words, 'article'),

    /** Into the field that has the focus. */
    async type(text: string) {
      await devtools.send('Input.insertText', { text })
      await pause(200)
    },

    /** What is left when all that can go has gone. */
    async memory() {
      await devtools.send('HeapProfiler.collectGarbage')
      const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters')
      return { heap: await metric('JSHeapUsedSize'), nodes, listeners: jsEventListeners }
    },
  }
}
