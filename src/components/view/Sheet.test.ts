/*
 * Taps the same button before and after the sheet is told to close, and expects one call.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import Sheet from './Sheet.vue'

test('a sheet that is on its way out takes no second tap', async () => {
  const isOpen = ref(true)
  const choose = vi.fn()
  const app = createApp(() =>
    h(Sheet, { isOpen: isOpen.value }, () => h('button', { onClick: choose }, 'Delete')),
  )
  app.mount(document.createElement('div'))
  // Searched in the whole document, as the app's own mount point was never attached to it.
  const button = document.querySelector<HTMLElement>('.van-popup button')!
  button.click()
  isOpen.value = false
  await nextTick()
  button.click()
  expect(choose).toHaveBeenCalledOnce()
  app.unmount()
})
