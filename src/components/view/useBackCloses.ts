import { onBeforeUnmount, watch } from 'vue'
import { useRouter } from 'vue-router'

const position = () => Number(window.history.state?.position)

/** A step back first closes what lies over the screen, and leaves the member on it. */
export function useBackCloses(isOpen: () => boolean, close: () => unknown): void {
  let openedAt = position()
  watch(isOpen, () => (openedAt = position()), { flush: 'sync' })
  const stop = useRouter().beforeEach(() => {
    if (!isOpen() || !(position() < openedAt)) return true
    void close()
    return false
  })
  onBeforeUnmount(stop)
}
