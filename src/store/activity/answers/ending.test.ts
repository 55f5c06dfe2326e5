import { expect, test } from 'vitest'
import type { About } from './keptParts'
import { createEnding } from './ending'

test('an answer that set out before the line told of more time takes nothing of it back', async () => {
  const parts = { about: { endTime: 60_000 } as About }
  let now = 1000
  const put = async (_: string, about: About) => {
    parts.about = about
    return true
  }
  const work = { parts, put, refresh: async () => {} } as Parameters<typeof createEnding>[0]
  const end = createEnding(work, () => ({ now: () => now, onMoved() {} }))
  await end.extend(20_000)
  now = 2000
  await end.extend(10_000)
  await end.hear({ currentTime: 1500, endTime: 80_000 })
  expect(parts.about.endTime).toBe(90_000)
  await end.hear({ currentTime: 2500, endTime: 70_000 })
  expect(parts.about.endTime).toBe(70_000)
})
