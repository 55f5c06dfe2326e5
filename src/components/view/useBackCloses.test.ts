/*
 * Adds a layer to a kept screen that is already deactivated, and expects it to be registered only
 * when that screen returns.
 */
import { KeepAlive, createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { topLayer } from '@/commons/screen/layers'
import { useBackCloses } from './useBackCloses'

test('what comes late into a screen that was put aside closes nothing before that is back', async () => {
  const hasNotice = ref(false)
  const Notice = {
    setup: () => (
      useBackCloses(
        () => true,
        () => {},
      ),
      () => h('p')
    ),
  }
  const Home = { render: () => h('div', [hasNotice.value && h(Notice)]) }
  const isHome = ref(true)
  const app = createApp(() => h(KeepAlive, () => (isHome.value ? h(Home) : h('i'))))
  app.mount(document.createElement('div'))
  isHome.value = false
  await nextTick()
  // Home still redraws while kept, so Notice is set up there without any `onDeactivated` call to
  // tell it.
  hasNotice.value = true
  await nextTick()
  expect(topLayer()).toBeUndefined()
  isHome.value = true
  await nextTick()
  expect(topLayer()).toBeDefined()
  app.unmount()
})
