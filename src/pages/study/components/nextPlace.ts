import { isDone } from '@/store/study/learningOrder'
import type { Place } from './useLearning'

/** Handed in, and with somebody who reviews or marks it. */
const AWAITS_OTHERS = [5, 7]

const isUndone = ({ item }: Place) => !isDone(item.finishStatus)
const isDue = (place: Place) => isUndone(place) && !AWAITS_OTHERS.includes(place.item.finishStatus!)

/**
 * What to go on with: behind `own`, the one that is studied, and then whatever is left; else with the `latest`
 * one or behind it. What waits for somebody else comes last, and who has done all may begin again: not who still has
 * to do `own` itself.
 */
export function nextPlace(
  places: Place[],
  isOpen: (place: Place) => boolean,
  { own, latest }: { own?: Place | undefined; latest?: Place | undefined },
): Place | undefined {
  const from = own ?? latest
  const at = from ? places.indexOf(from) : 0
  const ahead = places.slice(own ? at + 1 : at).filter(isOpen)
  const inTurn = [...ahead, ...places.slice(0, at).filter(isOpen)]
  const again = own && isDue(own) ? undefined : ahead[0]
  return inTurn.find(isDue) ?? inTurn.find(isUndone) ?? again
}
