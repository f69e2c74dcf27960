import { emit, listen, type EventName, type Events, type News } from './events'
import { open, type QueryOf, type Route } from './pages'
import { isGone, topPage, type PageOnStack } from './stack'

/**
 * Opens a picker and waits for what it tells under `event`; undefined when it was left without a choice. Only this
 * picker is heard, on top or just gone, and no other of its kind. `tell` is an event for the opened picker itself.
 */
export async function pick<N extends EventName, R extends Route, T extends EventName = never>(
  event: N,
  route: R,
  query?: QueryOf<R>[0],
  tell?: News<T>,
): Promise<Events[N] | undefined> {
  let picker: PageOnStack | undefined
  let stop = () => {}
  const choice = new Promise<Events[N] | undefined>((resolve) => {
    stop = listen(event, (payload) => {
      if (picker && (topPage() === picker || isGone(picker))) resolve(payload)
    })
    void open(route, ...([query] as unknown as QueryOf<R>)).then((page) => {
      picker = page
      if (!page) return resolve(undefined)
      // it may go back first and tell its choice in the next statement
      page.hooks.unload.add(() => setTimeout(() => resolve(undefined)))
      if (tell) emit(...tell)
    })
  })
  return choice.finally(stop)
}
