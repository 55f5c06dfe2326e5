import { onActivated, onDeactivated, watch } from 'vue'
import { type Way, countedBehind, overtaken, stepsTaken, wayHere } from '@/commons/screen/visits'

/**
 * Called when the member comes back to a screen that was kept alive, and not when it first opens. Also while
 * it is in front: after the app was away for long, and when the answer to something arrives that was sent on
 * a screen left meanwhile.
 */
export const onReturn = (returned: () => unknown): void => onVisit(() => returned())

/**
 * Called when what a kept screen shows has to be asked for anew: as `onReturn`, but not after a step back,
 * which finds rows and place as they were.
 */
export const onOutdated = (renew: (isOpenedAnew: boolean) => unknown): void =>
  onVisit((way) => !['back', 'within'].includes(way) && renew(way === 'anew'))

/** The same with how that came about. Within the screen it may have been another part's turn. */
export function onVisit(visited: (way: Way | 'within' | 'stayed') => unknown): void {
  let isHere = true
  let leftAt = 0
  onDeactivated(() => {
    isHere = false
    leftAt = stepsTaken()
  })
  onActivated(() => {
    if (!isHere) visited(stepsTaken() === leftAt ? 'within' : wayHere(leftAt))
    isHere = true
  })
  watch(overtaken, () => isHere && visited('stayed'))
  watch(countedBehind, () => isHere && visited('back'))
}
