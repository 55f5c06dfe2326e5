/*
 * Calls the function from `useGoBack` while its component is unmounted or deactivated, when the
 * route must stay, and again once it is back, when it must lead home.
 */
import { KeepAlive, createApp, h, ref, nextTick } from 'vue'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useGoBack } from './useGoBack'

test.each([
  ['closed', false],
  ['put aside', true],
])('a screen that is %s takes nobody back', async (_, isKept) => {
  let goBack = () => {}
  // Unmounted, Form is set up again and hands out a new function; kept alive, the first one has to
  // work again.
  const Form = { setup: () => ((goBack = useGoBack()), () => h('p')) }
  const isThere = ref(true)
  const shown = () => (isThere.value ? h(Form) : h('i'))
  const app = createApp(() => (isKept ? h(KeepAlive, shown) : shown()))
  const page = { render: () => null }
  const routes = ['/home', '/next'].map((path) => ({ path, component: page }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/next')
  app.use(router)
  app.mount(document.createElement('div'))
  const { path } = router.currentRoute.value

  isThere.value = false
  await nextTick()
  goBack()
  // Navigation takes a while: checked at once, the path would be unchanged anyway.
  await new Promise((resolve) => setTimeout(resolve))
  expect(router.currentRoute.value.path).toBe(path)

  isThere.value = true
  await nextTick()
  goBack()
  await expect.poll(() => router.currentRoute.value.path).toBe('/home')
  app.unmount()
})
