/*
 * Runs the clock of an attempt's end against parts held in memory, feeding it server answers and
 * socket extensions in differing orders.
 */
import { expect, test } from 'vitest'
import type { About } from './keptParts'
import { createEnding } from './ending'

function createEnd(endTime: number, now: () => number) {
  const parts = { about: { endTime } as About }
  // Writes into the same `parts` that the ending reads, so each call builds on the end left by the
  // one before.
  const put = async (_: string, about: About) => {
    parts.about = about
    return true
  }
  const work = { parts, put, refresh: async () => {} } as Parameters<typeof createEnding>[0]
  return { parts, end: createEnding(work, () => ({ now, onMoved() {} })) }
}

test('more time counts once, though two saves have told of two extensions before the line does', async () => {
  const { parts, end } = createEnd(60_000, () => 1000)
  await end.hear({ currentTime: 1000, endTime: 360_000 })
  await end.hear({ currentTime: 1000, endTime: 900_000 })
  // The two answers added 300,000 and 540,000, so 840,000 is still untold: each extension is only
  // deducted from that.
  await end.extend(300_000)
  await end.extend(540_000)
  expect(parts.about.endTime).toBe(900_000)
})

test('an answer that set out before the line told of more time takes nothing of it back', async () => {
  let now = 1000
  const { parts, end } = createEnd(60_000, () => now)
  await end.extend(20_000)
  now = 2000
  await end.extend(10_000)
  // Set out at 1500, before the extension at 2000, so its earlier end is ignored; the one from
  // 2500 may shorten the time.
  await end.hear({ currentTime: 1500, endTime: 80_000 })
  expect(parts.about.endTime).toBe(90_000)
  await end.hear({ currentTime: 2500, endTime: 70_000 })
  expect(parts.about.endTime).toBe(70_000)
})
