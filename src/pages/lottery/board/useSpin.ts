import { onBeforeUnmount, ref } from 'vue'

/** The places of the twelve cells on the ring around the start button, in list order. */
const refList = [0, 1, 2, 3, 11, 4, 10, 5, 9, 8, 7, 6]

const FAST = 70
const SLOWEST = 420
/** So many steps before the end it begins to slow down. */
const BRAKE = 10

/** The light that runs around the board until the server says where it has to stop. */
export function useSpin(count: () => number) {
  /** Place in the list of the lit cell. */
  const active = ref<number>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let place = 0

  /** Missing cells are left out of the round. */
  const ring = () =>
    Array.from({ length: Math.min(count(), refList.length) }, (_, cell) => cell).toSorted(
      (a, b) => refList[a]! - refList[b]!,
    )

  function step(): void {
    const cells = ring()
    place = (place + 1) % cells.length
    active.value = cells[place]
  }

  function halt(): void {
    clearTimeout(timer)
    timer = undefined
  }
  onBeforeUnmount(halt)

  function start(): void {
    halt()
    if (!count() || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const run = () => {
      step()
      timer = setTimeout(run, FAST)
    }
    run()
  }

  /** Resolves once the light stands on that cell, and never when the screen is left before. */
  function stopAt(cell: number): Promise<void> {
    const isRunning = timer !== undefined
    halt()
    const end = ring().indexOf(cell)
    if (!isRunning || end < 0) {
      active.value = end < 0 ? undefined : cell
      return Promise.resolve()
    }
    const length = ring().length
    let left = ((end - place + length) % length) + length
    return new Promise((resolve) => {
      const run = () => {
        if (left === 0) {
          timer = setTimeout(resolve, SLOWEST)
          return
        }
        step()
        left--
        const slowness = Math.max(BRAKE - left, 0) / BRAKE
        timer = setTimeout(run, FAST + (SLOWEST - FAST) * slowness ** 2)
      }
      run()
    })
  }

  function cancel(): void {
    halt()
    active.value = undefined
  }

  return { active, start, stopAt, cancel }
}
