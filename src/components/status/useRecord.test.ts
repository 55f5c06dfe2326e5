import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { loadTexts, texts } from '@/i18n'
import { overtaking } from '../form/overtaking'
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
  await expect.poll(() => shown.reason.value).toBe(texts.errorCodeStrings[40205])
  await shown.load()
  expect([shown.status.value, shown.reason.value]).toEqual(['loadError', ''])
  app.unmount()
})

test.each([
  ['is up to date', ['old', 'new', 'new'], 3],
  ['is some seconds behind', ['old', 'old', 'old', 'new'], 4],
])('what the member has changed shows by itself where the server %s', async (_, states, asked) => {
  vi.useFakeTimers()
  const ask = vi.fn<() => Promise<{ browseNum: number; state: string }>>()
  // Others read it meanwhile.
  for (const [browseNum, state] of states.entries()) ask.mockResolvedValueOnce({ browseNum, state })
  let shown!: ReturnType<typeof useRecord>
  const app = createApp({ setup: () => ((shown = useRecord(ask)), () => undefined) })
  app.mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(10_000)
  await overtaking(async () => {})
  await vi.advanceTimersByTimeAsync(100)
  await shown.load()
  await shown.load()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(shown.record.value).toMatchObject({ state: 'new' })
  expect(ask).toHaveBeenCalledTimes(asked)
  app.unmount()
  vi.useRealTimers()
})
