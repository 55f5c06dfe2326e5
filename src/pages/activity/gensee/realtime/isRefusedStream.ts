import { encrypted } from '@/components/frame/isReached'

/** As delivery networks answer for an address that has run out. */
const REFUSED = [400, 401, 403, 410]

/** Whether the stream's host says so itself; undefined where its answer can't be read. */
export async function isRefusedStream(address: string): Promise<boolean | undefined> {
  const asking = new AbortController()
  const { signal } = asking
  const isRefused = await fetch(encrypted(address), { cache: 'no-store', signal }).then(
    ({ status }) => REFUSED.includes(status),
    () => undefined,
  )
  // Some streams are one endless answer.
  asking.abort()
  return isRefused
}
