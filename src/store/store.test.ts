/*
 * Checks how the store gets through page loads, resets, modules that join late and loaders that
 * overlap. A fresh copy of the modules plays the page load, while localStorage lasts from one
 * start to the next within a test and is emptied between tests. Further modules are imported after
 * the start, so that they join the very store under test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { setVm } from '@/commons/session/setVm'
import type * as StoreModule from './store'

/** A start of the client: modules and storage as a page load finds them. */
async function start() {
  // Without this the imports below would hand back the store made earlier, and storage would not
  // be read again.
  vi.resetModules()
  const { store } = (await import('./store')) as typeof StoreModule
  const { setVm: set } = await import('@/commons/session/setVm')
  set({ $store: store, $router: {} as Parameters<typeof setVm>[0]['$router'] })
  return store
}

beforeEach(() => localStorage.clear())

test('three modules survive a restart, the others start over', async () => {
  const first = await start()
  await import('./screenModules')
  first.commit('ADD_KEEP_ROUTE', 'NewsScreen')
  first.commit('SET_EXAM_STATUS', 2)
  // Lets queued microtasks run, so that the search text comes as a separate change after them and
  // must be kept as well.
  await Promise.resolve()
  first.commit('SEARCH_SET_SEARCH_TEXT_VUEX', 'safety')
  const second = await start()
  expect(second.state.sys.keepAliveList).toEqual(['NewsScreen'])
  expect(second.state.search.searchTextVuex).toBe('safety')
  expect(second.state.exam.examStatus).toBe(0)
})

test('a slice that storage broke gives the initial state', async () => {
  const { PERSISTED_KEY } = await import('./persist')
  // Cut-off JSON, valid JSON that is no record, a slice that is no object, and a list that is an
  // object.
  for (const text of ['{"sys":', 'null', '7', '{"sys":"x"}', '{"sys":{"keepAliveList":{}}}']) {
    localStorage.setItem(PERSISTED_KEY, text)
    expect((await start()).state.sys.keepAliveList).toEqual([])
  }
})

test('a reset brings back the first start, but not the session of that moment', async () => {
  // Stored before the start, because the session is read while the store loads; the state kept for
  // resets must not contain it.
  localStorage.setItem('save_cookie', 'authorization=Bearer__old')
  const store = await start()
  expect(store.state.login.isLogin).toBe(true)
  store.commit('ADD_KEEP_ROUTE', 'NewsScreen')
  store.commit('USER_SIGNOUT')
  store.commit('REPLACE_STATE')
  expect(store.state.login).toMatchObject({ isLogin: false, authorization: '' })
  expect(store.state.sys.keepAliveList).toEqual([])
  await Promise.resolve()
  expect(localStorage.getItem('learner_state')).not.toContain('NewsScreen')
})

test('modules that come later are reset with the others, and screens from before hear of it', async () => {
  const store = await start()
  const heard = vi.fn()
  watch(() => store.state.sys.keepAliveList, heard, { flush: 'sync' })
  await import('./screenModules')
  store.commit('SET_CONTENT_LIST', [{ id: 'one' }] as never)
  store.commit('SET_COLLECTION_SELECT', '知识')
  expect(store.getters.profileCollectionSelect).toBe('知识')
  store.commit('REPLACE_STATE')
  // The list is empty before and after, so the watcher hears only that the array was exchanged.
  // `flush: 'sync'` makes it hear during the commit.
  expect(heard).toHaveBeenCalled()
  expect(store.getters.profileCollectionSelect).toBe('课程')
  expect(store.state.knowledgeMap.contentList).toEqual([])
})

test('the loader lowers itself 20 s after the first raise', async () => {
  vi.useFakeTimers()
  const store = await start()
  // The timer hangs on `window`, which new modules don't clear.
  window.loadingTImeout = null
  store.commit('MASK')
  vi.advanceTimersByTime(10_000)
  store.commit('MASK')
  // 10,000 + 9,999 = 19,999 ms since the first raise: the second one at 10,000 must not have
  // restarted the clock.
  vi.advanceTimersByTime(9_999)
  expect(store.getters.loading).toBe(true)
  vi.advanceTimersByTime(1)
  expect(store.getters.loading).toBe(false)
  vi.useRealTimers()
})

test('a late answer lowers no loader that the next screen has raised', async () => {
  const store = await start()
  const { masked } = await import('./masked')
  window.loadingTImeout = null
  let [answerFirst, answerNext] = [() => {}, () => {}]
  const first = masked(store, () => new Promise<void>((resolve) => (answerFirst = resolve)))
  // Its screen is left.
  store.commit('UNMASK')
  const next = masked(store, () => new Promise<void>((resolve) => (answerNext = resolve)))
  // Nothing was awaited since the calls, so `masked` must run its action at once; otherwise this
  // would still be the empty function and `first` would never end.
  answerFirst()
  await first
  expect(store.getters.loading).toBe(true)
  answerNext()
  await next
  expect(store.getters.loading).toBe(false)
  // Nor does a later step of what was tapped there raise one.
  const seen = await masked(
    store,
    async () => store.getters.loading,
    () => false,
  )
  expect(seen).toBe(false)
})
