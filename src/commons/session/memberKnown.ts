import { watch } from 'vue'
import { rootVm } from './setVm'

const PATIENCE = 5000

/** Resolves when it is clear whose work to look for: a page may be open before its session is read. */
export function memberKnown(): Promise<void> {
  return new Promise((resolve) => {
    const isKnown = () => Boolean(rootVm.global.currentUser?.id)
    if (isKnown()) return resolve()
    const stop = watch(isKnown, () => resolve(), { flush: 'sync' })
    setTimeout(() => (stop(), resolve()), PATIENCE)
  })
}
