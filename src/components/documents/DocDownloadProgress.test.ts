/*
 * Mounts the progress display on a made-up download task and changes that task step by step, as a
 * running transfer would.
 */
import { createApp, h, nextTick, reactive } from 'vue'
import { expect, test } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { settings } from '@/commons/session/settings'
import DocDownloadProgress from './DocDownloadProgress.vue'

test('counts while the document arrives and says once that it is there', async () => {
  const { dl } = settings()
  // 999 of 1000 is 99.9 percent, which is rounded down to 99: 100 must not show before the last
  // byte.
  const task = { status: dl.doing as number, progress: 999, total: 1000 }
  const state = reactive({ download: { downloadListInfo: { book: task } } })
  Object.assign(rootVm, { $store: { state } })
  const opened: unknown[] = []
  const host = document.createElement('div')
  const app = createApp({
    render: () =>
      h(DocDownloadProgress, {
        id: 'book',
        start: true,
        section: 'one',
        onOpenDoc: (section: unknown) => opened.push(section),
      }),
  })
  app.mount(host)
  expect(host.textContent).toBe('99%')

  const arriving = state.download.downloadListInfo.book
  // The status says finished while a byte is still missing, and the last byte follows a tick
  // later. Two changes, yet the document may be opened only once.
  arriving.status = dl.finish
  await nextTick()
  arriving.progress = 1000
  await nextTick()
  expect(host.textContent).toBe('')
  expect(opened).toEqual(['one'])
  app.unmount()
})
