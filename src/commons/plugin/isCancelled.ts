/** Members leave another app, the camera or the scanner as they like: that is no failure. */
export const isCancelled = (reason: unknown): boolean =>
  (reason as Error | undefined)?.name === 'AbortError' || /取消|cancel/i.test(String(reason))
