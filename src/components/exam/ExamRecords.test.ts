/*
 * Mounts the sheet on a fake clock and follows its entry button through an exam that starts in one
 * minute and ends in two: absent, there, absent again.
 */
import { createApp, h, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { loadTexts } from '@/i18n'
import { store } from '@/store/store'
import ExamRecords from './ExamRecords.vue'

test('the way into an exam is there as long as its class lets the members take it', async () => {
  await loadTexts()
  vi.useFakeTimers({ shouldAdvanceTime: true })
  vi.spyOn(store, 'dispatch').mockResolvedValue([])
  const sheet = ref<InstanceType<typeof ExamRecords>>()
  // Taken after the clock is faked, so both moments count on the clock that is advanced below.
  const [startTime, endTime] = [Date.now() + 60_000, Date.now() + 120_000]
  const app = createApp(() => h(ExamRecords, { ref: sheet, startTime, endTime }))
  app.use(createRouter({ history: createMemoryHistory(), routes: [] }))
  app.mount(document.createElement('div'))
  // The app's root is never attached to the page, so the button is looked for in the whole
  // document.
  const enter = () => document.querySelector('.records__enter')

  sheet.value!.open({ id: 'exam', examUserState: 5 })
  await expect.poll(() => document.querySelector('.records')).not.toBeNull()
  expect(enter()).toBeNull()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(enter()).not.toBeNull()
  // 60 and 61 seconds make 121, just past the end at 120.
  await vi.advanceTimersByTimeAsync(61_000)
  expect(enter()).toBeNull()
  app.unmount()
  vi.useRealTimers()
})
