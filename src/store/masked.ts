import type { Commit } from './types'

/**
 * Keeps the app-wide loader up while a request runs and the member stays. `isWanted`: for a later step of what
 * a tap began, as the screen behind must not wait for it.
 */
export async function masked<T>(
  { commit }: { commit: Commit },
  request: () => Promise<T>,
  isWanted = () => true,
): Promise<T> {
  if (!isWanted()) return request()
  commit('MASK')
  const raised = window.loadingTImeout
  try {
    return await request()
  } finally {
    // One that was raised since then is that of the next screen.
    if (window.loadingTImeout === raised) commit('UNMASK')
  }
}
