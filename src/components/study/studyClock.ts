/** A hidden or sleeping page ticks late: what lies between two ticks then isn't study. */
const MOST = 3000

/** Counts whole seconds of study while it runs; `tick` gets how many there are since the start. */
export function studyClock(tick: (total: number) => void) {
  let total = 0
  let last = 0
  let timer: ReturnType<typeof setInterval> | undefined

  function count(): void {
    const now = performance.now()
    total += Math.min(now - last, MOST)
    last = now
  }

  return {
    start(): void {
      if (timer) return
      last = performance.now()
      timer = setInterval(() => {
        count()
        tick(Math.floor(total / 1000))
      }, 1000)
    },
    pause(): void {
      if (!timer) return
      clearInterval(timer)
      timer = undefined
      count()
    },
    seconds: () => Math.floor(total / 1000),
  }
}
