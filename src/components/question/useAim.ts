import { type Ref, watch } from 'vue'

const OPTIONS = 'label, [role=radio], [role=checkbox]'
/** Sooner, in ms, nobody reacts to what has appeared or moved. */
const REACTION = 300
/** So soon, in ms, a finger's click follows it. Any other comes from a key or a screen reader. */
const CLICK_FOLLOWS = 500

/**
 * A picture that comes late pushes the options beneath it: drops the tap that would choose another one than was
 * aimed at. `area` is what scrolls the questions.
 */
export function useAim(area: Readonly<Ref<HTMLElement | null | undefined>>): void {
  let known = new WeakSet<HTMLImageElement>()
  let late: { pictures: HTMLImageElement[]; at: number } | undefined
  let [shownAt, top] = [0, 0]
  let aim: { option: Element | null; isMissed: boolean } | undefined
  let liftedAt = 0

  const scroll = () => (top = area.value!.scrollTop)

  /** Those that have got their height since the last look, which is before they have loaded. */
  function newPictures(): HTMLImageElement[] {
    const pictures = [...area.value!.getElementsByTagName('img')]
    const found = pictures.filter((one) => one.naturalHeight && !known.has(one))
    for (const one of found) known.add(one)
    return found
  }

  const observer = new ResizeObserver(() => {
    const [pictures, at] = [newPictures(), performance.now()]
    // Where the area has scrolled along, the options are where they were.
    const isHeld = area.value!.scrollTop !== top
    if (pictures.length && !isHeld && at - shownAt > REACTION) late = { pictures, at }
    scroll()
  })

  const optionAt = ({ target }: Event) => (target as Element).closest(OPTIONS)

  function touch(event: Event): void {
    const option = optionAt(event)
    const isPushed = late?.pictures.some(
      (one) => option && one.compareDocumentPosition(option) & Node.DOCUMENT_POSITION_FOLLOWING,
    )
    aim = { option, isMissed: Boolean(isPushed) && performance.now() - late!.at < REACTION }
  }

  function click(event: Event): void {
    const aimed = aim
    aim = undefined
    const option = optionAt(event)
    if (!aimed || !option || performance.now() - liftedAt > CLICK_FOLLOWS) return
    if (!aimed.isMissed && (!aimed.option || aimed.option === option)) return
    event.preventDefault()
    event.stopPropagation()
  }

  const lift = () => (liftedAt = performance.now())
  const forget = () => (aim = undefined)

  watch(
    area,
    (element, _, onCleanup) => {
      if (!element) return
      known = new WeakSet()
      late = undefined
      shownAt = performance.now()
      newPictures()
      scroll()
      for (const one of element.children) observer.observe(one)
      const heard = { pointerdown: touch, pointerup: lift, pointercancel: forget, click, scroll }
      for (const [name, hear] of Object.entries(heard)) element.addEventListener(name, hear, true)
      onCleanup(() => {
        observer.disconnect()
        for (const [name, hear] of Object.entries(heard))
          element.removeEventListener(name, hear, true)
      })
    },
    { immediate: true, flush: 'post' },
  )
}
