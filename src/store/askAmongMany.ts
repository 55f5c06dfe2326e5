import { type Fields, HttpFailure, http } from '@/commons/network/http'
import { ownToken } from '@/commons/session/ownToken'
import { CROWD_LIMIT } from './patience'

/** In ms. Then the member reads that no answer came. */
const PATIENCE = 20_000

/** In ms, and no longer: the time that an answer names counts as the present one. */
const READING_TIME = 5000

/** What hasn't been answered yet, or while its member read that no answer came; by who asked what. */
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
    let isTold = false
    const timer = setTimeout(() => {
      isTold = true
      reject(new HttpFailure(0))
    }, PATIENCE)
    const take = (answer: T) => {
      clearTimeout(timer)
      resolve(answer)
    }
    for (const earlier of asked) earlier.then(take, () => {})
    asked.add(own)
    const end = () => {
      asked.delete(own)
      if (!asked.size) open.delete(key)
    }
    own.then(take, reject).finally(() => {
      clearTimeout(timer)
      if (isTold) setTimeout(end, READING_TIME)
      else end()
    })
  })
}
