/**
 * The home page's first questions depend on each other's answers, but these can be foreseen. So they are
 * sent together, at the first start even before the client has arrived, and each waits here for its turn.
 */
export interface AskedAhead {
  answers: Map<string, Promise<Response | undefined>>
  /** What the client has asked itself by now. */
  taken: Set<string>
  /** Whose page was foreseen last. */
  last: string
  /** Stored files of the first banners. */
  banners: string[]
}

/** The page's own script asks, with `askAhead.ts`; the client takes the answers. */
export const asked: AskedAhead = (window.askedAhead ??= {
  answers: new Map(),
  taken: new Set(),
  last: '',
  banners: [],
})

/** As long as the HTTP client waits for an answer. */
export const LIFETIME = 20_000

export const keyOf = (address: string, token: string) => `${token} ${address}`

/**
 * For what must be neither another member's answer nor one of yesterday: caches are for files. On another host
 * `no-store` would leave there what a cache has kept all the same.
 */
export const pastCaches = (address: string): RequestCache =>
  new URL(address, window.location.href).origin === window.location.origin ? 'no-store' : 'reload'

/** The client opens with the home page, as far as its address says. */
export const startsAtHome = (): boolean => /^(#\/?(home)?)?$/.test(window.location.hash)

/** What was asked in another language answers nobody. */
export const forgetAhead = (): void => asked.answers.clear()

/** Forgets all questions at once: each one's own timer would stay for as long, too. */
let forgetting: ReturnType<typeof setTimeout> | undefined

/** The answer to a request that was sent ahead, for one asker; nothing to any other request. */
export async function answerAhead(address: string, token: string): Promise<Response | undefined> {
  const key = keyOf(address, token)
  const answer = asked.answers.get(key)
  asked.answers.delete(key)
  asked.taken.add(key)
  forgetting ??= setTimeout(() => {
    forgetting = undefined
    asked.taken.clear()
  }, LIFETIME)
  return answer
}
