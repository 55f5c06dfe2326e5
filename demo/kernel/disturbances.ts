import { type Delivery, createDelivery } from './delivery'
import { dice, numberOf } from './dice'
import type { Lag } from './lag'

/** What happens to requests of one address until the rule is cleared or used up. */
export interface Disturbance {
  /** End of the address, such as "system/setting"; "*" stands for any one part. */
  path: string
  method?: string
  /** Milliseconds before the request is handled. */
  delay?: number
  /** Milliseconds between the arrival of the request and its handling, also when the client has given it up. */
  hold?: number
  /** The line breaks instead of an answer. */
  drop?: boolean
  /** The request is handled, but its answer gets lost. */
  lose?: boolean
  /**
   * The request is handled, and the line closes before the answer begins: a browser then sends the same
   * request again by itself.
   */
  close?: boolean
  /** A gateway answers 504 at once, while the request is handled all the same; `hold` says how long. */
  givenUp?: boolean
  /** A page answers in the back end's place, as a Wi-Fi's sign-in does. */
  portal?: boolean
  /** Answers with this status; web sockets always with 403, as a proxy does. */
  status?: number
  errorCode?: number
  /** Seconds that a refusal asks to wait, in its `Retry-After`. */
  retryAfter?: number
  /** How many requests it meets; all when left out. */
  times?: number
}

export interface ControlState {
  disturbances: Disturbance[]
  /** From the first rule on nothing else gets lost: whoever wrote it looks at what it does, and at what follows. */
  readonly isDisturbed: boolean
  /** Milliseconds by which the demo's clock is put forward. */
  ahead: number
  /** What became of requests that carry a number of their own. */
  numbered: Map<string, Promise<unknown>>
  /** With it members find what they have written some seconds later. */
  lag?: Lag | undefined
  /** In ms. */
  lagLasts?: number
  delivery: Delivery
}

export function createControl(): ControlState {
  let rules: Disturbance[] = []
  let isDisturbed = false
  return {
    get disturbances() {
      return rules
    },
    set disturbances(next) {
      rules = next
      isDisturbed ||= next.length > 0
    },
    get isDisturbed() {
      return isDisturbed || rules.length > 0
    },
    ahead: 0,
    numbered: new Map(),
    delivery: createDelivery(),
  }
}

const pattern = (path: string) =>
  new RegExp(
    `/${path
      .replace(/^\/+/, '')
      .replace(/[.+?^${}()|[\]\\]/g, '\\$&')
      .replaceAll('*', '[^/]+')}$`,
  )

/** The disturbance that meets this request, counted down. */
export function disturbance(
  { disturbances }: ControlState,
  method: string,
  path: string,
): Disturbance | undefined {
  const found = disturbances.find(
    (one) =>
      one.times !== 0 && (!one.method || one.method === method) && pattern(one.path).test(path),
  )
  if (found?.times) found.times--
  return found
}

/** What becomes of an answer on a bad line: it comes so many ms late, or gets lost. */
export interface Fate {
  late: number
  isLost: boolean
}

/** One answer in five is up to a second late; one reading in twenty gets lost, but no address twice. */
export function createBadLine(seed: number): (asked: { method: string; path: string }) => Fate {
  const draws = new Map<string, ReturnType<typeof dice>>()
  const lost = new Set<string>()
  return ({ method, path }) => {
    const address = `${method} ${path}`
    const draw = draws.get(address) ?? dice(numberOf(`${seed} ${address}`))
    draws.set(address, draw)
    const late = draw(5) === 0 ? draw(1000) : 0
    const isLost = draw(20) === 0 && method === 'GET' && !lost.has(address)
    if (isLost) lost.add(address)
    return { late, isLost }
  }
}
