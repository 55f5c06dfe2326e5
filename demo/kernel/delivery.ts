import { createHash } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { type Ask, type Fields, Refusal } from './kernel'

/** How recordings and streams reach the members. */
export interface Delivery {
  /** Seconds that each address is good for; without it they last, and are the same for everybody. */
  lifetime?: number
  /** The site that they come from, such as the demo's `fileHost`; without it the back end's own. */
  from?: string
  /** What the file host sends along with everything. */
  headers: Fields
  /** Whether the file host sends parts of files. */
  knowsRange: boolean
  /** Paths that were handed out with a signature: nobody gets them without. */
  signed: Set<string>
}

export const createDelivery = (): Delivery => ({ headers: {}, knowsRange: true, signed: new Set() })

const signatureOf = (path: string, until: string) =>
  createHash('sha1').update(`${path} ${until}`).digest('hex').slice(0, 16)

/** The path of a recording or stream, as an answer names it now. */
export function signed({ state, now }: Ask, path: string): string {
  const { lifetime, signed: paths } = state.control.delivery
  if (!lifetime) return path
  const bare = path.replace(/^\/?/, '/')
  const until = String(now + lifetime * 1000)
  paths.add(bare)
  return `${path}?until=${until}&signature=${signatureOf(bare, until)}`
}

export const delivered = (ask: Ask, path: string): string =>
  (ask.state.control.delivery.from ?? ask.origin) + signed(ask, path)

export function checkSignature({ state, path, query, now }: Ask): void {
  if (!state.control.delivery.signed.has(path)) return
  const { until = '', signature } = query
  if (signature !== signatureOf(path, until) || now >= Number(until))
    throw new Refusal(403, 'this address has run out', 403)
}

/** Answers as the file host does, which knows nothing of the client's needs. */
export function asFileHost(
  { headers, knowsRange }: Delivery,
  request: IncomingMessage,
  response: ServerResponse,
): void {
  for (const [name, value] of Object.entries(headers)) response.setHeader(name, value)
  if (knowsRange) return
  response.setHeader('accept-ranges', 'none')
  delete request.headers.range
}
