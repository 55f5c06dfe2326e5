/*
 * Feeds the text viewer raw bytes in several encodings and compares the words it shows.
 */
import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import TextFile from './TextFile.vue'

// The tags in the first row must appear as plain characters, not as markup; a lone line feed
// counts as no words and brings the placeholder.
test.each([
  ['in UTF-8', '安全 <b>生产</b>', [...new TextEncoder().encode('安全 <b>生产</b>')]],
  ['in GBK', '安全', [0xb0, 0xb2, 0xc8, 0xab]],
  ['in UTF-16', '安全', [0xff, 0xfe, 0x89, 0x5b, 0x68, 0x51]],
  ['without words', '暂无内容', [0x0a]],
])('a text file %s reads %s', async (_, shown, bytes) => {
  await loadTexts()
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(new Uint8Array(bytes)))
  const place = document.createElement('div')
  const app = createApp(TextFile, { url: '/files/1' })
  app.mount(place)
  await expect.poll(() => place.textContent).toBe(shown)
  app.unmount()
})
