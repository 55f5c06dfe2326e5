import { onBeforeUnmount, watch } from 'vue'
import { useRouter } from 'vue-router'

const position = () => Number(window.history.state?.position)

/** What may lie over the screen; a later one lies over an earlier one. */
const layers: (() => boolean)[] = []

/** A step back first closes what lies over the screen, and leaves the member on it. */
export function useBackCloses(isOpen: () => boolean, close: () => unknown): void {
  let openedAt = position()
  watch(isOpen, () => (openedAt = position()), { flush: 'sync' })
  layers.push(isOpen)
  const isCovered = () => layers.slice(layers.indexOf(isOpen) + 1).some((isOver) => isOver())
  const stop = useRouter().beforeEach(() => {
    if (!isOpen() || isCovered() || !(position() < openedAt)) return true
    void close()
    return false
  })
  onBeforeUnmount(() => {
    stop()
    layers.splice(layers.indexOf(isOpen), 1)
  })
}
