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

function isInSight(picture: Element): boolean {
  const { top, right, bottom, left } = picture.getBoundingClientRect()
  return bottom > 0 && right > 0 && top < window.innerHeight && left < window.innerWidth
}

const arrival = (picture: HTMLImageElement) =>
  new Promise((over) => {
    for (const end of ['load', 'error']) picture.addEventListener(end, over, { once: true })
  })

/**
 * Resolves when the pictures in sight are there, which would share the line with all that is asked for meanwhile.
 * Whoever touches the page wants more of it, and doesn't wait.
 */
export const picturesArrive = (): Promise<void> =>
  new Promise((resolve) => {
    const go = () => resolve()
    for (const touch of ['pointerdown', 'wheel', 'keydown'])
      window.addEventListener(touch, go, { capture: true, once: true, passive: true })
    setTimeout(go, 2000)
    requestAnimationFrame(() =>
      setTimeout(() => {
        const awaited = [...document.querySelectorAll('img')].filter(
          (one) => !one.complete && isInSight(one),
        )
        void Promise.all(awaited.map(arrival)).then(go)
      }),
    )
  })
