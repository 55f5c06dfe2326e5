/*
 * Checks a race between two files in one viewer: the answer for the first arrives only after the
 * member has opened the second. The store's dispatch is replaced, so the test itself decides when
 * the book arrives.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'
import AttachmentViewer from './AttachmentViewer.vue'

test('a file that is opened while a book is on its way stays open, and the book away', async () => {
  Object.assign(rootVm, { $store: store })
  const files: Record<string, string> = { book: 'Guide.epub', picture: 'Plan.png' }
  let arrive!: (file: object) => void
  const asked: unknown[] = []
  vi.spyOn(store, 'dispatch').mockImplementation((...[action, payload]: unknown[]) => {
    asked.push(action)
    // Names are answered at once; any other action stays pending until `arrive` is called.
    if (action === 'getLookWorkFile')
      return Promise.resolve({ id: payload, filename: files[String(payload)] })
    return new Promise((resolve) => (arrive = resolve))
  })
  // Saving in a browser clicks a link that was made for it. The stub records such a click and
  // keeps it from navigating.
  const save = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const id = ref('book')
  const returnResult = vi.fn()
  const app = createApp(() => h(AttachmentViewer, { id: id.value, returnResult }))
  app.use(createRouter({ history: createMemoryHistory(), routes: [] }))
  app.mount(document.createElement('div'))
  await expect.poll(() => asked).toContain('componentsEpubScanView')

  id.value = 'picture'
  await expect.poll(() => document.querySelector('.attachment')?.textContent).toContain('Plan.png')
  arrive({ path: '/files/Guide.epub' })
  // The late answer passes through promise callbacks, which must have run before the checks that
  // nothing happened mean anything.
  await new Promise((resolve) => setTimeout(resolve))
  await nextTick()
  expect(save).not.toHaveBeenCalled()
  expect(returnResult).not.toHaveBeenCalled()
  app.unmount()
})
