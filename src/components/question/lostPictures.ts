import { watch } from 'vue'
import { pause } from '@/commons/keeping/pauses'
import { rootVm } from '@/commons/session/setVm'

/** In ms. Then only a network that returns gives hope: what the server doesn't have isn't asked for all day. */
const PAUSES = [2000, 5000, 15_000]
/** In ms. A line that swallows one doesn't keep the others waiting. */
const PATIENCE = 20_000

/** Pictures of questions that didn't arrive, and how often each was asked for again. */
const lost = new Set<HTMLImageElement>()
let tries = new WeakMap<HTMLImageElement, number>()
let timer: ReturnType<typeof setTimeout> | undefined
let isAsking = false

/** Resolves once one of these happens to the target. */
export const first = (target: EventTarget, ...events: string[]): Promise<unknown> =>
  Promise.race(
    events.map(
      (event) => new Promise((resolve) => target.addEventListener(event, resolve, { once: true })),
    ),
  )

const pauseOf = (picture: HTMLImageElement) => PAUSES[tries.get(picture) ?? 0] ?? Infinity

function isInSight(picture: HTMLImageElement): boolean {
  const { left, right, top, bottom } = picture.getBoundingClientRect()
  return bottom >= 0 && top < window.innerHeight && right >= 0 && left < window.innerWidth
}

/** A hall full of phones gets its network back at once: each has a moment of its own. */
function plan(): void {
  clearTimeout(timer)
  for (const picture of lost) if (!picture.isConnected) lost.delete(picture)
  const pause = Math.min(...[...lost].map(pauseOf))
  if (!isAsking && pause < Infinity) timer = setTimeout(askAgain, pause * (1 + Math.random()))
}

const isOnline = () => navigator.onLine && rootVm.isConnectNetwork

/** One after the other, those in sight first. */
async function askAgain(): Promise<void> {
  isAsking = true
  const due = [...lost].filter((picture) => pauseOf(picture) < Infinity)
  while (due.length && isOnline()) {
    const [next] = due.splice(Math.max(due.findIndex(isInSight), 0), 1) as [HTMLImageElement]
    if (!next.isConnected) continue
    lost.delete(next)
    tries.set(next, (tries.get(next) ?? 0) + 1)
    // Or it would wait until it is scrolled to.
    next.setAttribute('loading', 'eager')
    const source = next.getAttribute('src')!
    // WebKit asks for no address anew that stays the same.
    next.removeAttribute('src')
    next.setAttribute('src', source)
    const isLate = pause(PATIENCE)
    await Promise.race([first(next, 'load', 'error'), isLate])
  }
  isAsking = false
  if (isOnline()) plan()
}

function startAnew(): void {
  tries = new WeakMap()
  plan()
}

// Browsers ask for a picture once.
document.addEventListener(
  'error',
  ({ target }) => {
    if (!(target instanceof HTMLImageElement && target.closest('.rich-text'))) return
    lost.add(target)
    plan()
  },
  true,
)
window.addEventListener('online', startAnew)
watch(() => rootVm.isConnectNetwork, startAnew)
