import { keep } from '@/platform/storage'
import { DATABASE_PATIENCE, inTime } from './inTime'
import { noteTurn } from './pauses'
import { inRows } from './rows'

/** No request lasts longer: a time further ahead was written under another clock. */
const LONGEST = 300_000

/** No member's rows begin like this. */
const keyFor = (object: string) => `/busy/${object}`

/** Requests of this page, with the time until which each may last. */
const own = new Map<string, number>()

/**
 * One request for an object at a time, in whatever tab: false while another one is under way. A killed one
 * holds up the others only for as long as it could last.
 */
export async function takeTurn(object: string, limit: number): Promise<boolean> {
  if (own.has(object)) return false
  const until = Date.now() + limit
  own.set(object, until)
  const key = keyFor(object)
  let isFree = true
  let other = 0
  const asking = inRows(key, (rows) => {
    other = Number(rows.get(key)?.mine ?? 0)
    const rest = other - Date.now()
    isFree = rest <= 0 || rest > LONGEST || String(other) === localStorage.getItem(key)
    if (isFree) rows.set(key, { mine: until, version: 1, there: [], at: Date.now() })
  })
  await inTime(asking, DATABASE_PATIENCE)
  noteTurn(object, isFree ? 0 : other)
  if (!isFree) own.delete(object)
  return isFree
}

export function endTurn(object: string): void {
  const key = keyFor(object)
  // A page that closes now may not get as far as the database.
  keep(key, String(own.get(object)))
  own.delete(object)
  inRows(key, (rows) => void rows.delete(key))
    .then(() => own.has(object) || localStorage.removeItem(key))
    .catch(() => {})
}
