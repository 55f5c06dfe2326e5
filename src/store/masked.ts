import type { Commit } from './types'

/** Keeps the app-wide loader up while a request runs. */
export async function masked<T>(
  { commit }: { commit: Commit },
  request: () => Promise<T>,
): Promise<T> {
  commit('MASK')
  try {
    return await request()
  } finally {
    commit('UNMASK')
  }
}
