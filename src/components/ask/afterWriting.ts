import { store } from '@/store/store'
import { onReturn } from '../view/onReturn'

/** Brings a kept list up to date when the member comes back to it, after writing or changing something. */
export function afterWriting(refresh: () => unknown): void {
  let seen = store.state.ask.myAskUpdate
  onReturn(() => {
    const { myAskUpdate } = store.state.ask
    if (seen === myAskUpdate) return
    seen = myAskUpdate
    refresh()
  })
}
