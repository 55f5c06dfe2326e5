import type { Commit } from './types'

/** Keeps the app-wide loader up while a request runs and the member stays. */
export async function masked<T>(
  { commit }: { commit: Commit },
  request: () => Promise<T>,
): Promise<T> {
  commit('MASK')
  const raised = window.loadingTImeout
  try {
    return await request()
  } finally {
    // One that was raised since then is that of the next screen.
    if (window.loadingTImeout === raised) commit('UNMASK')
  }
}
