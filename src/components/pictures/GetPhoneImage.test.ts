/*
 * Puts the sheet on a screen under KeepAlive and swaps that screen for a paragraph. The screen is
 * then deactivated, not unmounted, and the dialog must disappear all the same.
 */
import { KeepAlive, createApp, h, nextTick, ref } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import GetPhoneImage from './GetPhoneImage.vue'

/**
 * Searches the document, though the app's own host is never attached to it. A dialog with an
 * inline `display: none` counts as gone.
 */
const shown = () =>
  document.querySelector<HTMLElement>('[role=dialog]:not([style*="display: none"])')

/** With a mouse there is no sheet. */
beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  return () => vi.unstubAllGlobals()
})

test('the sheet goes with its screen, also with one that is only put aside', async () => {
  const isAsked = ref(true)
  const isThere = ref(true)
  const returnStatus = () => (isAsked.value = false)
  const Screen = { render: () => h(GetPhoneImage, { status: isAsked.value, returnStatus }) }
  const app = createApp(() => h(KeepAlive, () => (isThere.value ? h(Screen) : h('p'))))
  app.use(createRouter({ history: createMemoryHistory(), routes: [] }))
  app.mount(document.createElement('div'))
  expect(shown()).not.toBeNull()
  isThere.value = false
  await nextTick()
  await expect.poll(shown).toBeNull()
  app.unmount()
})
