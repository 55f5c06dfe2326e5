/** For work that must not be in the way of the screen. A busy phone may never be idle. */
export const whenIdle = (work: () => void): unknown =>
  'requestIdleCallback' in window
    ? requestIdleCallback(work, { timeout: 5000 })
    : setTimeout(work, 1000)
