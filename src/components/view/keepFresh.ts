import { stillLatest } from '@/store/latest'
import { onOutdated } from './onReturn'

/** Lets a list or record ask again when it is out of date. `owner` is what its requests are counted by. */
export function keepFresh(owner: object, renew: (isOpenedAnew: boolean) => unknown): void {
  onOutdated(async (isOpenedAnew) => {
    const isUnasked = stillLatest(owner)
    // Its screen may ask by itself on each return.
    await Promise.resolve()
    if (isUnasked()) renew(isOpenedAnew)
  })
}
