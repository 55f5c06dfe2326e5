/*
 * Runs `useWords` on a fake clock, with the toast replaced by a list of what was shown.
 */
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { useWords } from './useWords'

const shown = vi.hoisted(() => [] as string[])
vi.mock('vant/es/toast', () => ({
  showToast: ({ message }: { message: string }) => shown.push(message),
}))

test('what a learner must know of a paper stands for its time, and a save takes no place of it', async () => {
  vi.useFakeTimers()
  let words!: ReturnType<typeof useWords>
  createApp({ setup: () => ((words = useWords()), () => null) }).mount(
    document.createElement('div'),
  )
  // The first word is taken in a later microtask, so all three calls meet in the map under one
  // text, and 0 replaces 2 and 1 before anything shows.
  for (const left of [2, 1, 0]) words.tell('{0} times left', left)
  words.tell('{0} minutes left', 5)
  await vi.advanceTimersByTimeAsync(600)
  words.mention('saved')
  await vi.advanceTimersByTimeAsync(1500)
  words.mention('saved')
  await vi.advanceTimersByTimeAsync(2000)
  words.mention('saved')
  await vi.advanceTimersByTimeAsync(100)
  expect(shown).toEqual(['0 times left', '5 minutes left', 'saved'])
})
