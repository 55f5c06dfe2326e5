import { type Fields, HttpFailure, http } from '@/commons/network/http'
import { ownToken } from '@/commons/session/ownToken'
import { CROWD_LIMIT } from './patience'

/** In ms. Then the member reads that no answer came. */
const PATIENCE = 20_000

/** What hasn't been answered yet, by who asked what. */
const open = new Map<string, Set<Promise<unknown>>>()

/**
 * For what a whole company opens at one moment. A busy server may answer later than anybody waits: whoever tries again
 * takes that answer, too, and hasn't lost their place in its queue. Where the line has swallowed the question, the next
 * one is answered. With a `body` it posts.
 */
export function askAmongMany<T>(url: string, body?: Fields): Promise<T> {
  const key = JSON.stringify([ownToken(), url, body])
  const asked = (open.get(key) ?? new Set()) as Set<Promise<T>>
  open.set(key, asked)
  const own = body ? http.post<T>(url, body, CROWD_LIMIT) : http.get<T>(url, {}, CROWD_LIMIT)
  return new Promise((resolve, reject) => {
    for (const earlier of asked) earlier.then(resolve, () => {})
    asked.add(own)
    const timer = setTimeout(() => reject(new HttpFailure(0)), PATIENCE)
    const end = () => {
      clearTimeout(timer)
      asked.delete(own)
      if (!asked.size) open.delete(key)
    }
    own.then(resolve, reject).finally(end)
  })
}
