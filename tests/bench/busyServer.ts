import { createState as createExams, routes as examRoutes } from '../../demo/exam'
import { type MemberAsk, type Refusal, find, open, textFields } from '../../demo/kernel/kernel'
import { createState as createLive, routes as liveRoutes } from '../../demo/live'

/** A server a hundredth as fast as that of a company of ten thousand. */

const SECOND = 1000
const RATE = Number(process.env.RATE ?? 2)

export interface Kind {
  /** Lets all wait in a queue, in place of refusing what is too much. */
  isQueue?: boolean
  /** In seconds, with each refusal. */
  retryAfter?: number
  /** The exam's own line tells of another end. */
  isLineOpen?: boolean
}

const serverClock = open('GET', '/api/v1/system/setting/time', ({ now }) => now)
const routes = [...examRoutes, ...liveRoutes, serverClock]
export const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

export function createServer({ isQueue, retryAfter }: Kind) {
  const exam = createExams()
  const live = createLive()
  const account = { members: [] }
  const state = { exam, live, account, records: { studies: [] } } as unknown as MemberAsk['state']
  const requests = new Map<string, number>()
  /** When the requests of the last seconds came. */
  const offered: number[] = []
  let freeAt = 0

  /** Whether it has time for one more. Under thrice its load it takes a third. */
  async function takes(): Promise<boolean> {
    const now = Date.now()
    offered.push(now)
    while (offered[0]! <= now - 3 * SECOND) offered.shift()
    if (!isQueue) return Math.random() <= (3 * RATE) / offered.length
    freeAt = Math.max(freeAt, now) + SECOND / RATE
    await pause(freeAt - now)
    return true
  }

  function answer(member: MemberAsk['member'], url: string, { method = 'GET', body }: RequestInit) {
    const { pathname, searchParams } = new URL(url)
    const path = pathname.replace(/\/{2,}/g, '/')
    const query = Object.fromEntries(searchParams)
    const form = textFields(body instanceof URLSearchParams ? body : [])
    try {
      const { route, params } = find(routes, path, method)!
      const about = { method, path, params, query, body: form, member, state, now: Date.now() }
      return Response.json(route.handler(about as unknown as MemberAsk))
    } catch (error) {
      const { errorCode, status } = error as Refusal
      return Response.json({ errorCode }, { status })
    }
  }

  const server = {
    exam,
    live,
    requests,
    isBusy: false,
    attempts: () => [...exam.standings.values()].flatMap(({ attempts }) => attempts),
    async fetch(member: MemberAsk['member'], url: string, request: RequestInit): Promise<Response> {
      if (server.isBusy) requests.set(member.id, (requests.get(member.id) ?? 0) + 1)
      await pause(50)
      const isTaken = !server.isBusy || (await takes())
      const headers: HeadersInit = retryAfter ? { 'Retry-After': String(retryAfter) } : {}
      const reply = isTaken
        ? answer(member, url, request)
        : new Response('', { status: 503, headers })
      await pause(50)
      if (request.signal?.aborted) throw new TypeError('given up')
      return reply
    },
  }
  return server
}
export type Server = ReturnType<typeof createServer>
