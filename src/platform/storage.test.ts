import { afterEach, expect, test } from 'vitest'
import { ensureStorage } from './storage'

const own = Object.getOwnPropertyDescriptor(window, 'localStorage')
afterEach(() => void (own && Object.defineProperty(window, 'localStorage', own)))

/** One that fails at each writing, and has kept something before. */
function failing(name: string, length: number): Storage {
  const setItem = () => {
    throw new DOMException('', name)
  }
  return { length, setItem, getItem: () => 'kept' } as unknown as Storage
}

function forbidden(): never {
  throw new DOMException('', 'SecurityError')
}

test.each<[string, () => Storage | null, boolean]>([
  ['is full', () => failing('QuotaExceededError', 3), true],
  ['has no room at all', () => failing('QuotaExceededError', 0), false],
  ['can only be read', () => failing('SecurityError', 0), false],
  ['is missing', () => null, false],
  ['forbids each access', forbidden, false],
])('storage that %s', async (_, get, stays) => {
  Object.defineProperty(window, 'localStorage', { get, configurable: true })
  await ensureStorage()
  expect(localStorage.getItem('note')).toBe(stays ? 'kept' : null)
  if (!stays) localStorage.setItem('note', 'new')
  expect(localStorage.getItem('note')).toBe(stays ? 'kept' : 'new')
})
