export function memoryStorage(): Storage {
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
