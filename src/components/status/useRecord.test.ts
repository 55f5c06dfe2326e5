/*
 * Runs `useRecord` in the setup of a bare component and follows its reason through two failures of
 * different kinds.
 */
import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { loadTexts, texts } from '@/i18n'
import { useRecord } from './useRecord'

test('a record says why it is gone, and a later failure not the same', async () => {
  await loadTexts()
  const ask = vi
    .fn()
    .mockRejectedValueOnce(new HttpFailure(400, { errorCode: 40205 }))
    .mockRejectedValue(new HttpFailure(500))
  let shown!: ReturnType<typeof useRecord>
  const setup = () => ((shown = useRecord(ask)), () => undefined)
  const app = createApp({ setup })
  app.mount(document.createElement('div'))
  // Mounting doesn't wait for the first request, hence the polling.
  await expect.poll(() => shown.reason.value).toBe(texts.errorCodeStrings[40205])
  // `load` empties the reason before it asks, so the 500 can't inherit the words of 40205.
  await shown.load()
  expect([shown.status.value, shown.reason.value]).toEqual(['loadError', ''])
  app.unmount()
})
