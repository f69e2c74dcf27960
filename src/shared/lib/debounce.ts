/** A function that waits before it runs what it is given. Of several calls within this time, only the last one runs. */
export function newDebounce() {
  let slot: ReturnType<typeof setTimeout> | undefined
  return (run: () => unknown, wait = 500, isLeading = false) => {
    clearTimeout(slot)
    if (!isLeading) {
      slot = setTimeout(run, wait)
      return
    }
    const isFirst = slot === undefined
    slot = setTimeout(() => (slot = undefined), wait)
    if (isFirst) run()
  }
}

// Nothing in the app calls this; the name is known outside.
/** All callers share one wait, so their calls cancel each other. */
export const debounce = newDebounce()
