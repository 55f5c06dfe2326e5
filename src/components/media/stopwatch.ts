/** Milliseconds of real time, however seldom a hidden page is given the word. */
export function stopwatch() {
  let before = 0
  let since: number | undefined
  const elapsed = () => before + (since === undefined ? 0 : performance.now() - since)

  return {
    elapsed,
    start(): void {
      since ??= performance.now()
    },
    pause(): void {
      before = elapsed()
      since = undefined
    },
    /** Back to zero; a running one runs on from there. */
    reset(to = 0): void {
      before = to
      if (since !== undefined) since = performance.now()
    },
  }
}
