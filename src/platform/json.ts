/** What a JSON text says; nothing where it isn't one. */
export function parsedJson<T = unknown>(text: string): T | undefined {
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}
