import { watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'

/** In ms. Then only a network that returns gives hope: what the server doesn't have isn't asked for all day. */
const PAUSES = [2000, 5000, 15_000]

let tries = new WeakMap<HTMLImageElement, number>()

/** A hall full of phones gets its network back at once: each picture has a moment of its own. */
function askLater(picture: HTMLImageElement): void {
  const pause = PAUSES[tries.get(picture) ?? 0]
  if (pause) setTimeout(askAgain, pause * (1 + Math.random()), picture)
}

function askAgain(picture: HTMLImageElement): void {
  if (!picture.complete || picture.naturalWidth) return
  tries.set(picture, (tries.get(picture) ?? 0) + 1)
  // Or it would wait until it is scrolled to.
  picture.setAttribute('loading', 'eager')
  const source = picture.getAttribute('src')!
  // WebKit asks for no address anew that stays the same.
  picture.removeAttribute('src')
  picture.setAttribute('src', source)
}

/** Old browsers don't tell of what fails without a network. */
function startAnew(): void {
  tries = new WeakMap()
  document.querySelectorAll<HTMLImageElement>('.rich-text img[src]').forEach(askLater)
}

// Browsers ask for a picture once.
document.addEventListener(
  'error',
  ({ target }) => {
    if (target instanceof HTMLImageElement && target.closest('.rich-text')) askLater(target)
  },
  true,
)
window.addEventListener('online', startAnew)
watch(() => rootVm.isConnectNetwork, startAnew)
