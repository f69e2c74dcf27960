/**
 * Of overlapping calls only the newest is shown. An older call, failed or not, shows nothing and ends as the newest
 * does, so a caller's loading mark stays until the screen is right.
 */
export function latest<Args extends unknown[], Answer>(
  load: (...args: Args) => Promise<Answer>,
  show: (answer: Answer, ...args: Args) => void,
) {
  let newest: Promise<void> | undefined
  return (...args: Args) => {
    const own: Promise<void> = load(...args).then(
      (answer) => (newest === own ? show(answer, ...args) : newest),
      (error: unknown) => {
        if (newest === own) throw error
        return newest
      },
    )
    newest = own
    return own
  }
}
