const pause = (ms: number) => new Promise((over) => setTimeout(over, ms))

/**
 * Resolves when the screen that has just opened had the line for itself: what may be needed later comes after
 * what is seen now. A recording that begins meanwhile is waited for, unless it takes too long itself.
 */
export async function lineIsFree(): Promise<void> {
  await pause(1200)
  const recording = document.querySelector<HTMLMediaElement>('video, audio')
  if (recording?.networkState !== HTMLMediaElement.NETWORK_LOADING || recording.readyState > 2)
    return
  const plays = new Promise((over) => recording.addEventListener('canplay', over, { once: true }))
  await Promise.race([plays, pause(3000)])
}
