import { onScopeDispose, readonly, type Ref, ref } from 'vue'
import { usePage } from '@/platform/pages'

const clocks = new Set<Ref<number>>()
let ticker: ReturnType<typeof setInterval> | undefined

function tick() {
  const now = Date.now()
  for (const clock of clocks) clock.value = now
}

/** Milliseconds now, each second while the page is in sight. All count-downs change together. */
export function useNow(): Readonly<Ref<number>> {
  const now = ref(Date.now())
  function start() {
    now.value = Date.now()
    clocks.add(now)
    ticker ??= setInterval(tick, 1000)
  }
  function stop() {
    clocks.delete(now)
    if (clocks.size) return
    clearInterval(ticker)
    ticker = undefined
  }
  const page = usePage()
  page.on('show', start)
  page.on('hide', stop)
  onScopeDispose(stop)
  // a part that is made later has missed its page's first `show`
  start()
  return readonly(now)
}
