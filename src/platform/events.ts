import { getCurrentScope, onScopeDispose } from 'vue'

/** The news that pages tell each other, by name. Whoever owns an event declares it here by merging. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Events {}
export type EventName = keyof Events & string
type Hearing<N extends EventName> = (payload: Events[N]) => void

const hearers = new Map<string, Set<Hearing<never>>>()

/** An event with what it tells. */
export type News<N extends EventName> = [
  name: N,
  ...(undefined extends Events[N] ? [payload?: Events[N]] : [payload: Events[N]]),
]

/** Every listener hears it at once, on covered pages too. */
export function emit<N extends EventName>(...[name, payload]: News<N>) {
  for (const hear of [...(hearers.get(name) ?? [])]) {
    try {
      hear(payload as never)
    } catch (error) {
      console.error(`a listener of ${name} failed`, error)
    }
  }
}

/** Ends with the page or part that calls it in its setup; elsewhere with the function it gives back. */
export function listen<N extends EventName>(name: N, hear: Hearing<N>) {
  const all = hearers.get(name) ?? new Set()
  hearers.set(name, all)
  const own: Hearing<N> = (payload) => hear(payload)
  all.add(own)
  const stop = () => void all.delete(own)
  if (getCurrentScope()) onScopeDispose(stop)
  return stop
}
