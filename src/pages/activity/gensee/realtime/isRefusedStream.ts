import { encrypted } from '@/components/frame/isReached'

/** As delivery networks answer for an address that has run out. */
const REFUSED = [400, 401, 403, 410]

/** Whether the stream's host says so itself; an answer that can't be read tells nothing. */
export async function isRefusedStream(address: string): Promise<boolean> {
  const asking = new AbortController()
  const { signal } = asking
  const status = await fetch(encrypted(address), { cache: 'no-store', signal }).then(
    (answer) => answer.status,
    () => 0,
  )
  // Some streams are one endless answer.
  asking.abort()
  return REFUSED.includes(status)
}
