/** A wait of its own: of calls that follow each other within it only the last one runs. */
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

// For whoever relies on this name: nothing calls it now.
/** All its callers share one wait, so they cancel each other. */
export const debounce = newDebounce()
