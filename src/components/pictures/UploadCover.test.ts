/*
 * Takes both pickers through an upload that ends only after their app was unmounted, and checks
 * that the listener still gets the stored file. A faked click on the file input makes the choice,
 * and a promise that the test resolves by hand plays the back end, which leaves room for the
 * unmount in between.
 */
import { type Component, createApp, h } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { store } from '@/store/store'
import UploadCover from './UploadCover.vue'
import UploadImages from './UploadImages.vue'

const file = new File(['x'], 'cover.png')

beforeEach(() => {
  // With a mouse the browser asks for the file at once.
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  // `files` must be there before the event: the `change` listener in `choose` reads it at once.
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLElement) {
    Object.defineProperty(this, 'files', { value: [file] })
    this.dispatchEvent(new Event('change'))
  })
  Object.assign(URL, { createObjectURL: () => 'blob:1', revokeObjectURL: () => {} })
  return () => vi.unstubAllGlobals()
})

test.each<[string, Component, string]>([
  ['a cover', UploadCover, 'onListenToUploadCover'],
  ['a picture', UploadImages, 'onListenToUploadImgs'],
])('%s of a draft arrives though its screen was left', async (_, picker, event) => {
  let arrive = (_: unknown) => {}
  vi.spyOn(store, 'dispatch').mockReturnValue(new Promise((go) => (arrive = go)) as never)
  const [counted, taken] = [vi.fn(), vi.fn()]
  const host = document.createElement('div')
  // The event's name serves as the draft's too, so the two cases share no draft.
  const props = { draft: event, 'onUpdate:pending': counted, [event]: taken }
  const app = createApp(() => h(picker, props))
  app.use(createRouter({ history: createMemoryHistory(), routes: [] }))
  app.mount(host)
  host.querySelector('button')!.click()
  await vi.waitFor(() => expect(counted).toHaveBeenLastCalledWith(1))
  app.unmount()
  arrive({ id: 'f1' })
  await vi.waitFor(() => expect(JSON.stringify(taken.mock.calls)).toContain('f1'))
})
