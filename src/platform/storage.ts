import { parsedJson } from './json'

/** Web views can forbid storage altogether; the run then keeps its notes in memory. */
export function ensureStorage(): void {
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    if (!works(name)) Object.defineProperty(window, name, { value: memoryStorage() })
  }
}

/** Writes what the client can live without. Full storage costs only the note itself. */
export function keep(key: string, value: string): boolean {
  try {
    localStorage.setItem(key, value)
    return true
  } catch (error) {
    console.warn(`not kept: ${key}`, (error as Error).name)
    return false
  }
}

/** A JSON text from storage; nothing when it is missing or broken. */
export function kept<T>(key: string, storage = localStorage): T | undefined {
  return parsedJson<T>(storage.getItem(key) ?? '') ?? undefined
}

function works(name: 'localStorage' | 'sessionStorage'): boolean {
  try {
    return typeof window[name].getItem('') !== 'undefined'
  } catch {
    return false
  }
}

function memoryStorage(): Storage {
  const notes = new Map<string, string>()
  return {
    get length() {
      return notes.size
    },
    key: (index) => [...notes.keys()][index] ?? null,
    getItem: (key) => notes.get(key) ?? null,
    setItem: (key, value) => void notes.set(key, String(value)),
    removeItem: (key) => void notes.delete(key),
    clear: () => notes.clear(),
  }
}
