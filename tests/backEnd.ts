import { vi } from 'vitest'
import type { Stranger } from './gateways'

type Fields = Record<string, string>
type Answer = unknown | ((query: Fields, form: Fields) => unknown)

/** Somebody else's answer in the back end's place. */
export const by = ({ status, type, body, headers }: Stranger) =>
  new Response(body, { status, headers: { 'content-type': type, ...headers } })

/** A refusal by the back end, for an answer. */
export const refused = (errorCode: number, status = 400) => new Refusal(errorCode, status)

class Refusal {
  constructor(
    readonly errorCode: number,
    readonly status: number,
  ) {}
}

/**
 * Answers the client's requests by their path under the API root; a function gets the query
 * and the form, and may answer later. Any other path is unknown. Returns what was asked, as path and query.
 */
export function answer(answers: Record<string, Answer>): string[] {
  const asked: string[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit = {}) => {
    const { pathname, search, searchParams } = new URL(address, 'https://learn.example.com')
    const path = pathname.replace(/^.*\/api\/v1\/+/, '')
    asked.push(path + search)
    const given = path in answers ? answers[path] : refused(404, 404)
    const reply: unknown = await (typeof given === 'function'
      ? given(
          Object.fromEntries(searchParams),
          Object.fromEntries(body instanceof URLSearchParams ? body : []),
        )
      : given)
    if (reply instanceof Response) return reply
    if (reply instanceof Refusal) {
      return Response.json({ errorCode: reply.errorCode }, { status: reply.status })
    }
    return reply === undefined ? new Response('') : Response.json(reply)
  })
  return asked
}
