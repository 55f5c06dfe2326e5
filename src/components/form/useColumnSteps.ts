import { type Ref, nextTick } from 'vue'

/** A wheel that is still running down sends many events. */
const PAUSE = 60
const KEYS: Partial<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1 }
const NEIGHBOURS: Partial<Record<string, 'previousElementSibling' | 'nextElementSibling'>> = {
  ArrowLeft: 'previousElementSibling',
  ArrowRight: 'nextElementSibling',
}

/** Lets the arrow keys and a mouse's wheel turn the columns of a picker: `<Picker v-on="steps" />`. */
export function useColumnSteps<Value extends string | number, Chosen extends Value[]>(
  chosen: Ref<Chosen>,
  columns: () => { value: Value }[][],
) {
  /** One value on in the column below the mouse or with the focus. */
  function step(event: Event, by: number): void {
    const column = (event.target as Element).closest('.van-picker-column')
    if (!column || !by) return
    const place = [...column.parentElement!.querySelectorAll('.van-picker-column')].indexOf(column)
    const options = columns()[place] ?? []
    const next = options[options.findIndex(({ value }) => value === chosen.value[place]) + by]
    if (!next) return
    chosen.value = chosen.value.map((one, at) => (at === place ? next.value : one)) as Chosen
    if (event.type === 'keydown') void nextTick(() => focusChosen(column))
  }

  /** Who hears the screen is told the row that has the focus. */
  const focusChosen = (column: Element) =>
    column
      .querySelector<HTMLElement>('.van-picker-column__item--selected')
      ?.focus({ preventScroll: true })

  let turnedAt = 0
  return {
    wheel(event: WheelEvent): void {
      event.preventDefault()
      if (event.timeStamp - turnedAt < PAUSE) return
      turnedAt = event.timeStamp
      step(event, Math.sign(event.deltaY))
    },
    keydown(event: KeyboardEvent): void {
      const by = KEYS[event.key]
      const neighbour = NEIGHBOURS[event.key]
      if (!by && !neighbour) return
      event.preventDefault()
      if (by) return step(event, by)
      const column = (event.target as Element).closest('.van-picker-column')
      const next = neighbour && column?.[neighbour]
      if (next) focusChosen(next)
    },
  }
}
