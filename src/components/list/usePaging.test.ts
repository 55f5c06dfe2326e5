/*
 * Drives `usePaging` outside a component, with one reactive `props` shared by the tests in the
 * role of the screen. The load mocks raise `loading` as a request would, and `endRequest` lowers
 * it and waits a tick, because the composable watches that flag. Flags and call counts then show
 * what a gesture led to.
 */
import { nextTick, reactive } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { usePaging } from './usePaging'

const props = reactive({
  loading: false as unknown,
  loadMoreNot: false,
  loadTop: vi.fn<() => unknown>(),
  loadMore: vi.fn<() => unknown>(),
})

/**
 * `beforeEach` doesn't reset this mock: the single call expected below also relies on no earlier
 * test reaching the end while `loading` is true.
 */
const loadAtEnd = vi.fn<() => void>()

/** A screen that raises `loading` for its request, as list screens do. */
const startRequest = () => void (props.loading = true)
async function endRequest() {
  props.loading = false
  await nextTick()
}

beforeEach(() => {
  Object.assign(props, { loading: false, loadMoreNot: false })
  props.loadTop.mockReset().mockImplementation(startRequest)
  props.loadMore.mockReset().mockImplementation(startRequest)
})

test('one page is asked for at a time, the next at the new end', async () => {
  const { isPullUpLoad, reachEnd } = usePaging(props, loadAtEnd)
  void reachEnd(1000)
  void reachEnd(1000)
  await nextTick()
  expect(props.loadMore).toHaveBeenCalledOnce()
  expect(isPullUpLoad.value).toBe(true)
  await endRequest()
  expect(isPullUpLoad.value).toBe(false)
  void reachEnd(2000)
  expect(props.loadMore).toHaveBeenCalledTimes(2)
})

test('a failed page is asked for again by a new gesture only', async () => {
  const { arm, reachEnd } = usePaging(props, loadAtEnd)
  void reachEnd(1000)
  await endRequest()
  // The end is still 1000, the one remembered from the first call, so this is ignored until `arm`
  // forgets it.
  void reachEnd(1000)
  expect(props.loadMore).toHaveBeenCalledOnce()
  arm()
  void reachEnd(1000)
  expect(props.loadMore).toHaveBeenCalledTimes(2)
})

test('nothing is asked for behind the last page or while the screen loads', async () => {
  const { reachEnd } = usePaging(props, loadAtEnd)
  props.loadMoreNot = true
  void reachEnd(1000)
  Object.assign(props, { loadMoreNot: false, loading: true })
  await nextTick()
  void reachEnd(1000)
  expect(props.loadMore).not.toHaveBeenCalled()
  // Whoever waits at the end gets the next page all the same.
  await endRequest()
  // The watcher lets one more tick pass before it calls `loadAtEnd`, so the call may come after
  // `endRequest` has returned.
  await vi.waitFor(() => expect(loadAtEnd).toHaveBeenCalledOnce())
})

test('a refresh lasts as long as the request', async () => {
  const { isPullingDown, refresh } = usePaging(props, loadAtEnd)
  await refresh()
  expect(isPullingDown.value).toBe(true)
  await endRequest()
  expect(isPullingDown.value).toBe(false)
})

test('a refresh ends by itself for a screen that never raises its flag, or fails', async () => {
  const { isPullingDown, refresh } = usePaging(props, loadAtEnd)
  // Only `true` itself counts as busy; rows in `loading` are truthy, yet the refresh settles once
  // `loadTop` has resolved.
  props.loading = 'some rows'
  props.loadTop.mockResolvedValueOnce(undefined)
  await refresh()
  expect(isPullingDown.value).toBe(false)
  props.loadTop.mockRejectedValueOnce(new Error('offline'))
  // The failure is passed on to the caller after the flags are lowered, so it has to be caught
  // here.
  await refresh().catch(() => {})
  expect(isPullingDown.value).toBe(false)
})
