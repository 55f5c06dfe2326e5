/** For work that must not be in the way of the screen. A busy phone may never be idle: then `latest` ms on. */
export const whenIdle = (work: () => void, latest = 5000): unknown =>
  'requestIdleCallback' in window
    ? requestIdleCallback(work, { timeout: latest })
    : setTimeout(work, latest / 4)
