import { nextTick, ref, watch } from 'vue'

interface Paging {
  loading?: unknown
  loadTop?: (() => unknown) | undefined
  loadMore?: (() => unknown) | undefined
  loadMoreNot?: boolean | undefined
  finishRefresh?: boolean | undefined
}

/** Turns the reaches of a list's two ends into one call of the screen's functions each. */
export function usePaging(props: Readonly<Paging>) {
  const isPullingDown = ref(false)
  const isPullUpLoad = ref(false)
  /** One gesture asks for one page; a failed one waits for the next gesture. */
  let isArmed = true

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

  async function reachEnd() {
    if (!isArmed || !props.loadMore || props.loadMoreNot || isPullUpLoad.value || isBusy()) return
    isArmed = false
    isPullUpLoad.value = true
    await run(props.loadMore)
  }

  watch(
    () => props.loading,
    () => {
      if (!isBusy()) settle()
    },
  )

  return { isPullingDown, isPullUpLoad, refresh, reachEnd, arm: () => void (isArmed = true) }
}
