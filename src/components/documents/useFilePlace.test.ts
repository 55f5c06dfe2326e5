/*
 * Checks how the places in files are kept, in memory for one tab and in the storage that tabs
 * share.
 */
import { expect, test, vi } from 'vitest'

vi.mock(import('@/commons/session/signedInMember'), () => ({
  signedInMember: () => ({ id: 'm1' }),
}))

async function openTab() {
  // A fresh copy of the module has an empty memory but the same storage, just like a second tab.
  vi.resetModules()
  return (await import('./useFilePlace')).useFilePlace
}
const written = () => localStorage.getItem('m1_file_places')
/**
 * The token differs at each call, so a place is found again only if the token is no part of its
 * key.
 */
const file = (id: number | string) => `https://x.cn/file/${id}?access_token=${Math.random()}`

test('two tabs keep the last 50 places between them, and no token', async () => {
  const [first, second] = [await openTab(), await openTab()]
  first(file('lost')).leaveAt(7)
  first(file('book')).leaveAt(2)
  second(file('book')).leaveAt(40)
  // With "lost", "book" and 2 to 50 there are 51 files for 50 places, so the oldest, "lost", drops
  // out and reads 0.
  for (let id = 2; id <= 50; id++) (id % 2 ? first : second)(file(id)).leaveAt(id)

  const next = await openTab()
  const kept = ['lost', 'book', 2, 49, 50].map((id) => next(file(id)).location)
  expect(kept).toEqual([0, 40, 2, 49, 50])
  expect(written()).not.toContain('token')
})

test('a film is written down once a second, and found at its very place', async () => {
  const place = await openTab()
  const film = place(file('film'))
  const texts = new Set()
  for (let at = 0; at < 10; at += 0.25) {
    film.leaveAt(at)
    texts.add(written())
  }
  // 40 calls from 0 to 9.75 fall into 10 whole seconds. The storage ends at 9, while the exact
  // 9.75 comes from memory.
  expect(texts).toHaveLength(10)
  expect(place(file('film')).location).toBe(9.75)
})
