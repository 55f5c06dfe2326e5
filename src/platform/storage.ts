import { parsedJson } from './json'

/** Web views can forbid storage altogether; the run then keeps its notes in memory. */
export async function ensureStorage(): Promise<void> {
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    if (works(name)) continue
    const { memoryStorage } = await import('./memoryStorage')
    Object.defineProperty(window, name, { value: memoryStorage() })
  }
}

/** Whole papers that the platform's earlier client left: nobody reads them any more. */
const LEFT_OVER = ['answer_records', 'exam_detail_records', 'exam_markpaper_records']

/** Whether what is kept outlives the page. */
export const isLasting = (): boolean => localStorage instanceof Storage

/** Writes what the client can live without. Full storage costs only the note itself. */
export function keep(key: string, value: string): boolean {
  try {
    localStorage.setItem(key, value)
    return true
  } catch (error) {
    const paper = LEFT_OVER.find((name) => localStorage.getItem(name) !== null)
    if (paper) {
      localStorage.removeItem(paper)
      return keep(key, value)
    }
    console.warn(`not kept: ${key}`, (error as Error).name)
    return false
  }
}

interface StoredPage {
  home?: { homeFeedBackValue?: string; homeFeedBackImgValue?: string[] }
}

/**
 * Writes who is signed in. A former member's note must not outlive it, and the last home page makes room,
 * unless the member's unsent feedback is with it.
 */
export function keepMember(key: 'save_cookie' | 'cache_login_key', value: string): boolean {
  localStorage.removeItem(key)
  if (keep(key, value)) return true
  const { homeFeedBackValue, homeFeedBackImgValue } = kept<StoredPage>('learner_state')?.home ?? {}
  if (homeFeedBackValue || homeFeedBackImgValue?.length) return false
  localStorage.removeItem('learner_state')
  return keep(key, value)
}

/** A JSON text from storage; nothing when it is missing or broken. */
export function kept<T>(key: string, storage = localStorage): T | undefined {
  return parsedJson<T>(storage.getItem(key) ?? '') ?? undefined
}

const TRIAL = 'trial'

/** It may be there and forbid each access, or let nothing be written. */
function works(name: 'localStorage' | 'sessionStorage'): boolean {
  try {
    const storage = window[name]
    try {
      storage.setItem(TRIAL, '')
      storage.removeItem(TRIAL)
      return true
    } catch (error) {
      // What a full one has kept must stay.
      return /quota/i.test((error as Error).name) && storage.length > 0
    }
  } catch {
    return false
  }
}
