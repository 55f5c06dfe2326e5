import { type Ref, onBeforeUnmount, onMounted } from 'vue'

/** In ms. A company that opens a paper at the same moment doesn't ask for all its pictures at once. */
const SPREAD = 60_000

/** Resolves once one of these happens to the target. */
const first = (target: EventTarget, ...events: string[]): Promise<unknown> =>
  Promise.race(
    events.map(
      (event) => new Promise((resolve) => target.addEventListener(event, resolve, { once: true })),
    ),
  )

/** Pictures near the question in sight come by themselves. The others follow one by one, to be there without a network. */
export function usePicturesInTurn(area: Readonly<Ref<HTMLElement | null>>): void {
  let timer: ReturnType<typeof setTimeout> | undefined

  async function bring(): Promise<void> {
    for (;;) {
      if (!navigator.onLine) await first(window, 'online')
      const next = area.value?.querySelector<HTMLImageElement>('img[loading=lazy]')
      if (!next) return
      // Safari below 15.4 has no such property, and would find the same picture for ever.
      next.setAttribute('loading', 'eager')
      if (!next.complete) await first(next, 'load', 'error')
    }
  }

  onMounted(() => (timer = setTimeout(bring, Math.random() * SPREAD)))
  onBeforeUnmount(() => clearTimeout(timer))
}
