import { nextTick, ref, watch } from 'vue'

interface Paging {
  loading?: unknown
  loadTop?: (() => unknown) | undefined
  loadMore?: (() => unknown) | undefined
  loadMoreNot?: boolean | undefined
  finishRefresh?: boolean | undefined
}

/** Turns the reaches of a list's two ends into one call of the screen's functions each. */
export function usePaging(props: Readonly<Paging>, loadAtEnd: () => void) {
  const isPullingDown = ref(false)
  const isPullUpLoad = ref(false)
  /** The end that was asked to move: one that a failed load left in place waits for a new gesture. */
  let askedAt: number | undefined
  /** The member came to the end while the list was loading: they may still be there. */
  let isWaiting = false

  const isBusy = () => props.loading === true

  function settle() {
    isPullingDown.value = false
    isPullUpLoad.value = false
  }

  async function run(load: () => unknown) {
    try {
      await load()
      await nextTick()
    } finally {
      // A screen that answers at once never raises `loading`.
      if (!isBusy()) settle()
    }
  }

  async function refresh() {
    if (!props.loadTop) return
    isPullingDown.value = true
    await run(props.loadTop)
    if (props.finishRefresh) isPullingDown.value = false
  }

  async function reachEnd(end: number) {
    if (isPullUpLoad.value) return
    isWaiting = isBusy()
    if (isWaiting || !props.loadMore || props.loadMoreNot || end === askedAt) return
    askedAt = end
    isPullUpLoad.value = true
    await run(props.loadMore)
  }

  watch(
    () => props.loading,
    async () => {
      if (isBusy()) return
      settle()
      await nextTick()
      if (!isWaiting) return
      isWaiting = false
      loadAtEnd()
    },
  )

  return { isPullingDown, isPullUpLoad, refresh, reachEnd, arm: () => void (askedAt = undefined) }
}
