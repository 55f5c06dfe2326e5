import { parsedJson } from '@/platform/json'

/** What the shell told: some shells answer a record or a list, others its JSON text. */
export function toldRecord<T>(answer: unknown): T | undefined {
  const value = typeof answer === 'string' ? parsedJson(answer) : answer
  return value && typeof value === 'object' ? (value as T) : undefined
}
