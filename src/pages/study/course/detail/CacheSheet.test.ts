import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import '@/store/screenModules'
import { store } from '@/store/store'
import CacheSheet from './CacheSheet.vue'

test.each([
  ['with titles, of which the first is open', 2, ['a']],
  ['without titles, all open', 1, ['a', 'b']],
])('the sheet reads the sizes that it shows: chapters %s', async (_, addType, read) => {
  await loadTexts()
  store.commit('SET_COURSE_INFO', { addType })
  const readSizes = vi.fn()
  const caching = {
    downloadInfo: ref(['a', 'b'].map((id) => ({ id, name: id, courseChapterSections: [{ id }] }))),
    checkDownloadLen: ref({ size: 0 }),
    isSending: ref(false),
    hasChosen: ref(false),
    getSize: () => 0,
    readSizes,
  }
  const isOpen = ref(false)
  const sheet = () => h(CacheSheet, { caching, modelValue: isOpen.value } as never)
  const app = createApp(sheet)
  app.mount(document.createElement('div'))
  isOpen.value = true
  await nextTick()
  // Each call is expected to pass a list of sections first; the id of its first section tells the
  // chapter.
  expect(readSizes.mock.calls.map(([[section]]) => section.id)).toEqual(read)
  app.unmount()
})
